#pragma once
#include "engine/core/Value.h"
#include "engine/net/WebRequest.h"

class CookieContainer;

// How the transfer of a file has ended.
struct TFWebFileResponse {
    Value GetAsJSONDict() const; // null when it is no JSON
    List<std::string> HeaderValues(std::string_view name) const;

    int StatusCode = 0;
    std::string Data, URI;
    WebRequest::Fields headers;
    bool NetworkDown = false; // no answer came; the status is 503 then
};

// Moves whole files to and from a server, with the older web client. Each callback runs once, in a later frame.
class TFWebFileServer : public Shared {
public:
    using FileCallbackHandler = Callback<const TFWebFileResponse&>;
    using Headers = WebRequest::Fields;
    enum class Coding { Raw, Packed, Masked }; // of a download; a masked one may be packed, too

    explicit TFWebFileServer(Ptr<CookieContainer> cookies = nullptr) : cookies(std::move(cookies)) {}

    virtual void GetFile(const std::string& uri, const Headers& headers, Coding coding, FileCallbackHandler callback);
    virtual void SaveFile(const std::string& uri, const std::string& contents, const Headers& headers, FileCallbackHandler callback);
    virtual void DeleteFile(const std::string& uri, const Headers& headers, FileCallbackHandler callback);

private:
    Ptr<CookieContainer> cookies;
};
