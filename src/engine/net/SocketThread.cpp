#include "engine/net/SocketThread.h"

#include "engine/net/AsioLoop.h"
#include "engine/net/HttpThread.h"
#include "engine/net/Tls.h"
#include "engine/net/WebSocket.h"

#include <algorithm>
#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <chrono>
#include <deque>
#include <optional>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using boost::system::error_code;
using Tcp = asio::basic_stream_socket<asio::ip::tcp, asio::io_context::executor_type>;
using Resolver = asio::ip::basic_resolver<asio::ip::tcp, asio::io_context::executor_type>;

namespace {

struct Thread {
    AsioLoop loop;
    std::optional<asio::executor_work_guard<asio::io_context::executor_type>> open;
    std::thread thread;
    std::vector<std::weak_ptr<SocketLink>> links; // for the main thread

    ~Thread() { Stop(0); }
    void Start();
    void Stop(double seconds);
};

Thread& GetThread()
{
    static Thread thread;
    return thread;
}

void Thread::Start()
{
    if (open) return;
    loop.io.restart();
    open.emplace(loop.io.get_executor());
    thread = std::thread([this] { loop.Run(); });
    loop.Watch();
}

// Counts whatever arrives before it hands it on. Beast's own callback for pings and pongs can make a close hang.
template <class Handler>
struct Counting {
    Handler handler;
    std::atomic<uint32_t>* heard;
    void operator()(error_code error, size_t bytes)
    {
        if (bytes > 0) ++*heard;
        handler(error, bytes);
    }
};
} // namespace

namespace boost::asio {
template <class Handler, class Executor>
struct associated_executor<Counting<Handler>, Executor> : associated_executor<Handler, Executor> {
    static auto get(const Counting<Handler>& counting, const Executor& executor = Executor()) noexcept
    {
        return associated_executor<Handler, Executor>::get(counting.handler, executor);
    }
};
template <class Handler, class Allocator>
struct associated_allocator<Counting<Handler>, Allocator> : associated_allocator<Handler, Allocator> {
    static auto get(const Counting<Handler>& counting, const Allocator& allocator = Allocator()) noexcept
    {
        return associated_allocator<Handler, Allocator>::get(counting.handler, allocator);
    }
};
} // namespace boost::asio

namespace {

// Plain or encrypted, so that everything above it is compiled once.
class AnyStream {
public:
    using executor_type = Tcp::executor_type;
    AnyStream(asio::io_context& io, std::atomic<uint32_t>& heard) : tcp(io), m_heard(&heard) {}
    executor_type get_executor() { return tcp.get_executor(); }

    void Encrypt(const std::string& host)
    {
        m_context.emplace(asio::ssl::context::tls_client);
        m_context->set_default_verify_paths();
        CheckServerCertificates(m_context->native_handle(), host);
        tls.emplace(tcp, *m_context);
        SSL_set_tlsext_host_name(tls->native_handle(), host.c_str());
    }

    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler)
    {
        Counting<std::decay_t<Handler>> counting{std::forward<Handler>(handler), m_heard};
        if (tls) tls->async_read_some(buffers, std::move(counting));
        else tcp.async_read_some(buffers, std::move(counting));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler)
    {
        if (tls) tls->async_write_some(buffers, std::forward<Handler>(handler));
        else tcp.async_write_some(buffers, std::forward<Handler>(handler));
    }

    void Shut()
    {
        error_code ignored;
        tcp.shutdown(asio::socket_base::shutdown_both, ignored);
        tcp.close(ignored);
    }

    Tcp tcp;
    std::optional<asio::ssl::stream<Tcp&>> tls;

private:
    std::optional<asio::ssl::context> m_context;
    std::atomic<uint32_t>* m_heard;
};

// Only Beast's time-outs, which stay off, would call it.
void beast_close_socket(AnyStream& stream) { stream.Shut(); }

// Both sides have said goodbye by then, so there is nothing to wait for.
template <class Handler>
void async_teardown(beast::role_type, AnyStream& stream, Handler&& handler)
{
    stream.Shut();
    asio::post(stream.get_executor(), beast::bind_front_handler(std::forward<Handler>(handler), error_code()));
}

class Connection : public SocketLink, public std::enable_shared_from_this<Connection> {
public:
    Connection(AsioLoop& loop, Order order) : m_order(std::move(order)), m_loop(loop), m_socket(loop.io, heard), m_resolver(loop.io) {}

