#include "engine/net/HttpThread.h"

#include "engine/net/Tls.h"
#include "engine/net/Traffic.h"

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <curl/curl.h>
#include <strings.h>
#include <thread>
#include <unistd.h>
#include <unordered_map>

static const size_t kHeaderLimit = 256 * 1024; // bytes of all headers of a reply
static const long kRedirects = 32;
static const int kPartialContent = 206, kFirstRedirect = 300, kRangeNotSatisfiable = 416;
static const long kKeptOpen = 32; // connections; curl's own limit follows the requests under way and soon closes them all
static const long kKeptIdle = 30; // s; a connection kept longer may end just as it's used again
static const char kForbidden[] = "plain http is not allowed to this host";
static const long kNever = 0x7fffffff; // ms; curl's own default would be 300 s

HttpExchange::Headers HttpExchange::ReplyHeaders() const
{
    std::lock_guard lock(m_mutex);
    return m_replyHeaders;
}

std::string HttpExchange::FinalUrl() const
{
    std::lock_guard lock(m_mutex);
    return m_finalUrl.empty() ? url : m_finalUrl;
}

std::string WithoutQuery(std::string_view url) { return std::string(url.substr(0, url.find('?'))); }

std::string HostOf(std::string_view url)
{
    size_t start = url.find("://");
    start = start == url.npos ? 0 : start + 3;
    std::string_view host = url.substr(start, url.find_first_of("/?#", start) - start);
    if (size_t at = host.rfind('@'); at != host.npos) host.remove_prefix(at + 1);
    if (host.starts_with('[')) host = host.substr(1, host.find(']') - 1);
    else host = host.substr(0, host.find(':'));
    std::string lower(host);
    for (char& c : lower) c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    return lower;
}

static std::mutex plainMutex;
static std::vector<std::string> plainHosts;

void AllowPlain(std::string_view host)
{
    std::lock_guard lock(plainMutex);
    if (std::ranges::find(plainHosts, host) == plainHosts.end()) plainHosts.emplace_back(host);
}

static bool IsLoopback(std::string_view host)
{
    if (host == "localhost" || host.ends_with(".localhost") || host == "::1") return true;
    return host.starts_with("127.") && host.find_first_not_of("0123456789.") == host.npos;
}

bool MayBePlain(std::string_view host)
{
    std::lock_guard lock(plainMutex);
    return IsLoopback(host) || std::find(plainHosts.begin(), plainHosts.end(), host) != plainHosts.end();
}

static bool IsForbidden(std::string_view url)
{
    return strncasecmp(url.data(), "http:", std::min<size_t>(url.size(), 5)) == 0 && !MayBePlain(HostOf(url));
}

struct HttpThread::Transfer {
    std::shared_ptr<HttpExchange> exchange;
    CURL* curl = nullptr;
    curl_slist* headers = nullptr;
    FILE* file = nullptr;
    std::string host;
    std::string problem; // ours, where curl only knows that we stopped it
    size_t headerBytes = 0;
    long sends = 0; // of the request, redirects included
    char message[CURL_ERROR_SIZE] = "";

    explicit Transfer(std::shared_ptr<HttpExchange> exchange) : exchange(std::move(exchange)) {}
    void Prepare(CURL* handle);
    std::string ErrorOf(CURLcode result) const;
    void End(const std::string& error);
    bool Save(const char* data, size_t length);
    bool OpenFile();
    std::string NoteFileError();
    bool HasContentRange(std::string_view start) const;

    static size_t OnHeader(char* text, size_t, size_t length, Transfer* self);
    static size_t OnData(char* data, size_t, size_t length, Transfer* self);
    static int OnProgress(Transfer* self, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t sent);
    static int OnSend(Transfer* self, char*, char*, int, int);
    static CURLcode OnTls(CURL*, void* context, Transfer* self);
};

struct HttpThread::Command {
    enum Kind { Start, Abort, Look, Stop } kind;
    std::shared_ptr<HttpExchange> exchange;
    std::string reason;
};

struct HttpThread::State {
    CURLM* multi = nullptr;
    std::thread thread;
    std::mutex mutex;
    std::condition_variable looked;
    std::vector<Command> commands;
    uint64_t looks = 0, answeredLooks = 0;
    std::atomic<uint64_t> work = 0;

    std::unordered_map<HttpExchange*, std::unique_ptr<Transfer>> transfers;
    std::vector<CURL*> idle; // a handle is worth keeping: it costs as much as a small request

