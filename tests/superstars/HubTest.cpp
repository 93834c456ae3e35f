#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/SidebarLinkButton.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "engine/core/DateTime.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "net/RequestBuilder.h"
#include "store/offers/SidebarLinkData.h"
#include "superstars/hub/RewardRedirectList.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/RosterSkinSelectController.h"
#include "superstars/skins/RosterSkinSelectTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "superstars/trainers/GlobalMentorDeeplinkData.h"
#include "tests/support/Game.h"
#include "tests/support/Picture.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/stack/UITabScreen.h"

namespace {

// Groups of superstars: one can awaken, one can go up a level, one has a star to fill, one has shards enough to fuse.
constexpr std::string_view kReady = "SS_101", kOther = "SS_114", kHollow = "SS_122", kShards = "SS_119";

// The hub of a superstar, with its details open.
class Hub : public Game {
public:
    explicit Hub(const Value& player = {}) : Game("front end", player)
    {
        EXPECT_TRUE(Until([] { return !SpindleStartUpScene::Instance()->ShouldWaitForLeagueData; })); // it opens wardrobe and trainers
    }

    static Ptr<WrestlerItem> Superstar(std::string_view group) { return PlayerInfoScript::Resources().GetWrestlerFromGroupId(group); }
    static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }
    static Ref<RosterSuperstarHubController> Screen() { return UIManager::Instance()->GetScreen<RosterSuperstarHubController>(); }
    static bool IsPopupOpen() { return SimplePopupController::Instance()->IsActive(); }

    void Open(const Ptr<WrestlerItem>& superstar)
    {
        BottomMenuController::Instance()->OnClickButtonScreenInfo(
            MenuType::Roster_SS, New<ScreenInfo>(ScreenInfo{{"wrestler", superstar}}));
        Rest();
        EXPECT_EQ(UIManager::Instance()->TopScreen()->m_PrefabShortName, "frontEnd_roster_ss");
    }
    void OpenDetails(const Ptr<WrestlerItem>& superstar)
    {
        Open(superstar);
        Press("Column/Foot/Tabs/Details");
        Rest();
    }
    void Rest()
    {
        Frames(2);
        EXPECT_TRUE(Until([] { return UIManager::Instance()->IsIdle() && !InputLock::IsLocked(); }, 30)) << "The input stays locked.";
        Seconds(1);
    }
    // Yes to whatever asks.
    void Agree()
    {
        ASSERT_TRUE(Until([] { return IsPopupOpen(); }, 70)) << "Nothing asks.";
        SimplePopupController::Instance()->OnClickYes();
        EXPECT_TRUE(Until([] { return !IsPopupOpen(); }));
    }
    void WatchCelebration()
    {
        Press("UI_EvoSequence_Canvas(Clone)/Tap");
        Rest();
    }
};

Value ReadyIn(const Value& player) // of whom the server keeps the long id
{
    return player["superstars"].List().Find([](const Value& one) { return one["ID"].Text().starts_with("SS_KnucklesMcButter_"); });
}

// The sample player, of whose superstars one can awaken at once.
Value PlayerWithReadySuperstar()
{
    const LocalServer server;
    const Value player = server.Player(), ready = ReadyIn(player);
    ready.Set("Xp", 10'000'000);
    for (const Value& move : ready["InnateCards"].List()) move.Set("Xp", 50); // the highest level before the step
    player["currencies"].Set("SoftCurrency", 500'000);
    player["currencies"].Set("StarFill_Acrobat", 500);
    for (const Value& superstar : player["superstars"].List()) superstar.Set("SS_TP_Pool", 100);
    return player;
}

} // namespace

