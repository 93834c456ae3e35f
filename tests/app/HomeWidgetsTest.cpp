#include "app/home/BadgingManager_R49.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/LimitedTimeEventItem.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/home/MainMenuController.h"
#include "app/home/QuickAccessBarController.h"
#include "app/home/SSGachaPreview.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/hubs/EventCarouselData.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GrabBagData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlot_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/RewardEntry.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/PushMessageData.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/SidebarLinkData.h"
#include "tests/app/HomeFixture.h"
#include "ui/lists/ScrollLoopController.h"
#include "ui/popups/SimplePopupController.h"

struct HomeWidgetsTest : HomeSuite {};

static const std::string kQuick = "/MainMenuController/Content/Quick";
static const std::string kStrip = "/MainMenuController/Content/Strip";

// ---- The quick-access bar

TEST_F(HomeWidgetsTest, NamesFitTheirAmount)
{
    EXPECT_EQ(RewardEntry("HealthPack:1").DisplayName(), "Health Pack");
    EXPECT_EQ(RewardEntry("HealthPack:2").DisplayName(), "Health Packs");
    EXPECT_EQ(RewardEntry("Token_Black:1").DisplayName(), "Grey Bandage");
    EXPECT_EQ(RewardEntry("Uptime:1").DisplayName(), "VIP Time"); // has no other name
    EXPECT_EQ(ZQXLocalization::FillTag("!!TRAINER_REQUIRED", "<count>", "1"), "1 trainer needed");
    EXPECT_EQ(ZQXLocalization::FillTag("!!TRAINER_REQUIRED", "<count>", "3"), "3 trainers needed");
}

TEST_F(HomeWidgetsTest, ABannerThatComesAgainHasItsOwnCaptionAndCountdown)
{
    QuickAccessBarController& bar = *FindObject(kQuick)->GetComponent<QuickAccessBarController>();
    ASSERT_GE(bar.featuredEvents.Count(), 1);
    if (bar.featuredEvents.Count() > 1) // on most days a tour is on
        EXPECT_EQ(bar.featuredEvents[1].Type, QuickAccessBarController::EventType::LOLimitedTimeTourPVE);
    Announce(R"([42050, 0, {"league_id": 2}])"); // which has none
    Seconds(1);
    ASSERT_EQ(bar.featuredEvents.Count(), 1);
    EXPECT_FALSE(bar.NextEvent()); // alone, it stays

    const int now = TFUtils::EpochTime();
    const std::string tours = R"(["Road:0:)" + std::to_string(now + 5000) + R"(", "Road:0:)" + std::to_string(now - 5) +
                              R"(", "Nowhere:0:)" + std::to_string(now + 5000) + R"("])";
    server.Push(Json::Parse(R"([42050, 0, {"league_trigger_tour": )" + tours + "}]"));
    Seconds(1);
    bar.UpdateQAB();
    Seconds(1);
    ASSERT_EQ(bar.featuredEvents.Count(), 2); // neither the one that is over nor the unknown one
    EXPECT_EQ(bar.featuredEvents[1].DeepLink, "larkspur://dat.Action.quests/Road");
    EXPECT_EQ(FindObject(kQuick + "/Dots")->ChildCount(), 2);
    for (int round = 0; round < 4; ++round) { // the second time round the banners are in memory
        const bool isTour = round % 2;
        EXPECT_EQ(IsShown(kQuick + "/Timer"), isTour) << round;
        EXPECT_EQ(TextAt(kQuick + "/Ribbon/Text"), isTour ? "ON NOW" : "NEXT MATCH") << round;
        if (round == 1) Picture("tour");
        Seconds(5);
    }
    EXPECT_LE(bar.SecondsLeft(bar.featuredEvents[1]), 5000 - 20) << "its clock goes on while the others are shown";
    bar.OnSwipe(1);
    EXPECT_EQ(bar.currentEventIndex, 1);
    EXPECT_EQ(WhereLeads(kQuick), "frontEnd_event_info"); // on the map
}

