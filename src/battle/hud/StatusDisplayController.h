#pragma once
#include "battle/rules/PlayerState.h"
#include "core/Singleton.h"

// Announces what has befallen a side: a bleed, a boost, a stun.
class StatusDisplayController : public Singleton<StatusDisplayController> {
    COMPONENT(StatusDisplayController, Singleton<StatusDisplayController>)
public:
    void ShowDamageBoostStatus(const PlayerState::DamageBoostInfo& boost, PlayerType side);

    bool shouldShowDamageModStackForOpp = false; // the waiting side has boosts that were not announced yet
};
