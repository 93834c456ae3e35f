#include "sdk/identity/LocalHttpListener.h"

#include "engine/core/Log.h"
#include "engine/core/Post.h"
#include "sdk/identity/IdentityApi.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

static constexpr int kPorts[] = {60337, 51999, 39007, 53911, 47909};

static int Open(int port)
{
    const int handle = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int reuse = 1;
    setsockopt(handle, SOL_SOCKET, SO_REUSEADDR, &reuse, sizeof reuse);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (bind(handle, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 && listen(handle, 4) == 0) return handle;
    close(handle);
    return -1;
}

void LocalHttpListener::Start(Callback<Map<std::string, std::string>> heard)
{
    Stop();
    m_heard = std::move(heard);
    for (const int port : kPorts) {
        const int handle = Open(port);
        if (handle < 0) continue;
        m_socket = handle;
        m_port = port;
        m_thread = std::thread([this, handle] { Listen(handle); });
        return;
    }
    m_isFatal = true;
    LogWarning("NorvaneId: Failed to open socket for receiving login redirects on any of the possible ports");
}

void LocalHttpListener::Stop()
{
    // Who takes the socket out closes it, so that nobody touches its number once another file has it.
    const int handle = m_socket.exchange(-1);
    if (handle >= 0) shutdown(handle, SHUT_RDWR); // ends the waiting
    if (m_thread.joinable()) m_thread.join();
    if (handle >= 0) close(handle);
    m_port = 0;
}

static std::string Page(const std::string& text)
{
    return "<html><head><title>Larkspur</title><style>body{background:#10182c;color:#fff;font-family:sans-serif;text-align:center;"
           "padding-top:10em}</style></head><body><p>" +
           text + "</p></body></html>";
}

static void Reply(int client, const std::string& status, const std::string& body, const std::string& redirect = "")
{
    const std::string text = "HTTP/1.1 " + status + (redirect.empty() ? "" : "\r\nLocation: " + redirect) +
                             "\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: " + std::to_string(body.size()) +
                             "\r\nConnection: close\r\n\r\n" + body;
    for (size_t sent = 0; sent < text.size();) {
        const ssize_t count = send(client, text.data() + sent, text.size() - sent, MSG_NOSIGNAL);
        if (count <= 0) break;
        sent += size_t(count);
    }
}

void LocalHttpListener::Listen(int handle)
{
    constexpr size_t kLongest = 16 << 10;
    while (true) {
        const int client = accept4(handle, nullptr, nullptr, SOCK_CLOEXEC);
        if (client < 0) break; // stopped
        const timeval patience{.tv_sec = 5, .tv_usec = 0};
        setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        std::string request;
        char part[2048];
        while (request.find("\r\n\r\n") == std::string::npos && request.size() < kLongest) {
            const ssize_t count = recv(client, part, sizeof part, 0);
            if (count <= 0) break;
            request.append(part, size_t(count));
        }
        const size_t begin = request.find(' ') + 1, end = request.find(' ', begin);
        const std::string target = end == std::string::npos ? "" : request.substr(begin, end - begin);
        const bool isIt = !target.empty() && target.substr(0, target.find('?')).find('.') == std::string::npos;
        if (!isIt) {
            Reply(client, "404 Not Found", "");
            close(client);
            continue;
        }
        const Map<std::string, std::string> query = ParseQuery(target);
        const bool isOut = target.find("loggedout") != std::string::npos;
        const LocalAuthResponse answer = onRequestQueryReceived
                                             ? onRequestQueryReceived(query)
                                             : LocalAuthResponse{Page(isOut ? "You have been logged out. You may close this browser tab."
                                                                            : "You have been logged in! You may close this browser tab.")};
        if (answer.RedirectUrl.empty()) Reply(client, "200 OK", answer.Body);
        else Reply(client, "302 Found", "", answer.RedirectUrl);
        close(client);
        Post([heard = m_heard, query] { heard(query); });
        break;
    }
    m_port = 0;
    if (m_socket.exchange(-1) >= 0) close(handle);
}
