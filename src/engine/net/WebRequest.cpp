#include "engine/net/WebRequest.h"

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Post.h"
#include "engine/net/HttpThread.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"

#include <strings.h>

static const uint64_t kMemoryLimit = 256 << 20, kFileLimit = 4ull << 30;

namespace {
struct Deadline {
    std::shared_ptr<HttpExchange> exchange;
    double time;
};
} // namespace

static List<Ptr<WebRequest>> running;
static List<Deadline> deadlines;

// A reply that has come already counts, even if the frame that sees it is late.
static void EndLateRequests()
{
    const double now = Clock::Real();
    deadlines.RemoveIf([now](const Deadline& deadline) {
        HttpExchange& exchange = *deadline.exchange;
        const bool late = !exchange.done && now >= deadline.time;
        if (late) {
            exchange.timedOut = true;
            HttpThread::Abort(deadline.exchange, "timed out");
        }
        return late || exchange.done;
    });
}
static const bool watching = OnStep(FrameStep::Arrivals, EndLateRequests);
static const bool leaving = App::onExit.Add(HttpThread::Stop);

static void WatchDeadline(const std::shared_ptr<HttpExchange>& exchange, int seconds)
{
    if (seconds > 0) deadlines.Add({exchange, Clock::Real() + seconds});
}

static std::string Escape(std::string_view text, std::string_view allowed)
{
    static constexpr char kDigits[] = "0123456789ABCDEF";
    std::string escaped;
    for (unsigned char c : text) {
        const bool isPlain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        if (isPlain || allowed.find(char(c)) != allowed.npos) escaped += char(c);
        else escaped += {'%', kDigits[c >> 4], kDigits[c & 15]};
    }
    return escaped;
}

std::string HostOfUrl(std::string_view url) { return url.find("://") == url.npos ? "" : HostOf(url); }

std::string EncodeUrlPart(std::string_view text) { return Escape(text, "-_.~"); }

std::string EncodeForm(const WebRequest::Fields& form)
{
    const auto encode = [](const std::string& text) {
        std::string encoded = Escape(text, "-_.* ");
        for (char& c : encoded) c = c == ' ' ? '+' : c;
        return encoded;
    };
    std::string body;
    for (const auto& [name, value] : form) body += (body.empty() ? "" : "&") + encode(name) + "=" + encode(value);
    return body;
}

WebRequest::WebRequest(std::string_view method, std::string_view url) : m_exchange(std::make_shared<HttpExchange>())
{
    m_exchange->method = method;
    m_exchange->url = Escape(url, "-_.~:/?#[]@!$&'()*+,;=%"); // addresses from tables hold blanks and accents
    m_exchange->limit = kMemoryLimit;
}

WebRequest::~WebRequest() = default;

Ptr<WebRequest> WebRequest::Post(std::string_view url, const Fields& form)
{
    return Post(url, EncodeForm(form), "application/x-www-form-urlencoded");
}

Ptr<WebRequest> WebRequest::Post(std::string_view url, std::string body, std::string_view contentType)
{
    Ptr<WebRequest> request = New<WebRequest>("POST", url);
    request->SetBody(std::move(body));
    request->SetHeader("Content-Type", contentType);
    return request;
}

