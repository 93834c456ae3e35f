#include "localserver/Transport.h"

#include "engine/net/AsioLoop.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <deque>
#include <optional>
#include <thread>
#include <utility>

// Behind <utility>, which this version of Boost needs and does not include.
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

namespace asio = boost::asio;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::ip::tcp;
using boost::beast::flat_buffer;
using boost::system::error_code;

namespace {

constexpr size_t kLongestBody = 64 << 20;
constexpr size_t kMostStrangers = 200; // connections; a program may have some thousand files open on most machines

Request Read(http::request<http::string_body>&& message)
{
    Fields headers;
    for (const auto& header : message) headers.emplace_back(std::string(header.name_string()), std::string(header.value()));
    return Request::Read(
        std::string(message.method_string()), std::string(message.target()), std::move(headers), std::move(message.body()));
}

http::response<http::string_body> MakeResponse(Reply reply, unsigned version, bool keepsAlive)
{
    http::response<http::string_body> response;
    response.version(version);
    response.result(unsigned(reply.status));
    for (const auto& [name, value] : reply.headers) response.insert(name, value);
    response.keep_alive(keepsAlive);
    response.body() = std::move(reply.body);
    response.prepare_payload();
    return response;
}

class OpenSocket : public Socket, public std::enable_shared_from_this<OpenSocket> {
public:
    explicit OpenSocket(tcp::socket socket) : m_stream(std::move(socket)) {}

    asio::awaitable<void> Serve(http::request<http::string_body> opening, std::function<void(std::shared_ptr<Socket>)> opened)
    {
        auto self = shared_from_this();
        error_code error;
        m_stream.read_message_max(kLongestBody);
        co_await m_stream.async_accept(opening, asio::redirect_error(asio::use_awaitable, error));
        if (error) co_return;
        opened(self);
        m_open = true;
        WriteNext();
        flat_buffer buffer;
        while (!m_isClosing) { // the goodbye reads what still comes, and Beast ends the program when both do
            co_await m_stream.async_read_some(buffer, 0, asio::redirect_error(asio::use_awaitable, error));
            if (error) break;
            if (!m_stream.is_message_done()) continue;
            std::string message(static_cast<const char*>(buffer.data().data()), buffer.size());
            buffer.clear();
            if (onMessage) onMessage(message);
        }
        for (std::array<char, 4096> lost; m_isSilent;) { // not even pings are answered
            co_await m_stream.next_layer().async_read_some(asio::buffer(lost), asio::redirect_error(asio::use_awaitable, error));
            if (error) break;
        }
        m_open = false;
        auto closed = std::exchange(onClosed, nullptr);
        onMessage = nullptr;
        if (closed) closed();
    }

    void Send(Kind kind, std::string data) override { Queue({kind == Kind::Text ? Write::Text : Write::Binary, std::move(data)}); }
    void SendRaw(std::string bytes) override { Queue({Write::Raw, std::move(bytes)}); }
    void Close(int code, std::string reason) override { Queue({Write::Close, std::move(reason), code}); }
    void Drop() override
    {
        error_code ignored;
        m_stream.next_layer().close(ignored);
    }
    void FallSilent() override
    {
        m_isSilent = true;
        error_code ignored;
        m_stream.next_layer().cancel(ignored); // of the read that waits
    }

private:
    struct Write {
        enum Kind { Text, Binary, Raw, Close } kind;
        std::string data;
        int code = 0;
    };

    void Queue(Write write)
    {
        if (m_isSilent) return;
        m_writes.push_back(std::move(write));
        if (m_writes.size() == 1) WriteNext();
    }

    // One write at a time; the one under way stays at the front.
    void WriteNext()
    {
        if (!m_open || m_writes.empty()) return;
        auto written = [self = shared_from_this()](error_code error, size_t = 0) {
            self->m_writes.pop_front();
            if (!error) self->WriteNext();
        };
        const Write& write = m_writes.front();
        switch (write.kind) {
        case Write::Raw: asio::async_write(m_stream.next_layer(), asio::buffer(write.data), written); break;
        case Write::Close:
            m_isClosing = true;
            m_stream.async_close({websocket::close_code(write.code), write.data.c_str()}, written);
            break;
        default: m_stream.binary(write.kind == Write::Binary); m_stream.async_write(asio::buffer(write.data), written);
        }
    }

    websocket::stream<tcp::socket> m_stream;
    std::deque<Write> m_writes;
    bool m_open = false, m_isClosing = false, m_isSilent = false;
};

} // namespace

