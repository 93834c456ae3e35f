#include "app/profile/StaminaManager.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"

namespace {
// The fields of one kind in the player's record.
struct Stamina {
    uint32_t &fullAt, &extra;
    uint32_t secondsPerPoint;
};
}

static Stamina Of(StaminaType type)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const MiscParams& settings = MiscParams::Instance();
    if (type == StaminaType::PVE) return {player.PVEStaminaFullAtTime, player.ExtraPVEStamina, uint32_t(settings.SecondsPerStaminaPVE)};
    return {player.PVPStaminaFullAtTime, player.ExtraPVPStamina, uint32_t(settings.SecondsPerStaminaPVP)};
}

uint32_t StaminaManager::SecondsUntilFull(StaminaType type) const
{
    const uint32_t now = TFUtils::EpochTimeUint(), fullAt = Of(type).fullAt;
    return fullAt > now ? fullAt - now : 0;
}

void StaminaManager::ConsumeStamina(StaminaType type, uint32_t amount)
{
    auto [fullAt, extra, secondsPerPoint] = Of(type);
    const uint32_t fromExtra = std::min(extra, amount), now = TFUtils::EpochTimeUint();
    extra -= fromExtra;
    if (fromExtra && fromExtra == amount) return;
    if (now >= fullAt) fullAt = now - 1;
    fullAt += (amount - fromExtra) * secondsPerPoint;
}

void StaminaManager::RestoreFixedStamina(StaminaType type, uint32_t amount)
{
    auto [fullAt, extra, secondsPerPoint] = Of(type);
    if (TFUtils::EpochTimeUint() >= fullAt) extra += amount;
    else fullAt -= std::min(fullAt, amount * secondsPerPoint);
}

void StaminaManager::AddExtraStamina(StaminaType type, uint32_t amount) { Of(type).extra += amount; }
void StaminaManager::RefillStamina() { Of(StaminaType::PVE).fullAt = Of(StaminaType::PVP).fullAt = TFUtils::EpochTimeUint(); }