static bool SameName(std::string_view a, std::string_view b)
{
    return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

void WebRequest::SetHeader(std::string_view name, std::string_view value)
{
    if ((std::string(name) += value).find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos) {
        LogWarning("A header was left out because it holds a line break: " + std::string(name.substr(0, name.find_first_of("\r\n"))));
        return;
    }
    for (auto& [known, old] : m_exchange->headers)
        if (SameName(known, name)) {
            old = value;
            return;
        }
    m_exchange->headers.emplace_back(name, value);
}

void WebRequest::SetRange(uint64_t first, std::optional<uint64_t> last)
{
    SetHeader("Range", "bytes=" + std::to_string(first) + "-" + (last ? std::to_string(*last) : ""));
}

void WebRequest::SetBody(std::string body) { m_exchange->body = std::move(body); }
void WebRequest::SetLimit(uint64_t bytes) { m_exchange->limit = bytes; }

void WebRequest::SaveTo(std::string file)
{
    m_exchange->file = std::move(file);
    m_exchange->limit = kFileLimit;
}

Promise<> WebRequest::Send(Callback<WebRequest&> ended)
{
    if (m_started) throw std::logic_error("a request is sent once");
    m_started = true;
    m_ended = std::move(ended);
    const Ptr<WebRequest> self = Self(this);
    running.Add(self);
    if (!Begin()) {
        m_exchange->status = 200;
        ::Post([self] { self->OnArrived(); });
        return m_promise;
    }
    Transfer();
    return m_promise;
}

void WebRequest::Transfer()
{
    m_exchange->status = 0;
    m_exchange->ended = [self = Self(this)] { ::Post([self] { self->OnArrived(); }); };
    HttpThread::Start(m_exchange);
    WatchDeadline(m_exchange, m_timeout);
}

void WebRequest::End()
{
    m_done = true;
    running.Remove(Self(this));
    if (Error().empty() && !Guarded("reply to a web request", [&] { m_failure = Complete(); })) m_failure = "the reply cannot be used";
    Guarded("end of a web request", [&] { std::exchange(m_ended, nullptr)(*this); });
    m_promise.Resolve();
}

void WebRequest::SendAndWait()
{
    if (IsMainThread()) throw std::logic_error("the main thread cannot wait for a request: it counts its time");
    m_started = true;
    HttpThread::Start(m_exchange);
    ::Post([exchange = m_exchange, seconds = m_timeout] { WatchDeadline(exchange, seconds); });
    m_exchange->done.wait(false);
    m_done = true;
}

void WebRequest::Abort()
{
    if (m_done || m_aborted) return;
    m_aborted = true;
    if (m_started) HttpThread::Abort(m_exchange, "aborted");
    else m_done = m_started = true;
}

bool WebRequest::IsNetworkError() const { return m_done && (m_aborted || !m_exchange->error.empty()); }

bool WebRequest::IsTimeout() const { return IsNetworkError() && m_exchange->timedOut; }

std::string WebRequest::Error() const
{
    if (!m_done) return "";
    const auto because = [this](const std::string& reason) { return WithoutQuery(m_exchange->url) + ": " + reason; };
    if (m_aborted) return because("aborted");
    if (!m_exchange->error.empty()) return because(m_exchange->error);
    if (!m_failure.empty()) return because(m_failure);
    return IsHttpError() ? because("status " + std::to_string(Status())) : "";
}

int WebRequest::Status() const { return m_exchange->status; }
std::string WebRequest::Url() const { return m_exchange->FinalUrl(); }
uint64_t WebRequest::BytesReceived() const { return m_exchange->received; }
bool WebRequest::WasSent() const
{
    return m_exchange->status != 0 || (m_exchange->requested && m_exchange->sent >= m_exchange->body.size());
}

float WebRequest::Progress() const
{
    if (m_done && !IsNetworkError()) return 1;
    const uint64_t expected = m_exchange->expected, before = m_exchange->offset;
    return expected && !IsHttpError() ? float(double(before + m_exchange->received) / double(before + expected)) : 0;
}

WebRequest::Fields WebRequest::Headers() const { return m_exchange->ReplyHeaders(); }

std::optional<std::string> WebRequest::Header(std::string_view name) const
{
    std::optional<std::string> joined;
    for (const auto& [known, value] : m_exchange->ReplyHeaders())
        if (SameName(known, name)) joined = joined ? *joined + "," + value : value;
    return joined;
}

const std::string& WebRequest::Data() const
{
    static const std::string none;
    return m_done && !m_aborted ? m_exchange->data : none;
}

const List<Ptr<WebRequest>>& WebRequest::Running() { return running; }
void WebRequest::AllowPlain(std::string_view host) { ::AllowPlain(host); }
