#pragma once
#include "app/assets/StallWatch.h"
#include "core/Singleton.h"
#include "engine/assets/Hash128.h"

// Sends requests for content, and gives up those that stand still. It outlives a reload.
//
//     const Ptr<ZQXWWWManager::WWWInfo> info = ZQXWWWManager::Instance()->newWWW(url);
//     co_await ZQXWWWManager::WaitForWWWCoroutine(info);
//     if (info->HasAnswer()) Read(info->uwr->Data());
class ZQXWWWManager : public ZQXSingleton<ZQXWWWManager> {
    COMPONENT(ZQXWWWManager, ZQXSingleton<ZQXWWWManager>)
public:
    using WWWInfo = WatchedRequest;

    Ptr<WWWInfo> newWWW(std::string_view url, const WebRequest::Fields& form);
    // A GET unless there is data to post.
    Ptr<WWWInfo> newWWW(std::string_view url, std::optional<std::string> postData = {}, const WebRequest::Fields& headers = {});
    Ptr<WWWInfo> GetTexture(std::string_view url) { return newWWW(url); }
    Ptr<WWWInfo> GetAssetBundle(std::string_view url); // past the cache
    Ptr<WWWInfo> LoadFromCacheOrDownload(std::string_view url, Hash128 hash);
    Ptr<WWWInfo> LoadFromCacheOrDownload(std::string_view url, uint32_t version);
    Ptr<WWWInfo> RegisterWWW(Ptr<WebRequest> request);

    static Routine WaitForWWWCoroutine(Ptr<WWWInfo> info) { return info ? info->Wait() : nullptr; }
    const List<Ptr<WWWInfo>>& GetWwwList() const { return m_watch.GetList(); }

    void OnFrame() override { m_watch.Check(); }
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

private:
    StallWatch m_watch;
};
