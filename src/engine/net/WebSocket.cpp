#include "engine/net/WebSocket.h"

#include "engine/core/Post.h"
#include "engine/net/HttpThread.h"
#include "engine/net/SocketThread.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>

static const double kGoodbye = 3;       // seconds that a server has to answer a close
static const double kLongestStep = 0.5; // a frame that hangs is no silence of the server

namespace {
struct Leaving {
    std::shared_ptr<SocketLink> link;
    double until;
};
} // namespace

static List<WebSocket*> sockets;
// Dropped by their owners; their goodbye may still be on its way. Never destroyed, since the thread that serves them goes first.
static List<Leaving>& leaving = *new List<Leaving>;
static double lastLook = 0;

void WebSocket::WatchAll()
{
    const double now = Clock::Real(), passed = std::clamp(now - lastLook, 0.0, kLongestStep);
    lastLook = now;
    leaving.RemoveIf([now](const Leaving& left) {
        if (left.link.use_count() > 1 && now < left.until) return false;
        left.link->Abort();
        return true;
    });
    const List<WebSocket*> all = sockets;
    for (WebSocket* socket : all)
        if (sockets.Contains(socket) && !socket->Watch(now, passed)) sockets.Remove(socket);
}
static const bool watching = OnStep(FrameStep::Arrivals, [] { WebSocket::WatchAll(); });
static const bool leavingGame = App::onExit.Add([] { SocketLink::StopAll(2); });

WebSocket::WebSocket(std::string url) : WebSocket(std::move(url), Options()) {}
WebSocket::WebSocket(std::string url, Options options) : m_url(std::move(url)), m_options(std::move(options)) {}

WebSocket::~WebSocket()
{
    sockets.Remove(this);
    if (!m_link || m_state == Ended) return;
    if (m_state == Opened) m_link->Close(1000, "");
    leaving.Add({m_link, m_state == Opening ? 0 : Clock::Real() + kGoodbye});
}

void WebSocket::Open()
{
    if (m_state != Made) throw std::logic_error("a WebSocket is opened once");
    m_state = Opening;
    m_since = Clock::Real();
    sockets.Add(this);

    SocketLink::Order order{m_url, {m_options.headers.begin(), m_options.headers.end()}, m_options.limit, nullptr};
    order.receive = [weak = Weak<WebSocket>(Self(this))](SocketArrival what, int code, std::string data) {
        Post([weak, what, code, data = std::move(data)] {
            if (Ptr<WebSocket> socket = weak.Lock()) socket->Receive(what, code, data);
        });
    };
    m_link = SocketLink::Open(std::move(order));
}

void WebSocket::Send(std::string text)
{
    if (m_state == Opened) m_link->Send(std::move(text), false);
}

void WebSocket::SendBytes(std::string bytes)
{
    if (m_state == Opened) m_link->Send(std::move(bytes), true);
}

void WebSocket::Close(int code, std::string reason)
{
    if (m_state != Opening && m_state != Opened) return;
    m_state = Closing;
    m_since = Clock::Real();
    m_closeCode = code;
    m_closeReason = reason;
    m_link->Close(code, std::move(reason));
}

void WebSocket::Receive(SocketArrival what, int code, const std::string& data)
{
    if (m_state == Ended) return;
    switch (what) {
    case SocketArrival::Opened:
        if (m_state != Opening) return; // closed meanwhile
        m_state = Opened;
        m_since = m_nextPing = Clock::Real();
        onOpened();
        break;
    case SocketArrival::Text: onText(data); break;
    case SocketArrival::Binary: onBytes(data); break;
    case SocketArrival::Closed:
        m_state = Ended;
        onClosed(code, data);
        break;
    case SocketArrival::Failed: Fail(data); break;
    }
}

void WebSocket::Fail(const std::string& text)
{
    const bool closing = m_state == Closing;
    m_state = Ended;
    m_link->Abort();
    if (closing) onClosed(m_closeCode, m_closeReason); // the server never said goodbye, but this side is done with it
    else onFailed(text);
}

bool WebSocket::Watch(double now, double passed)
{
    const Ptr<WebSocket> held = Self(this);
    const uint32_t heard = m_link->heard;
    m_silent = heard == m_heard ? m_silent + passed : 0;
    m_heard = heard;

    const double since = now - m_since;
    if (m_state == Opening && since >= m_options.openWithin) Fail(HostOf(m_url) + ": no answer");
    else if (m_state == Closing && since >= kGoodbye) Fail("");
    else if (m_state == Opened && m_options.silentAtMost > 0 && m_silent >= m_options.silentAtMost)
        Fail(HostOf(m_url) + ": silent for too long");
    else if (m_state == Opened && m_options.pingEvery > 0 && now >= m_nextPing) {
        if (m_options.pingWith.empty()) m_link->Ping();
        else m_link->Send(m_options.pingWith, true);
        m_nextPing = now + m_options.pingEvery;
    }
    return m_state != Ended;
}
