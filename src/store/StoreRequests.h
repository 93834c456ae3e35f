#pragma once
#include "engine/core/List.h"
#include "net/TFServerOp.h"

namespace Multiplayer {
UnsentRequest GetOffers(MessageCallback callback = nullptr);
UnsentRequest StoreOffersState(const List<std::string>& offerIds, const List<bool>& interacted, MessageCallback callback = nullptr);
UnsentRequest ResetOffersState(const List<std::string>& offerIds, MessageCallback callback = nullptr);
UnsentRequest UpdatePlayerSeenOffers(const List<std::string>& offersId, MessageCallback callback = nullptr);
UnsentRequest AddOfferCoolDown(const std::string& offerId, int endTime, MessageCallback callback = nullptr);
UnsentRequest GetOfferSBL(MessageCallback callback = nullptr);
UnsentRequest CheckIAPOffer(const std::string& offerId, MessageCallback callback = nullptr);
UnsentRequest AltCurrencyOfferPusrchase(const std::string& offerId, const std::string& offerPopup, MessageCallback callback = nullptr);
UnsentRequest GetAllCurrencyRegenerationTimers(MessageCallback callback = nullptr);
UnsentRequest GetCurrencyRegenerationTimers(const List<std::string>& currencyNames, MessageCallback callback = nullptr);
UnsentRequest RegenSkillRuneCurrency(MessageCallback callback = nullptr);
UnsentRequest PurchaseItem(
    const std::string& currencyId, const std::string& amount, const std::string& itemId, MessageCallback callback = nullptr);
UnsentRequest GetPlayerCashContracts(MessageCallback callback = nullptr);
UnsentRequest StartCashContract(const std::string& currencyId, MessageCallback callback = nullptr);
UnsentRequest ClaimCashContractRewards(const std::string& contractId, MessageCallback callback = nullptr);
UnsentRequest RedeemPromoCode(const std::string& promoCode, MessageCallback callback = nullptr);
}
