#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

// Store, gacha and grab bags.
namespace Multiplayer {
Ptr<TFServerOp> GetOffers(MessageCallback callback = nullptr); // answered by GET_OFFERS
Ptr<TFServerOp> StoreOffersState(const List<std::string>& offerIds, const List<bool>& interacted, MessageCallback callback = nullptr);
Ptr<TFServerOp> ResetOffersState(const List<std::string>& offerIds, MessageCallback callback = nullptr);
Ptr<TFServerOp> UpdatePlayerSeenOffers(const List<std::string>& offersId, MessageCallback callback = nullptr);
Ptr<TFServerOp> AddOfferCoolDown(const std::string& offerId, int endTime, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetOfferSBL(MessageCallback callback = nullptr);
Ptr<TFServerOp> CheckIAPOffer(const std::string& offerId, MessageCallback callback = nullptr); // answered by CHECK_IAP_OFFER
// answered by ALT_CURRENCY_OFFER_PURCHASE
Ptr<TFServerOp> AltCurrencyOfferPusrchase(const std::string& offerId, const std::string& offerPopup, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetGachaDetails(MessageCallback callback = nullptr); // answered by GET_GACHA_DETAILS
// answered by OPEN_GACHA
Ptr<TFServerOp> OpenGacha(
    const std::string& gachaEventId, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback callback = nullptr);
Ptr<TFServerOp> AllGrabBagPurchasable(MessageCallback callback = nullptr); // answered by GRABBAG_PURCHASABLE
Ptr<TFServerOp> GrabBagPurchasable(bool tokenBagsOnly, bool isStore, MessageCallback callback = nullptr);
// answered by GRABBAG_OPEN
Ptr<TFServerOp> GrabBagOpen(const std::string& bagId, bool useToken, int64_t amount, bool isBuy, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetAllCurrencyRegenerationTimers(MessageCallback callback = nullptr); // answered by GET_ALL_CURRENCY_REGEN_TIMERS
// answered by GET_CURRENCY_REGEN_TIMERS
Ptr<TFServerOp> GetCurrencyRegenerationTimers(const List<std::string>& currencyNames, MessageCallback callback = nullptr);
Ptr<TFServerOp> RegenSkillRuneCurrency(MessageCallback callback = nullptr);
// answered by PURCHASE_ITEM
Ptr<TFServerOp> PurchaseItem(
    const std::string& currencyId, const std::string& amount, const std::string& itemId, MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPlayerCashContracts(MessageCallback callback = nullptr);
Ptr<TFServerOp> StartCashContract(const std::string& currencyId, MessageCallback callback = nullptr); // answered by START_CASH_CONTRACT
// answered by CLAIM_CASH_CONTRACT_REWARDS
Ptr<TFServerOp> ClaimCashContractRewards(const std::string& contractId, MessageCallback callback = nullptr);
Ptr<TFServerOp> RedeemPromoCode(const std::string& promoCode, MessageCallback callback = nullptr); // answered by REDEEM_PROMO_CODE

// For developers
Ptr<TFServerOp> Cheat_AddGrabBag(const List<std::string>& grabbags, int quantity, MessageCallback callback = nullptr);
}
