#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Value.h"

// Collects what the boss lobby refuses and where its connection fails, and reports it together.
class FactionBossErrorLog {
public:
    ENUM_IN_CLASS(ErrorType, PlayerAction = 0, BattlePhaseLock, Connection)
    static constexpr int interval = 20; // seconds between two reports, at least

    void Send(ErrorType type, const std::string& action, const Value& data);

private:
    bool CanSend(ErrorType type);

    ValueList actionDatas; // not reported yet
    int64_t lastSendTime = 0;
    bool firstTime = true;
};
