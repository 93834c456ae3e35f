#include "app/home/LiveEventAdvertisementTileScript.h"

#include "analytics/LKAdsManager.h"
#include "analytics/LKAdsPlacementInfo.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/LimitedTimeEventItem.h"
#include "app/home/MenuType.h"
#include "app/home/MiniTimer.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/hubs/EventCarouselData.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "store/offers/OffersDataManager.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/VIPPromotionData.h"
#include "superstars/rows/XPTableData.h"
#include "tutorial/TutorialController.h"

DESCRIBE(LiveEventAdvertisementTileScript)
{
    TEMPLATE(kTemplate);
    FIELDS(picture, title, description, timer)
    BUTTONS(OnClick)
}

// ---- The tile

void LiveEventAdvertisementTileScript::Populate(const Ptr<LimitedTimeEventItem>& event)
{
    mEvent = event;
    if (const std::string path = event->GetPicture(); !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, picture);
    if (event->EventCarousel && event->EventCarousel->ColorProvided) picture->SetColor(event->EventCarousel->Color);
    title->SetText(event->GetName());
    description->SetText(event->GetDescription());
    timer->GetObject().SetActive(event->EndTime > 0);
    if (event->EndTime > 0) timer->StartCountDown(event->EndTime, TFUtils::EpochTime());
}

void LiveEventAdvertisementTileScript::OnClick()
{
    if (mEvent) mEvent->JumpToEvent();
}

bool LiveEventAdvertisementTileScript::IsEventActive() const { return !mEvent || mEvent->IsRunning(); }
bool LiveEventAdvertisementTileScript::IsAdvert() const { return mEvent && mEvent->isAdvert; }
bool LiveEventAdvertisementTileScript::IsAdvertActive() const { return IsAdvert() && LKAdsManager::Instance()->isVideoExpectedToLoad(); }

// ---- What runs now

using Item = LimitedTimeEventItem;
using Items = LiveEventAdvertisementTileScript::Items;

struct Advertised {
    AdvertisedTo audience;
    Items items;
};

template <class Table, class Row>
static bool Find(std::string_view id, Ptr<Row>& row)
{
    row = id.empty() ? nullptr : Table::Instance().GetData(id);
    return row && row->IsActive();
}

// Lists an item for its row in the table of that audience; none when the row is missing or not active.
static Ptr<Item> Add(Advertised& list, std::string_view carouselId, std::string_view promotionId, int64_t end = 0)
{
    const Ptr<Item> item = New<Item>();
    const bool isFound = list.audience == AdvertisedTo::Vips ? Find<VIPPromotionDataManager>(promotionId, item->VipPromotion)
                                                             : Find<EventCarouselDataManager>(carouselId, item->EventCarousel);
    if (!isFound) return nullptr;
    item->EndTime = end;
    list.items.Add(item);
    return item;
}

static int64_t EndAfter(int64_t seconds) { return seconds > 0 ? TFUtils::EpochTime() + seconds : 0; }
static int64_t EndAt(const std::optional<DateTime>& time) { return time ? std::max<int64_t>(time->ToUnix(), 0) : 0; }

// VIPs are told by a row that names the event.
static void AddWelcomeRow(Advertised& list, const std::string& id)
{
    const Ptr<VIPPromotionData> promotion =
        list.audience == AdvertisedTo::Vips ? VIPPromotionDataManager::Instance().GetDataByID(id) : nullptr;
    Add(list, id, promotion ? promotion->ID : std::string());
}

static void AddWelcome(Advertised& list)
{
    const MiscParams& params = MiscParams::Instance();
    const Ptr<XPLevelData>& rank = PlayerInfoScript::Player().RankXpLevelData();
    if (rank && rank->mCurrentLevel < params.PVE_OnboardingCarousel_DeleteLevel)
        AddWelcomeRow(list, params.PVE_OnboardingCarousel_CarouselID);
}

static void AddGachas(Advertised& list)
{
    for (const Ptr<GachaEventStatus>& status : GachaEventDataManager::Instance().GetCurrentEvents()) {
        if (!status->LimitedTimeGacha || !status->Active || status->Event->HideTimer) continue;
        if (const Ptr<Item> item = Add(list, status->Event->EventCarouselID, status->Event->VipPromotionID, EndAt(status->Event->EndTime)))
            item->gachaStatus = status;
    }
}

// Those that the server has named, or before that those of the table.
static void AddGrabBags(Advertised& list)
{
    const Ref<GrabBagManager> manager = GrabBagManager::Instance();
    List<Ptr<GrabBagData>> rows;
    if (!manager || manager->purchaseableGrabBags.empty()) rows = GrabBagManager::GetCurrentGrabBagsLocal();
    else
        for (const auto& [id, bag] : manager->purchaseableGrabBags)
            if (bag->Data && bag->Stock > 0 && bag->Data->ShowInStore && (EndAt(bag->Data->EndTime) == 0 || bag->TimeLeft() >= 1))
                rows.Add(bag->Data);
    for (const Ptr<GrabBagData>& row : rows)
        if (const Ptr<Item> item = Add(list, row->EventCarouselID, row->VipPromotionID, EndAt(row->EndTime))) item->grabBag = row;
}

static void AddFightCards(Advertised& list)
{
    if (!FightCardManager::Instance()) return;
    for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards(HomeHubType::Events))
        if (const Ptr<Item> item = Add(list, card->Data->EventCarouselID, card->Data->VipPromotionID, EndAfter(card->GetTimeRemaining())))
            item->fightCard = card;
}