static tcp::acceptor OpenPort(asio::io_context& io, int port)
{
    const std::string failed = "Port " + std::to_string(port) + " cannot be opened: ";
    if (port < 0 || port > 65535) throw std::runtime_error(failed + "there is none beyond 65535");
    try {
        return {io, {asio::ip::address_v4::loopback(), static_cast<unsigned short>(port)}};
    } catch (const boost::system::system_error& error) {
        throw std::runtime_error(failed + error.code().message());
    }
}

struct Transport::Core {
    Core(Handler& handler, int port, std::string key, std::vector<std::string> open)
        : handler(handler), start(key.empty() ? "/" : "/" + key + "/"), open(std::move(open)), acceptor(OpenPort(io, port))
    {
    }

    asio::awaitable<void> Listen()
    {
        while (true) {
            error_code error;
            tcp::socket socket = co_await acceptor.async_accept(asio::redirect_error(asio::use_awaitable, error));
            if (error == asio::error::operation_aborted) co_return;
            if (error) { // too many files are open, mostly
                if (!strangers.empty()) DropOldestStranger();
                asio::steady_timer moment(io, std::chrono::milliseconds(50));
                co_await moment.async_wait(asio::redirect_error(asio::use_awaitable, error));
                continue;
            }
            socket.set_option(tcp::no_delay(true), error);
            asio::co_spawn(io, Serve(std::move(socket)), [](std::exception_ptr) {}); // ends with its connection
        }
    }

    // Whoever has not shown yet that he is the player makes room for those who come after him.
    struct Stranger {
        Stranger(Core& core, tcp::socket& socket) : core(core), socket(socket)
        {
            if (core.strangers.size() >= kMostStrangers) core.DropOldestStranger();
            core.strangers.push_back(&socket);
        }
        ~Stranger() { BecomePlayer(); }
        void BecomePlayer() { std::erase(core.strangers, &socket); }
        Core& core;
        tcp::socket& socket;
    };
    void DropOldestStranger()
    {
        error_code ignored;
        strangers.front()->close(ignored);
        strangers.pop_front();
    }

    // Without a body, which could fill the memory and bring more headers behind it.
    bool IsOpenToAll(const http::request_parser<http::string_body>& parser) const
    {
        const http::request<http::string_body>& header = parser.get();
        const bool onlyReads = header.method() == http::verb::get || header.method() == http::verb::head;
        if (!onlyReads || parser.chunked() || parser.content_length().value_or(0) > 0 || websocket::is_upgrade(header)) return false;
        return std::ranges::any_of(open, [&](const std::string& folder) { return header.target().starts_with("/" + folder + "/"); });
    }

    // Ends with the connection when the game has hung up meanwhile, as it does with a poll that it no longer needs.
    asio::awaitable<Reply> Ask(Request request, tcp::socket* socket)
    {
        struct Pending {
            asio::steady_timer answered;
            std::optional<Reply> reply;
        };
        auto pending = std::make_shared<Pending>(Pending{asio::steady_timer(io)});
        handler.OnRequest(std::move(request), [pending](Reply reply) {
            if (pending->reply) return;
            pending->reply = std::move(reply);
            pending->answered.cancel();
        });
        error_code ignored;
        while (!pending->reply) {
            pending->answered.expires_after(std::chrono::milliseconds(100));
            co_await pending->answered.async_wait(asio::redirect_error(asio::use_awaitable, ignored));
            char next;
            if (!pending->reply && recv(socket->native_handle(), &next, 1, MSG_PEEK | MSG_DONTWAIT) == 0)
                throw std::runtime_error("the game has hung up");
        }
        co_return std::move(*pending->reply);
    }

