// The server's answers about offers.
#include "app/home/MainMenuController.h"
#include "app/home/R34MainMenuManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/StoreEvents.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

using Type = ICMPMessageType;

// ---- What the player hears of a refusal

namespace {
struct Refusal {
    int code;
    const char* text;
};
}
static constexpr int kNotFound = int(LarkspurErrorCode::NOTFOUND), kNotReady = int(LarkspurErrorCode::NOTREADY);
static constexpr int kUnknownOffer = -27000, kSoldOut = -27001, kWrongType = -27002;

static void Explain(Type type, std::initializer_list<Refusal> refusals)
{
    for (const Refusal& refusal : refusals)
        if (refusal.code == ICMultiplayer::CodeOf(type) && SimplePopupController::HasInstance()) Tell("!!ERROR", refusal.text);
}

// ---- Lists

static void ProcessGetOffers(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) OffersDataManager::Instance().SetOffers(data.Current());
    R34MainMenuManager::CheckOffers();
    // The store opens after a refusal, too, with what there is.
    if (const Ref<SpindleStartUpScene> start = SpindleStartUpScene::Instance()) start->ShouldWaitForOffersData = false;
}

static void ProcessGetOffersSBL(MessageCursor data)
{
    const Value* const links = data.Current().IsMap() ? data.Current().Find("offer_sbl") : nullptr;
    if (!links || !links->IsList()) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    for (const Value& link : links->List())
        if (const std::string id = TFUtils::LoadString(link, "id", ""); !id.empty())
            player.CoolDownOffers.Set(id, TFUtils::LoadUint(link, "expire", 1));
    if (const Ref<MainMenuController> home = MainMenuController::Instance(); home && home->isUponLogin)
        home->CheckToShowResurfaceTriggerPoint();
    player.isFinishedGetOffersSBL = true;
}

// ---- Purchases

static void ProcessHandleCheckIAPOfferResponse(Type type, MessageCursor)
{
    if (!ICMultiplayer::IsRefused(type)) return ICMultiplayerEvent::CheckIAPOfferEvent();
    Explain(type, {{kNotFound, "!!OFFER_NOT_FOUND"}, {kNotReady, "!!OFFER_NOT_FOUND"}, {kSoldOut, "!!OFFER_OUT_OF_STOCK"}});
}

// {item: amount}, ["{\"item_id\", \"poster_usage\"}"]: the latter are belts and runes.
static List<Ptr<RewardEntry>> ReadGrants(MessageCursor data)
{
    List<Ptr<RewardEntry>> rewards;
    if (data.Current().IsMap())
        for (const auto& [item, amount] : data.Current().Map())
            if (amount.To<int>() >= 1) rewards.Add(New<RewardEntry>(item, amount.To<int>()));
    if (!data.MoveNext() || !data.Current().IsList()) return rewards;
    for (const Value& text : data.Current().List())
        Guarded("an item of a purchase", [&] {
            const Value record = Json::Parse(text.Text());
            if (TFUtils::LoadInt(record, "poster_usage", -1) >= 0) return;
            const Ptr<RewardEntry> reward = New<RewardEntry>(TFUtils::LoadString(record, "item_id"), 1, "", "", -1, record);
            const InventoryItemType kind = reward->GetItemType();
            if (reward->IsBeltRuneGenerator() || kind == InventoryItemType::BeltItem || kind == InventoryItemType::RuneItem)
                rewards.Add(reward);
        });
    return rewards;
}

static void ProcessHandlePurchaseOfferR37(Type type, MessageCursor data)
{
    const std::string offerId = LKIAPManager::HasInstance() ? LKIAPManager::Instance()->currentAltOfferID : "";
    const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(offerId);
    if (ICMultiplayer::IsRefused(type)) {
        Explain(type, {{kWrongType, "!!R37_OFFER_TYPE_INVALID"}, {kSoldOut, "!!OFFER_OUT_OF_STOCK"}, {kUnknownOffer, "!!OFFER_NOT_FOUND"},
                          {kNotReady, "!!R37_OFFER_NOT_ACTIVE"}});
        if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::INSUFFICIENTFUNDS) && offer &&
            offer->OfferType == OfferTypeEnum::AlternativeCurrency)
            LKIAPManager::ShowNotEnoughCurrency(offer->AlternativeCostID);
        return;
    }
    if (!offer || offer->IsCoinOffer) return;
    offer->DecrementStock();
    if (offerId == "10_cashcontract") return; // its rewards come later
    RewardController_r25::Show("PurchaseOffer", ReadGrants(data), offerId);
}

static void ProcessGetPriceInUsd(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    if (const Value* cents = data.Current().Find("amount_usd")) ICMultiplayerEvent::onGetPriceInUsd(cents->To<int>());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_OFFERS, ProcessGetOffers);
    hub.On(Type::GET_OFFERS_SBL, Granted(ProcessGetOffersSBL));
    hub.On(Type::CHECK_IAP_OFFER, ProcessHandleCheckIAPOfferResponse);
    hub.On(Type::ALT_CURRENCY_OFFER_PURCHASE, ProcessHandlePurchaseOfferR37);
    hub.On(Type::GET_PRICE_IN_USD_PACKAGE, ProcessGetPriceInUsd);
    for (Type note : {Type::STORE_OFFER_STATE, Type::RESET_OFFER_STATE, Type::PLAYER_SEEN_OFFER})
        hub.On(note, ICMultiplayer::ReportRefusal);
});
