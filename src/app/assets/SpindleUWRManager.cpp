/*
 * Wraps bundle requests, identified by a hash or a version, for the stall watch, and tells it when
 * the app resumes or this manager ends.
 */
#include "app/assets/SpindleUWRManager.h"

#include "engine/assets/BundleRequest.h"

DESCRIBE(SpindleUWRManager) {}

Ptr<WatchedRequest> SpindleUWRManager::LoadFromCacheOrDownload(std::string_view url, Hash128 hash)
{
    return RegisterUWR(New<CachedBundleRequest>(url, hash));
}

Ptr<WatchedRequest> SpindleUWRManager::LoadFromCacheOrDownload(std::string_view url, uint32_t version)
{
    return RegisterUWR(New<CachedBundleRequest>(url, version));
}

void SpindleUWRManager::OnAppPause(bool paused)
{
    if (!paused) m_watch.NoteResume();
}

void SpindleUWRManager::OnDestroyed()
{
    // Whoever still waits then finds its request over, with the error "timeout".
    m_watch.GiveUpAll();
    ZQXSingleton::OnDestroyed();
}
