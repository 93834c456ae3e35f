#pragma once
#include "core/Singleton.h"

ENUM(StaminaType, PVE = 0, PVP)

// Stamina grows with time: the player's record keeps when it will be full, and what was granted beyond that.
class StaminaManager : public DetachedSingleton<StaminaManager> {
public:
    uint32_t SecondsUntilFull(StaminaType type) const;
    void ConsumeStamina(StaminaType type, uint32_t amount);
    void RestoreFixedStamina(StaminaType type, uint32_t amount);
    void AddExtraStamina(StaminaType type, uint32_t amount);
    void RefillStamina();
};