TEST_F(HomeWidgetsTest, AFeudIsOnUntilItsEnd)
{
    const int64_t now = TFUtils::EpochTime();
    const Ptr<FactionFeudData> feud = New<FactionFeudData>();
    feud->banner = "UI/FactionFeuds/Feud";
    const Ptr<FactionFeudData> before = std::exchange(FactionFeudManager::Instance()->curFactionFeud, feud);
    const struct {
        int64_t start, end, secondsLeft; // from now; 0: it is not told of
    } cases[] = {{100, 200, 100}, {-100, 200, 200}, {-200, -1, 0}};
    for (const auto& c : cases) {
        feud->startTime = now + c.start;
        feud->endTime = now + c.end;
        const auto events = QuickAccessBarController::GetFactionFeud();
        EXPECT_NEAR(double(events.empty() ? 0 : events[0].EndTime), double(c.secondsLeft), 2) << c.start;
    }
    FactionFeudManager::Instance()->curFactionFeud = before;
}

// ---- The strip of events

static Ptr<LimitedTimeEventItem> Advertised(const char* row, int64_t end = 0)
{
    const Ptr<LimitedTimeEventItem> item = New<LimitedTimeEventItem>();
    item->EventCarousel = EventCarouselDataManager::Instance().GetData(row);
    item->EndTime = end;
    return item;
}

TEST_F(HomeWidgetsTest, TheStripGoesRoundAndDropsWhatIsOver)
{
    MainMenuController& home = *MainMenuController::Instance();
    const ScrollLoopController& loop = *FindObject(kStrip)->GetComponent<ScrollLoopController>();
    const auto tiles = [] { return FindObject(kStrip + "/Tiles")->ChildCount(); };
    home.mEventList = {Advertised("Promo_Club"), Advertised("Carousel_Tote", TFUtils::EpochTime() + 30)};
    home.RefreshEventAdvertisement();
    EXPECT_EQ(tiles(), 4); // two are too few to go round
    Seconds(0.5);
    Picture("strip");
    for (int index : {1, 2, 3, 0}) {
        Seconds(10.1);
        EXPECT_EQ(loop.CurrentIndex, index);
    }
    home.OnBeginDrag();
    Seconds(12);
    EXPECT_EQ(loop.CurrentIndex, 0);

    home.CheckEventAvailability();
    EXPECT_EQ(tiles(), 2);
    home.RemoveEventAdvertisement("Carousel_Tote");
    home.RemoveEventAdvertisement("unknown");
    EXPECT_EQ(tiles(), 1);
    home.RemoveEventAdvertisement("Promo_Club");
    EXPECT_EQ(tiles(), 0);
}

TEST_F(HomeWidgetsTest, OnlyEventsWithAnActiveRowAreAdvertised)
{
    const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData("Bag_Tote");
    const auto advertised = [&] {
        auto items = LiveEventAdvertisementTileScript::GetLimitedTimeEventList();
        items.RemoveIf([&](const Ptr<LimitedTimeEventItem>& item) { return item->grabBag != bag; }); // the other events of the week
        return items;
    };
    const std::string row = std::exchange(bag->EventCarouselID, "");
    EXPECT_TRUE(advertised().empty());
    bag->EventCarouselID = row;
    auto items = advertised();
    ASSERT_EQ(items.Count(), 1);
    EXPECT_EQ(items[0]->grabBag, bag);
    EXPECT_EQ(items[0]->GetName(), "Tote Bags");

    items.Add(New<LimitedTimeEventItem>());
    items.Add(New<LimitedTimeEventItem>());
    items[2]->liveEvent = New<RBEEventData>();
    items.Add(Advertised("Promo_Club"));
    List<int> order;
    for (const Ptr<LimitedTimeEventItem>& item : LiveEventAdvertisementTileScript::SortLimitedTimeEvent(items))
        order.Add(item->GetPriority());
    EXPECT_EQ(order, List<int>({20, 30, 159, 9999}));

    EventCarouselData own;
    own.Populate(Record(Json::Parse(R"({"BGColor": "x,255,0,51", "Textures": "a,,b", "EndDate": "2020-01-01 00:00:00"})")));
    EXPECT_EQ(own.Color, Color(0, 1, 0, 0.2f));
    EXPECT_EQ(own.Textures.Count(), 3);
    EXPECT_FALSE(own.IsActive());
}

