#include "superstars/SuperstarReports.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/WrestlerItem.h"

List<int> LKAnalyticsManager::GetAbilityData(const WrestlerItem& superstar)
{
    NOT_BUILT();
    return {};
}
List<int> LKAnalyticsManager::GetPlayerStats(const WrestlerItem& superstar)
{
    List<int> stats;
    for (WrestlerStat stat : All<WrestlerStat>()) stats.Add(superstar.GetStat(stat));
    return stats;
}
void LKAnalyticsManager::TrackSuperstarProgression(const std::string& groupId, const std::string& action) { NOT_BUILT(); }
void LKAnalyticsManager::TrackSuperstarProgression(const std::string& groupId, const List<int>& abilitiesBefore, int talentBefore,
    int levelBefore, const List<int>& statsBefore, SuperStarProgressionType type, const std::string& bossBreaker)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackSSLevelup(const Ptr<WrestlerItem>& superstar, const List<int>& statsBefore, const List<int>& statsNow,
    bool evolved, bool meetsRequirement, int64_t softCurrency, bool awakened, int collectionMax, bool fused)
{
    NOT_BUILT();
}
void LKAnalyticsManager::TrackTrainer(const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, bool comes) { NOT_BUILT(); }
void LKAnalyticsManager::SetParametersForAbilitySkillUpDataTrack(
    const Ptr<WrestlerItem>& superstar, const Ptr<AbilityItem>& move, int price)
{
    NOT_BUILT();
}
void LKAnalyticsManager::SendAbilitySkillUpDataTrack(const std::string& note) { NOT_BUILT(); }
void LKAnalyticsManager::TrackEntourageEvent(
    const std::string& action, const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool isEffective, int slot)
{
    NOT_BUILT();
}
