#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Names and values in the order in which they arrived. Names compare without regard to letter case; a missing one reads as "".
class Fields : public std::vector<std::pair<std::string, std::string>> {
public:
    using vector::operator[];
    std::string operator[](std::string_view name) const;
    bool Has(std::string_view name) const;
    static Fields FromUrlEncoded(std::string_view text);
};

std::string DecodeUrl(std::string_view text);

// "//a//b/?c=d" is "a/b": the game joins its addresses with and without slashes.
std::string TidyPath(std::string_view target);

struct Request {
    std::string method, path, body;
    Fields query, headers;
    Fields form;                                  // the body's fields, unless it is JSON
    std::vector<std::string> Segments() const;    // of the path, each decoded
};

struct Reply {
    enum class Ending { Whole, Cut, Closed, Raw };  // Raw: the body is all that is sent, status line and headers included

    int status = 200;
    std::string body;
    Fields headers;
    Ending ending = Ending::Whole;
    size_t cutAfter = 0;                            // bytes of the body
};

// An open WebSocket. It keeps itself alive until it has closed; then it drops both callbacks.
class Socket {
public:
    enum class Kind { Text, Binary };

    virtual ~Socket() = default;
    virtual void Send(Kind kind, std::string data) = 0;
    virtual void SendRaw(std::string bytes) = 0;  // straight onto the wire, for frames that no server should send
    virtual void Close(int code, std::string reason) = 0;
    virtual void Drop() = 0;                      // ends the connection without a close frame

    std::function<void(const std::string&)> onMessage;
    std::function<void()> onClosed;
};

// HTTP and WebSocket on one loopback port, served by one thread of its own, on which everything below is called back.
class Transport {
public:
    using Answer = std::function<void(Reply)>;    // may be called later; never called means never answered

    struct Handler {
        virtual ~Handler() = default;
        virtual void OnRequest(Request request, Answer answer) = 0;
        virtual void OnSocket(const Request& request, std::shared_ptr<Socket> socket) = 0;  // after OnRequest answered with status 101
    };

    Transport(Handler& handler, int port);        // port 0 takes any free one
    ~Transport();
    int Port() const;
    void Post(std::function<void()> work);
    void After(int milliseconds, std::function<void()> work); // from its thread only
    void Advance(double seconds);                             // in stepped tests the game's clock moves the delays
    void Stop();                                  // no callback runs after this

private:
    struct Core;
    std::unique_ptr<Core> m_core;
};
