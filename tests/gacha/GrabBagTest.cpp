#include "gacha/GrabBag.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "data/RarityTierData.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagModalScript.h"
#include "gacha/GrabBagModalScript_r25.h"
#include "gacha/GrabbagResultController.h"
#include "gacha/GrabbagShowInfoPromptController.h"
#include "gacha/GrabBagToolTipController_r25.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/shop/VersusShopBagItem_R36.h"
#include "pvp/VersusEvents.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionScheduledRewardData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/text/ZQXText.h"

using Filter = GrabBagManager::RequestBagsFilter;

static const char *const kList = "lk_grabbag/r37/get_purchasable_bags/", *const kOpen = "lk_grabbag/open_bag/";

class GrabBagTest : public HomeFixture {
public:
    static GrabBagManager& Bags() { return *GrabBagManager::Instance(); }
    static Ref<GrabBagModalScript> Modal() { return UIManager::Instance()->GetScreen<GrabBagModalScript>(); }
    static int64_t Owned(std::string_view currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }
    static Ptr<GrabBagInfo> OfToken(std::string_view id)
    {
        return GrabBagInfo::OfUnclaimed(New<GrabBag>(GrabBagDataManager::Instance().GetData(id), true));
    }
    // A message whose records are JSON texts.
    static std::string Message(int type, std::initializer_list<const char*> records)
    {
        return Json::Write(ValueList{type, 0, ValueList(records.begin(), records.end())});
    }

    void Show(ScreenInfo parameters)
    {
        UIManager::Instance()->QueuePush(GrabBagModalScript::prefabName, New<ScreenInfo>(std::move(parameters)));
        Settle();
    }
    std::optional<bool> AskForBags(Filter filter, bool isStore = false)
    {
        const auto answer = New<std::optional<bool>>();
        Bags().RequestPurchasableBags(filter, [answer](bool success) { *answer = success; }, isStore);
        Until([&] { return answer->has_value(); }, 130);
        return *answer;
    }
    std::string OnOffer()
    {
        std::string ids;
        for (const auto& [id, bag] : Bags().purchaseableGrabBags) ids += id + ":" + std::to_string(bag->Stock) + " ";
        return ids;
    }
    std::string ButtonsShown()
    {
        std::string names;
        for (const Ref<SceneObject>& button : FindBelow(Modal()->GetObject(), "Buttons")->Children())
            if (button->IsActive()) names += button->GetName() + " ";
        return names;
    }
    void TapOn()
    {
        Press("Stage/Continue");
        EXPECT_TRUE(Until([&] { return !Modal() || !Modal()->IsRevealing() || (IsShown("Stage/Continue") && !InputLock::IsLocked()); }));
        Seconds(0.4);
    }
    std::string AnswerPopup()
    {
        SimplePopupController& popup = *SimplePopupController::Instance();
        EXPECT_TRUE(Until([&] { return popup.IsActive(); }));
        Settle();
        const std::string text = popup.Title->GetText() + ": " + popup.Body->GetText();
        popup.OnClickYes();
        Settle();
        return text;
    }
};

TEST_F(GrabBagTest, TheListOfBagsIsKeptUntilItIsStale)
{
    server.Answer(kList,
        Message(6505,
            {R"({"bag_id": "Bag_Gym", "remaining_stock": 4, "is_token": true})", "no JSON",
                R"({"bag_id": "Bag_Gym", "remaining_stock": 9, "is_token": true})", R"({"bag_id": "nobody knows", "remaining_stock": 1})",
                R"({"bag_id": "Bag_Tote", "remaining_stock": 2})", R"({"bag_id": "Bag_Free", "remaining_stock": 0, "is_token": true})",
                R"({"bag_id": "Bag_Champion", "remaining_stock": 1, "is_token": true, "end": "2001-01-01 00:00:00"})"}));
    PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = true;
    const int asked = server.CountRequests(kList) + 1;
    EXPECT_EQ(AskForBags(Filter::Token), true);
    EXPECT_EQ(OnOffer(), "Bag_Gym:4 ");
    EXPECT_TRUE(Bags().tokenGrabBags.Contains("GymBagToken"));
    EXPECT_TRUE(GrabBagDataManager::Instance().GetData("Bag_Champion")->IsExpire());

    EXPECT_EQ(AskForBags(Filter::Token, true), true);
    EXPECT_EQ(OnOffer(), ""); // not shown in the store
    EXPECT_EQ(AskForBags(Filter::Currency, true), true);
    EXPECT_EQ(OnOffer(), "Bag_Tote:2 ");
    EXPECT_TRUE(Bags().tokenGrabBags.empty());
    Bags().UpdateGrabBag("Bag_Tote", -1);
    EXPECT_EQ(OnOffer(), "");
    EXPECT_EQ(server.CountRequests(kList), asked);

    // Neither a reply without the list nor a lost one passes for the success before.
    PlayerInfoScript::Instance()->isPurchasableGrabbagDirty = true;
    server.Answer(kList, "[21, 0]");
    EXPECT_EQ(AskForBags(Filter::Token), false);
    server.Fail(kList, Fault::Closed, 99);
    EXPECT_EQ(AskForBags(Filter::Token), false);
}

