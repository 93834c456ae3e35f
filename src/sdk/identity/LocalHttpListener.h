#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"

#include <atomic>
#include <string>
#include <thread>

// The way back from a login for systems whose links cannot name the game: the browser is sent to a port of this machine, once. Pages ask
// for their icon first; that is not it.
class LocalHttpListener {
public:
    // Hears the fields of that one request, on the main thread. The browser shows a page that says whether one is in or out.
    void Start(Callback<Map<std::string, std::string>> heard);
    void Stop();
    ~LocalHttpListener() { Stop(); }

    bool IsListening() const { return m_port != 0; }
    bool IsFatalError() const { return m_isFatal; } // none of its ports was free
    int Port() const { return m_port; }

private:
    void Listen(int socket);

    std::thread m_thread;
    std::atomic<int> m_socket = -1, m_port = 0;
    bool m_isFatal = false;
    Callback<Map<std::string, std::string>> m_heard;
};
