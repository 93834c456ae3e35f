#include "superstars/hub/UpgradeReport.h"

#include "app/home/ScreenQueries.h"
#include "superstars/hub/RosterTokenEvoController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"

UpgradeReport::UpgradeReport(const WrestlerItem& before)
    : stats(LKAnalyticsManager::GetPlayerStats(before)),
      abilityLevels(LKAnalyticsManager::GetAbilityData(before)),
      talent(before.Talent()),
      level(before.Level())
{
}

void UpgradeReport::SendLevelUp(const Ptr<WrestlerItem>& now, Kind kind, int64_t softCurrency) const
{
    const List<int> statsNow = LKAnalyticsManager::GetPlayerStats(*now);
    const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
    LKAnalyticsManager::TrackSSLevelup(now, stats.empty() ? statsNow : stats, statsNow, kind == Kind::EVO,
        RosterTokenEvoController::IsEvoRequiredTokenMeet(now->Form->ID, true), softCurrency, kind == Kind::ENHANCE,
        roster ? roster->mCollectionCount : 0, kind == Kind::FUSE);
}

void UpgradeReport::SendProgression(const WrestlerItem& now, Kind kind) const
{
    LKAnalyticsManager::TrackSuperstarProgression(std::string(now.Form->GroupID()), abilityLevels, talent, level,
        stats.empty() ? LKAnalyticsManager::GetPlayerStats(now) : stats, kind);
}