    void Start();
    void Send(std::string data, bool binary) override
    {
        Do([data = std::move(data), binary](Connection& self) mutable {
            self.m_queue.push_back({std::move(data), binary});
            self.WriteNext();
        });
    }
    void Ping() override
    {
        Do([](Connection& self) {
            if (self.m_pinging || !self.m_open || self.m_ended) return;
            self.m_pinging = true;
            self.m_socket.async_ping({}, [link = self.shared_from_this()](error_code) { link->m_pinging = false; });
        });
    }
    void Close(int code, std::string reason) override
    {
        Do([code, reason = std::move(reason)](Connection& self) {
            if (self.m_close) return;
            self.m_close.emplace(websocket::close_code(code), beast::string_view(reason.data(), std::min<size_t>(reason.size(), 123)));
            if (self.m_open) self.WriteNext();
            else self.End(Arrival::Closed, code, reason);
        });
    }
    void Abort() override
    {
        Do([](Connection& self) { self.End(Arrival::Failed, 0, "aborted"); });
    }

private:
    struct Message {
        std::string data;
        bool binary;
    };

    template <class Action>
    void Do(Action action)
    {
        m_loop.Post([link = shared_from_this(), action = std::move(action)]() mutable { action(*link); });
    }
    // A step of getting connected is over: go on, or end with what it was and why.
    template <class Next>
    auto Then(const char* step, Next next)
    {
        return [link = shared_from_this(), step, next](error_code error, auto&&...) {
            if (link->m_ended) return;
            if (error) link->End(Arrival::Failed, 0, link->m_host + ": " + step + ": " + error.message());
            else next(*link);
        };
    }
    void FindHost();
    void Connect(std::vector<asio::ip::tcp::endpoint> addresses);
    void Upgrade();
    void ReadNext();
    void WriteNext();
    void Lose(error_code error);
    void End(Arrival how, int code, std::string text);

    Order m_order;
    AsioLoop& m_loop;
    websocket::stream<AnyStream, false> m_socket;
    Resolver m_resolver;
    std::string m_host, m_port, m_target;
    websocket::response_type m_answer;
    std::vector<asio::ip::tcp::endpoint> m_addresses;
    beast::flat_buffer m_buffer;
    std::deque<Message> m_queue;
    std::optional<websocket::close_reason> m_close;
    bool m_open = false, m_writing = false, m_pinging = false, m_closing = false, m_ended = false;
};

// Addresses and headers may come from a server. Beast would pass line breaks on, and throws at what is too long.
bool CanBeSent(const SocketLink::Order& order)
{
    const auto isSound = [](const std::string& text) {
        constexpr size_t kLongest = 32 * 1024;
        return text.size() <= kLongest && text.find_first_of(std::string_view("\r\n\0", 3)) == text.npos;
    };
    const auto isSoundHeader = [&](const auto& header) { return isSound(header.first) && isSound(header.second); };
    return isSound(order.url) && std::ranges::all_of(order.headers, isSoundHeader);
}

// Of "user@host:port"; empty when it names none.
std::string PortOf(std::string_view authority)
{
    const size_t last = authority.find_last_of(":]@");
    return last != authority.npos && authority[last] == ':' ? std::string(authority.substr(last + 1)) : "";
}

void Connection::Start()
{
    if (!CanBeSent(m_order)) return End(Arrival::Failed, 0, "the address or a header cannot be sent");
    const std::string& url = m_order.url;
    const bool encrypted = url.starts_with("wss://") || url.starts_with("https://");
    const size_t scheme = url.find("://");
    m_host = HostOf(url);
    if (scheme == url.npos || m_host.empty()) return End(Arrival::Failed, 0, "not an address of a WebSocket: " + WithoutQuery(url));
    if (!encrypted && !MayBePlain(m_host)) return End(Arrival::Failed, 0, m_host + ": an open connection is not allowed to this host");

    const size_t path = std::min(url.find_first_of("/?", scheme + 3), url.size());
    m_target = url.substr(path, url.find('#', path) - path);
    if (!m_target.starts_with('/')) m_target.insert(0, "/");
    m_port = PortOf(std::string_view(url).substr(scheme + 3, path - scheme - 3));
    if (m_port.empty()) m_port = encrypted ? "443" : "80";

    if (encrypted) m_socket.next_layer().Encrypt(m_host);
    m_socket.read_message_max(m_order.limit);
    m_socket.set_option(websocket::stream_base::decorator([this](websocket::request_type& request) {
        for (const auto& [name, value] : m_order.headers) request.set(name, value);
    }));

    FindHost();
}

void Connection::FindHost()
{
    const auto port = uint16_t(std::atoi(m_port.c_str()));
    error_code notNumeric;
    const auto address = asio::ip::make_address(m_host, notNumeric);
    if (!notNumeric) return Connect({{address, port}});
    if (m_host == "localhost" || m_host.ends_with(".localhost"))
        return Connect({{asio::ip::address_v4::loopback(), port}, {asio::ip::address_v6::loopback(), port}});
    m_resolver.async_resolve(m_host, m_port, [link = shared_from_this()](error_code error, Resolver::results_type found) {
        if (link->m_ended) return;
        if (error) return link->End(Arrival::Failed, 0, link->m_host + ": not found: " + error.message());
        link->Connect({found.begin(), found.end()});
    });
}

