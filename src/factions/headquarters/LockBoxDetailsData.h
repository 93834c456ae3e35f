#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"

#include <string>

class Value;

ENUM(LockBoxMemberRank, None = 0, Recruit, Enforcer, Officer, Leader, CoLeader)

// What somebody has put into the lockbox of his faction.
struct LockBoxMemberData {
    std::string id, name;
    LockBoxMemberRank rank = LockBoxMemberRank::None;
    int point = -1, level = -1;
    int64_t lastOnline = -1; // Unix milliseconds; 0 online, below 0 offline
};

// How far one faction has got with its lockbox, and by whom. The faction's page keeps it while others come in.
struct LockBoxDetailsData {
    void LoadFromDict(const Value& record); // throws a ValueError when it can't be read, and changes nothing then

    std::string id;
    int user_point = -1, lockbox_point = 0;
    List<LockBoxMemberData> details; // the most points first
};
