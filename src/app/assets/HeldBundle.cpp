#include "app/assets/HeldBundle.h"

#include "app/assets/ZQXAssetBundleManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Bundle.h"
#include "engine/core/Any.h"
#include "engine/core/HoldFlag.h"

namespace {
// Whoever wanted a bundle may be gone before it comes. Nobody would close it then.
struct CloseIfLeft {
    std::string name;
    bool hasCome = false;

    ~CloseIfLeft()
    {
        if (hasCome || !ZQXAssetBundleManager::HasInstance()) return;
        // Without an address this only waits for the load that runs.
        ZQXAssetBundleManager::Instance()->LoadAssetBundle(
            {.name = name, .type = AssetBundleType::OnDemandBundle, .showProgressBar = false},
            [](const BundleResult& late) { ZQXAssetBundleManager::UnloadAssetBundle(late.bundle, UnloadObjects::Keep, /*queued=*/true); });
    }
};
} // namespace

Routine HeldBundle::Load(Ptr<HeldBundle> place, std::string name, bool retryOnError, Done done, Any parameter)
{
    while (!place->Get() && place->m_loading) co_await NextFrame();
    if (!place->Get()) place->m_bundle = ZQXAssetBundleManager::GetAssetBundleByName(name);
    if (!place->m_bundle) {
        const HoldFlag loading(place->m_loading);
        CloseIfLeft left{name};
        auto loaded = New<Ptr<Bundle>>();
        co_await ZQXResourceManager::LoadAssetBundleCoroutine(name, [loaded](const Ptr<Bundle>& bundle) { *loaded = bundle; },
            {.type = AssetBundleType::OnDemandBundle, .retryOnError = retryOnError});
        left.hasCome = true;
        place->m_bundle = *loaded;
    }
    if (done) done(place->m_bundle, parameter);
}

const Ptr<Bundle>& HeldBundle::Get() const
{
    if (m_bundle && !m_bundle->IsOpen()) m_bundle = nullptr;
    return m_bundle;
}

void HeldBundle::Unload()
{
    if (Get()) ZQXAssetBundleManager::UnloadAssetBundle(m_bundle, UnloadObjects::Keep);
    m_bundle = nullptr;
}
