#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"

enum class PlayerType : int;

// What the pin meter and its indicators hear of.
struct PinMeterEvent {
    static inline Event<PlayerType, int> onPlayerHPChange; // of a pinned combatant: its health and shield together
};

// The meter on which a pin is fought out.
class PinMeterUI_R50 : public Singleton<PinMeterUI_R50> {
    COMPONENT(PinMeterUI_R50, Singleton<PinMeterUI_R50>)
public:
    void FreezeForAbilityUsage();
};
