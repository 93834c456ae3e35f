#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// One exchange with a web server. The main thread fills it and starts it, the network thread carries it out.
struct HttpExchange {
    using Headers = std::vector<std::pair<std::string, std::string>>;

    // Set before the start, only read afterwards.
    std::string method = "GET", url, body;
    Headers headers;
    std::string file;            // the reply goes there instead of into `data`
    bool keepsPart = false;      // of the file: it holds `offset` bytes already, and what arrives stays there whatever happens
    uint64_t limit = 0;          // bytes of the reply
    std::function<void()> ended; // called once, by the network thread

    // May be read at any time.
    std::atomic<int> status = 0; // 0 before an answer
    std::atomic<uint64_t> sent = 0, received = 0, expected = 0;
    std::atomic<uint64_t> offset = 0;    // where the reply begins in its file; back to 0 when the server sends all of it
    std::atomic<int> fileError = 0;      // the system's number
    std::atomic<bool> requested = false; // the request went out, apart from its body
    std::atomic<bool> timedOut = false;  // set by who counts the time
    std::atomic<bool> done = false;
    Headers ReplyHeaders() const;
    std::string FinalUrl() const; // after redirects

    // Complete when `done` is set.
    std::string data, error;

private:
    friend class HttpThread;
    mutable std::mutex m_mutex;
    Headers m_replyHeaders;
    std::string m_finalUrl;
};

// Does what curl does, on a thread of its own. Knows no time-outs: who asks counts the time and aborts.
class HttpThread {
public:
    static void Start(std::shared_ptr<HttpExchange> exchange);
    static void Abort(std::shared_ptr<HttpExchange> exchange, std::string reason); // which becomes its error
    static void Stop(); // aborts everything and ends the thread; the next start begins a new one

private:
    struct Transfer;
    struct Command;
    struct State;
    static State& Get();
    static void Run(State& state);
};

// An address as logs and errors may show it: what stands behind "?" can be a secret.
std::string WithoutQuery(std::string_view url);

// Plain http shows everything on the way, so it goes to this machine only, and to hosts that a setting names.
bool MayBePlain(std::string_view host);
void AllowPlain(std::string_view host);

std::string HostOf(std::string_view url);
