/*
 * Declares the requests behind the store: offers and their state, gacha, grab bags, currency
 * timers, cash contracts and promo codes. Each function returns an UnsentRequest and takes its
 * callback last, so the callback can be dropped without touching the other arguments. Lists carry
 * several ids in one call, as in ResetOffersState. PurchaseItem takes its amount as text between
 * two ids, all three of the same type, so the compiler does not notice when they are swapped.
 */
#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Store, gacha and grab bags.
namespace Multiplayer {
UnsentRequest GetOffers(MessageCallback callback = nullptr); // answered by GET_OFFERS
// The ids and the flags are separate lists, and the signature does not tie their lengths or order;
// a caller has to keep them in step.
UnsentRequest StoreOffersState(const List<std::string>& offerIds, const List<bool>& interacted, MessageCallback callback = nullptr);
UnsentRequest ResetOffersState(const List<std::string>& offerIds, MessageCallback callback = nullptr);
UnsentRequest UpdatePlayerSeenOffers(const List<std::string>& offersId, MessageCallback callback = nullptr);
// endTime is a plain int, so a wider time value is narrowed on the way in.
UnsentRequest AddOfferCoolDown(const std::string& offerId, int endTime, MessageCallback callback = nullptr);
UnsentRequest GetOfferSBL(MessageCallback callback = nullptr);
UnsentRequest CheckIAPOffer(const std::string& offerId, MessageCallback callback = nullptr); // answered by CHECK_IAP_OFFER
// answered by ALT_CURRENCY_OFFER_PURCHASE
UnsentRequest AltCurrencyOfferPusrchase(const std::string& offerId, const std::string& offerPopup, MessageCallback callback = nullptr);
UnsentRequest GetGachaDetails(MessageCallback callback = nullptr); // answered by GET_GACHA_DETAILS
// answered by OPEN_GACHA
UnsentRequest OpenGacha(
    const std::string& gachaEventId, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback callback = nullptr);
UnsentRequest AllGrabBagPurchasable(MessageCallback callback = nullptr); // answered by GRABBAG_PURCHASABLE
// Both flags must be given and are of the same type, so the order counts: (true, false) sets
// tokenBagsOnly, (false, true) sets isStore.
UnsentRequest GrabBagPurchasable(bool tokenBagsOnly, bool isStore, MessageCallback callback = nullptr);
// answered by GRABBAG_OPEN
UnsentRequest GrabBagOpen(const std::string& bagId, bool useToken, int64_t amount, bool isBuy, MessageCallback callback = nullptr);
UnsentRequest GetAllCurrencyRegenerationTimers(MessageCallback callback = nullptr); // answered by GET_ALL_CURRENCY_REGEN_TIMERS
// answered by GET_CURRENCY_REGEN_TIMERS
UnsentRequest GetCurrencyRegenerationTimers(const List<std::string>& currencyNames, MessageCallback callback = nullptr);
UnsentRequest RegenSkillRuneCurrency(MessageCallback callback = nullptr);
// answered by PURCHASE_ITEM
UnsentRequest PurchaseItem(
    const std::string& currencyId, const std::string& amount, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetPlayerCashContracts(MessageCallback callback = nullptr);
UnsentRequest StartCashContract(const std::string& currencyId, MessageCallback callback = nullptr); // answered by START_CASH_CONTRACT
// answered by CLAIM_CASH_CONTRACT_REWARDS
UnsentRequest ClaimCashContractRewards(const std::string& contractId, MessageCallback callback = nullptr);
UnsentRequest RedeemPromoCode(const std::string& promoCode, MessageCallback callback = nullptr); // answered by REDEEM_PROMO_CODE

// For developers
UnsentRequest Cheat_AddGrabBag(const List<std::string>& grabbags, int quantity, MessageCallback callback = nullptr);
}
