#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Map.h"

#include <atomic>
#include <functional>
#include <string>
#include <thread>

// What the browser gets: a page, or another address to go to.
struct LocalAuthResponse {
    std::string Body, RedirectUrl;
};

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

    // In place of the listener's own pages. It is asked on the listener's thread.
    std::function<LocalAuthResponse(const Map<std::string, std::string>&)> onRequestQueryReceived;

private:
    void Listen(int socket);

    std::thread m_thread;
    std::atomic<int> m_socket = -1, m_port = 0;
    bool m_isFatal = false;
    Callback<Map<std::string, std::string>> m_heard;
};