TEST(Hub, LevelsEvolvesDressesAndIsFoundAgain)
{
    Value kept;
    std::string evolvedID;
    int level = 0;
    {
        Hub hub(PlayerWithReadySuperstar());
        const Ptr<WrestlerItem> second = hub.Superstar(kOther);
        level = second->Level();
        hub.OpenDetails(second);
        hub.Press("Improve/Go");
        ASSERT_TRUE(hub.Until([&] { return second->Level() == level + 1; }));
        hub.Seconds(1.3); // the numbers are still counting up
        hub.Press("Improve/Go");
        hub.Rest();
        EXPECT_EQ(second->Level(), ++level + 1);

        const Ptr<WrestlerItem> first = hub.Superstar(kReady);
        const std::string before(first->Form->ID);
        const auto belt = [] { return Hub::Owned().GetBeltRuneManager()->GetBeltItemById("belt-4"); };
        ASSERT_TRUE(hub.Until([&] { return bool(belt()); }, 20));
        Hub::Owned().GetBeltRuneManager()->EquipOrUnEquipBelt(belt(), first, nullptr);
        hub.Rest();
        hub.Open(first);
        hub.Press("Tabs/Enhance");
        hub.Rest();
        hub.Press("Enhance/Go");
        hub.Agree();
        hub.WatchCelebration();
        evolvedID = std::string(hub.Superstar(kReady)->Form->ID);
        EXPECT_NE(evolvedID, before);

        hub.Screen()->Back(); // from the details
        hub.Rest();
        hub.Press("Sides/Skin/Ball");
        hub.Rest();
        UIManager::Instance()->GetScreen<RosterSkinSelectController>()->SkinTiles()[1]->OnClick();
        hub.Rest();
        EXPECT_FALSE(hub.Superstar(kReady)->IsEquipedSkinVisualDefault());
        hub.server.Settle();
        kept = hub.server.Player();
    }
    Hub again(kept);
    EXPECT_EQ(again.Superstar(kReady)->Form->ID, evolvedID);
    EXPECT_FALSE(again.Superstar(kReady)->IsEquipedSkinVisualDefault());
    EXPECT_EQ(again.Superstar(kOther)->Level(), level + 1);
    const auto isBeltOn = [] { return bool(Hub::Owned().GetBeltRuneManager()->GetSsBelt(*Hub::Superstar(kReady))); };
    EXPECT_TRUE(again.Until(isBeltOn, 20)) << "his belt is the server's, too";
}

// He has another id from then on.
TEST(Hub, WhoeverAwakensStaysInEntouragesAndOnOutings)
{
    const Value player = PlayerWithReadySuperstar();
    const ValueMap outing = {
        {"mission", 15}, {"opened", DateTime::UtcNow().ToUnix()}, {"moves", ValueList()}, {"ss_ids", ValueList{ReadyIn(player)["ID"]}}};
    player.Set("faction", ValueMap{{"syndicate_id", "faction-7"}, {"role", "Recruit"}, {"syndicate_level", 4}, {"syndicate_xp", 8000},
                              {"outings", ValueList{outing}}});
    Hub hub(player);
    EntourageChange::Send(hub.Superstar(kOther), 0, hub.Superstar(kReady), nullptr);
    hub.Rest();
    Multiplayer::ExecuteWithBlocking(Multiplayer::EvoWrestler(std::string(hub.Superstar(kReady)->Form->ID)));
    hub.Rest();
    const int64_t coins = hub.Owned().SoftCurrency();
    EntourageChange::Send(hub.Superstar(kOther), 1, hub.Superstar(kHollow), nullptr);
    hub.Rest();
    EXPECT_EQ(hub.Superstar(kOther)->GetTrainerCount(), 2);
    EXPECT_EQ(hub.Owned().SoftCurrency(), coins) << "nobody has left";
    EXPECT_EQ(hub.server.Player()["faction"]["outings"][0]["ss_ids"][0].Text(), hub.Superstar(kReady)->Form->ID);
    EXPECT_EQ(hub.server.Complaints().size(), 0);
}

