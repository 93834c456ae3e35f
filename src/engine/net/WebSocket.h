#pragma once
#include "engine/core/Event.h"

#include <string>
#include <utility>

class SocketLink;
enum class SocketArrival;

// A connection that carries messages both ways. Its events come in a later frame, never inside a call, and nothing
// follows `onClosed` or `onFailed`. A socket that nobody holds any more says goodbye by itself and stays silent.
class WebSocket : public Shared {
public:
    // How a connection ends that the server gave up without a word. These two end a battle; after all others it reconnects.
    static constexpr char kShutDown[] = "The socket has been shut down";
    static constexpr char kEndedUnexpectedly[] = "TCP Stream closed unexpectedly by the remote server ";

    struct Options {
        List<std::pair<std::string, std::string>> headers;
        float openWithin = 20;     // seconds of real time
        float pingEvery = 0;       // 0: never
        std::string pingWith;      // a message in place of a ping, for servers that want one
        float silentAtMost = 0;    // then it fails; answers to pings count as a sign of life. 0: any time
        uint64_t limit = 16 << 20; // bytes of a message
    };

    explicit WebSocket(std::string url);
    WebSocket(std::string url, Options options);
    ~WebSocket();

    void Open();
    void Send(std::string text); // ignored unless open, as is SendBytes
    void SendBytes(std::string bytes);
    void Close(int code = 1000, std::string reason = ""); // after what was sent; ends in `onClosed`

    bool IsOpen() const { return m_state == Opened; }
    const std::string& Url() const { return m_url; }

    Event<> onOpened;
    Event<const std::string&> onText, onBytes;
    Event<int, const std::string&> onClosed; // code, reason
    Event<const std::string&> onFailed;      // what went wrong

    static void WatchAll(); // for the frame loop: pings, silence and time-outs

private:
    enum State { Made, Opening, Opened, Closing, Ended };

    bool Watch(double now, double passed); // false: it has ended
    void Receive(SocketArrival what, int code, const std::string& data);
    void Fail(const std::string& text);

    std::string m_url;
    Options m_options;
    std::shared_ptr<SocketLink> m_link;
    State m_state = Made;
    double m_since = 0;  // when the present state began
    double m_silent = 0; // seconds since the last sign of life
    double m_nextPing = 0;
    uint32_t m_heard = 0;
    int m_closeCode = 1000;
    std::string m_closeReason;
};
