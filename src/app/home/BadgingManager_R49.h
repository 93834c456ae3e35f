#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

class Value;

// The dots of the two battle shops: one lights when the shop's goods have changed.
class BadgingManager_R49 : public Singleton<BadgingManager_R49> {
    COMPONENT(BadgingManager_R49, Singleton<BadgingManager_R49>)
public:
    void SetNextBattleShopRefreshTime(bool premium, const std::string& currency, int64_t time); // Unix seconds
    bool IsShopBattleShopRefreshed(bool premium) const;
    std::string GetBattleShopBadgeID(bool premium) const;
    void ProcessGetBadgesResponse(const Value& reply);
    void RequestBadges(); // once

    void OnFirstFrame() override;

    Event<bool> OnBattleShopTimeEnd; // of the premium shop or the other

    bool CalledGetBadgesAPI = false;

private:
    void StartTimers();
    Routine CountDown(bool premium);

    RoutineHandle m_timers[2];
};
