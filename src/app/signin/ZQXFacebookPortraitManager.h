#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class Texture;

// The pictures that players have at Facebook. The hundred that were asked for last are kept.
class ZQXFacebookPortraitManager : public ZQXSingleton<ZQXFacebookPortraitManager> {
    COMPONENT(ZQXFacebookPortraitManager, ZQXSingleton<ZQXFacebookPortraitManager>)
public:
    static constexpr int MAX_CONCURRENT_LOADS = 3;
    static constexpr int PORTRAIT_CACHE_SIZE = 100;
    using PortraitCallback = Callback<const Ptr<Texture>&, const std::string&>; // the picture, or what went wrong

    // Without `unloadOldest` a full cache refuses.
    void LoadPortrait(const std::string& facebookUserID, PortraitCallback done, bool unloadOldest);
    void CancelLoad() { StopRoutines(); } // nobody is called back
    void ClearPortraitCache() { m_cache.clear(); }

private:
    struct Entry {
        std::string facebookUserID;
        Ptr<Texture> portrait;
    };
    class Download;

    Routine LoadPortraitCoroutine(std::string facebookUserID, PortraitCallback done);
    void PutFirst(Entry entry);

    List<Entry> m_cache; // the one used last comes first
    int m_loadCount = 0;
};