void Connection::Connect(std::vector<asio::ip::tcp::endpoint> addresses)
{
    m_addresses = std::move(addresses);
    asio::async_connect(m_socket.next_layer().tcp, m_addresses, Then("not reached", [](Connection& self) {
        AnyStream& stream = self.m_socket.next_layer();
        error_code ignored;
        stream.tcp.set_option(asio::ip::tcp::no_delay(true), ignored);
        if (!stream.tls) return self.Upgrade();
        stream.tls->async_handshake(asio::ssl::stream_base::client, self.Then("not trusted", [](Connection& self) { self.Upgrade(); }));
    }));
}

void Connection::Upgrade()
{
    const std::string host = (m_host.find(':') == m_host.npos ? m_host : "[" + m_host + "]") + ":" + m_port;
    m_socket.async_handshake(m_answer, host, m_target, [link = shared_from_this()](error_code error) {
        if (link->m_ended) return;
        if (error == websocket::error::upgrade_declined)
            return link->End(Arrival::Failed, 0, link->m_host + ": declined with status " + std::to_string(link->m_answer.result_int()));
        if (error) return link->End(Arrival::Failed, 0, link->m_host + ": not opened: " + error.message());
        link->m_open = true;
        link->m_order.receive(Arrival::Opened, 0, "");
        link->ReadNext();
        link->WriteNext();
    });
}

void Connection::ReadNext()
{
    m_socket.async_read_some(m_buffer, 64 * 1024, [link = shared_from_this()](error_code error, size_t) {
        if (link->m_ended) return;
        if (error) return link->Lose(error);
        if (link->m_socket.is_message_done()) {
            const auto bytes = link->m_buffer.data();
            std::string data(static_cast<const char*>(bytes.data()), bytes.size());
            link->m_buffer.consume(bytes.size());
            link->m_order.receive(link->m_socket.got_text() ? Arrival::Text : Arrival::Binary, 0, std::move(data));
        }
        if (!link->m_closing) link->ReadNext(); // the goodbye reads what still comes, and Beast ends the program when both do
    });
}

void Connection::WriteNext()
{
    if (!m_open || m_writing || m_closing || m_ended) return;
    if (!m_queue.empty()) {
        m_writing = true;
        m_socket.binary(m_queue.front().binary);
        m_socket.async_write(asio::buffer(m_queue.front().data), [link = shared_from_this()](error_code, size_t) {
            link->m_writing = false; // an error also ends the reading, which reports it
            link->m_queue.pop_front();
            link->WriteNext();
        });
    } else if (m_close) {
        m_closing = true;
        m_socket.async_close(*m_close, [link = shared_from_this()](error_code error) {
            if (!link->m_ended) link->Lose(error ? error : websocket::error::closed);
        });
    }
}

void Connection::Lose(error_code error)
{
    if (error == websocket::error::closed || m_closing) {
        const websocket::close_reason& reason =
            m_socket.reason().code != websocket::close_code::none || !m_close ? m_socket.reason() : *m_close;
        return End(Arrival::Closed, reason.code, std::string(reason.reason.data(), reason.reason.size()));
    }
    if (error == asio::error::eof || error == asio::ssl::error::stream_truncated)
        return End(Arrival::Failed, 0, WebSocket::kEndedUnexpectedly);
    if (error == asio::error::connection_reset || error == asio::error::broken_pipe) return End(Arrival::Failed, 0, WebSocket::kShutDown);
    End(Arrival::Failed, 0, m_host + ": " + error.message());
}

void Connection::End(Arrival how, int code, std::string text)
{
    if (m_ended) return;
    m_ended = true;
    m_resolver.cancel();
    m_socket.next_layer().Shut();
    m_order.receive(how, code, std::move(text));
    m_order.receive = nullptr;
}

void Thread::Stop(double seconds)
{
    if (!open) return;
    const auto waitForAll = [this](double longest) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(longest);
        while (!loop.io.stopped() && std::chrono::steady_clock::now() < end) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    loop.Unwatch();
    open.reset(); // the loop ends with the last connection
    for (const auto& weak : links)
        if (auto link = weak.lock()) link->Close(1000, "");
    waitForAll(seconds);
    for (const auto& weak : links)
        if (auto link = weak.lock()) link->Abort();
    waitForAll(1);
    loop.io.stop(); // when a frame that breaks the rules met a goodbye, Beast's read and close wait for each other for ever
    links.clear();
    thread.join();
}

} // namespace

std::shared_ptr<SocketLink> SocketLink::Open(Order order)
{
    Thread& thread = GetThread();
    thread.Start();
    auto link = std::make_shared<Connection>(thread.loop, std::move(order));
    std::erase_if(thread.links, [](const auto& old) { return old.expired(); });
    thread.links.push_back(link);
    thread.loop.Post([link] { link->Start(); });
    return link;
}

void SocketLink::StopAll(double seconds) { GetThread().Stop(seconds); }