// ---- What shows itself

TEST_F(HomeWidgetsTest, AnOfferWaitsForItsCoolDown)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    GameStateData& state = PlayerInfoScript::State();
    player.isFinishedGetOffersSBL = true;
    OffersDataManager::Instance().SetOffers(Json::Parse(R"([{"OffersID": "Offer", "StockQuantity": 1}])"));
    for (const bool isCooling : {true, false}) {
        const Ptr<SidebarLinkData> link = state.listNormalOffers.Set("Link", New<SidebarLinkData>());
        link->ID = "Link";
        link->OfferId = "Offer";
        player.CoolDownOffers.Set("Link", TFUtils::EpochTimeUint() + (isCooling ? 100 : -100));
        MainMenuController::Instance()->CheckToShowResurfaceTriggerPoint();
        Settle();
        EXPECT_EQ(SimplePopupController::Instance()->IsActive() || !MainMenuController::IsOnTop(), !isCooling);
        EXPECT_TRUE(state.listNormalOffers.empty());
    }
}

TEST_F(HomeWidgetsTest, AYesToNotificationsReachesTheServer)
{
    MainMenuController::Instance()->ShowNotificationPromptAtTriggerPoint(NotificationCategory::General);
    Seconds(1); // at home
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_notification_prompt_r52");
    EXPECT_GT(Preferences::GetInt("NOTI_PROMPT_RESURFACE_TIME"), TFUtils::EpochTime());
    Picture("notifications");
    EXPECT_EQ(WhereLeads("Panel/Buttons/Yes"), "frontEnd_main_menu_root");
    EXPECT_EQ(Json::Parse(server.LastRequest("lk_userdata/set_user_push_config/")["config"].Text())["General"].To<int>(), 2)
        << "at the chosen hours, as before";
}

TEST_F(HomeWidgetsTest, TheCheckOfContractsEndsOnceWhateverHappens)
{
    for (const bool isLost : {false, true}) {
        int ends = 0;
        if (isLost) server.Fail("lk_cashcontract/get_player_contract_info/", Fault::Closed, 9);
        MainMenuController::Instance()->CashContractCheck([&] { ++ends; })->Execute();
        Seconds(3);
        EXPECT_EQ(ends, 1) << isLost;
    }
    EXPECT_EQ(server.CountRequests("lk_cashcontract/start_contract/"), 0);
}

TEST_F(HomeWidgetsTest, AFollowerThatFailsDoesNotSilenceTheOthers)
{
    static int heard;
    heard = 0;
    const HomeScreenEventHub::Follower fails = [](const Any&) { throw std::runtime_error("a follower fails"); };
    const HomeScreenEventHub::Follower counts = [](const Any&) { ++heard; };
    for (const auto& follower : {fails, counts, counts}) HomeScreenEventHub::FollowTopic("Topic", follower);
    ExpectError("a follower fails");
    HomeScreenEventHub::EmitEventInTopic("Topic", {});
    EXPECT_EQ(heard, 2);
    for (const auto& follower : {fails, counts}) HomeScreenEventHub::UnFollowTopic("Topic", follower);
    HomeScreenEventHub::EmitEventInTopic("Topic", {});
    EXPECT_EQ(heard, 3);
    HomeScreenEventHub::UnFollowTopic("Topic", counts);
}

TEST_F(HomeWidgetsTest, TheSuperstarMakesWayAndComesBack)
{
    for (const bool show : {false, true}) {
        SSGachaPreview::Instance()->Show(show);
        Frames(2);
        EXPECT_EQ(IsShown("/MainMenuController/Hall/Ring/Champion"), show);
    }
}

// ---- Marks

TEST_F(HomeWidgetsTest, TheRostersDotAndTheVipsFollowWhatWaits)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.SetBadgeState(BadgeGroup::Roster, "SS_102", true);
    badges.DispatchRosterBadgeChanged(0);
    EXPECT_TRUE(IsShown("/BottomMenuController/Bar/Tabs/Roster/Badge"));

    LKPlayerData& player = PlayerInfoScript::Player();
    player.vipEndTime = TFUtils::EpochTimeUint() + 1000;
    for (const bool isDue : {true, false}) {
        player.lastTimeClaimTicket = isDue ? 0 : TFUtils::EpochTimeUint() + 100;
        badges.DispatchVipBadgeChanged();
        EXPECT_EQ(IsShown("/R34TopMenuManager/Top/Panel/Vip/Badge"), isDue);
    }
}

