#include "app/assets/HeldBundle.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Any.h"
#include "engine/core/HoldFlag.h"

Routine HeldBundle::Load(Ptr<HeldBundle> place, std::string name, bool retryOnError, Done done, Any parameter)
{
    while (!place->m_bundle && place->m_loading) co_await NextFrame();
    if (!place->m_bundle) place->m_bundle = ZQXAssetBundleManager::GetAssetBundleByName(name);
    if (!place->m_bundle) {
        const HoldFlag loading(place->m_loading);
        auto loaded = New<Ptr<Bundle>>();
        co_await ZQXResourceManager::LoadAssetBundleCoroutine(name, [loaded](const Ptr<Bundle>& bundle) { *loaded = bundle; },
            {.type = AssetBundleType::OnDemandBundle, .retryOnError = retryOnError});
        place->m_bundle = *loaded;
    }
    if (done) done(place->m_bundle, parameter);
}

void HeldBundle::Unload()
{
    if (m_bundle) ZQXAssetBundleManager::UnloadAssetBundle(m_bundle, UnloadObjects::Keep);
    m_bundle = nullptr;
}
