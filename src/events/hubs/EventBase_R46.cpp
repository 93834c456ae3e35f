#include "events/hubs/EventBase_R46.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/render/Particles.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/LockPanelScript.h"
#include "events/hubs/RBEEventItem.h"
#include "ui/TemplateParts.h"

DESCRIBE(EventBase_R46)
{
    FIELDS(tourImage, txtTitle)
    OPTIONAL_FIELDS(txtLock, eventsTimer, lockPanel, badgeObj, rbeField, rbeEventItemPrefab, cssBonusIcon)
}

void EventBase_R46::Hide()
{
    if (!GetObject().IsActiveItself()) return;
    GetObject().SetActive(false);
    leave(this);
}

void EventBase_R46::ShowPicture(const std::string& path)
{
    if (tourImage && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, tourImage);
}

void EventBase_R46::ShowTime(int64_t seconds, Callback<> done)
{
    constexpr int64_t kForever = 365 * 86400;
    const bool hasEnd = seconds > 0 && seconds < kForever;
    Switch(eventsTimer, hasEnd);
    if (!eventsTimer || !hasEnd) return;
    eventsTimer->Refresh();
    eventsTimer->UpdateTimer(uint32_t(seconds), done ? done : Bind(this, &EventBase_R46::Hide));
}

void EventBase_R46::ShowLock(bool isLocked, const std::string& reason)
{
    Switch(lockPanel, isLocked);
    Write(txtLock, reason);
}

void EventBase_R46::ShowLeagueLock(bool isLocked, int league)
{
    ShowLock(isLocked, ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", league));
}

bool EventBase_R46::RefusesTap()
{
    if (!IsLocked()) return false;
    if (const Ref<LockPanelScript> lock = lockPanel->GetComponent<LockPanelScript>()) lock->OnTap();
    return true;
}

void EventBase_R46::ShowContests(const List<std::string>& ids)
{
    if (!rbeField || !rbeEventItemPrefab) return;
    for (const std::string& id : ids)
        if (const Ptr<RBEEventData> contest = RBEEventDataManager::Instance().GetDataR42(id))
            Instantiate(rbeEventItemPrefab, rbeField)->GetComponent<RBEEventItem>()->SetUp(contest);
}

void EventBase_R46::ShowContestSuperstars(const List<ICSSTour_R44*>& tours)
{
    if (cssBonusIcon) cssBonusIcon->Populate(tours, IsLocked());
}

// ---- The effect

void EventBase_R46::PopulateEffect(std::string_view vfxData, const Ref<Image>& picture)
{
    constexpr size_t kParts = 4;
    const List<std::string> parts = Split(vfxData, ',');
    if (parts.size() != kParts || !picture || ZQXLODManager::IsLowEndDevice()) return;
    const std::string path = "VFXs/" + parts[0] + "/" + parts[0];
    if (!Content::IsSafe(path)) return;
    m_effectPlace = picture;
    m_effectColors = List<std::string>(parts.begin() + 1, parts.end());
    const AssetBundleType type = ZQXResourceManager::IsUsingAssetBundles() ? AssetBundleType::OnDemandBundle : AssetBundleType::None;
    ZQXResourceManager::StartLoadResourceCoroutine(path, /*any kind*/ "", LKAssetBundleDownloader::GetVFXAssetBundleName(parts[0], false),
        {.type = type}, Bind(this, &EventBase_R46::OnEffectLoaded));
}

void EventBase_R46::OnEffectLoaded(const Ptr<Asset>& effect)
{
    const Ptr<TemplateAsset> found = As<TemplateAsset>(effect);
    if (!found || !found->GetRoot() || !m_effectPlace) return;
    const List<Ref<Particles>> particles =
        Instantiate(found->GetRoot(), &m_effectPlace->GetObject())->GetComponentsBelow<Particles>(Inactive::Include);
    if (particles.size() != m_effectColors.size()) return;
    for (size_t i = 0; i < particles.size(); ++i)
        if (Color color; !m_effectColors[i].empty() && Color::TryParse("#" + m_effectColors[i], color)) particles[i]->SetStartColor(color);
}
