#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

enum class SocketArrival { Opened, Text, Binary, Closed, Failed }; // nothing comes after the last two

// One WebSocket connection. Its owner on the main thread gives orders, the socket thread carries them out and
// calls `receive`. Knows no time-outs: the owner counts the time and aborts.
class SocketLink {
public:
    using Arrival = SocketArrival;
    struct Order {
        std::string url;
        std::vector<std::pair<std::string, std::string>> headers;
        uint64_t limit = 0; // bytes of a message
        std::function<void(Arrival what, int code, std::string data)> receive;
    };

    static std::shared_ptr<SocketLink> Open(Order order);
    virtual ~SocketLink() = default;
    virtual void Send(std::string data, bool binary) = 0;
    virtual void Ping() = 0;
    virtual void Close(int code, std::string reason) = 0; // after what was sent before
    virtual void Abort() = 0;                             // at once; ends as failed

    std::atomic<uint32_t> heard = 0; // grows with whatever arrives, answers to pings too

    // Ends the thread. What was sent still leaves, for at most so many seconds.
    static void StopAll(double seconds);
};