    ~State() { Stop(); }
    void Post(Command command);
    void Stop();
    void Finish(Transfer& transfer, const std::string& error);
    void Begin(std::shared_ptr<HttpExchange> exchange);
    bool Obey(const Command& command); // false: the thread is to end
    void Work();
    void Wait(int milliseconds);
    static uint64_t Look(void* self);
};

HttpThread::State& HttpThread::Get()
{
    static State state;
    return state;
}

void HttpThread::State::Post(Command command)
{
    std::unique_lock lock(mutex);
    const bool begins = !multi;
    if (begins) {
        static const bool ready = curl_global_init(CURL_GLOBAL_DEFAULT) == CURLE_OK;
        multi = ready ? curl_multi_init() : nullptr;
        curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, kKeptOpen);
        thread = std::thread([this] { Run(*this); });
    }
    commands.push_back(std::move(command));
    if (commands.size() == 1) curl_multi_wakeup(multi);
    lock.unlock(); // a look takes the two locks in the other order
    if (begins) Traffic::Add(this, Look);
    Traffic::Touch();
}

void HttpThread::Start(std::shared_ptr<HttpExchange> exchange) { Get().Post({Command::Start, std::move(exchange), ""}); }
void HttpThread::Abort(std::shared_ptr<HttpExchange> exchange, std::string reason)
{
    Get().Post({Command::Abort, std::move(exchange), std::move(reason)});
}

void HttpThread::Stop() { Get().Stop(); }

void HttpThread::State::Stop()
{
    if (!multi) return;
    Traffic::Remove(this);
    Post({Command::Stop, nullptr, ""});
    thread.join();
    for (CURL* handle : idle) curl_easy_cleanup(handle);
    idle.clear();
    curl_multi_cleanup(multi);
    multi = nullptr;
}

uint64_t HttpThread::State::Look(void* self)
{
    State& state = *static_cast<State*>(self);
    std::unique_lock lock(state.mutex);
    const uint64_t look = ++state.looks;
    state.commands.push_back({Command::Look, nullptr, ""});
    if (state.commands.size() == 1) curl_multi_wakeup(state.multi);
    state.looked.wait(lock, [&] { return state.answeredLooks >= look; });
    return state.work;
}

// Lets curl do what can be done without waiting.
void HttpThread::State::Work()
{
    int running = 0, left = 0;
    curl_multi_perform(multi, &running);
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        Finish(*transfer, transfer->ErrorOf(message->data.result));
        work++;
    }
}

// Waits for sockets, for a call to wake up, and for what curl has planned; counts it when something was there to do.
void HttpThread::State::Wait(int milliseconds)
{
    int ready = 0;
    long due = -1;
    curl_multi_timeout(multi, &due);
    curl_multi_poll(multi, nullptr, 0, milliseconds, &ready);
    if (ready > 0 || due == 0) work++;
}

void HttpThread::State::Finish(Transfer& transfer, const std::string& error)
{
    curl_multi_remove_handle(multi, transfer.curl);
    transfer.End(error);
    curl_easy_reset(transfer.curl);
    idle.push_back(transfer.curl);
    transfers.erase(transfer.exchange.get());
}

void HttpThread::State::Begin(std::shared_ptr<HttpExchange> exchange)
{
    CURL* handle = idle.empty() ? curl_easy_init() : idle.back();
    if (!idle.empty()) idle.pop_back();
    std::unique_ptr<Transfer>& transfer = transfers[exchange.get()];
    transfer = std::make_unique<Transfer>(exchange);
    transfer->Prepare(handle);
    curl_multi_add_handle(multi, handle);
    if (IsForbidden(exchange->url)) Finish(*transfer, kForbidden);
}

bool HttpThread::State::Obey(const Command& command)
{
    switch (command.kind) {
    case Command::Start:
        Begin(command.exchange);
        work++;
        break;
    case Command::Abort:
        if (auto found = transfers.find(command.exchange.get()); found != transfers.end()) Finish(*found->second, command.reason);
        work++;
        break;
    case Command::Look: {
        Wait(0);
        std::lock_guard lock(mutex);
        answeredLooks++;
        looked.notify_all();
        break;
    }
    case Command::Stop: return false;
    }
    return true;
}

