/*
 * Builds the posts for gachas and grab bags. Each function turns its arguments into the fields of
 * one server path, passes the callback on and returns the request to its caller. Where an answer
 * type is given, it tells which message the reply belongs to.
 */
#include "gacha/GachaRequests.h"

#include "engine/core/Random.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"

namespace Multiplayer {

UnsentRequest GetGachaDetails(MessageCallback callback)
{
    return Post("lk_gacha/r7/get_gacha_details/", {}, std::move(callback), {.answer = ICMPMessageType::GET_GACHA_DETAILS});
}

UnsentRequest OpenGacha(const std::string& gachaEventId, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback callback)
{
    // Each call makes a new Guid, so two pulls with equal arguments still carry different request
    // ids. It goes into unsignedFields, apart from the four fields above it.
    return Post("lk_gacha/r7/open_gacha/",
        {{"event_type_id", gachaEventId}, {"use_token", Digit(useToken)}, {"amount", amount}, {"amount_guaranteed", amountGuaranteed}},
        std::move(callback),
        {.isPurchase = true, .unsignedFields = {{"request_id", Random::Guid()}}, .answer = ICMPMessageType::OPEN_GACHA});
}

UnsentRequest AllGrabBagPurchasable(MessageCallback callback)
{
    return Post("lk_grabbag/r37/get_purchasable_bags/", {}, std::move(callback), {.answer = ICMPMessageType::GRABBAG_PURCHASABLE});
}

UnsentRequest GrabBagPurchasable(bool tokenBagsOnly, bool isStore, MessageCallback callback)
{
    // Gives no answer type, unlike AllGrabBagPurchasable.
    return Post("lk_grabbag/get_purchasable_bags/", {{"use_token", int(tokenBagsOnly)}, {"is_store", int(isStore)}}, std::move(callback));
}

UnsentRequest GrabBagOpen(const std::string& bagId, bool useToken, int64_t amount, bool isBuy, MessageCallback callback)
{
    return Post("lk_grabbag/open_bag/", {{"bag_id", bagId}, {"use_token", int(useToken)}, {"amount", amount}, {"is_buy", int(isBuy)}},
        std::move(callback), {.isPurchase = true, .answer = ICMPMessageType::GRABBAG_OPEN});
}

UnsentRequest Cheat_AddGrabBag(const List<std::string>& grabbags, int quantity, MessageCallback callback)
{
    // All the ids travel as one JSON text in a single field, and the quantity is sent once for the
    // whole list.
    return Post("lk_grabbag/debug_add_bag/", {{"bag_tokens", JsonText(grabbags)}, {"amount", quantity}}, std::move(callback));
}

}
