#pragma once
#include "localserver/Request.h"

#include <functional>
#include <memory>
#include <string>

// An HTTP response, and how it leaves the server.
struct Reply {
    enum class Ending { Whole, Cut, Closed, Raw }; // Raw: the body is all that is sent, status line and headers included

    static Reply WithJson(std::string body) { return {.body = std::move(body), .headers = {{{"Content-Type", "application/json"}}}}; }

    int status = 200;
    std::string body;
    Fields headers;
    Ending ending = Ending::Whole;
    size_t cutAfter = 0; // bytes of the body
};

// An open WebSocket. It keeps itself alive until it has closed; then it drops both callbacks.
class Socket {
public:
    enum class Kind { Text, Binary };

    virtual ~Socket() = default;
    virtual void Send(Kind kind, std::string data) = 0;
    virtual void SendRaw(std::string bytes) = 0; // straight onto the wire, for frames that no server should send
    virtual void Close(int code, std::string reason) = 0;
    virtual void Drop() = 0;       // ends the connection without a close frame
    virtual void FallSilent() = 0; // as a network does that is gone: nothing arrives any more, either way

    std::function<void(const std::string&)> onMessage;
    std::function<void()> onClosed;
};

// HTTP and WebSocket on one loopback port, served by one thread of its own, on which everything below is called back.
class Transport {
public:
    using Answer = std::function<void(Reply)>; // may be called later; never called means never answered

    struct Handler {
        virtual ~Handler() = default;
        virtual void OnRequest(Request request, Answer answer) = 0;
        virtual void OnSocket(const Request& request, std::shared_ptr<Socket> socket) = 0; // after OnRequest answered with status 101
    };

    // Port 0 takes any free one. With a key, whoever does not have it in front of his path may only ask for what stands in `open` folders,
    // and can neither keep the player out nor fill the server's memory.
    Transport(Handler& handler, int port, std::string key = "", std::vector<std::string> open = {});
    ~Transport();
    int Port() const;
    void Post(std::function<void()> work);
    void After(int milliseconds, std::function<void()> work); // from its thread only
    void Advance(double seconds);                             // in stepped tests the game's clock moves the delays
    void Stop();                                              // no callback runs after this

private:
    struct Core;
    std::unique_ptr<Core> m_core;
};
