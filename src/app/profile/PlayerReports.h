#pragma once
#include "analytics/LKAnalyticsManager.h"
#include "engine/core/Ptr.h"

#include <optional>

class LKAnalyticsTransaction;
class WrestlerData;

// What the player gains and spends, and how he rises. Each movement of one item or currency is told twice: as "sys.game_transaction",
// and as "sys.gti" with what it means in the makers' words.
namespace LKAnalyticsManager {
using Why = const Ptr<LKAnalyticsTransaction>&; // none for an unknown reason

// `extra`: fields of this report alone. `value`: what the item is worth, when the server says so.
void TrackGameTransaction(std::string_view itemId, std::string_view itemName, double quantity, double balance, Why why,
    const Value& extra = {}, std::optional<double> value = {});
void TrackCurrencyTransaction(std::string_view currencyId, int64_t change, int64_t total, Why why, std::optional<double> value = {});
void R39TrackDustMultiple( // the currency that a belt or rune has brought
    std::string_view itemId, std::string_view currencyId, int64_t change, int64_t total, Why why);
void TrackWrestlerRecruitGameTransaction(const WrestlerData& superstar, Why why);
void TrackStartingQuantities();
Value GenderOf(const Ptr<WrestlerData>& superstar); // as an item's extra; none without a superstar

// With fewer fields. `context`: what it was used for.
void TrackItemTransaction(std::string_view itemId, int amount, int64_t balance, const std::string& context, Why why);
void TrackLevelUpEvent(int level, std::string_view itemId, int amount, Why why);
void TrackOffersTransaction(std::string_view itemId, Why why, int amount, int balance, const std::string& offerId);
void TrackFactionItemTransaction(std::string_view itemId, Why why);
void TrackFactionCurrencyTransaction(std::string_view currencyId, int amount, int balance, Why why);
void TrackPlayerRecycleItems(std::string_view recycledId, std::string_view earnedId, int quantity, int balance);
void TrackPlayerEarnAfterRecycle(std::string_view recycledId, std::string_view earnedId, int quantity, int balance);

// For the reports of features that build the first event themselves.
void TrackGameTransactionGti(
    const std::string& itemId, const std::string& itemName, double quantity, double balance, const Value& fields, Why why);

void TrackPlayerLevelup(int level, double secondsSinceLast);
void ClearDevicePropertiesForUser();    // another player plays from now on
void PopulateDevicePropertiesForUser(); // tells all about him, once it is known
void ClearBattleItemTrackingDict();
} // namespace LKAnalyticsManager