TEST(Hub, ShowsLinksBesideTheSuperstar)
{
    Hub hub;
    SidebarLinkDataManager& table = SidebarLinkDataManager::Instance();
    const Ptr<SidebarLinkData> link = table.GetData("sbl_Offer_Monday");
    link->Schedules = table.GetData("sbl_Offer_Winter")->Schedules; // on any day
    link->OfferId.clear();
    hub.Open(hub.Superstar(kReady));
    const auto shown = [&] { return hub.Screen()->GetComponentBelow<SidebarLinkButton>(); };
    ASSERT_TRUE(hub.Until([&] { return bool(shown()); }, 3));
    hub.Seconds(1);
    EXPECT_EQ(shown()->label->GetText(), "Monday Training");
    KeepPicture("hub links");
}

TEST(Hub, SeveralLevelsAtOnceCostAsMuchAsOneByOne)
{
    Hub hub(PlayerWithReadySuperstar());
    const Ptr<WrestlerItem> superstar = hub.Superstar("SS_136");
    const int level = superstar->Level();
    const int64_t coins = hub.Owned().SoftCurrency(), xp = superstar->Xp;
    hub.OpenDetails(superstar);
    hub.Press("Choice/Plus"); // one above the next
    hub.Press("Choice/Plus");
    hub.Press("Improve/Go");
    hub.Rest();
    EXPECT_EQ(hub.server.LastRequest("lk_superstars/superstar/level_up/")["multi_levels"].To<int>(), 3);
    EXPECT_EQ(superstar->Level(), level + 3);
    EXPECT_EQ(superstar->Xp - xp, coins - hub.Owned().SoftCurrency()); // a coin for each point

    hub.Seconds(2);                // the numbers count up
    const auto countShares = [&] { // stats in percent
        const List<Ref<Text>> labels = hub.Screen()->tabManager->activeTabScreen()->GetComponentsBelow<Text>();
        return std::ranges::count_if(labels, [](const Ref<Text>& label) { return label->GetText().find('%') != std::string::npos; });
    };
    const auto shares = countShares();
    hub.Press("Choice/Max");
    hub.Press("Improve/Go");
    EXPECT_TRUE(hub.Until([&] { return superstar->IsMaxLevel(); }));
    hub.Screen()->rosterDetailTab()->OnClickLevelUp(); // a second tap, before the page shows what the first one has brought
    EXPECT_FALSE(hub.IsPopupOpen());
    hub.Rest();
    hub.Seconds(2);
    EXPECT_EQ(countShares(), shares);
}

TEST(Hub, TellsWhereAMissingTokenIsFound)
{
    Hub hub;
    hub.OpenDetails(hub.Superstar(kReady));
    hub.Press("Tabs/Enhance");
    hub.Rest();
    hub.Press("Tokens/Token(Clone)");
    hub.Rest();
    const Ref<UIScreen> popup = UIManager::Instance()->TopScreen();
    EXPECT_EQ(popup->m_PrefabShortName, "frontEnd_ss_token_requirement");
    const Ref<RewardRedirectList> sources = popup->GetObject().GetComponentBelow<RewardRedirectList>();
    const int rows = sources->GetChildCount();
    EXPECT_GT(rows, 0);
    const auto show = [&](const char* token) { return sources->Populate(token, -1, nullptr, false, false, false); };
    EXPECT_EQ(show("Token_Black"), rows); // the same again changes nothing
    EXPECT_EQ(show("Nothing"), 0);
    EXPECT_EQ(show("Token_Black"), rows);
    hub.Press("Panel/Close");
    hub.Rest();
    EXPECT_EQ(UIManager::Instance()->TopScreen()->m_PrefabShortName, "frontEnd_roster_ss");
    hub.Press("Tokens/Token(Clone)");
    hub.Rest();
    hub.Press("Source(Clone)/Go");
    hub.Rest();
}

