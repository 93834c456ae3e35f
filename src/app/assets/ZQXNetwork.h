#pragma once
#include "core/ZQXDictionary.h"
#include "engine/core/Enum.h"
#include "engine/net/WebRequest.h"
#include "engine/scene/Component.h"

// A queue of web requests, of which only a few run at a time. JSON replies are read into dictionaries of texts. The screen
// stays on until the queue is empty.
class ZQXNetwork : public Component {
    COMPONENT(ZQXNetwork, Component)
public:
    ENUM_IN_CLASS(ErrorID, None = 0, Generic, NotLoggedIn, InvalidClientVersion)

    struct WWWRequestResult : ZQXDictionary {
        static constexpr int kNoErrorID = -1234567980;
        int GetErrorID() const; // of a reply that begins with "ERROR_ID" and "ERROR_MSG"
        bool IsValid() const { return GetErrorID() == 0; }
    };

    struct WWWInfo;
    // No result comes for a raw request, whose reply is read from the record, nor for a reply that is no JSON object.
    using RequestCallback = Callback<const Ptr<WWWInfo>&, const Ptr<WWWRequestResult>&, const std::string&>; // the last one: the error

    struct WWWInfo {
        std::string url;
        RequestCallback callback;
        std::optional<WebRequest::Fields> form;
        bool rawRequest = false;
        std::optional<std::string> postData; // counts only together with headers
        std::optional<WebRequest::Fields> headers;
        int version = -1;    // of a bundle in the cache
        Ptr<WebRequest> www; // none while it is queued
    };

    static Ref<ZQXNetwork> GetInstance();
    static void SetMaxConcurrentWWWRequestCount(int count) { MAX_CONCURRENT_WWW_REQUEST_COUNT = count; }
    static int GetMaxConcurrentWWWRequestCount() { return MAX_CONCURRENT_WWW_REQUEST_COUNT; }

    Ptr<WWWInfo> SendWWWRequest(std::string url, RequestCallback callback)
    {
        return SendWWWRequestWithForm({std::move(url), std::move(callback)});
    }
    Ptr<WWWInfo> SendWWWRequestWithForm(WWWInfo request);
    Ptr<WWWInfo> LoadFromCacheOrDownload(std::string url, int version, RequestCallback callback);
    // Retired: it sends nothing and never calls back. SendWWWRequest takes https addresses, too.
    Ptr<WWWInfo> SendHTTPSRequest(std::string, RequestCallback, WebRequest::Fields) { return nullptr; }
    void CancelWWWRequest(const Ptr<WWWInfo>& info); // calls back without result and without error

    static std::string StringToUTF8(std::string_view text) { return std::string(text); } // texts are UTF-8 already

    void OnFrame() override;
    void OnDestroyed() override;

private:
    bool HasRoom() const;
    void Finish(const Ptr<WWWInfo>& info);
    void KeepScreenOn(bool on);

    static inline int MAX_CONCURRENT_WWW_REQUEST_COUNT = 1;
    List<Ptr<WWWInfo>> wwwList;
    std::optional<int> m_sleepTimeout; // the system's, while the screen is kept on
};
