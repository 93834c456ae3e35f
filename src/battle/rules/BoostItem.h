#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Value.h"

// A boost that somebody holds, for a while or for one battle.
class BoostItem {
public:
    BoostItem() = default;
    explicit BoostItem(const Value& record); // as the player's are saved
    Value SaveToDict() const;

    std::string ID, Name, Description, logo, groupID;
    DateTime Start, End; // UTC
};
