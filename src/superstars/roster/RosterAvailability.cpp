// RosterInventoryController: who may be chosen, and who can be won.
#include "superstars/roster/RosterInventoryController.h"

#include "battle/preparation/LineUp.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "factions/feud/FactionFeudController.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaWeightTable.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "items/RewardEntry.h"
#include "pvp/club/FightClubController.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/UIManager.h"

using MenuMode = RosterInventoryController::MenuMode;

template <class T>
static Ref<T> FindStacked()
{
    return UIManager::Instance() ? UIManager::Instance()->TryGetScreen<T>() : nullptr;
}

// ---- Locks

bool RosterInventoryController::IsSelectWrestlerForFightCard() const
{
    return mMode == MenuMode::WrestlerSelect && FindStacked<FightClubController>();
}

// On the feud's own page its superstars are free, whatever the place asks for.
bool RosterInventoryController::IsFreeForFeud(const WrestlerItem& w) const
{
    return w.InFactionFeud && mMode != MenuMode::FactionFeud && mMode != MenuMode::PVP_DefenseSelect &&
           FindStacked<FactionFeudController>();
}

// The key of the words for what keeps him away here; none when nothing does.
const char* RosterInventoryController::WhatKeepsHim(const WrestlerItem& w) const
{
    if (mMode == MenuMode::PVP_DefenseSelect) return nullptr; // a defence takes nobody away from anything else
    if (w.ShouldLockSSInFBLineUp() && !isInFactionBossLineUpSetUp) return "!!R53_LOCK_SS_BY_BOSS_MODE";
    if (IsFreeForFeud(w)) return nullptr;
    // A feud keeps its superstars from all else once it has begun, and before that from fight cards.
    if (w.InFactionFeud && mMode != MenuMode::FactionFeud && (LineUp::IsHeldByFeud(w) || IsSelectWrestlerForFightCard()))
        return "!!FF_INFOBOX_UPGRADE_UNAVAILABLE";
    const bool canBeOnCard = mMode == MenuMode::FightCard || mMode == MenuMode::Invasion_DefenseSelect;
    return w.InFightCard && !canBeOnCard ? "!!FC_ROSTER_LOCKED_DESC" : nullptr;
}

bool RosterInventoryController::GetWrestlerLockState(const Ptr<WrestlerItem>& wrestler) const
{
    if (!wrestler || !wrestler->Form || WhatKeepsHim(*wrestler)) return true;
    return !IsFreeForFeud(*wrestler) && FailsSlot(*wrestler);
}

// His partner's group is taken; trainers count in place of all else that the slot asks for.
bool RosterInventoryController::FailsSlot(const WrestlerItem& w) const
{
    if (!mSSGroupToBlock.empty() && mSSGroupToBlock == w.Form->GroupID()) return true;
    if (mSSRequiredTrainerCount > 0) return w.GetTrainerCount() < mSSRequiredTrainerCount;
    return !mSSStableRequirements.empty() && !w.CanHeFightThisMatch(mSSStableRequirements, /*matchAll=*/true);
}

bool RosterInventoryController::SubscriptionVerification(const Ptr<WrestlerData>& wrestler) const
{
    const bool needsNone = mMode == MenuMode::FightCard || mMode == MenuMode::FactionFeud;
    if (!wrestler || !wrestler->isJQVS() || wrestler->CanBeAccessedByPlayer() || needsNone) return true;
    SubscriptionOfferDetailController_r32::Open(wrestler->JqvsSubsGroupID());
    return false;
}

// ---- The invasion

void RosterInventoryController::SkipInvasionUsedWrestlers()
{
    mWrestlerList.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) {
        return mInvasionUsedWrestlerList.Any([&](const Ptr<WrestlerItem>& used) { return used->Form->ID == wrestler->Form->ID; });
    });
}

void RosterInventoryController::PopulateInvasionUsedWrestlers(Tile tile, Ptr<WrestlerItem> wrestler)
{
    if (PopulateWrestlerTile(tile, wrestler, WrestlerTileMode::RosterInventory)) tile->SetLockStatus(true);
}

// ---- Loot

// Hands each reward of the current loot to `visit`, with the id of its event.
template <class F>
static void ForEachRewardInLoot(F visit)
{
    for (const Ptr<GachaEventStatus>& status : GachaMainController_r7::GetAvailableLootEvents(/*skipLimitedTime=*/false)) {
        const Ptr<GachaEventData> event = status ? status->Event : nullptr;
        if (!event || event->ID == MiscParams::Instance().GachaEventPremiumTutorialID) continue;
        if (event->ID == "VictoryGacha" || event->ID == "DailyGacha") continue;
        const Ptr<GachaWeightTable> table = event->WeightTable();
        const List<Ptr<RewardEntry>> rewards = table ? table->AllPossibleRewards(event->leagueLevel()) : List<Ptr<RewardEntry>>();
        if (rewards.empty()) LogWarning("Loot without rewards is no way to a superstar: " + event->ID);
        for (const Ptr<RewardEntry>& reward : rewards) visit(event->ID, *reward);
    }
}

Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot()
{
    Map<std::string, std::string> loot;
    ForEachRewardInLoot([&](const std::string& eventID, const RewardEntry& reward) {
        const Ptr<WrestlerData> recruit = reward.GetRecruit();
        if (recruit && !loot.Contains(recruit->GroupID())) loot.Set(recruit->GroupID(), eventID);
    });
    return loot;
}

Map<std::string, std::string> RosterInventoryController::GetAvailableWrestlerListInLoot_R56(const Ptr<WrestlerItem>& wrestler)
{
    Map<std::string, std::string> groupOrShard;
    if (!wrestler || !wrestler->Form) return groupOrShard;
    const std::string group(wrestler->Form->GroupID());
    const std::string shard(wrestler->Form->SSGroup() ? wrestler->Form->SSGroup()->ShardID() : "");
    ForEachRewardInLoot([&](const std::string& eventID, const RewardEntry& reward) {
        if (groupOrShard.Contains(eventID)) return;
        const Ptr<WrestlerData> recruit = reward.GetRecruit();
        if (recruit && recruit->GroupID() == group) groupOrShard.Set(eventID, group);
        else if (!shard.empty() && reward.itemID == shard) groupOrShard.Set(eventID, shard);
    });
    return groupOrShard;
}

std::string RosterInventoryController::GetLootIDForGetInLoot(std::string_view groupID, const Map<std::string, std::string>& loot)
{
    return loot.Get(groupID);
}

// ---- Shards

// Whoever has enough of them shows among the new ones, as the superstar that they bring.
void RosterInventoryController::CheckRecruitByShard(Superstars& list)
{
    list.RemoveIf([&](const Ptr<WrestlerItem>& wrestler) {
        if (mNewWrestlerList.Contains(wrestler)) return true;
        if (!wrestler->CanFuseOrRecruitByShard()) return false;
        const Ptr<WrestlerItem> target = wrestler->GetShardTargetWrestlerItem();
        if (!target->Form) return false;
        mNewWrestlerList.Add(target);
        return true;
    });
}