TEST_F(HomeWidgetsTest, TheShopsDotFollowsTheServersTime)
{
    BadgingManager_R49& shops = *BadgingManager_R49::Instance();
    shops.SetNextBattleShopRefreshTime(true, "Laurel", -1);
    const std::string reset = R"({"battle_shop_reset_at": {"Shop": {"Laurel": )" + std::to_string(TFUtils::EpochTime() + 4) + "}}}]";
    server.Push(Json::Parse("[49100, -1, " + reset));
    Seconds(1);
    EXPECT_EQ(shops.GetBattleShopBadgeID(true), "Laurel_-1");
    server.Push(Json::Parse("[49100, 0, " + reset));
    Seconds(1);
    EXPECT_FALSE(shops.IsShopBattleShopRefreshed(true));
    Seconds(4);
    EXPECT_TRUE(shops.IsShopBattleShopRefreshed(true));
    EXPECT_FALSE(shops.IsShopBattleShopRefreshed(false));
}

TEST_F(HomeWidgetsTest, MarksOfWhatIsGoneAreDropped)
{
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const auto running = New<RBEEventData>();
    running->ID = "Running";
    RBEManager::Instance()->lastRBEEvents = {running};
    struct Case {
        BadgeGroup group;
        const char *stays, *goes;
    };
    for (const Case& c :
        {Case{BadgeGroup::Roster, "SS_102", "SS_0"}, {BadgeGroup::Gacha, "Loot", "Old_s"}, {BadgeGroup::RBE, "Running", "Over"}}) {
        for (const char* key : {c.stays, c.goes}) badges.SetBadgeState(c.group, key, false);
        badges.IsRBEDataReady = true;
        badges.CleanupInactiveBadgeData(c.group);
        EXPECT_TRUE(badges.HasBadgeKey(c.group, c.stays)) << c.stays;
        EXPECT_FALSE(badges.HasBadgeKey(c.group, c.goes)) << c.goes;
    }
    RBEManager::Instance()->lastRBEEvents.clear();
}

TEST_F(HomeWidgetsTest, ContestSuperstarsAndBeltsAreMarkedUntilSeen)
{
    const Ptr<VersusTourneyItemData> tour = New<VersusTourneyItemData>();
    tour->ID = "Road";
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    RBEEventData contest;
    contest.ID = "Contest";
    const auto star = New<CSSData_R44>("SS_102");
    EXPECT_FALSE(badges.GetCSSTabBadge(contest, {star})); // it earns nothing anywhere
    star->cssTours.Add(tour);
    EXPECT_TRUE(badges.GetCSSTabBadge(contest, {star}));
    badges.SaveCSSBadge(contest, *star);
    EXPECT_FALSE(badges.GetCSSTabBadge(contest, {star}));
    badges.SaveCssTourBadge(contest, *star, *tour);
    EXPECT_FALSE(badges.GetBadgeState(BadgeGroup::RBE_CSS, "Contest_SS_102_Road"));

    BeltItem_R39 belt(Json::Parse(R"({"ID": "Belt", "Slots": {"Round": ""}, "Group": []})"));
    BadgingSystemManager_R48::Runes runes{New<RuneItem_R39>(Json::Parse(R"({"SlotID": "Square"})"))};
    EXPECT_EQ(badges.GetRosterBeltBadgeState(belt, &runes), 0);
    runes = {New<RuneItem_R39>(Json::Parse(R"({"SlotID": "Round"})"))};
    EXPECT_EQ(badges.GetRosterBeltBadgeState(belt, &runes), 1);
    belt.Slots[0]->UpdateRune("Taken");
    EXPECT_EQ(badges.GetRosterBeltBadgeState(belt, &runes), 0);
    PlayerInfoScript::Player().NewBelts.Set("Belt", true);
    EXPECT_EQ(badges.GetRosterBeltBadgeState(belt, nullptr), 1);
}
