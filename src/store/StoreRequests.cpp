#include "store/StoreRequests.h"

#include "net/ICMPMessageType.h"
#include "net/ICUrls.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetOffers(MessageCallback callback)
{
    return Post("offers/r37/get_offers/", {}, std::move(callback), {.answer = ICMPMessageType::GET_OFFERS});
}

UnsentRequest StoreOffersState(const List<std::string>& offerIds, const List<bool>& interacted, MessageCallback callback)
{
    return Post("offers/store_offer_state/", {{"offer_ids", JsonText(offerIds)}, {"is_clicked", JsonText(interacted)}}, std::move(callback),
        {.isMereNote = true});
}

UnsentRequest ResetOffersState(const List<std::string>& offerIds, MessageCallback callback)
{
    return Post("offers/reset_offer_state/", {{"offer_ids", JsonText(offerIds)}}, std::move(callback));
}

UnsentRequest UpdatePlayerSeenOffers(const List<std::string>& offersId, MessageCallback callback)
{
    return Post("offers/update_player_seentime/", {{"offer_ids", JsonText(offersId)}}, std::move(callback), {.isMereNote = true});
}

UnsentRequest AddOfferCoolDown(const std::string& offerId, int endTime, MessageCallback callback)
{
    return Post("offers/offer_sbl_seen/", {{"offer_id", offerId}, {"end_time", endTime}}, std::move(callback));
}

UnsentRequest GetOfferSBL(MessageCallback callback) { return Post("offers/get_offer_sbl/", {}, std::move(callback)); }

UnsentRequest CheckIAPOffer(const std::string& offerId, MessageCallback callback)
{
    return Post("offers/check_stock/", {{"offer_id", offerId}}, std::move(callback), {.answer = ICMPMessageType::CHECK_IAP_OFFER});
}

UnsentRequest AltCurrencyOfferPusrchase(const std::string& offerId, const std::string& offerPopup, MessageCallback callback)
{
    return Post("offers/purchase/", {{"offer_id", offerId}, {"offer_popup", offerPopup, !offerPopup.empty()}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::ALT_CURRENCY_OFFER_PURCHASE});
}

UnsentRequest GetAllCurrencyRegenerationTimers(MessageCallback callback)
{
    return Post(
        "lk_inventory/get_all_currency_regen_timers/", {}, std::move(callback), {.answer = ICMPMessageType::GET_ALL_CURRENCY_REGEN_TIMERS});
}

UnsentRequest GetCurrencyRegenerationTimers(const List<std::string>& currencyNames, MessageCallback callback)
{
    return Post("lk_inventory/get_currency_regen_timers/", {{"currency_ids", JsonText(currencyNames)}}, std::move(callback),
        {.answer = ICMPMessageType::GET_CURRENCY_REGEN_TIMERS});
}

UnsentRequest RegenSkillRuneCurrency(MessageCallback callback)
{
    return Post("lk_inventory/get_src_regen_timer/", {}, std::move(callback));
}

UnsentRequest PurchaseItem(const std::string& currencyId, const std::string& amount, const std::string& itemId, MessageCallback callback)
{
    return Post("lk_inventory/purchase_item/", {{"currency_id", currencyId}, {"cost", amount}, {"item_id", itemId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::PURCHASE_ITEM});
}

UnsentRequest GetPlayerCashContracts(MessageCallback callback)
{
    return Post(ICUrls::GET_PLAYER_CASH_CONTRACT_INFO, {}, std::move(callback));
}

UnsentRequest StartCashContract(const std::string& currencyId, MessageCallback callback)
{
    return Post(ICUrls::START_CASH_CONTRACT, {{"currency_id", currencyId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::START_CASH_CONTRACT});
}

UnsentRequest ClaimCashContractRewards(const std::string& contractId, MessageCallback callback)
{
    return Post(ICUrls::CLAIM_CASH_CONTRACT_REWARDS, {{"contract_id", contractId}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::CLAIM_CASH_CONTRACT_REWARDS});
}

UnsentRequest RedeemPromoCode(const std::string& promoCode, MessageCallback callback)
{
    return Post("lk_promo_code/redeem/", {{"code", promoCode}}, std::move(callback),
        {.isPurchase = true, .answer = ICMPMessageType::REDEEM_PROMO_CODE});
}

}