static void AddFeud(Advertised& list)
{
    const Ptr<FactionFeudData> feud = FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr;
    const int64_t now = TFUtils::EpochTime();
    if (!feud || feud->endTime <= now) return;
    const bool isPreparing = feud->startTime > now;
    if (const Ptr<Item> item = Add(list, feud->EventCarouselID(), feud->VipPromotionID, isPreparing ? feud->startTime : feud->endTime)) {
        item->factionFeud = feud;
        item->isFactionFeudPrepState = isPreparing;
    }
}

static void AddChapters(Advertised& list)
{
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetCurrentEvents())
        if (const Ptr<Item> item =
                Add(list, chapter->EventCarouselID(), chapter->VipPromotionID(), EndAfter(chapter->CheckChapterAvailability())))
            item->chapter = chapter;
}

static void AddTournament(Advertised& list)
{
    const Ref<BottomMenuController> menu = BottomMenuController::Instance(); // none in a battle
    if (!menu || !menu->IsMenuUnlocked(MenuType::PVPHub) || !PVPHubController::Instance()) return;
    const Ptr<VersusTourneyItemData> tourney = PVPHubController::Instance()->CurrentTournament;
    const int64_t left = tourney ? int64_t(tourney->GetSecondsUntilTournamentEnd()) : 0;
    if (const Ptr<Item> item = left >= 1 ? Add(list, tourney->EventCarouselID, tourney->VipPromotionID, EndAfter(left)) : nullptr)
        item->PvPTournament = tourney;
}

static void AddOffers(Advertised& list)
{
    const Ptr<SCSUserAttributes> segment =
        SpindleSessionManager::HasInstance() ? SpindleSessionManager::Instance()->SCSUserAttributes : nullptr;
    if (!segment) return;
    for (size_t i = 0; i < segment->OfferIDs.size(); ++i) {
        const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(segment->OfferIDs[i]);
        if (!offer || !offer->IsActive() || !PlayerInfoScript::Player().ValidCashContractOffers->IsOfferValid(*offer)) continue;
        if (const Ptr<Item> item = Add(list, offer->EventCarouselID, offer->VipPromotionID, EndAt(segment->OfferEndDates[i])))
            item->offer = offer;
    }
}

static void AddAdvert(Advertised& list)
{
    if (!SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Carousel)) return;
    const auto isAdvert = [](const auto& row) { return ContainsIgnoringCase(row.LinkUri, "dat.action.advert") && row.IsActive(); };
    const Ptr<EventCarouselData> row = EventCarouselDataManager::Instance().Find(isAdvert);
    const Ptr<VIPPromotionData> promotion = VIPPromotionDataManager::Instance().Find(isAdvert);
    if (list.audience == AdvertisedTo::Vips ? !promotion : !row) return;
    LKAdsManager& ads = *LKAdsManager::Instance();
    ads.LoadRewardedVideo(LKAdsPlacementType::Carousel, "carousel");
    if (const Ptr<Item> item = ads.isVideoExpectedToLoad() ? Add(list, row ? row->ID : "", promotion ? promotion->ID : "") : nullptr)
        item->isAdvert = true;
}

static void AddContests(Advertised& list)
{
    for (const Ptr<RBEEventData>& event : RBEManager::Instance()->lastRBEEvents)
        if (event->IsActive && EndAt(event->EndTime) > TFUtils::EpochTime()) // an ended one stays until its prizes are claimed
            if (const Ptr<Item> item = Add(list, event->EventCarouselID, event->VipPromotionID, EndAt(event->EndTime)))
                item->liveEvent = event;
}

static void AddSubscriptions(Advertised& list)
{
    for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase()) {
        if (PlayerInfoScript::Subscriptions().IsSubscriber(group->ID)) continue;
        if (const Ptr<Item> item = Add(list, group->CarouselID, "")) item->subscriptionGroup = group;
    }
}

static void AddSocialBoxes(Advertised& list)
{
    if (!SBGManager::Instance()) return;
    for (const Ptr<SBGDataResponse>& box : SBGManager::Instance()->ActiveSBGEvents) {
        const Ptr<SBGEventData> row = box->IsActive() ? SBGEventDataManager::Instance().GetData(box->ID) : nullptr;
        if (const Ptr<Item> item = row ? Add(list, row->CarouselID, "") : nullptr) item->sbgDataRes = box;
    }
}

Items LiveEventAdvertisementTileScript::GetLimitedTimeEventList(AdvertisedTo audience)
{
    Advertised list{audience, {}};
    for (auto add : {AddWelcome, AddGachas, AddGrabBags, AddFightCards, AddFeud, AddChapters, AddTournament}) add(list);
    if (!TutorialController::IsFTUEComplete()) return list.items; // nothing is sold during the first steps
    for (auto add : {AddOffers, AddAdvert, AddContests, AddSubscriptions, AddSocialBoxes}) add(list);
    return list.items;
}

Items& LiveEventAdvertisementTileScript::SortLimitedTimeEvent(Items& events)
{
    StableSort(events, [](const Ptr<Item>& a, const Ptr<Item>& b) { return a->GetPriority() < b->GetPriority(); });
    return events;
}

void LiveEventAdvertisementTileScript::GetPvPTournamentEvent(Callback<bool, const Value&> callback) { callback(true, Value()); }
