// WrestlerItem: moment posters, and the lock of the faction boss.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

// ---- Moment posters of the player that name this superstar

template <class F>
static List<Ptr<MomentPosterItem>> FindPosters(const WrestlerItem& wrestler, F matches)
{
    List<Ptr<MomentPosterItem>> found;
    const std::string_view group = wrestler.Form->GroupID();
    for (const Ptr<MomentPosterItem>& poster : PlayerInfoScript::Resources().MomentPosters)
        if (poster->WrestlerIDs().Contains(group) && matches(*poster)) found.Add(poster);
    return found;
}

List<Ptr<MomentPosterItem>> WrestlerItem::GetMomentPosterRelatedToWrestler() const
{
    return FindPosters(*this, [](const MomentPosterItem&) { return true; });
}
List<Ptr<MomentPosterItem>> WrestlerItem::GetMomentPostersAffectToWrestler() const
{
    return FindPosters(*this, [](const MomentPosterItem& poster) { return poster.IsUnlocked() && poster.AbleToUnlockBoost(); });
}
List<Ptr<MomentPosterItem>> WrestlerItem::GetActiveMomentPostersAffectToWrestler() const
{
    return FindPosters(*this, [](const MomentPosterItem& poster) { return poster.IsUnlocked() && poster.Activated; });
}

List<Ptr<MomentPosterBoostItem>> WrestlerItem::GetActivatedMomentPosterBoosts() const
{
    List<Ptr<MomentPosterBoostItem>> boosts;
    for (const Ptr<MomentPosterItem>& poster : GetActiveMomentPostersAffectToWrestler()) boosts.AddAll(poster->BoostItem());
    return boosts;
}
List<Ptr<MomentPosterBoostItem>> WrestlerItem::GetMomentPosterBoostsByGameMode(MomentPosterGameMode mode) const
{
    List<Ptr<MomentPosterBoostItem>> boosts;
    for (const Ptr<MomentPosterItem>& poster : GetMomentPostersAffectToWrestler())
        if (poster->Activated) boosts.AddAll(poster->GetBoostsByGameMode(mode));
    return boosts;
}

bool WrestlerItem::HasNoBenefitFromMomentPoster() const { return GetMomentPostersAffectToWrestler().empty(); }
bool WrestlerItem::HasContributedForMomentPosterRarityUp(const MomentPosterItem& poster) const
{
    return GetIntRarity() >= poster.TierRarityIntRequire();
}

// ---- Superstars in the line-up against the faction boss are locked in other modes while the event runs

bool WrestlerItem::IsLockInFactionBossLineup() const
{
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (!InFactionBossLineup || !factions || !boss) return false;
    if (!factions->PlayerAlliance || !factions->PlayerAlliance->hasRealAllianceName()) return false;
    return !(boss->currentBossEvent && boss->currentBossEvent->IsBattlePhaseLocked) && boss->IsBossEventPlayable();
}
bool WrestlerItem::ShouldWarningSSInFBLineUp() const
{
    return IsLockInFactionBossLineup() && BossEventManager::Instance()->InScoutMissionPhase();
}
bool WrestlerItem::ShouldLockSSInFBLineUp() const
{
    return IsLockInFactionBossLineup() && BossEventManager::Instance()->InBattleBossPhase();
}
