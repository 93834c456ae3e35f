#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class RBEUser;

// How far a battle has brought the player in a live event, for the results.
class RBEProgressData_UIBattle_R44 {
public:
    RBEProgressData_UIBattle_R44(Ptr<RBEUser> user, const Value& progress) : user(std::move(user)) { UpdateData(progress); }
    void UpdateData(const Value& progress) { NOT_BUILT(); } // {"old_point": 3, "inventory": {reward: points}}
    void UpdateDataR55(std::string_view itemID, int before, int added) { NOT_BUILT(); }

    Ptr<RBEUser> user;
};