void HttpThread::Run(State& state)
{
    for (std::vector<Command> commands;;) {
        {
            std::lock_guard lock(state.mutex);
            commands.swap(state.commands);
        }
        bool goesOn = true;
        for (const Command& command : commands) goesOn &= state.Obey(command);
        if (!goesOn) break;
        commands.clear();
        state.Work();
        {
            std::lock_guard lock(state.mutex);
            if (!state.commands.empty()) continue; // their call to wake up may be used up
        }
        state.Wait(60'000);
    }
    while (!state.transfers.empty()) state.Finish(*state.transfers.begin()->second, "aborted");
}

void HttpThread::Transfer::Prepare(CURL* handle)
{
    curl = handle;
    const HttpExchange& e = *exchange;
    host = HostOf(e.url);
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(curl, option, value); };

    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, e.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_ERRORBUFFER, message);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT_MS, kNever);
    set(CURLOPT_MAXAGE_CONN, kKeptIdle);
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, kRedirects);
    if (IsLoopback(host)) set(CURLOPT_PROXY, "");

    if (e.method == "HEAD") {
        set(CURLOPT_NOBODY, 1L);
    } else if (e.method == "POST" || e.method == "PUT") {
        set(CURLOPT_POST, 1L);
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(e.body.size()));
        set(CURLOPT_POSTFIELDS, e.body.data());
    }
    if (e.method == "PUT" || e.method == "DELETE") set(CURLOPT_CUSTOMREQUEST, e.method.c_str());
    headers = curl_slist_append(nullptr, "Expect:"); // or curl holds a large body back for a second
    for (const auto& [name, value] : e.headers) headers = curl_slist_append(headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
    set(CURLOPT_HTTPHEADER, headers);

    set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(e.limit));
    set(CURLOPT_HEADERFUNCTION, OnHeader);
    set(CURLOPT_HEADERDATA, this);
    set(CURLOPT_WRITEFUNCTION, OnData);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_PREREQFUNCTION, OnSend);
    set(CURLOPT_PREREQDATA, this);
    // The usual way to name other authorities. OpenSSL follows it by itself for the sockets; curl has to be told.
    if (const char* authorities = std::getenv("SSL_CERT_FILE")) set(CURLOPT_CAINFO, authorities);
    set(CURLOPT_SSL_VERIFYHOST, 0L); // done together with the chain, see OnTls
    set(CURLOPT_SSL_CTX_FUNCTION, OnTls);
    set(CURLOPT_SSL_CTX_DATA, this);
}

// The most telling text there is; empty when all went well.
std::string HttpThread::Transfer::ErrorOf(CURLcode result) const
{
    if (result == CURLE_OK) return "";
    if (!problem.empty()) return problem;
    return message[0] ? message : curl_easy_strerror(result);
}

// Ends the exchange, on whatever road. Nobody touches it here afterwards.
void HttpThread::Transfer::End(const std::string& error)
{
    HttpExchange& e = *exchange;
    long status = 0;
    curl_off_t sent = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(curl, CURLINFO_SIZE_UPLOAD_T, &sent);
    e.status = int(status);
    e.sent = std::max<uint64_t>(e.sent, uint64_t(sent));
    e.error = WithoutQuery(error);
    // An earlier attempt got the whole file and was stopped just then, so the server has nothing left to send.
    if (e.keepsPart && status == kRangeNotSatisfiable && HasContentRange("bytes */" + std::to_string(e.offset))) {
        e.status = kPartialContent;
        e.received = 0;
    }
    if (file && std::fclose(file) != 0 && e.error.empty()) e.error = NoteFileError();
    if (file && !e.error.empty() && !e.keepsPart) std::remove(e.file.c_str());
    file = nullptr;
    if (!e.error.empty()) e.data.clear();
    curl_slist_free_all(headers);
    e.done = true;
    e.done.notify_all();
    if (auto ended = std::exchange(e.ended, nullptr)) ended();
}

// "bytes 100-199/200" has "bytes 100", but not "bytes 10".
bool HttpThread::Transfer::HasContentRange(std::string_view start) const
{
    for (const auto& [name, value] : exchange->ReplyHeaders())
        if (strcasecmp(name.c_str(), "Content-Range") == 0) return value.substr(0, value.find('-')) == start;
    return false;
}

std::string HttpThread::Transfer::NoteFileError()
{
    exchange->fileError = errno;
    return std::string("the reply could not be written to its file: ") + std::strerror(exchange->fileError);
}

