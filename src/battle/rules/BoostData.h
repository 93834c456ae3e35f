#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include <optional>

// A boost of the boost table: what it improves, for which superstars and when. Events, skins, flags and shops give them.
class BoostData {
public:
    std::string ID, Name, Description; // text keys
    std::string LogoTexture;
    std::string DurationType, EventAffected, WrestlerGroupID; // names of Boost_Duration_Type and Boost_Event_Type; a group or all
    int Duration = 0;
    std::string BoostResultType, BoostResultValue1, BoostResultValue2; // a name of Boost_Bonus_Types; how much; for which gems
    std::string Buff;                                                  // its effect: "Gem_Dmg_Perc"
    std::string BoostType;                                             // of limited-time boosts
    DateTime StartTime, EndTime;                                       // UTC
    std::string BuffDurationType;                                      // a name of BuffDurationType
    int BuffDurationNumb = 0;
    bool Mitigating = false;
    std::string MoveType, MoveName;
    int NumberTarget = 0;
    void Populate(const Record& record);

    bool IsActive() const;
    std::optional<Boost_Bonus_Types> GetBoostBonusType() const { return Parse<Boost_Bonus_Types>(BoostResultType); }
    std::string GetBuffDescFFWarscore() const; // of a boost of the feud's score
};
class BoostDataManager : public DataManager<BoostData> {
    TABLE_MANAGER(BoostDataManager)
public:
    // The groups that a limited-time boost helps now; none when no such boost was announced.
    std::optional<List<std::string>> CheckActiveLTBoost(std::string_view boostType) const;
};
