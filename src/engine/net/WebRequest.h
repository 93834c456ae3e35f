#pragma once
#include "engine/core/Promise.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>

struct HttpExchange;

// One request to a web server. It ends exactly once: answered, failed or aborted.
//
//     Ptr<WebRequest> request = WebRequest::Post(url, {{"name", name}, {"age", "7"}});
//     request->SetTimeout(30);
//     request->Send(Bind(this, &Shop::OnReply));   // runs in a later frame, whatever happens
class WebRequest : public Shared {
public:
    using Fields = std::vector<std::pair<std::string, std::string>>;

    static Ptr<WebRequest> Get(std::string_view url) { return New<WebRequest>("GET", url); }
    static Ptr<WebRequest> Head(std::string_view url) { return New<WebRequest>("HEAD", url); }
    static Ptr<WebRequest> Post(std::string_view url, const Fields& form);
    static Ptr<WebRequest> Post(std::string_view url, std::string body, std::string_view contentType);
    WebRequest(std::string_view method, std::string_view url);
    ~WebRequest() override;

    // Before it is sent.
    void SetHeader(std::string_view name, std::string_view value); // a later one of the same name replaces the earlier, in its place
    void SetTimeout(int seconds) { m_timeout = seconds; }          // 0, as at first: none
    void SetBody(std::string body);                                // for a POST or a PUT
    void SetRange(uint64_t first, std::optional<uint64_t> last = {});
    void SetLimit(uint64_t bytes); // of the reply; a longer one fails
    void SaveTo(std::string file); // the reply; no file stays behind when the request fails

    // `co_await request->Send();` goes on when it has ended, however it did.
    Promise<> Send(Callback<WebRequest&> ended = nullptr);
    void SendAndWait(); // for worker threads only
    void Abort();       // what waits for the end is called in the next frame

    // Readable at any time.
    bool IsDone() const { return m_done; }
    bool IsNetworkError() const; // no complete answer came
    bool IsHttpError() const { return Status() >= 400; }
    bool IsTimeout() const;
    bool IsAborted() const { return m_aborted; }
    std::string Error() const; // empty when all went well; names the address
    int Status() const;        // 0 before an answer
    std::string Url() const;   // after redirects
    float Progress() const;    // of the reply, 0 to 1; stays 0 while its length is unknown
    uint64_t BytesReceived() const;
    bool WasSent() const;                                           // the whole body went out, so the server may have acted on it
    std::optional<std::string> Header(std::string_view name) const; // of the reply, in any letter case; several of one name joined by ","
    Fields Headers() const;

    // Once it is done.
    const std::string& Data() const;

    static const List<Ptr<WebRequest>>& Running();
    // Plain http goes to this machine only, and to hosts named here.
    static void AllowPlain(std::string_view host);

protected:
    // For requests that make something of the reply.
    virtual bool Begin() { return true; }         // false when no server needs to be asked
    virtual std::string Complete() { return ""; } // after a good answer, before anybody is told; answers the error, if any
    virtual void OnArrived() { End(); }           // the network has done its share; whoever has more to do calls End later
    void Transfer();                              // asks the server after all, when Begin has answered false
    void End();
    HttpExchange& Exchange() const { return *m_exchange; }

private:
    std::shared_ptr<HttpExchange> m_exchange;
    Callback<WebRequest&> m_ended;
    Promise<> m_promise;
    std::string m_failure; // of Complete
    int m_timeout = 0;
    bool m_started = false, m_done = false, m_aborted = false;
};

// "a=1&b=two+words", with everything escaped that needs it.
std::string EncodeForm(const WebRequest::Fields& form);
// One segment of a path, or a value in a query.
std::string EncodeUrlPart(std::string_view text);
std::string HostOfUrl(std::string_view url); // in lower case; empty when it names none
