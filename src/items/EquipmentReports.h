#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class BeltItem_R39;
class CurrencyData;
class FlagData;
class FlagSlotData;
class RuneItem_R39;
class MomentPosterBoostItem;
class MomentPosterItem;
class WrestlerItem;

// Belts, runes, flags and moment posters.
namespace LKAnalyticsManager {
ENUM(FlagAction, Unlock = 0, Upgrade, Equip, Unequip)
void TrackFlagEvent(const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, FlagAction action); // the slot may be none
void TrackFlagSlotEvent(const Ptr<FlagSlotData>& slot, FlagAction action);
// What a flag, or without one a slot, has cost.
void TrackFlagSystemCurrencyTransaction(
    const CurrencyData& currency, const Ptr<FlagData>& flag, const Ptr<FlagSlotData>& slot, int change, int64_t total, FlagAction action);
void TrackFlagCurrency(const CurrencyData& currency, int64_t balance); // in which flags are paid
void TrackMomentProgression(
    const std::string& action, const Ptr<MomentPosterItem>& poster, int64_t experience = 0); // that a level-up has brought
void CheckAndSendMomentPosterReadyToUnlock(const Ptr<CurrencyData>& token, int64_t before, int64_t now);
void SetBoostForSS(int slot, const List<Ptr<MomentPosterBoostItem>>& boosts);
// Currencies: what the action has cost or brought; 0 for nothing.
void TrackingStrapsProgression(const std::string& action, const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wearer,
    int64_t beltCurrency = 0, int64_t runeCurrency = 0);
ENUM(RuneAction, Earn = 0, LevelUp, Dust)
void TrackingRuneProgression(const Ptr<RuneItem_R39>& rune, RuneAction action, bool success);
} // namespace LKAnalyticsManager
