#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Enums.h"

#include <string>

class AbilityItem;
class BadgeItem;
class LKBattleReward;
class LKOpponentData;
class WrestlerData;
class WrestlerEffectDataHelper;
class WrestlerItem;
enum class EffectSource;
enum class SpecialMatchType;

// Opponents, line-ups and rewards for matches without anybody on the other side.
namespace MPDebug {
List<Ptr<LKOpponentData>> CreateDummyLKOpponents();        // 3
List<Ptr<LKOpponentData>> CreateDummyBattleLogOpponents(); // 20
Ptr<LKOpponentData> GenerateLKOpponentsData();
Ptr<WrestlerItem> GetRandomWrestler();                                 // with random badges and moves
List<Ptr<BadgeItem>> GetRandomBadges();                                // 1 to 4
List<Ptr<AbilityItem>> GetRandomLoadout(const WrestlerItem& wrestler); // for each place another unlocked move, as long as there are any
LKBattleReward GetDummyPVPBattleReward(bool win);

std::string SerializeBots(const List<Ptr<WrestlerItem>>& wrestlers);
std::string R28_SerializeWrestler(const List<Ptr<WrestlerItem>>& wrestlers);

int GetTotalCardTalent(const WrestlerItem& wrestler);
int GetTotalBadgeTalent(const WrestlerItem& wrestler);
bool AllCardMaxed(const WrestlerItem& wrestler);
bool AllBadgeMaxed(const WrestlerItem& wrestler);
bool IsWrestlerMaxed(const WrestlerItem& wrestler);
inline int GetHighestRarity() { return 3; }

// Of those that loot can bring. None when nobody fits.
List<Ptr<WrestlerData>> GetAvailableWrestlerDataFromGachaPool();
Ptr<WrestlerItem> GetRandomWrestlerFromRarityAndTier(int rarity, WrestlerTier tier);
Ptr<WrestlerItem> FindWrestlerInRange(int talent); // who can have that talent
}

// Matches of the computer against itself.
struct AIvsAISettings {
    struct AbilitySetting {
        std::string abilityID;
        int abilityLevel = 0, abilityPriority = -1; // -1: none given
    };
    struct TrainerSetting {
        std::string wrestlerID;
        int talent = 0;
    };
    struct WrestlerSetting {
        std::string wrestlerID;
        int wrestlerLevel = 0, aiLevel = 0;
        List<AbilitySetting> abilities;
        List<TrainerSetting> trainers;
        List<Ptr<WrestlerEffectDataHelper>> beltRuneEffects;

        std::string ParseBeltRuneEffectsToString(EffectSource source) const;
        void ParseStringToBeltRuneEffects(EffectSource source, const std::string& text); // "set:2|set:3"
    };
    struct MatchSetting {
        std::string matchId;
        SpecialMatchType matchType{};
        int matchLoops = 0;
        List<WrestlerSetting> wrestlers;
    };
    List<MatchSetting> matches;
};