    asio::awaitable<void> Serve(tcp::socket socket)
    {
        flat_buffer buffer;
        Stranger stranger(*this, socket);
        for (bool again = true; again;) {
            http::request_parser<http::string_body> parser;
            parser.body_limit(kLongestBody);
            co_await http::async_read_header(socket, buffer, parser, asio::use_awaitable);
            std::string target(parser.get().target());
            const bool isPlayer = target.starts_with(start);
            if (!isPlayer && !IsOpenToAll(parser)) {
                co_await http::async_write(socket,
                    MakeResponse(
                        {.status = 403, .body = "This server answers the player's own game alone."}, parser.get().version(), false),
                    asio::use_awaitable);
                co_return;
            }
            if (isPlayer) {
                stranger.BecomePlayer();
                target.erase(0, start.size() - 1);
                parser.get().target(target);
            } else { // by these the server knows the player's own requests
                for (const char* own : {"Cookie", "X-Request-Id"}) parser.get().erase(own);
            }
            co_await http::async_read(socket, buffer, parser, asio::use_awaitable);
            auto message = parser.release();
            bool upgrade = websocket::is_upgrade(message);
            unsigned version = message.version();
            again = message.keep_alive();
            auto opening = upgrade ? std::optional(message) : std::nullopt;
            Request request = Read(std::move(message));
            request.entrance = request.headers["Host"] + start.substr(0, start.size() - 1);
            bool head = request.method == "HEAD";
            Reply reply = co_await Ask(request, &socket);

            if (reply.ending == Reply::Ending::Closed) co_return;
            if (reply.ending == Reply::Ending::Raw) {
                co_await asio::async_write(socket, asio::buffer(reply.body), asio::use_awaitable);
                co_return;
            }
            if (upgrade && reply.status == 101) {
                auto open = std::make_shared<OpenSocket>(std::move(socket));
                co_await open->Serve(
                    std::move(*opening), [&](std::shared_ptr<Socket> self) { handler.OnSocket(request, std::move(self)); });
                co_return;
            }
            const bool isCut = !head && reply.ending == Reply::Ending::Cut;
            const size_t cutAfter = std::min(reply.body.size(), reply.cutAfter);
            http::response<http::string_body> response = MakeResponse(std::move(reply), version, again);
            if (isCut) response.body().resize(cutAfter); // the header keeps the whole length
            if (head) {
                http::response_serializer<http::string_body> serializer(response);
                serializer.split(true);
                co_await http::async_write_header(socket, serializer, asio::use_awaitable);
            } else {
                co_await http::async_write(socket, response, asio::use_awaitable);
            }
            if (isCut) co_return;
        }
    }

    struct Delayed {
        double left; // seconds
        std::function<void()> work;
    };

    void Advance(double seconds)
    {
        std::vector<Delayed> due;
        std::erase_if(delayed, [&](Delayed& one) {
            one.left -= seconds;
            if (one.left > 0) return false;
            due.push_back(std::move(one));
            return true;
        });
        hasDelayed = !delayed.empty();
        for (Delayed& one : due) one.work();
    }

    Handler& handler;
    const std::string start; // of the player's paths
    const std::vector<std::string> open;
    std::deque<tcp::socket*> strangers; // the oldest first; connections leave it, until the loop has gone
    AsioLoop loop;
    asio::io_context& io = loop.io;
    tcp::acceptor acceptor;
    std::thread thread;
    std::vector<Delayed> delayed;
    std::atomic<bool> hasDelayed = false;
};

static std::vector<Transport*> s_transports;
static const bool s_advancedByFrames = OnStep(FrameStep::Saving, [] {
    if (!Clock::IsStepped()) return;
    for (Transport* transport : s_transports) transport->Advance(Clock::UnscaledDelta());
});

Transport::Transport(Handler& handler, int port, std::string key, std::vector<std::string> open)
    : m_core(std::make_unique<Core>(handler, port, std::move(key), std::move(open)))
{
    asio::co_spawn(m_core->io, m_core->Listen(), asio::detached);
    m_core->thread = std::thread([core = m_core.get()] { core->loop.Run(); });
    m_core->loop.Watch();
    s_transports.push_back(this);
}

Transport::~Transport() { Stop(); }

int Transport::Port() const { return m_core->acceptor.local_endpoint().port(); }

void Transport::Post(std::function<void()> work) { m_core->loop.Post(std::move(work)); }

void Transport::Advance(double seconds)
{
    if (m_core->hasDelayed) Post([core = m_core.get(), seconds] { core->Advance(seconds); });
}

void Transport::After(int milliseconds, std::function<void()> work)
{
    if (Clock::IsStepped()) {
        m_core->delayed.push_back({milliseconds / 1000.0, std::move(work)});
        m_core->hasDelayed = true;
        return;
    }
    auto timer = std::make_shared<asio::steady_timer>(m_core->io, std::chrono::milliseconds(milliseconds));
    timer->async_wait([timer, work = std::move(work)](error_code error) {
        if (!error) work();
    });
}

void Transport::Stop()
{
    std::erase(s_transports, this);
    m_core->loop.Unwatch();
    m_core->io.stop();
    if (m_core->thread.joinable()) m_core->thread.join();
}
