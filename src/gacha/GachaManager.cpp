#include "gacha/GachaManager.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaRequests.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

static constexpr double kDetailsSeconds = 100;

DESCRIBE(GachaManager) { SCENE("FrontEndScene"); }

void GachaManager::OpenGacha(const Ptr<GachaEventStatus>& event, bool useToken, int64_t amount, int amountGuaranteed, MessageCallback done)
{
    Amount = amount;
    GachaEvent = event;
    UseToken = useToken;
    RewardEntries = {};
    Multiplayer::ExecuteWithBlocking(Multiplayer::OpenGacha(event->Event->ID, useToken, amount, amountGuaranteed, done)->AlsoIfLost());
    if (const Ref<GachaSequenceLoader>& room = GachaSequenceLoader::Instance()) room->Prepare();
}

List<Ptr<RewardEntry>>& GachaManager::ArrangeRewardOrder(List<Ptr<RewardEntry>>& entries)
{
    for (size_t i = 1; i < entries.size(); i++) {
        const Ptr<RewardEntry> entry = entries[i];
        const Ptr<WrestlerData> recruit = entry->GetRecruit();
        if (!recruit || !entry->IsNewPoster()) continue;
        const auto isSecondOne = [&](const Ptr<RewardEntry>& other) {
            const Ptr<WrestlerData> owned = other->GetRecruit();
            return owned && other->ItemRewarded->PosterUsage == PosterUsageType::TP && owned->GroupID() == recruit->GroupID();
        };
        size_t first = 0;
        while (first < i && !isSecondOne(entries[first])) first++;
        if (first == i) continue;
        entries.RemoveAt(i);
        entries.Insert(first, entry);
    }
    return entries;
}

bool GachaManager::IsSufficientGachaToken()
{
    return GachaEventDataManager::Instance().GetEventsWithBadge().Any([](const Ptr<GachaEventData>& event) {
        return event->Currency && event->Cost >= 1 && PlayerInfoScript::Resources().GetCurrencyAmount(event->Currency->ID) >= event->Cost;
    });
}

// ---- Details

Ptr<GachaDetailInfo> GachaManager::Exist(std::string_view eventID)
{
    const Ref<GachaManager>& manager = Instance();
    if (!manager || !manager->GachaInfo) return nullptr;
    return manager->GachaInfo->Find([&](const Ptr<GachaDetailInfo>& info) { return info->ID == eventID; });
}

bool GachaManager::KnowsToday()
{
    const Ref<GachaManager>& manager = Instance();
    return manager && manager->lastDetails.IsSet() && manager->lastDetails.Date() == TFUtils::ServerTimeUtc().Date();
}

void GachaManager::GetGachaDetails(MessageCallback done)
{
    const Ref<GachaManager>& manager = Instance();
    if (!manager) return done ? done(false, {}) : void();
    if (done && KnowsToday() && manager->lastDetails + Duration::FromSeconds(kDetailsSeconds) > TFUtils::ServerTimeUtc())
        return done(true, {});
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetGachaDetails(done)->AlsoIfLost());
}

bool GachaManager::OpenDetails(const Ptr<GachaEventData>& event)
{
    const Ptr<GachaDetailInfo> details = event ? Exist(event->ID) : nullptr;
    if (!details) return false;
    const auto status = New<GachaEventStatus>();
    status->Event = event;
    status->Active = true;
    status->LimitedTimeGacha = event->StartTime > TFUtils::ServerTimeUtc() || event->EndTime >= TFUtils::ServerTimeUtc();
    UIManager::Instance()->QueuePush(
        "frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", status}, {"eventInfo", details}}));
    return true;
}

// ---- What the server says

// So that the picture is there when the reward is revealed. One a frame: superstars are drawn for it.
static Routine LoadPicturesAhead(List<Ptr<RewardEntry>> entries)
{
    for (const Ptr<RewardEntry>& entry : entries) {
        const InventoryItemType type = entry->GetItemType();
        if (type != InventoryItemType::Token && type != InventoryItemType::Poster) continue;
        ZQXResourceManager::StartLooseLoad(entry->ItemRewarded->GetItemTexturePath(), "Texture", nullptr);
        co_await NextFrame();
    }
}