bool HttpThread::Transfer::OpenFile()
{
    HttpExchange& e = *exchange;
    if (e.status != kPartialContent) e.offset = 0;
    file = std::fopen(e.file.c_str(), e.offset ? "abe" : "wbe");
    // An aborted attempt may have written some more since the offset was taken.
    return file && (!e.offset || ftruncate(fileno(file), off_t(e.offset.load())) == 0);
}

bool HttpThread::Transfer::Save(const char* data, size_t length)
{
    const HttpExchange& e = *exchange;
    if (e.keepsPart && e.status >= kFirstRedirect) return true; // an error page is no part of the file
    if (e.keepsPart && !file && e.status == kPartialContent && !HasContentRange("bytes " + std::to_string(e.offset))) {
        std::remove(e.file.c_str()); // so that the next attempt asks for all of it
        problem = "the server sent another range";
    } else if ((!file && !OpenFile()) || std::fwrite(data, 1, length, file) != length) {
        problem = NoteFileError();
    }
    return problem.empty();
}

size_t HttpThread::Transfer::OnHeader(char* text, size_t, size_t length, Transfer* self)
{
    HttpExchange& e = *self->exchange;
    if ((self->headerBytes += length) > kHeaderLimit) {
        self->problem = "the reply has too many headers";
        return 0;
    }
    std::string_view line(text, length);
    while (line.ends_with('\n') || line.ends_with('\r')) line.remove_suffix(1);

    std::lock_guard lock(e.m_mutex);
    if (line.starts_with("HTTP/")) { // again after a redirect
        e.m_replyHeaders.clear();
    } else if (line.empty()) {
        long status = 0;
        char* url = nullptr;
        curl_easy_getinfo(self->curl, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(self->curl, CURLINFO_EFFECTIVE_URL, &url);
        e.status = int(status);
        if (url) e.m_finalUrl = url;
    } else if (size_t colon = line.find(':'); colon != line.npos) {
        std::string_view value = line.substr(colon + 1);
        value.remove_prefix(std::min(value.find_first_not_of(" \t"), value.size()));
        e.m_replyHeaders.emplace_back(line.substr(0, colon), value);
    }
    return length;
}

size_t HttpThread::Transfer::OnData(char* data, size_t, size_t length, Transfer* self)
{
    HttpExchange& e = *self->exchange;
    const uint64_t received = e.received += length;
    if (received > e.limit) {
        self->problem = "the reply is too large";
        return 0;
    }
    if (e.file.empty()) {
        if (e.data.empty() && e.expected > length) e.data.reserve(std::min<uint64_t>(e.expected, e.limit));
        e.data.append(data, length);
        return length;
    }
    return self->Save(data, length) ? length : 0;
}

int HttpThread::Transfer::OnProgress(Transfer* self, curl_off_t total, curl_off_t, curl_off_t, curl_off_t sent)
{
    self->exchange->expected = uint64_t(std::max<curl_off_t>(total, 0));
    self->exchange->sent = std::max<uint64_t>(self->exchange->sent, uint64_t(std::max<curl_off_t>(sent, 0)));
    return 0;
}

// Runs before each time that the request goes out.
int HttpThread::Transfer::OnSend(Transfer* self, char*, char*, int, int)
{
    long redirects = 0;
    char* url = nullptr;
    curl_easy_getinfo(self->curl, CURLINFO_REDIRECT_COUNT, &redirects);
    curl_easy_getinfo(self->curl, CURLINFO_EFFECTIVE_URL, &url);
    // When a kept connection ends without an answer, curl would ask again by itself. The server may have
    // acted already, so that is for the game to decide.
    if (++self->sends > redirects + 1) {
        self->problem = "the server closed the connection without an answer";
        self->exchange->sent = self->exchange->body.size(); // curl has begun to count anew
    } else if (url && IsForbidden(url)) {
        self->problem = kForbidden; // a redirect led here
    } else {
        self->exchange->requested = true;
    }
    return self->problem.empty() ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

CURLcode HttpThread::Transfer::OnTls(CURL* curl, void* context, Transfer* self)
{
    char* url = nullptr;
    curl_easy_getinfo(curl, CURLINFO_EFFECTIVE_URL, &url);
    if (url) self->host = HostOf(url);
    CheckServerCertificates(static_cast<ssl_ctx_st*>(context), self->host);
    return CURLE_OK;
}
