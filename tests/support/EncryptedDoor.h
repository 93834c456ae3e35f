#pragma once
#include <atomic>
#include <memory>
#include <string>
#include <thread>
#include <vector>

// Puts TLS before a loopback port, with an authority and a server certificate that it makes up on the spot.
class EncryptedDoor {
public:
    struct Certificates {
        std::string authority = "Test Authority";
        std::string host = "localhost";
        bool isExpired = false;
    };

    EncryptedDoor(int portBehind, const Certificates& certificates);
    ~EncryptedDoor();

    int Port() const { return m_port; }

    std::string authorityPem;
    std::string serverKey, authorityKey; // as they are pinned

private:
    void Listen();
    void Serve(int outside);

    std::shared_ptr<struct ssl_ctx_st> m_context;
    int m_portBehind, m_port = 0, m_listener = -1;
    std::atomic<bool> m_isOpen = true;
    std::thread m_thread;
};