// Among those that were turned into the same thing, the balance grows from one to the next.
static void SortByBalance(List<Ptr<RewardEntry>>& entries, const List<size_t>& places)
{
    for (size_t i = places.size(); i-- > 1;) {
        Ptr<RewardEntry>&earlier = entries[places[i - 1]], &later = entries[places[i]];
        if (later->ItemRewarded && earlier->ItemRewarded && later->ItemRewarded->Balance < earlier->ItemRewarded->Balance)
            std::swap(earlier, later);
    }
}

static List<Ptr<RewardEntry>> ReadRewards(const Value& records, const Ptr<GachaEventStatus>& event)
{
    List<Ptr<RewardEntry>> entries;
    Map<std::string, List<size_t>> conversions;
    if (!records.IsList()) return entries;
    for (const Value& record : records.List()) {
        // One that is broken must not hide the others: they are paid.
        Guarded("a reward of a pull", [&] {
            const Ptr<RewardEntry> entry = RewardEntry::GachaResultToRewardEntry(Json::Parse(record.To<std::string>()));
            if (!entry) return;
            entry->CategorizeGachaRewards(event.get());
            entries.Add(entry);
            if (!entry->ConvertedToItem) return;
            List<size_t>& places = conversions.Make(entry->ConvertedToItem->itemID);
            places.Add(entries.size() - 1);
            SortByBalance(entries, places);
        });
    }
    return entries;
}

static void ProcessOpenGacha(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        Tell("!!ERROR", ZQXLocalization::Fill("!!SERVER_RESPONSE", ICMultiplayer::CodeOf(type)));
        return;
    }
    const Ref<GachaManager>& manager = GachaManager::Instance();
    if (!manager) return; // the player has left the home; all of it is in the profile
    manager->RewardEntries = ReadRewards(data.Current(), manager->GachaEvent);
    manager->StartRoutine(LoadPicturesAhead(manager->RewardEntries));
    manager->LastAnalyticsTransaction = data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr;
    PlayerInfoScript::Resources().GetBeltRuneManager()->UpdateLocalCacheAfterGotReward(/*forceUpdate=*/false);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->UpdateManagerRewardBadges();
}

static Ptr<GachaDetailInfo> ReadDetails(const Value& record)
{
    auto info = New<GachaDetailInfo>();
    info->ID = TFUtils::LoadString(record, "ID");
    info->isNew = TFUtils::LoadInt(record, "New") == 1;
    info->isAvailable = TFUtils::LoadInt(record, "Available") == 1;
    info->requiredSpins = TFUtils::LoadInt(record, "Value");
    info->timestamp = TFUtils::LoadLong(record, "Timestamp", 0);
    info->claimed = TFUtils::LoadInt(record, "Claimed");
    if (const Value* rewards = record.Find("Rewards"); rewards && rewards->IsList())
        for (const Value& reward : rewards->List())
            info->rewardList.Add(TFUtils::LoadString(reward, "item") + ":" + TFUtils::LoadString(reward, "amount"));
    return info;
}

static void ProcessGetGachaDetails(ICMPMessageType type, MessageCursor data)
{
    const Ref<GachaManager>& manager = GachaManager::Instance();
    if (ICMultiplayer::IsRefused(type) || !manager) return;
    List<Ptr<GachaDetailInfo>> infos;
    if (const Value records = data.Current(); records.IsList())
        for (const Value& record : records.List()) Guarded("the details of a gacha", [&] { infos.Add(ReadDetails(record)); });
    manager->GachaInfo = std::move(infos);
    manager->lastDetails = TFUtils::ServerTimeUtc();
    GachaManager::onDetails();
}

// Whoever is there at midnight gets the new day's ticket, too.
static const bool s_followsTheDays = [] {
    ServerHours::onNewDay += [] {
        if (PlayerInfoScript::IsReady() && !TutorialController::IsInFirstSteps()) Multiplayer::GetGachaDetails()->Execute();
    };
    return true;
}();

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::OPEN_GACHA, ProcessOpenGacha);
    hub.On(ICMPMessageType::GET_GACHA_DETAILS, ProcessGetGachaDetails);
});