// The older screens lead to the same steps.
TEST(Hub, ASuperstarAwakensFromTheFullView)
{
    Hub hub(PlayerWithReadySuperstar());
    const std::string before(hub.Superstar(kReady)->Form->ID);
    hub.Open(hub.Superstar(kReady));
    UIManager::Instance()->QueuePush("frontEnd_roster_ss_full", New<ScreenInfo>(ScreenInfo{{"wrestler", hub.Superstar(kReady)}}));
    hub.Rest();
    hub.Press("Steps/Evolve");
    hub.Rest();
    hub.Press("Panel/Buttons/Go");
    EXPECT_TRUE(ReadingPause::IsForAll()) << "it names a price";
    hub.Agree();
    hub.Rest();
    hub.Press("Buttons/Continue");
    hub.Rest();
    EXPECT_EQ(UIManager::Instance()->TopScreen()->m_PrefabShortName, "frontEnd_roster_ss_full");
    EXPECT_NE(hub.Superstar(kReady)->Form->ID, before);
}

TEST(Hub, WhatComesOverThePageOfStarsLeavesItsButtons)
{
    Hub hub(PlayerWithReadySuperstar());
    const auto expectButtons = [] { EXPECT_TRUE(FindObject("FillStar/Purse")) << "What the player has of it, and where to get more."; };
    const auto leaveAndComeBack = [&hub] {
        UIManager::Instance()->QueuePush("frontEnd_roster_ss_detail", New<ScreenInfo>(ScreenInfo{{"wrestler", hub.Superstar(kHollow)}}));
        hub.Rest();
        UIManager::Instance()->TopScreen()->Back();
        hub.Rest();
    };
    hub.OpenDetails(hub.Superstar(kHollow));
    hub.Press("Tabs/FillStar");
    hub.Rest();
    bool hasCome = false;
    Multiplayer::GetWrestlers([&](bool, const Value&) { hasCome = true; })->Execute(); // each is a new object now
    ASSERT_TRUE(hub.Until([&] { return hasCome; }));
    leaveAndComeBack();
    expectButtons();

    hub.Press("FillStar/Go");
    hub.Press("UI_EvoSequence_Canvas(Clone)/Tap");
    ASSERT_TRUE(hub.Until([] { return !FindObject("FillStar/Purse"); })) << "The stars are about to light up.";
    leaveAndComeBack();
    expectButtons();
}

// Coins that come while the page is open count at the first press.
TEST(Hub, OffersTheLevelsThatNewCoinsPay)
{
    Hub hub(PlayerWithReadySuperstar());
    const Ptr<WrestlerItem> superstar = hub.Superstar(kOther);
    const int level = superstar->Level();
    const int64_t coins = hub.Owned().SoftCurrency();
    hub.Owned().ConsumeCurrencyFromInventoryLocal("SoftCurrency", coins, nullptr);
    hub.OpenDetails(superstar);
    hub.Owned().AddCurrencyToInventoryLocal("SoftCurrency", coins, nullptr);
    hub.Press("Choice/Max");
    hub.Press("Improve/Go");
    hub.Rest();
    EXPECT_GT(superstar->Level(), level + 1);
}

// A mentor's page has its trainers closed; whoever is opened next has them again.
TEST(Hub, OpensTrainersAgainAfterAMentor)
{
    Hub hub;
    hub.Open(hub.Superstar(kOther));
    UIManager::Instance()->StartRoutine(
        GlobalMentorDeeplinkDataManager::CoMoveToSSManageUI(hub.Superstar(kReady), /*fromCollection=*/true));
    hub.Seconds(1);
    hub.Rest();
    const Ref<UITabManager> tabs = hub.Screen()->tabManager;
    tabs->OnClickTab(RosterSuperstarHubController::TRAINER_TAB_TEMPLATE_NAME);
    EXPECT_FALSE(tabs->activeTabScreen());
    hub.Open(hub.Superstar(kOther));
    tabs->OnClickTab(RosterSuperstarHubController::TRAINER_TAB_TEMPLATE_NAME);
    EXPECT_TRUE(tabs->activeTabScreen());
}

