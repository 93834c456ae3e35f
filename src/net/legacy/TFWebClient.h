#pragma once
#include "engine/net/WebRequest.h"

class CookieContainer;

// The older web client: it signs nothing, repeats nothing, and keeps cookies as a browser does.
class TFWebClient {
public:
    explicit TFWebClient(Ptr<CookieContainer> cookies) : cookies(std::move(cookies)) {} // may be none

    // `ended` runs once, in a later frame.
    void Send(std::string_view method, const std::string& url, const WebRequest::Fields& headers, std::string body,
        Callback<WebRequest&> ended) const;
    static bool HasFailed(const WebRequest& request); // a 400 has not: it brings the server's reasons
    static WebRequest::Fields VersionHeaders();

private:
    Ptr<CookieContainer> cookies;
};
