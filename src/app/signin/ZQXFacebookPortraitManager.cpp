#include "app/signin/ZQXFacebookPortraitManager.h"

#include "app/assets/ZQXWWWManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "engine/render/Texture.h"

DESCRIBE(ZQXFacebookPortraitManager) {}

// Takes one of the few places for downloads, and gives it back however the load ends.
class ZQXFacebookPortraitManager::Download {
public:
    Download(int& count, const std::string& url) : info(ZQXWWWManager::Instance()->GetTexture(url)), m_count(++count) {}
    Download(const Download&) = delete;
    ~Download()
    {
        m_count--;
        if (!info->IsOver()) info->uwr->Abort();
    }

    const Ptr<ZQXWWWManager::WWWInfo> info;

private:
    int& m_count;
};

void ZQXFacebookPortraitManager::LoadPortrait(const std::string& facebookUserID, PortraitCallback done, bool unloadOldest)
{
    if (facebookUserID.empty()) return done(nullptr, "");
    if (m_cache.Count() >= PORTRAIT_CACHE_SIZE && !unloadOldest) return done(nullptr, "portrait cache is full");

    const auto known = std::ranges::find(m_cache, facebookUserID, &Entry::facebookUserID);
    if (known == m_cache.end()) {
        StartRoutine(LoadPortraitCoroutine(facebookUserID, std::move(done)));
        return;
    }
    const Entry entry = *known;
    PutFirst(entry);
    done(entry.portrait, "");
}

Routine ZQXFacebookPortraitManager::LoadPortraitCoroutine(std::string facebookUserID, PortraitCallback done)
{
    while (m_loadCount >= MAX_CONCURRENT_LOADS) co_await NextFrame();
    const std::string base = SpindleLoadingUtils::GetGlobalSetting("facebook_graph_url");
    const Download download(m_loadCount, base + EncodeUrlPart(facebookUserID) + "/picture?type=large");
    co_await ZQXWWWManager::WaitForWWWCoroutine(download.info);
    if (!download.info->HasAnswer()) co_return done(nullptr, download.info->Error());

    const Ptr<Texture> portrait = Texture::Decode(download.info->uwr->Data(), facebookUserID);
    if (portrait) PutFirst({facebookUserID, portrait});
    done(portrait, "");
}

void ZQXFacebookPortraitManager::PutFirst(Entry entry)
{
    m_cache.RemoveIf([&](const Entry& other) { return other.facebookUserID == entry.facebookUserID; });
    m_cache.Insert(0, std::move(entry));
    if (m_cache.Count() > PORTRAIT_CACHE_SIZE) m_cache.pop_back();
}