// ---- Requests that get lost

namespace {

struct Loss {
    const char* name;
    std::optional<Fault> fault; // none: the server refuses
    int times = 1;              // the game silently repeats a request without any answer
};
const Loss kLosses[] = {{"swallowed", Fault::NoReply, 2}, {"done, but the reply is cut off", Fault::CutAfter(0)}, {"refused", {}}};

struct Upgrade {
    const char* name;
    std::string path;
    int message; // that answers it
    std::string price = "SoftCurrency";
    bool isCelebrated = false;
    std::function<void(Hub&)> ask;
    std::function<int(Hub&)> progress; // of the superstar
};

} // namespace

// What is paid for comes, once; and nothing stays locked.
TEST(Hub, SLOW_IsPaidOnceWhateverGetsLost)
{
    const Upgrade kUpgrades[] = {
        {"level up", "lk_superstars/superstar/level_up/", 7000, "SoftCurrency", false,
            [](Hub& hub) {
                hub.OpenDetails(hub.Superstar(kOther));
                hub.Press("Improve/Go");
            },
            [](Hub& hub) { return hub.Superstar(kOther)->Level(); }},
        {"awaken", "lk_superstars/superstar/evo/", 7005, "SoftCurrency", true,
            [](Hub& hub) {
                hub.OpenDetails(hub.Superstar(kReady));
                hub.Press("Tabs/Enhance");
                hub.Rest();
                hub.Press("Enhance/Go");
                hub.Agree();
            },
            [](Hub& hub) { return int(hub.Superstar(kReady)->Form->Tier()); }},
        {"fill a star", "lk_superstars/superstar/hollow/fill/", 7016, "StarFill_Acrobat", false,
            [](Hub& hub) {
                hub.OpenDetails(hub.Superstar(kHollow));
                hub.Press("Tabs/FillStar");
                hub.Rest();
                hub.Press("FillStar/Go");
            },
            [](Hub& hub) { return hub.Superstar(kHollow)->StartedRarity; }},
        {"fuse", "lk_superstars/superstar/shard/fuse/", 7011, "SoftCurrency", true,
            [](Hub& hub) {
                hub.Open(hub.Superstar(kShards));
                hub.Press("Fuse/ByShards");
                hub.Agree();
            },
            [](Hub& hub) { return hub.Superstar(kShards)->Form->Rarity(); }},
    };
    for (const Upgrade& upgrade : kUpgrades)
        for (const Loss& loss : kLosses) {
            SCOPED_TRACE(std::string(upgrade.name) + ", " + loss.name);
            Hub hub(PlayerWithReadySuperstar());
            const int before = upgrade.progress(hub);
            const int64_t purse = hub.Owned().GetCurrencyAmount(upgrade.price);
            if (loss.fault) hub.server.Fail(upgrade.path, *loss.fault, loss.times);
            else hub.server.Answer(upgrade.path, "[" + std::to_string(upgrade.message) + ", -2090]");
            upgrade.ask(hub);
            if (loss.fault) hub.Agree(); // to ask again
            const int steps = loss.fault ? 1 : 0;
            if (loss.fault) {
                EXPECT_TRUE(hub.Until([&] { return upgrade.progress(hub) == before + 1; }, 70));
                if (upgrade.isCelebrated) hub.WatchCelebration();
            }
            hub.Rest();
            if (!loss.fault && hub.IsPopupOpen()) hub.Agree(); // to what the game says of it
            hub.server.Settle();
            EXPECT_EQ(upgrade.progress(hub), before + steps);
            EXPECT_EQ(hub.Owned().GetCurrencyAmount(upgrade.price) < purse, steps > 0);
            EXPECT_EQ(hub.server.Player()["currencies"][upgrade.price].To<int64_t>(), hub.Owned().GetCurrencyAmount(upgrade.price));
            EXPECT_FALSE(hub.IsPopupOpen());
        }
}
