#include "gacha/GrabBagMessages.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "events/league/DailyClaimPreview.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagModalScript.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "store/screen/StoreMain.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

GrabBagOpenData::GrabBagOpenData(const Value& record, bool keepRecord)
    : bagID(TFUtils::LoadString(record, "bag_id", "")),
      remainingStock(TFUtils::LoadInt(record, "remaining_stock", 0)),
      isToken(TFUtils::LoadBool(record, "is_token", false)),
      itemID(TFUtils::LoadString(record, "item_id", "")),
      amount(TFUtils::LoadInt(record, "amount", 0)),
      balance(TFUtils::LoadInt(record, "balance", 0)),
      convertedToItemID(TFUtils::LoadString(record, "converted_to", "")),
      convertedToAmount(TFUtils::LoadInt(record, "converted_to_amount", 0)),
      dataCache(keepRecord ? record : Value())
{
    const int usage = TFUtils::LoadInt(record, "poster_usage", 0);
    if (usage >= int(PosterUsageType::New) && usage <= int(PosterUsageType::TP)) posterUsage = PosterUsageType(usage);
}

Ptr<RewardEntry> GrabBagOpenDataToRewardEntry(const GrabBagOpenData& opened)
{
    const std::string id = RewardEntry::GetRewardID(opened.itemID, ':');
    const auto reward = New<RewardEntry>(id, opened.amount, 0, -1, opened.posterUsage, opened.balance, /*isBonus*/ false, opened.dataCache);
    if (!opened.convertedToItemID.empty())
        reward->ConvertedToItem = New<RewardEntry>(opened.convertedToItemID, opened.convertedToAmount, 0);
    return reward;
}

static std::optional<DateTime> LoadDate(const Value& record, const char* key)
{
    return ReadOptionalUtcDate(TFUtils::LoadString(record, key, ""));
}

GrabBagPurchasableData::GrabBagPurchasableData(const Value& record)
    : bagID(TFUtils::LoadString(record, "bag_id", "")),
      remainingStock(TFUtils::LoadInt(record, "remaining_stock", 0)),
      isToken(TFUtils::LoadBool(record, "is_token", false)),
      StartDate(LoadDate(record, "start")),
      EndDate(LoadDate(record, "end"))
{
}

// The records come as a list of JSON texts. One that cannot be read is skipped.
template <class Record, class... Options>
static List<Ptr<Record>> ReadRecords(const Value& texts, Options... options)
{
    List<Ptr<Record>> records;
    if (!texts.IsList()) return records;
    for (const Value& text : texts.List()) {
        try {
            const Value record = Json::Parse(text.To<std::string>());
            if (record.IsMap()) records.Add(New<Record>(record, options...));
            else LogWarning("The record of a grab bag is no JSON object.");
        } catch (const std::exception& error) {
            LogWarning(std::string("The record of a grab bag cannot be read: ") + error.what());
        }
    }
    return records;
}

static void ProcessGrabbagPurchasable(MessageCursor data)
{
    ICMultiplayerEvent::onProcessGrabBagPurchasable(ReadRecords<GrabBagPurchasableData>(data.Current()));
}

static constexpr struct {
    int code;
    std::string_view title, body;
    bool endsOpenAll;
} kRefusals[] = {
    {-5002, "!!R26_GRABBAG_INACTIVE_TITLE", "!!R26_GRABBAG_INACTIVE_BODY", false},
    {-5001, "!!R26_GRABBAG_OUT_OF_STOCK_TITLE", "!!R26_GRABBAG_OUT_OF_STOCK_BODY", false},
    {-2090, "!!R26_GRABBAG_CANT_OPEN_TITLE", "!!R26_GRABBAG_CANT_OPEN_BODY", false},
    {-25005, "!!ERROR", "!!R32_SUBS_ERROR_25005", true},
    {-25006, "!!ERROR", "!!R32_SUBS_ERROR_25006", true},
    {-25008, "!!ERROR", "!!R32_SUBS_ERROR_25008", true},
};

static void ExplainRefusal(ICMPMessageType type)
{
    const int code = ICMultiplayer::CodeOf(type);
    std::string title = ZQXLocalization::Get("!!ERROR"), body = ZQXLocalization::Fill("!!SERVER_RESPONSE", code);
    for (const auto& refusal : kRefusals) {
        if (refusal.code != code) continue;
        title = ZQXLocalization::Get(refusal.title);
        body = ZQXLocalization::Get(refusal.body);
        if (!refusal.endsOpenAll || !UIManager::HasInstance()) continue;
        if (const Ref<GrabBagModalScript> modal = UIManager::Instance()->TryGetScreen<GrabBagModalScript>()) modal->SetIsOpenAll(false);
    }
    if (SimplePopupController::HasInstance()) SimplePopupController::Instance()->ShowMessage(title, body);
    PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = true; // another device has bought the last ones, say
    if (StoreMain::IsShown()) StoreMain::Instance()->RefreshTab(/*keepOfferScrollerPos=*/true);
}

static void ProcessGrabbagOpen(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return ExplainRefusal(type);
    const List<Ptr<GrabBagOpenData>> items = ReadRecords<GrabBagOpenData>(data.Current(), /*keepRecord*/ true);
    const Ptr<LKAnalyticsTransaction> transaction = data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr;
    if (const int lastDailyBag = data.MoveNext() ? data.Current().To<int>() : 0; lastDailyBag > 0) {
        const bool isOfToday = std::exchange(PlayerInfoScript::Player().DailyBagLastReceivedTime, lastDailyBag) != uint32_t(lastDailyBag);
        if (isOfToday) DailyClaim::CountToday(); // else it was one of those that were kept
    }
    ICMultiplayerEvent::onProcessGrabBagOpen(items, transaction);
    InputLock::ForceUnlock();
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GRABBAG_PURCHASABLE, Granted(ProcessGrabbagPurchasable));
    hub.On(ICMPMessageType::GRABBAG_OPEN, ProcessGrabbagOpen);
    hub.On(ICMPMessageType::OPEN_FREE_BAG, ProcessGrabbagOpen);
});
