#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

// Keeps the invasion energy current: how long it is until the next unit, and a full store for each new invasion.
class InvasionEnergyRegenManager_R34 : public Singleton<InvasionEnergyRegenManager_R34> {
    COMPONENT(InvasionEnergyRegenManager_R34, Singleton<InvasionEnergyRegenManager_R34>)
public:
    static constexpr const char* kWasReset = "DidResetInvasionId"; // preference: for which invasion the server has filled it last
    void RefreshRegen();

    void OnEnabled() override;
    void OnAppPause(bool paused) override;

private:
    Routine Tick();
    Routine RefreshTimers();
    void ResetInvasionEnergyIfNeeded();

    RoutineHandle m_ticking, m_refreshing;
};