TEST_F(GrabBagTest, RevealsOneRewardAfterTheOther)
{
    server.Answer(kOpen, Message(6500, {R"({"item_id": "SoftCurrency:500", "amount": 500})", R"({"item_id": "nobody knows", "amount": 1})",
                                           R"({"item_id": "Poster_1021B", "amount": 1})",
                                           R"({"item_id": "Poster_1011B", "amount": 2, "poster_usage": 2, "balance": 130})",
                                           R"({"item_id": "Shard_112", "amount": 5})", R"({"item_id": "Token_Red", "amount": 3})"}));
    Show({{"grabbag", OfToken("Bag_Champion")}});
    Picture("bag");
    EXPECT_EQ(ButtonsShown(), "OpenBag ");
    EXPECT_EQ(TextAt("Offer/Tagline"), "Holds 3 of these");
    List<std::string> contents;
    for (const Ref<ZQXText>& text : FindObject("Contents/Tiles")->GetComponentsBelow<ZQXText>()) contents.Add(text->GetText());
    for (const char* text : {"500 to 4,000 Coins", "1-star Bronze to\n2-star Bronze", "1-star Bronze", "3 to 8 shards"})
        EXPECT_TRUE(contents.Contains(text)) << text;

    Press("OpenBag");
    ASSERT_TRUE(Until([&] { return IsShown("Stage/Continue"); }));
    Picture("bag-closed");
    EXPECT_TRUE(ToastController::Instance()->block);
    EXPECT_EQ(server.LastRequest(kOpen)["use_token"].To<int>(), 1);
    EXPECT_EQ(TextAt("Stage/Count/Number"), "x6");
    for (const char* left : {"x5", "x3", "x2"}) { // the unknown one is passed over
        TapOn();
        EXPECT_EQ(TextAt("Stage/Count/Number"), left);
        Picture(std::string("bag-prize-") + left);
    }

    // A second poster turns into shards.
    Press("Stage/Continue");
    Seconds(1.0);
    Picture("bag-shards");
    EXPECT_EQ(TextAt("Spark/Number"), "+40");
    EXPECT_TRUE(TextAt("Shards/Number").find("90") != std::string::npos) << TextAt("Shards/Number");
    Seconds(0.9);
    EXPECT_TRUE(TextAt("Shards/Number").find("130") != std::string::npos) << TextAt("Shards/Number");
    ASSERT_TRUE(Until([&] { return TextAt("Stage/Count/Number") == "x1"; }));

    // Shards of somebody new; two taps skip their flight.
    Press("Stage/Continue");
    Press("SkipShards");
    Picture("bag-shards-new");
    if (IsShown("SkipShards")) Press("SkipShards");
    EXPECT_TRUE(Until([&] { return TextAt("Stage/Count/Number") == "x0"; }, 0.5));

    // This server has left the token with the player, so another one is offered.
    TapOn();
    Picture("bag-again");
    EXPECT_TRUE(IsShown("OpenAgain") && !IsShown("BuyAgain"));
    EXPECT_FALSE(ToastController::Instance()->block);
    Press("Enough");
    Tap("Offer/Button_Close");
    EXPECT_FALSE(Modal());
}

// All prizes of a kind are shown on the same tile.
TEST_F(GrabBagTest, APrizeHasNoBannerOfTheOneBefore)
{
    const struct {
        const char *record, *banners;
    } prizes[] = {
        {R"({"item_id": "Pyjamas_101", "amount": 1, "converted_to": "HardCurrency", "converted_to_amount": 5})", "Worth "},
        {R"({"item_id": "Pyjamas_102", "amount": 1})", ""},
        {R"({"item_id": "Poster_1016B", "amount": 1, "poster_usage": 1})", "Sash/Fuse "},
        {R"({"item_id": "Shard_112", "amount": 5})", "Sash/Shards "},
        {R"({"item_id": "Poster_TP_1_Red", "amount": 1, "poster_usage": 2})", "Sash/Points/Banner "},
    };
    ValueList records;
    for (const auto& prize : prizes) records.Add(prize.record);
    server.Answer(kOpen, Json::Write(ValueList{6500, 0, records}));
    Show({{"grabbag", OfToken("Bag_Champion")}});
    Press("OpenBag");

    for (const auto& prize : prizes) {
        TapOn();
        std::string shown;
        for (const std::string banner : {"Worth", "Sash/Fuse", "Sash/Shards", "Sash/Points/Banner"})
            if (IsShown(banner)) shown += banner + " ";
        EXPECT_EQ(shown, prize.banners) << prize.record;
    }
}

