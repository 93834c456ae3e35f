#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class AbilityItem;
class WrestlerItem;

// How superstars grow. Take the "before" values when the player decides, and report when the server has agreed.
namespace LKAnalyticsManager {
ENUM(SuperStarProgressionType, FUSE = 0, EVO, AWAKEN, ENHANCE, MOVE_UPGRADE, BOSS_BREAKER_UPGRADE, DEFAULT)
struct EntourageEvents {
    static constexpr char NewContract[] = "new_contract", BreakContract[] = "break_contract", UpdateBonus[] = "update_bonus";
};
List<int> GetAbilityData(const WrestlerItem& superstar); // levels of its moves, those in use first
List<int> GetPlayerStats(const WrestlerItem& superstar); // by WrestlerStat
// Without values from before, as for a new one, those are 0.
void TrackSuperstarProgression(const std::string& groupId, const List<int>& abilitiesBefore, int talentBefore, int levelBefore,
    const List<int>& statsBefore, SuperStarProgressionType type, const std::string& bossBreaker = {});
void TrackSSLevelup(const Ptr<WrestlerItem>& superstar, const List<int>& statsBefore, const List<int>& statsNow, bool evolved,
    bool meetsRequirement, int64_t softCurrency, bool awakened, int collectionMax, bool fused);
void TrackTrainer(const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, bool comes);
// Of a move: before the request, and once it has risen.
void SetParametersForAbilitySkillUpDataTrack(const Ptr<WrestlerItem>& superstar, const Ptr<AbilityItem>& move, int price);
void SendAbilitySkillUpDataTrack(const AbilityItem& move, const std::string& spent);
void TrackEntourageEvent(
    const std::string& action, const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool isEffective, int slot = -1);
} // namespace LKAnalyticsManager
