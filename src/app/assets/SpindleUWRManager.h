#pragma once
#include "app/assets/StallWatch.h"
#include "core/Singleton.h"
#include "engine/assets/Hash128.h"

// Makes and watches the start-up's requests for content; the caller sends them. A reload destroys it and aborts what
// is still running, since the next start could not open the same bundles otherwise.
class SpindleUWRManager : public ZQXSingleton<SpindleUWRManager> {
    COMPONENT(SpindleUWRManager, ZQXSingleton<SpindleUWRManager>)
public:
    using UWRInfo = WatchedRequest;

    Ptr<UWRInfo> newUWR(std::string_view url) { return RegisterUWR(WebRequest::Get(url)); }
    Ptr<UWRInfo> newUWR(std::string_view url, Hash128 hash) { return LoadFromCacheOrDownload(url, hash); }
    Ptr<UWRInfo> LoadFromCacheOrDownload(std::string_view url, Hash128 hash);
    Ptr<UWRInfo> LoadFromCacheOrDownload(std::string_view url, uint32_t version);
    Ptr<UWRInfo> RegisterUWR(Ptr<WebRequest> request) { return m_watch.Add(std::move(request)); }

    static Routine WaitForUWRCoroutine(Ptr<UWRInfo> info) { return info ? info->Wait() : nullptr; }
    const List<Ptr<UWRInfo>>& GetUWRList() const { return m_watch.GetList(); }

    void OnFrame() override { m_watch.Check(); }
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

private:
    StallWatch m_watch;
};