TEST_F(GrabBagTest, IsPaidOnceAndOpensAlsoWhenTheAnswerIsLost)
{
    const std::string token(GrabBagDataManager::Instance().GetData("Bag_Champion")->Curency()->ID);
    const int64_t before = Owned(token);
    server.Fail(kOpen, Fault::Cut, 1);
    Show({{"grabbag", OfToken("Bag_Champion")}});
    Press("OpenBag");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsShowing(); }, 130));
    Seconds(1);
    EXPECT_EQ(Owned(token), before);
    SimplePopupController::Instance()->OnClickYes(); // asks again
    EXPECT_TRUE(Until([&] { return IsShown("Stage/Continue"); }));
    EXPECT_EQ(Owned(token), before - 1);
    EXPECT_EQ(server.Player()["currencies"][token].To<int64_t>(), before - 1);
}

TEST_F(GrabBagTest, OpensAllBagsAtOnce)
{
    AskForBags(Filter::Token);
    Bags().UpdateGrabBag("Bag_Gym", 2);
    const int64_t coins = Owned("SoftCurrency");
    Show({{"grabbag", OfToken("Bag_Gym")}});
    EXPECT_EQ(ButtonsShown(), "OpenAll ");

    // The first time it is explained.
    Tap("OpenAll");
    Picture("bag-info");
    const Ref<GrabbagShowInfoPromptController> prompt = As<GrabbagShowInfoPromptController>(UIManager::Instance()->TopScreen());
    ScrollView& pages = *prompt->GetComponentBelow<ScrollView>();
    Press("Next");
    EXPECT_TRUE(ReadingPause::IsOn()) << "two quick taps would turn two pages";
    Seconds(0.6);
    EXPECT_NEAR(pages.GetHorizontalPosition(), 0.33, 0.01);
    for (const auto& [swipedTo, page] : {std::pair(0.7f, 1.0f), {0.2f, 0.0f}, {0.05f, 0.33f}, {0.9f, 1.0f}}) {
        pages.SetHorizontalPosition(swipedTo);
        prompt->HandleOnEndDragContent();
        Seconds(0.6);
        EXPECT_NEAR(pages.GetHorizontalPosition(), page, 0.01);
        EXPECT_EQ(IsShown("LetsGo"), page == 1);
    }
    prompt->OnClickNext(); // and closed on the way
    Press("LetsGo");
    EXPECT_EQ(AnswerPopup(), "That Many?: You have 3, but only 2 can be opened now.");
    EXPECT_TRUE(pages.IsComponentEnabled()) << "nobody could swipe the next time";
    EXPECT_TRUE(PlayerInfoScript::Player().didShowInfo);

    TapOn();
    EXPECT_EQ(server.LastRequest(kOpen)["amount"].To<int>(), 3);
    EXPECT_EQ(Owned("GymBagToken"), 0);
    EXPECT_GT(Owned("SoftCurrency"), coins);
    Modal()->Back();        // nobody leaves without having seen what is in them
    Modal()->OnClickSkip(); // an impatient tap besides
    Settle();
    Picture("bag-summary");
    const Ref<GrabbagResultController> summary = As<GrabbagResultController>(UIManager::Instance()->TopScreen());
    ASSERT_TRUE(summary);
    EXPECT_GE(summary->mTileScripts.Count(), 4);
    EXPECT_EQ(FindObject("List/Tiles")->ChildCount(), summary->mTileScripts.Count());
    EXPECT_TRUE(Until([&] { return summary->DataRefreshDone; }));
    Press("Buttons/Done");
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
    EXPECT_FALSE(ToastController::Instance()->block);
}

