#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Value.h"

class GachaEventData;

// The track of the manager's rewards.
class PlayerLaurelRewardEventManager {
public:
    void SetupDefault() { NOT_BUILT(); }
    void UpdateDataFromServer(const Value& record) { NOT_BUILT(); }
    void UpdateDataFromLocal(const Value& record) { NOT_BUILT(); }
    Value SerializeDataToDict() const
    {
        NOT_BUILT();
        return ValueMap();
    }
    bool HasRewardForDailyClaim() const
    {
        NOT_BUILT();
        return false;
    }
    bool IsAnyRewardClaimable() const
    {
        NOT_BUILT();
        return false;
    }
    bool isSubscribed() const
    {
        NOT_BUILT();
        return false;
    }
    Ptr<GachaEventData> LeagueGachaPremiumEvent() const // of the present league, for subscribers
    {
        NOT_BUILT();
        return nullptr;
    }
    bool CanPayLeagueGacha() const // the normal one, or the premium one where the player may use it
    {
        NOT_BUILT();
        return false;
    }
};
