#pragma once
#include "battle/rules/PlayerState.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"

// Announces what has befallen a side: a bleed, a boost, a stun.
class StatusDisplayController : public Singleton<StatusDisplayController> {
    COMPONENT(StatusDisplayController, Singleton<StatusDisplayController>)
public:
    void ShowDamageBoostStatus(const PlayerState::DamageBoostInfo& boost, PlayerType side);
    // As steps of the server announce them.
    void ShowBleedStatusR50(const PlayerState::BleedInfo& bleed, PlayerType side, int stackCount, bool isImmune, Completion<> done);
    void ShowRecurringStatusR50(const PlayerState::RecurringEffectInfo& effect, PlayerType side, bool isImmune, Completion<> done);
    void ShowDamageBoostStatusR50(const PlayerState::DamageBoostInfo& boost, PlayerType side, int stackCount, Completion<> done);

    bool shouldShowDamageModStackForOpp = false; // the waiting side has boosts that were not announced yet
};