TEST_F(GrabBagTest, ABagOfTheStoreIsBoughtAndRefusalsAreExplained)
{
    AskForBags(Filter::Currency);
    const int64_t cash = Owned("HardCurrency");
    Show({{"grabbag", GrabBagInfo::OfAvailable(Bags().purchaseableGrabBags["Bag_Tote"])}});
    Picture("bag-store");
    EXPECT_EQ(ButtonsShown(), "Buy ");
    EXPECT_EQ(TextAt("Offer/Available") + " for " + TextAt("Buy/Price"), "5/5 available for 30");
    Press("Buttons/Buy");
    for (int tap = 0; tap < 4; tap++) TapOn();
    EXPECT_LE(Owned("HardCurrency"), cash - 15); // it may have held some
    EXPECT_EQ(OnOffer(), "Bag_Tote:4 TokenBag_Low:10 TPBag_Mid:10 Consumables_Bag_High:10 ");

    for (const auto& [code, text] :
        {std::pair(-5001, "Shelf Empty: Somebody was faster."), {-5000, "Something Went Wrong: The server says: -5000"}}) {
        server.Answer(kOpen, "[6500, " + std::to_string(code) + "]");
        Press("BuyAgain");
        EXPECT_EQ(AnswerPopup(), text);
    }
    EXPECT_TRUE(ToastController::Instance()->block);
    Modal()->Back();
    Settle();
    EXPECT_FALSE(ToastController::Instance()->block);
}

TEST_F(GrabBagTest, TheFreeBagComesOnceADay)
{
    ASSERT_TRUE(Until([] { return PlayerInfoScript::League().CurrentLeagueLevel() == 3; }));
    Tap("Right/FreeBag");
    Picture("bag-free");
    EXPECT_EQ(TextAt("Offer/Available"), "2 available"); // that of the day, and one for a token
    Tap("LeagueAfter");
    EXPECT_EQ(TextAt("Offer/Name") + ", " + TextAt("Offer/Locked"), "Bulging Free Bag, Opens in league\u00A04");
    EXPECT_FALSE(IsShown("OpenBag") || IsShown("OpenAll"));
    Tap("LeagueBefore");

    for (const char* button : {"OpenBag", "OpenAgain"}) {
        const int64_t coins = Owned("SoftCurrency");
        Press(button);
        do TapOn();
        while (Modal() && Modal()->IsRevealing()); // more comes with that of the day
        EXPECT_GT(Owned("SoftCurrency"), coins);
    }
    Settle();
    EXPECT_FALSE(Modal()); // nothing is left
    EXPECT_TRUE(IsShown("FreeBag/Timer"));

    Press("Right/FreeBag");
    Tap("OpenBag");
    Picture("bag-free-waiting");
    EXPECT_TRUE(TextAt("OpenBag/Label").starts_with("Next bag: "));
    EXPECT_EQ(server.CountRequests("lk_userdata/open_free_bag/"), 2);
}

