#pragma once
#include "battle/rules/Enums.h"
#include "battle/rules/ParamValue.h"
#include "engine/core/DateTime.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include <optional>

class BoostData;

// A boost that somebody holds, for a while or for one battle, or one that applies by itself.
class BoostItem {
public:
    BoostItem() = default;
    explicit BoostItem(Ptr<BoostData> row);
    explicit BoostItem(const Value& record); // as the player's are saved
    Value SaveToDict() const;

    std::string ID, Name, Description, logo, groupID, boostGroup;
    DateTime Start, End; // UTC
    Boost_Duration_Type duration_type = Boost_Duration_Type::OneTime;
    Boost_Event_Type event_type = Boost_Event_Type::Both;
    Boost_Bonus_Types bonus_type = Boost_Bonus_Types::Damage;
    ParamValue value1; // its strength
    BuffDurationType durationType = BuffDurationType::Hit;
    int durationNumb = 0;
    bool mitigating = false;
    std::string moveType, moveName;
    int numberTarget = 0;
    Ptr<BoostData> bData; // none when the table no longer has it

    // Set by those who lend it.
    bool isFlagBoost = false;
    std::optional<BuffSource> SourceOverride;
    float scoutBoostValue = 0;
    std::string iconOvverride, descriptionOverride;

    bool IsTheSameBoost(const BoostItem& other) const; // the same effect for the same gems, however strong

private:
    void RegisterData(Ptr<BoostData> row);
};
