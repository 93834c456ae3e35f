#include "app/assets/ZQXNetwork.h"

#include "engine/assets/BundleRequest.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/net/HttpThread.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "engine/system/Device.h"

DESCRIBE(ZQXNetwork) { HOLDS(wwwList) }

int ZQXNetwork::WWWRequestResult::GetErrorID() const
{
    int id = 0;
    const bool hasHead = entries.size() >= 2 && entries[0].key == "ERROR_ID" && entries[1].key == "ERROR_MSG";
    return hasHead && TryParseNumber(entries[0].value.value_or(""), id) ? id : kNoErrorID;
}

Ref<ZQXNetwork> ZQXNetwork::GetInstance()
{
    if (const Ref<ZQXNetwork> found = FindFirst<ZQXNetwork>()) return found;
    SceneObject& object = SceneObject::Make("AutomaticallyCreatedZQXNetwork");
    object.GetTransform().SetLocalPosition({999999, 999999, 999999});
    SceneManager::KeepThroughLoads(object);
    return &object.AddComponent<ZQXNetwork>();
}

static Ptr<WebRequest> MakeRequest(const ZQXNetwork::WWWInfo& info)
{
    if (info.version >= 0) return New<CachedBundleRequest>(info.url, uint32_t(info.version));
    if (!info.postData || !info.headers) return info.form ? WebRequest::Post(info.url, *info.form) : WebRequest::Get(info.url);
    const Ptr<WebRequest> request = WebRequest::Post(info.url, *info.postData, "application/x-www-form-urlencoded");
    for (const auto& [name, value] : *info.headers) request->SetHeader(name, value);
    return request;
}

static void Start(ZQXNetwork::WWWInfo& info)
{
    info.www = MakeRequest(info);
    info.www->Send();
}

bool ZQXNetwork::HasRoom() const
{
    const auto activeRequestCount = std::ranges::count_if(wwwList, [](const Ptr<WWWInfo>& info) { return bool(info->www); });
    return activeRequestCount < MAX_CONCURRENT_WWW_REQUEST_COUNT;
}

Ptr<ZQXNetwork::WWWInfo> ZQXNetwork::SendWWWRequestWithForm(WWWInfo request)
{
    const auto info = New<WWWInfo>(std::move(request));
    if (HasRoom()) Start(*info);
    wwwList.Add(info);
    return info;
}

Ptr<ZQXNetwork::WWWInfo> ZQXNetwork::LoadFromCacheOrDownload(std::string url, int version, RequestCallback callback)
{
    return SendWWWRequestWithForm({.url = std::move(url), .callback = std::move(callback), .rawRequest = true, .version = version});
}

void ZQXNetwork::CancelWWWRequest(const Ptr<WWWInfo>& info)
{
    const Ptr<WWWInfo> cancelled = info; // `info` may be the list's own entry
    if (!wwwList.Remove(cancelled)) return;
    if (cancelled->www) cancelled->www->Abort();
    cancelled->callback(cancelled, nullptr, "");
}

static Ptr<ZQXNetwork::WWWRequestResult> ReadResult(const Value& reply)
{
    if (!reply.IsMap()) return nullptr;
    const auto result = New<ZQXNetwork::WWWRequestResult>();
    for (const auto& [key, value] : reply.Map()) result->entries.Add({key, value.IsText() ? std::optional(value.Text()) : std::nullopt});
    result->CreateDictionary();
    return result;
}

void ZQXNetwork::Finish(const Ptr<WWWInfo>& info)
{
    wwwList.Remove(info);
    std::string error = info->www->Error();
    const std::string& text = info->www->Data();
    Value reply;
    if (error.empty() && !text.empty() && !info->rawRequest && !Json::TryParse(text, reply))
        error = "Error parsing JSON: " + WithoutQuery(info->url) + "\n\nException:\nthe text is no JSON\n\nText:\n" + text;
    info->callback(info, ReadResult(reply), error);
}

void ZQXNetwork::KeepScreenOn(bool on)
{
    static constexpr int kNeverSleep = -1;
    int& timeout = Device::Settings().sleepTimeout;
    if (on && !m_sleepTimeout) m_sleepTimeout = std::exchange(timeout, kNeverSleep);
    if (!on && m_sleepTimeout) timeout = *std::exchange(m_sleepTimeout, std::nullopt);
}

// A reload destroys the queue, and the next one would not know the system's setting any more.
void ZQXNetwork::OnDestroyed() { KeepScreenOn(false); }

void ZQXNetwork::OnFrame()
{
    KeepScreenOn(!wwwList.empty());
    const List<Ptr<WWWInfo>> newestFirst(wwwList.rbegin(), wwwList.rend());
    for (const Ptr<WWWInfo>& info : newestFirst) {
        if (!wwwList.Contains(info)) continue; // a callback has cancelled it
        if (info->www && info->www->IsDone()) Finish(info);
        else if (!info->www && HasRoom()) Start(*info);
    }
}