// All on the same screen, which must keep nothing of the push before.
TEST_F(GrabBagTest, EachModeHasItsButtons)
{
    using Mode = GrabBagMode;
    using SubMode = GrabBagR23SubMode;
    const auto offer = [](int price) {
        const auto item = New<VersusShopBagItem_R36>();
        item->ID = "offer";
        item->mShopItemData = New<VersusBagItemData>(VersusBagItemData{
            .Price = price, .PurchasableLimit = 1, .Items = {New<RewardEntry>("Poster_1021B:3"), New<RewardEntry>("SoftCurrency:50")}});
        return ScreenInfo{
            {"grabbag_mode", Mode::VersusBagInfo}, {"grabbag_submode", SubMode::VersusItemInfo}, {"info_versus_currency_item", item}};
    };
    Ptr<PlayerSubsData> newest;
    const auto subscription = [&newest](int waiting, int secondsToEnd, int secondsToNext) {
        const int now = TFUtils::EpochTime();
        const Value rewards =
            ValueMap{{"weekly", ValueMap{{"unclaim_count", waiting}, {"next_occurrences", ValueList{now + secondsToNext}}}}};
        const auto bag = GrabBagInfo::OfAvailable(New<GrabBag>(GrabBagDataManager::Instance().GetData("Bag_Tote"), false));
        bag->SetStock(waiting);
        bag->SetTimeLeft(now + secondsToNext);
        newest = New<PlayerSubsData>("group", uint32_t(now + secondsToEnd), "", "", rewards, 1, "");
        return ScreenInfo{{"grabbag", bag}, {"grabbag_mode", Mode::SubsScheduleReward}, {"player_sub_data", newest},
            {"schedule_reward_data", New<SubscriptionScheduledRewardData>(SubscriptionScheduledRewardData{"weekly"})}};
    };
    const Ptr<GrabBagInfo> bag = OfToken("Bag_Champion");
    const std::pair<ScreenInfo, std::string> cases[] = {
        {{{"grabbag", bag}, {"grabbag_submode", SubMode::R32_SBG_ViewOnly}}, ""},
        {{{"grabbag", bag}}, "OpenBag "},
        {{{"grabbag", bag}, {"grabbag_mode", Mode::InfoView}}, ""},
        {{{"grabbag", bag}, {"grabbag_mode", Mode::MissionReward}, {"grabbag_reward_available", true}}, "Claim "},
        {{{"grabbag", bag}, {"grabbag_mode", Mode::MissionReward}, {"grabbag_progress", 99}}, ""},
        {{{"grabbag", bag}, {"grabbag_mode", Mode::CashContractBag}}, "OpenBag "},
        {{{"grabbag", bag}, {"grabbag_mode", Mode::FactionBonusObjectivePossibleReward}}, ""},
        {subscription(3, 900, 600), "OpenAll "},
        {subscription(1, 900, 600), "OpenBag "},
        {subscription(0, 900, 600), "OpenBag "},
        {subscription(0, 900, 900), ""},
        {subscription(0, -5, 600), "Subscribe "},
        {{}, "Buy "},
        {offer(9999), ""},
        {offer(10), "Versus "},
    };
    for (int number = 0; const auto& [parameters, buttons] : cases) {
        Show(parameters);
        EXPECT_EQ(ButtonsShown(), buttons) << "case " << number;
        number++;
    }

    ICMultiplayerEvent::onBuyVersusItemSuccess("offer", 1);
    EXPECT_EQ(TextAt("Stage/Count/Number"), "x4"); // each poster by itself

    // A subscription without further rewards is renewed while its bag is on screen.
    Show(subscription(0, 900, 900));
    newest->ScheduleRewards["weekly"].UnclaimCount = 1;
    ICMultiplayer::Instance()->UpdateMessagesHandler(Value(ValueList{ICMPMessageType::UPDATE_SUBSCRIPTION_DATA, 0, ValueList{}}));
    EXPECT_EQ(ButtonsShown(), "OpenBag ");

    // What the faction's store has sold opens by itself, and once.
    for (const ScreenInfo& parameters :
        {ScreenInfo{{"grabbag", bag}, {"grabbag_submode", SubMode::MerchStoreAutoOpen}}, ScreenInfo{{"grabbag", bag}}}) {
        Show(parameters);
        EXPECT_EQ(server.CountRequests(kOpen), 1);
        EXPECT_EQ(Modal()->IsRevealing(), parameters.KeyExists("grabbag_submode"));
    }
    EXPECT_TRUE(IsShown("Offer/Button_Close") && !IsShown("Body/Stage"));
}

// ---- Odds

TEST_F(GrabBagTest, RewardsStandInRowsOfThreeBelowTheirRarity)
{
    GrabBagRarity rarity{New<RarityTierData>(), {}};
    rarity.RarityData->ID = "9";
    for (int i = 0; i < 7; i++) rarity.RewardEntries.Add(New<RewardEntry>("SoftCurrency"));
    const auto section = Instantiate(Template::Load("Prefabs/Bags/Rarity"))->GetComponent<GrabBagItemController_r25>();
    section->Populate(rarity, {});
    std::string rows;
    for (const Ref<SceneObject>& row : section->ScrollRoot->Children()) rows += std::to_string(row->Children().size());
    EXPECT_EQ(rows, "331");
    EXPECT_EQ(section->SectionTitle->GetText(), "") << "a rarity that nobody knows";
}

TEST_F(GrabBagTest, TheOddsOfTheNextBagReplaceThoseBefore)
{
    Show({{"grabbag", OfToken("Bag_Champion")}, {"grabbag_mode", GrabBagMode::InfoView}});
    const Ref<GrabBagToolTipController_r25> odds = Modal()->GetComponentBelow<GrabBagToolTipController_r25>();
    const auto lines = [&] { return odds->GetComponentsBelow<ToolTipInfoTileController_r25>(); };
    ASSERT_EQ(lines().size(), 3);
    EXPECT_EQ(lines()[0]->rightItemText->GetText(), "40%");
    EXPECT_TRUE(lines()[0]->horizontalLine->IsActiveItself());
    EXPECT_FALSE(lines()[2]->horizontalLine->IsActiveItself());
    odds->Populate({{"5", "!!GRABBAG_RARITY1_STRING"}});
    Settle();
    ASSERT_EQ(lines().size(), 1);
    EXPECT_EQ(lines()[0]->rightItemText->GetText(), "5%");
}
