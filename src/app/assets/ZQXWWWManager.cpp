#include "app/assets/ZQXWWWManager.h"

#include "engine/assets/BundleRequest.h"

DESCRIBE(ZQXWWWManager) {}

Ptr<WatchedRequest> ZQXWWWManager::newWWW(std::string_view url, const WebRequest::Fields& form)
{
    return RegisterWWW(WebRequest::Post(url, form));
}

Ptr<WatchedRequest> ZQXWWWManager::newWWW(std::string_view url, std::optional<std::string> postData, const WebRequest::Fields& headers)
{
    const Ptr<WebRequest> request =
        postData ? WebRequest::Post(url, std::move(*postData), "application/x-www-form-urlencoded") : WebRequest::Get(url);
    for (const auto& [name, value] : headers) request->SetHeader(name, value);
    return RegisterWWW(request);
}

Ptr<WatchedRequest> ZQXWWWManager::GetAssetBundle(std::string_view url) { return RegisterWWW(New<BundleRequest>(url)); }

Ptr<WatchedRequest> ZQXWWWManager::LoadFromCacheOrDownload(std::string_view url, Hash128 hash)
{
    return RegisterWWW(New<CachedBundleRequest>(url, hash));
}

Ptr<WatchedRequest> ZQXWWWManager::LoadFromCacheOrDownload(std::string_view url, uint32_t version)
{
    return RegisterWWW(New<CachedBundleRequest>(url, version));
}

Ptr<WatchedRequest> ZQXWWWManager::RegisterWWW(Ptr<WebRequest> request)
{
    request->Send();
    return m_watch.Add(std::move(request));
}

void ZQXWWWManager::OnAppPause(bool paused)
{
    if (!paused) m_watch.NoteResume();
}

void ZQXWWWManager::OnDestroyed()
{
    m_watch.GiveUpAll();
    ZQXSingleton::OnDestroyed();
}
