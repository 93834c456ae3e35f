/*
 * Follows players into factions, through life there and out again, and checks that game and server
 * end up in agreement. Each fixture starts from another player: one without a faction, one who has
 * long been alone, a recruit or leader of faction-7. The tests then tap through the screens, and
 * bring about trouble by changing the server's record, pushing messages, or letting answers fail
 * or come late. The server is settled before its record is compared, and waits cover what arrives
 * in its own time. The rules at the end need no player and work on small tables.
 */
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/scene/Find.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "events/calendar/MonthlyCalendarManager.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "factions/headquarters/DeveloperEvents.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionActivitiesBaseTile.h"
#include "factions/members/FactionName.h"
#include "factions/members/FactionPerksData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "factions/members/FactionRequests.h"
#include "localserver/Answers.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "net/RequestBuilder.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/RawReply.h"
#include "tests/support/SampleTables.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static const char* const kFactions = "/BottomMenuController/Bar/Tabs/Factions";
static const char* const kHome = "frontEnd_allianceMain";

// Both look up the manager and the player's faction at each call and keep nothing, so a wait that
// asks again and again sees the faction that he has by then.
static AllianceManager& Factions() { return *AllianceManager::Instance(); }
static AllianceData& Own() { return *Factions().PlayerAlliance; }

// ---- Into a faction, and out again

static constexpr const char* kBossWarning = "warning_popup_r53"; // in place of the plain question, while a boss is about
// Which button it taps depends on the screen that is on top at that moment, so the question has to
// be up already; that is why a Settle or a wait comes before it where the question takes time.
static void Agree() { HomeControls::Tap(HomeControls::TopScreen() == kBossWarning ? "Buttons/Right" : "Yes"); }

class FactionRoadTest : public HomeFixture {
public:
    FactionRoadTest() { WaitForLeague(); }
    void Search()
    {
        Tap(kFactions);
        if (TopScreen() == "frontEnd_faction_welcome_prompt")
            for (const char* button : {"Next", "Next", "LetsGo"}) Tap(button);
        // The screen alone is not enough: OpenFaction chooses from the open factions, so at least
        // one tile has to be there as well.
        EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_allianceNoAlliance" && FindObject("frontEnd_faction_tile"); }, 20))
            << TopScreen();
    }
    void OpenFaction(std::string_view status) // one that takes players of this league
    {
        // Takes the first faction with this status whose league the player has reached. If there
        // is none, the test is marked as failed and no page opens, so the taps that follow would
        // fail too.
        for (const Ptr<AllianceData>& faction : Factions().OpenAlliances)
            if (faction->RecruitmentStatus == status && faction->leagueReq <= PlayerInfoScript::League().CurrentLeagueLevel())
                return Open("frontEnd_allianceDetail", {{"faction", faction}});
        ADD_FAILURE() << "no faction is " << status;
    }
    bool IsAtHome() { return Reaches(kHome, 20); }
};

TEST_F(FactionRoadTest, ThePictureOfTheServerStandsAboveTheSearch)
{
    Search();
    EXPECT_FALSE(IsShown("Club/Banner"));
    // The page is left before the picture gets its name and is then opened anew, so the second
    // look starts with the new setting.
    GoBack();
    MiscParams::Instance().FactionRecruitmentHubBanner = "Art/Club/Versus";
    Search();
    EXPECT_TRUE(Until([] { return IsShown("Club/Banner"); }, 5));
    Picture("faction-banner");
}

TEST_F(FactionRoadTest, LeadsIntoAFactionAndOutAgain)
{
    Search();
    Picture("faction-search");
    OpenFaction("open");
    Tap("Pages/Levels");
    Picture("faction-other-levels");
    Tap("Items/Epic");
    EXPECT_EQ(TopScreen(), "frontEnd_faction_items_redirect");
    Picture("faction-other-items");
    // The first step back leaves the screen about the items, the second the faction itself. Only
    // then does the next opening show whether the page begins with the members again.
    GoBack();
    GoBack();
    OpenFaction("open"); // the members come first again
    EXPECT_TRUE(IsShown("Top/Filter"));
    Picture("faction-other");
    Tap("Foot/Join");
    Agree();
    // The welcome stands between the player and the faction's home, so it has to be answered
    // before the home can be reached.
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 20));
    Tap("Ok");
    ASSERT_TRUE(IsAtHome()) << TopScreen();
    Settle();
    Tap("Doors/Members");
    Picture("faction-members");
    EXPECT_TRUE(Own().MemberIds.Contains(PlayerInfoScript::Player().ID));
    EXPECT_EQ(Factions().GetSelf()->Role, "Recruit");
    // The power in the list of members must be the sum over his own wrestlers, or he would see two
    // different numbers for himself.
    EXPECT_EQ(Factions().GetSelf()->PlayerPower, PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers()) << "as on the home";

    Tap("Own/Leave");
    Agree();
    EXPECT_TRUE(Reaches("frontEnd_allianceNoAlliance", 20));
    EXPECT_FALSE(Factions().HasJoinedFaction());
    // The game may know that he is out before the server has finished, so the server settles
    // before its record is read.
    server.Settle();
    EXPECT_TRUE(server.Player()["faction"].IsNull());
}

TEST_F(FactionRoadTest, IsFoundForWhoDoesNotChoose)
{
    Search();
    // The request itself succeeds here, with status 200, but the message inside carries a negative
    // code. The game has to take this as a refusal and leave him at the search without a popup.
    server.Fail("ic_syndicate/join_healthy_faction/", RawReply(200, R"({"data": [[47203, -47211]], "success": true})"), 1);
    Tap("Ways/Quick");
    Seconds(2);
    EXPECT_EQ(TopScreen(), "frontEnd_allianceNoAlliance") << "he may choose one himself";
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
    Open("frontEnd_allianceCreate"); // which he has done, when an answer comes late
    // The same refusal, pushed while he is founding a faction, must not take him away from that
    // page.
    server.Push(Json::Parse("[47203, -47211]"));
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceCreate");
    GoBack();
    // This time the connection fails instead of the server refusing, and that does bring up a
    // popup, from which he can try again.
    server.Fail("ic_syndicate/join_healthy_faction/", Fault::Closed);
    Tap("Ways/Quick");
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 60));
    Picture("faction-finder");
    EXPECT_FALSE(Factions().HasJoinedFaction());
    Tap("Ok"); // tries again
    // Both are needed: the popup alone could still be the one about the connection.
    EXPECT_TRUE(Until([] { return Factions().HasJoinedFaction() && SimplePopupController::Instance()->IsActive(); }, 20));
    Tap("Ok");
    EXPECT_TRUE(IsAtHome()) << TopScreen();
}

// The way there passes the home, where a day of the calendar still waits.
TEST_F(FactionRoadTest, IsNotCutShortByTheCalendar)
{
    constexpr const char* kCalendar = "frontEnd_monthly_calendar";
    Search();
    // The record gets a calendar day that has not been claimed, and the request after it lets the
    // game know. Without that nothing would be waiting to cut in on his way.
    server.Change({{"calendar", Json::Parse(R"({"last": 1, "claims": 0, "bonus": 0})")}});
    MonthlyCalendarManager::Instance()->GetMonthlyCalendar();
    Settle();
    Tap("Ways/Quick");
    EXPECT_TRUE(Until([] { return Factions().HasJoinedFaction() && SimplePopupController::Instance()->IsActive(); }, 20));
    Tap("Ok");
    ASSERT_TRUE(IsAtHome()) << TopScreen();
    Settle();
    // The Settle before gives the calendar time to push itself in front. It may come only when he
    // goes to the main home himself, which the next tap does.
    EXPECT_EQ(TopScreen(), kHome);
    Tap("/TopMenuTitleBarController/Bar/Home");
    EXPECT_TRUE(Reaches(kCalendar, 20));
}

// On the day of the clubs, somebody who has been alone since last week.
class LonelyTest : public HomeFixture {
public:
    // The player's record can be passed in, so that a derived fixture may add a faction and keep
    // the rest.
    explicit LonelyTest(const Value& player = ValueMap{{"lonely_since", 1}}) : HomeFixture(player)
    {
        WaitForLeague();
        const auto isJoined = [](const Ptr<RBEEventData>& contest) { return bool(RBEManager::Instance()->GetRBEUser(contest->ID)); };
        // Takes a contest in which the player has an entry and turns it into one for factions. The
        // sample tables must hold such a contest, since the row that is found is written to at
        // once.
        m_contest = RBEManager::Instance()->lastRBEEvents.Find(isJoined);
        m_contest->EventType = RBEEventType::Faction;
    }
    ~LonelyTest() override { m_contest->EventType = RBEEventType::Individual; } // the table stays for other tests
    static constexpr const char* kPrompt = "frontEnd_HealthyFactionPopup_r43";
    // News of contests come first.
    void LookAtContests()
    {
        // Other news may lie in front of the prompt, so he goes back to the main menu and opens
        // the list again, up to five times, until the prompt is on top.
        for (int look = 0; look < 5 && TopScreen() != kPrompt; ++look) {
            while (TopScreen() != "frontEnd_main_menu_root") GoBack();
            Open("frontEnd_rbe_event_list");
            Seconds(2);
        }
        ASSERT_EQ(TopScreen(), kPrompt);
    }
    // The home has to be open, and game and server must name the same faction. Comparing the two
    // ids catches a join that only one side knows of.
    void ExpectCompany()
    {
        EXPECT_TRUE(Reaches(kHome, 30));
        server.Settle();
        EXPECT_TRUE(Own().IsInHealthyFaction);
        EXPECT_EQ(Own().ID, server.Player()["faction"]["syndicate_id"].Text());
    }

private:
    Ptr<RBEEventData> m_contest;
};

TEST_F(LonelyTest, AreLedToALivelyFaction)
{
    LookAtContests();
    Picture("lonely");
    Tap("Buttons/View");
    EXPECT_TRUE(Reaches("frontEnd_allianceNoAlliance", 20));

    // Once is enough for a day.
    SpindleStartUpScene::Instance()->wasShowHealthyFactionPopup = false;
    GoBack();
    Open("frontEnd_rbe_event_list");
    Seconds(2);
    EXPECT_EQ(TopScreen(), "frontEnd_rbe_event_list");
    Preferences::Delete("lastTimeShowHealthyFactionPopup");
    LookAtContests();
    Tap("Buttons/Quick");
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 30));
    Tap("Ok");
    ExpectCompany();
}

struct QuietFactionTest : LonelyTest {
    QuietFactionTest()
        : LonelyTest(ValueMap{{"lonely_since", 1}, {"faction", ValueMap{{"syndicate_id", "faction-3"}, {"role", "Recruit"}}}})
    {
    }
};
TEST_F(QuietFactionTest, CanBeLeftForALivelyOne)
{
    LookAtContests();
    Picture("quiet-faction");
    Tap("Buttons/Quick");
    // A member is asked before he leaves, either by the plain popup or by the warning about a
    // boss. Both count here, and Agree picks the button that fits.
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive() || TopScreen() == kBossWarning; }, 30));
    Picture("quiet-faction-leave");
    Agree();
    // The popup could still be the question, so the id must have changed too; only then is Ok the
    // answer to the welcome.
    EXPECT_TRUE(Until([] { return Own().ID != "faction-3" && SimplePopupController::Instance()->IsActive(); }, 30));
    Tap("Ok");
    ExpectCompany();
}

TEST_F(FactionRoadTest, SurvivesLostAnswers)
{
    Search();
    OpenFaction("open");
    // Two replies are lost, so the try that the game makes by itself may fail as well before it
    // tells the player.
    server.Fail("ic_syndicate/join_syndicate/", Fault::NoReply, 2);
    Tap("Foot/Join");
    Press("Yes");
    // The question has just been answered, and without this pause the wait below could take it for
    // the popup about the lost answers. The input must be free as well, or Ok could not be tapped.
    Seconds(2);
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive() && !InputLock::IsLocked(); }, 120));
    Tap("Ok"); // tries again
    EXPECT_TRUE(Until([] { return Factions().HasJoinedFaction() && SimplePopupController::Instance()->IsActive(); }, 60));
    server.Settle();
    // Whichever of the tries has reached the server, he must end up in one faction that both sides
    // agree on.
    EXPECT_EQ(Own().ID, server.Player()["faction"]["syndicate_id"].Text());
    Tap("Ok"); // welcome
    EXPECT_TRUE(IsAtHome()) << TopScreen();
    Settle(); // nothing stays locked
}

// The game has not heard yet that somebody has let him in.
TEST_F(FactionRoadTest, WhoIsInOneAlreadyPaysForNoOther)
{
    Search();
    Open("frontEnd_allianceCreate");
    FindObject("Scroll/Content/Name")->GetComponent<InputField>()->SetText("Night Owls");
    // Only the server's record changes here, and no message tells the game. So the founding is
    // sent by a player who is a member already, and it must lead to faction-7 without taking the
    // coins noted below.
    server.Change({{"faction", ValueMap{{"syndicate_id", "faction-7"}, {"role", "Recruit"}}}});
    const int64_t coins = PlayerInfoScript::Resources().SoftCurrency();
    Tap("Foot/Create");
    EXPECT_TRUE(IsAtHome()) << TopScreen();
    EXPECT_EQ(Own().ID, "faction-7");
    EXPECT_EQ(PlayerInfoScript::Resources().SoftCurrency(), coins);
}

TEST_F(FactionRoadTest, FoundersAreSoonNotAlone)
{
    Search();
    // The logo is bought while he has no faction; what is checked later is that the faction
    // founded afterwards owns it.
    Multiplayer::ExecuteWithBlocking(Multiplayer::SyndicatePurchaseLogo("L11"));
    server.Settle();
    Open("frontEnd_allianceCreate");
    // The names are typed one over the other. The first is too short and the second has a
    // character that is not allowed; only the last keeps the rules and becomes the name. The
    // frames let the page look at each of them.
    for (const char* name : {"AB", "Under_Score", "Night Owls"}) {
        FindObject("Scroll/Content/Name")->GetComponent<InputField>()->SetText(name);
        Frames(2);
    }
    Picture("faction-founding");
    Tap("Foot/Create");
    ASSERT_TRUE(IsAtHome()) << TopScreen();
    EXPECT_EQ(Own().Name, "Night Owls");
    EXPECT_EQ(Own().MemberCount, 1);
    EXPECT_EQ(Factions().GetSelf()->Role, "Leader");
    EXPECT_TRUE(Own().logos.Contains("L11")); // bought before there was a faction
    server.GoAhead(1);
    EXPECT_TRUE(Until([] { return Own().MemberIds.Count() > 1; }, 600));

    // The id is noted before he leaves, because afterwards his faction can no longer be asked for
    // it.
    const std::string id = Own().ID; // he leaves it to the others, and comes back
    FactionManager_r47::Instance()->LeaveFaction(nullptr, nullptr);
    Settle();
    Agree();
    EXPECT_TRUE(Until([] { return !Factions().HasJoinedFaction(); }, 20));
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinAlliance(id));
    // He comes back as a recruit, although he founded it: the lead has passed on, and whoever is
    // the owner now must carry the role of leader.
    EXPECT_TRUE(Until([&] { return Own().ID == id && Factions().GetSelf()->Role == "Recruit"; }, 20));
    EXPECT_EQ(Factions().GetAllianceUserData(Own().Owner)->Role, "Leader");
}

TEST_F(FactionRoadTest, WhoKnocksHearsAnAnswer)
{
    Search();
    OpenFaction("request_only");
    Tap("Ask/Request");
    Tap("Buttons/Yes");
    EXPECT_TRUE(Until([] { return !Factions().GetPendingApplications().empty(); }, 20));
    // He waits for the answer in the main menu, so the news must find him away from the faction
    // pages.
    BottomMenuController::Instance()->BackToHomeMenu();
    server.GoAhead(1);
    // An answer of either kind takes the application off the list, so this wait does not depend on
    // which one it is.
    EXPECT_TRUE(Until([] { return Factions().GetPendingApplications().empty(); }, 600));
    server.Settle();
    Seconds(2);
    EXPECT_EQ(Factions().HasJoinedFaction(), !server.Player()["faction"].IsNull()); // let in or turned down, as luck has it
    // The badge must be there if he was let in and missing if he was turned down, so one
    // comparison covers both.
    EXPECT_EQ(BadgingSystemManager_R48::Instance()->IsMarked(BadgeGroup::Faction, "FactionRequestAccepted"), Factions().HasJoinedFaction());
}

// ---- In a faction

// A player who has belonged to one of the people's factions for a while.
class MemberTest : public HomeFixture {
public:
    // The role is put into the JSON text as it is, which lets LeaderTest use the same record with
    // another role.
    explicit MemberTest(const std::string& role = "Recruit")
        : HomeFixture(Json::Parse(R"({"faction": {"syndicate_id": "faction-7", "role": ")" + role + R"("}})"))
    {
        WaitForLeague();
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        // The messages in the tests below name faction-7, so they would pass him by if he were
        // anywhere else.
        EXPECT_EQ(Own().ID, "faction-7");
    }
    // Sends a message as the server would and gives the game half a second to act on it, so the
    // check may follow directly.
    void Hear(const std::string& message)
    {
        server.Push(Json::Parse(message));
        server.Settle();
        Seconds(0.5);
    }
    // Finds a fellow member with the lowest role. The tests promote him, hand him the lead or send
    // him away, so it must not be the player himself. If there is no recruit, the result is empty.
    static std::string Somebody()
    {
        for (const std::string& id : Own().MemberIds)
            if (id != PlayerInfoScript::Player().ID && Factions().GetAllianceUserData(id)->Role == "Recruit") return id;
        return "";
    }
};
struct LeaderTest : MemberTest {
    LeaderTest() : MemberTest("Leader") {}
};

TEST_F(MemberTest, CanTryTheWayToHisFactionAgain)
{
    BottomMenuController& menu = *BottomMenuController::Instance();
    server.Fail("ic_syndicate/get_faction_quests/", Fault::Closed);
    Press(kFactions);
    Seconds(3);
    // The count proves that the press got as far as the request. After its failure the menu must
    // be free again, with no cover, lock or popup left behind, or he could not press a second
    // time.
    EXPECT_GE(server.CountRequests("ic_syndicate/get_faction_quests/"), 1);
    EXPECT_FALSE(menu.lockButtonBottom->CatchesTouches());
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());

    const char* const last = "ic_syndicate/get_heal_request_data/";
    // The answer is held back so that the lock below can be taken while it is on its way. The
    // count makes sure that the request has gone out first.
    server.Fail(last, Fault::After(500), 1);
    Press(kFactions);
    EXPECT_TRUE(Until([&] { return server.CountRequests(last) == 1; }));
    {
        // The lock lives until the closing brace, a second later. An answer that comes meanwhile
        // must not be lost: he still has to reach his home afterwards.
        const InputLock::Hold lock; // of something that begins just then
        Seconds(1);
    }
    EXPECT_TRUE(Reaches(kHome));
}

// After a match nobody has pressed the menu's button, which asks for them.
TEST_F(MemberTest, FindsTheQuestsOfTheDayWhereverHeComesFrom)
{
    Open(kHome);
    EXPECT_TRUE(Until([] { return IsShown("Solo/Rows/Quest(Clone)") && !IsShown("Solo/Closed"); }, 5));
}

// From a feud he returns to his faction by a request of its own.
TEST_F(MemberTest, ComesHomeFromAFeudAndHearsWhoHasHelped)
{
    PlayerInfoScript::State().IsLoadingFFHome = true;
    Press(kFactions);
    EXPECT_TRUE(Reaches(kHome));
    // One request is enough for the way home; a second would mean that it was asked for twice.
    EXPECT_EQ(server.CountRequests("lk_enterprise/get_player_faction_and_syndicate/"), 1);
    PlayerInfoScript::State().IsLoadingFFHome = false;

    const int before = Own().helpsCount.Get("total");
    // Raises the count by three on the server only, starting at 3 if there is none yet. The game
    // learns of it through the request below, and its total must then grow by the same three.
    server.Change(
        [&](Value& player) { player.Set("helps_given", player.Contains("helps_given") ? player["helps_given"].To<int>() + 3 : 3); });
    Multiplayer::GetFactionHealCounter()->Execute();
    server.Settle();
    Seconds(0.5);
    EXPECT_EQ(Own().helpsCount.Get("total"), before + 3);
}

TEST_F(MemberTest, HearsThatTheServerHasDoneWhatADeveloperAskedFor)
{
    using namespace ICMultiplayerEvent;
    HubEvent<>* const events[] = {
        &onProcessCheatLevelAndExp, &onProcessCheatJoinMission, &onProcessCheatMissionRushToken, &onProcessCheatFactionTierUpItems};
    std::string heard;
    // Each handler adds its own index, so the text tells which events were heard and how often.
    // With heard cleared before each message, "0" means the first event, once, and no other.
    for (size_t i = 0; i < std::size(events); ++i) *events[i] += [&heard, i] { heard += std::to_string(i); };
    // The first number of a message picks the event and the second tells how it went: 290 with 0
    // is heard as event 3, 290 with -1 by nobody. The remaining numbers must not set off any of
    // the four.
    const struct {
        const char *message, *heard;
    } cases[] = {{"[276, 0]", "0"}, {"[280, 0]", "1"}, {"[288, 0]", "2"}, {"[290, 0]", "3"}, {"[290, -1]", ""}, {"[277, 0]", ""},
        {"[284, 0]", ""}, {"[296, 0]", ""}, {"[289, 0]", ""}};
    for (const auto& c : cases) {
        heard.clear();
        Hear(c.message);
        EXPECT_EQ(heard, c.heard) << c.message;
    }
    // The handlers write into the local text above, so they must be gone before the test ends.
    for (HubEvent<>* event : events) event->Clear();

    FactionManager::MakeInstance();
    FactionManager& headquarters = *FactionManager::Instance();
    // The first call sets the level to 7 and the second adds one, which makes 8.
    headquarters.OnCheatLevelUpSuccess_R47(7);
    headquarters.OnCheatLevelUpSuccess();
    EXPECT_EQ(Own().Level, 8);
    headquarters.OnCheatResetFactionLevelTo1();
    EXPECT_EQ(Own().Level, 1);
    // The jump stops one level short of the next tier: if that opened at level 10, he would now be
    // at 9, and the tier itself is still to be reached.
    const int next = headquarters.nextTierData()->LevelUnlock;
    headquarters.OnCheatLevelUpToNextTier();
    EXPECT_EQ(Own().Level, next - 1);
}

TEST_F(LeaderTest, PaintsTheClubhouseOnceItsRecordCanBeRead)
{
    comparesPurse = false; // the answers are made up
    const char* const path = "lk_enterprise/get_player_faction/";
    // The record arrives but lacks its currency, so it cannot be read. The home must stay closed,
    // the error must name the missing field, and the menu must be free for the second press.
    server.Answer(path, "[270, 0, {}]");
    Press(kFactions);
    EXPECT_TRUE(Until([&] { return server.CountRequests(path) > 0; }, 5));
    Seconds(5);
    ExpectError("faction_currency");
    EXPECT_NE(TopScreen(), kHome);
    EXPECT_FALSE(BottomMenuController::Instance()->lockButtonBottom->CatchesTouches() || InputLock::IsLocked());
    // The two currencies differ on purpose: the shop's door has to show the 1700 of the second,
    // written as 1,700, and not the 0 of the first.
    server.Answer(path, R"([270, 0, {"faction_currency": 0, "r47_faction_currency": 1700}])");
    Press(kFactions);
    ASSERT_TRUE(Reaches(kHome));
    Seconds(2);
    EXPECT_EQ(TextAt("Doors/Shop/Top/Number"), "1,700");
    Tap("Club/Edit");
    EXPECT_EQ(TopScreen(), "frontEnd_allianceCreate");
    // Both old values are noted before the arrows change them. What is compared later is the
    // server's record, since the page itself would show the new values even if nothing had been
    // saved.
    const int league = Own().leagueReq;
    const std::string door = Own().RecruitmentStatus;
    Tap("League/Next");
    Tap("Status/Next");
    Press("Foot/Confirm");
    EXPECT_TRUE(Reaches(kHome)) << "all that has changed is saved, then the page closes";
    EXPECT_NE(server.Player()["faction"]["league_req"].To<int>(), league);
    EXPECT_NE(server.Player()["faction"]["recruitment_status"].Text(), door);
}

TEST_F(MemberTest, FindsEverybodyFromTheClubhouse)
{
    Press(kFactions);
    ASSERT_TRUE(Reaches(kHome));
    Settle();
    Picture("faction-home");
    Settle();
    EXPECT_EQ(TextAt("Sign/Name"), Own().Name);
    EXPECT_FALSE(IsShown("Club/Edit")) << "a recruit paints no walls";
    for (const auto& [door, screen] :
        {std::pair("Doors/Members", "frontEnd_faction_member_r47"), {"Doors/Log", "frontEnd_faction_log_recruit_r47"},
            {"Doors/Chat", "frontEnd_faction_chat_popup"}, {"Doors/Shop", "frontEnd_faction_shops_r47"}}) {
        Press(door);
        EXPECT_TRUE(Reaches(screen)) << door;
        Settle();
        GoBack();
        // One step back from each door must end at the clubhouse, and not in the main menu.
        EXPECT_EQ(TopScreen(), kHome) << door;
    }
    EXPECT_FALSE(IsShown("Body/Navigator"));
    const Ref<FactionHomeController_r47> home = UIManager::Instance()->GetScreen<FactionHomeController_r47>();
    // The navigator appears only when the group quest is in focus, and pressing it leads back, so
    // it has to be hidden both before and after.
    home->FocusOnGroupQuest();
    Settle();
    Picture("faction-navigator");
    Press("Body/Navigator"); // back to the outings
    Seconds(1);
    EXPECT_FALSE(IsShown("Body/Navigator"));
    Tap("Tabs/Arena");
    EXPECT_EQ(TopScreen(), "frontEnd_invasion_rule_popup_r28") << "at the first visit";
    GoBack();
    Picture("faction-arena");
    // The message carries the new total and the amount that was added. The door must show the
    // total, 1,250, and not the 650.
    Hear(R"([47220, 0, {"total": 1250, "amount": 650}])");
    // The headline is far longer than its sign, so the picture shows how such a text is treated.
    Hear(
        R"([230, 0, "faction-7", "headline", "We meet at four, bring cake, chairs, a cat, two umbrellas and somebody who can sing the high part"])");
    Seconds(7);
    EXPECT_EQ(TextAt("Doors/Shop/Top/Number"), "1,250");
    Picture("faction-headline");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    Press(kFactions);
    EXPECT_TRUE(Reaches(kHome));
}

TEST_F(MemberTest, LeavesOnceAlthoughTheAnswerWasLost)
{
    server.Fail("ic_syndicate/leave_syndicate/", Fault::Cut, 1);
    // The question about his faction fails too. So the game cannot find out that he is out
    // already, and has to tell him that there is no connection.
    server.Fail("ic_syndicate/get_player_syndicate/", Fault::Cut);
    FactionManager_r47::Instance()->LeaveFaction(nullptr, nullptr);
    Settle();
    Agree();
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 60)); // no connection
    // Until the server's word has come through he still counts as a member, though his request may
    // have been carried out.
    EXPECT_TRUE(Factions().HasJoinedFaction());
    Tap("Ok"); // tries again
    EXPECT_TRUE(Until([] { return !Factions().HasJoinedFaction(); }, 20));
    // The second try finds him gone already, and that must pass as success, without another popup.
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
}

// Also after a feud of which the server knows how it went for him. What he has earned comes along, and what he has brought about stays.
TEST_F(MemberTest, FindsOthersWhenHeHasLeftAndHisOwnFactionAsItWas)
{
    std::string last;
    // Goes through the feuds in the order of the table and keeps the last one that has ended by
    // now. This works as long as the table is ordered by time.
    for (const Value& row : SampleContent().Table("FactionWars").List())
        if (RunningWeeks::SecondsOf(row["EndTime"]) <= NowSeconds()) last = row["FactionWarID"].Text();
    server.Change([&](Value& player) {
        player.Set("last_feud", ValueMap{{"id", last}, {"faction", "faction-7"}, {"rank", 9}, {"score", 500}, {"trophy", ""},
                                    {"scores", ValueMap{{"score", 500}, {"fellows", ValueMap()}}}});
        // The outing was opened three days ago, with its only move a minute later, so it has long
        // come back when he leaves and its pay is still due.
        const int64_t opened = NowSeconds() - 3 * kSecondsPerDay;
        player["faction"].Set("syndicate_level", 8);
        player["faction"].Set("syndicate_xp", 70);
        // An open faction takes him back at once; otherwise he would have to ask and wait.
        player["faction"].Set("recruitment_status", "open");
        player["faction"].Set("outings", ValueList{ValueMap{{"mission", 15}, {"opened", opened},
                                             {"moves", ValueList{Value(ValueList{opened + 60, 1})}}, {"ss_ids", ValueList()}}});
    });
    Multiplayer::LeaveAlliance(Own().ID)->Execute();
    ASSERT_TRUE(Until([] { return !Factions().HasJoinedFaction(); }, 20));
    EXPECT_EQ(MailedPrizes(server, "!!LEFT_MAIL").size(), 1u) << "the pay of an outing that had come back";
    Multiplayer::GetOpenAlliances()->Execute();
    EXPECT_TRUE(Until([] { return !Factions().OpenAlliances.empty(); }, 5));
    Multiplayer::JoinAlliance("faction-7")->Execute();
    ASSERT_TRUE(Until([] { return Factions().HasJoinedFaction() && Own().ID == "faction-7"; }, 20));
    // The level must still be 8 and the points above the 70 set before: what he has brought in
    // stays with the faction while he is away. As a pair both are shown if one is wrong.
    EXPECT_EQ(std::pair(Own().Level, Own().XP > 70), std::pair(8, true));
}

// The server has let him go, and he hears it only when he looks for his faction.
TEST_F(MemberTest, IsOutAlthoughNobodyHasToldHim)
{
    server.Change({{"faction", nullptr}});
    // The record has changed without a message, so the game must still believe that he is a
    // member. The press on the menu is what lets it find out.
    EXPECT_TRUE(Factions().HasJoinedFaction());
    Press(kFactions);
    EXPECT_TRUE(Until([] { return !Factions().HasJoinedFaction() && TopScreen() == "frontEnd_faction_welcome_prompt"; }, 20))
        << TopScreen();
}

TEST_F(MemberTest, HearsOnlyOfHisOwnFaction)
{
    const std::string somebody = Somebody(), self = PlayerInfoScript::Player().ID;
    const int members = Own().MemberCount;
    // The cases build on each other and must stay in this order: the newcomer joins, is named
    // again without counting twice, and leaves; who has knocked becomes a recruit; the lead passes
    // on. The player's own removal comes last, since he hears nothing of the faction after it.
    // Messages for faction-8 must change nothing. The ids in the texts are put in before the first
    // message is sent, so the owner named there is the one at the start.
    const struct {
        std::string message;
        std::function<bool()> isTrue;
    } cases[] = {
        {R"([222, 0, "faction-8", "person-9", "Nobody", "Recruit", 5])", [&] { return Own().MemberCount == members; }},
        {R"([222, 0, "faction-7", "person-9999", "Newcomer", "Recruit", 5])",
            [&] { return Own().MemberCount == members + 1 && Own().Power == 5 && Factions().GetAllianceUserData("person-9999"); }},
        {R"([222, 0, "faction-7", "person-9999", "Newcomer", "Recruit", 6])", [&] { return Own().MemberCount == members + 1; }},
        {R"([223, 0, "faction-7", "", "person-9999", false, 7])",
            [&] { return Own().MemberCount == members && !Own().MemberIds.Contains("person-9999"); }},
        {R"([243, 0, "[{\"id\": \"person-9998\", \"name\": \"Knocker\", \"role\": \"Request\", \"last_online\": 1}]"])",
            [] { return Factions().GetAllianceUserData("person-9998")->Role == "Request"; }},
        {R"([222, 0, "faction-7", "person-9998", "Knocker", "Recruit", 5])",
            [] { return Factions().GetAllianceUserData("person-9998")->Role == "Recruit"; }},
        {R"([223, 0, "faction-8", "", ")" + somebody + R"(", true, 7])", [&] { return Own().MemberIds.Contains(somebody); }},
        {R"([230, 0, "faction-7", "headline", "Tea at five"])", [] { return Own().Headline == "Tea at five"; }},
        {R"([230, 0, "faction-8", "headline", "No tea"])", [] { return Own().Headline == "Tea at five"; }},
        {R"([204, 0, "faction-7", ")" + Own().Owner + "\", \"" + somebody + "\"]",
            [&] { return Own().Owner == somebody && Factions().GetAllianceUserData(somebody)->Role == "Leader"; }},
        {R"([223, 0, "faction-7", "", ")" + self + R"(", true, 7])", [] { return !Factions().HasJoinedFaction(); }},
    };
    for (const auto& [message, isTrue] : cases) {
        Hear(message);
        // The condition is asked after its own message and before the next one, so it sees the
        // state at just that step.
        EXPECT_TRUE(isTrue()) << message;
    }
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive()); // he has been shown the door
    Tap("Ok");
}

TEST_F(LeaderTest, CelebratesNoLevelThatIsLower)
{
    // A level above the present one makes it look as if the faction had fallen since his last
    // visit. Only a rise is celebrated, so the home must stay on top.
    PlayerInfoScript::Player().LastFactionLevel = Own().Level + 1; // of the one that he had before, by the same name
    PlayerInfoScript::Player().LastFactionName = Own().Name;
    Open(kHome);
    Seconds(2);
    EXPECT_EQ(TopScreen(), kHome);
}

// The game shows some of many, and keeps them for the next visit.
TEST_F(LeaderTest, FindsTheFactionThatHeHasLeftAmongTheOpenOnes)
{
    // The list is filled before he leaves. Leaving must empty it, so that the next visit asks for
    // a new one, in which his former faction can appear.
    Factions().OpenAlliances = {New<AllianceData>(AllianceData{.ID = "faction-8"})};
    Factions().LeaveAlliance(false);
    EXPECT_TRUE(Factions().OpenAlliances.empty());
}

TEST_F(LeaderTest, PromotesAndShowsTheDoor)
{
    const std::string somebody = Somebody();
    // The card is opened through the same call each time, and anew after the promotion, so that
    // its buttons fit the role that he has by then.
    const auto open = [&] {
        FactionPlayerProfileController::OpenPlayerProfile(somebody, Factions().PlayerAlliance);
        Settle();
        EXPECT_EQ(TopScreen(), "frontEnd_player_profile");
    };
    open();
    Picture("player-card");
    EXPECT_FALSE(IsShown("Buttons/Accept"));
    EXPECT_FALSE(IsShown("Buttons/Demote"));                                  // the lowest role
    server.Fail("ic_syndicate/r12/promote_syndicate_member/", Fault::Cut, 1); // the server has done it all the same
    Tap("Buttons/Promote");
    Agree();
    EXPECT_TRUE(Until([&] { return Factions().GetAllianceUserData(somebody)->Role == "Enforcer"; }, 20));
    open();
    EXPECT_TRUE(IsShown("Buttons/Demote"));
    Tap("Content/Activity");
    EXPECT_TRUE(Reaches("frontEnd_faction_activity_r47", 20));
    Settle();
    Picture("player-activity");
    GoBack();
    Tap("Buttons/Kick");
    Agree();
    EXPECT_TRUE(Until([&] { return !Own().MemberIds.Contains(somebody); }, 20));
    Settle();
    // Nobody is left whom the card could show, so it must have closed by itself.
    EXPECT_NE(TopScreen(), "frontEnd_player_profile");
}

// ---- Rules

TEST(FactionMembership, ActivitiesAreComparedByTheirKind)
{
    using Type = ActivitiesTrackType;
    // For a place the lower number is better, so 5 to 3 is a rise. Feud wins are rounded up before
    // they are compared: 2.1 becomes 3 and equals the 3 before. Heals keep two decimals, 2.126 as
    // 2.13. Solo quests done are held against the previous average, so 2 against 1 is a rise,
    // while an earlier "done" gives no change. The same goes for expeditions joined, and for heals
    // with nothing before.
    const struct {
        Type type;
        const char* activity;
        const char* figure;
        float shown;
        int change;
    } cases[] = {
        {Type::faction_rbe, R"({"previous": {"place": 5}, "current": {"place": 3}})", "place", 3, 1},
        {Type::faction_rbe, R"({"previous": {"place": 3}, "current": {"place": 5}})", "place", 5, -1},
        {Type::faction_feud, R"({"previous": {"brawl_win": 3}, "current": {"brawl_win": 2.1}})", "brawl_win", 3, 0},
        {Type::faction_heals, R"({"previous": {"heals": 3}, "current": {"heals": 2.126}})", "heals", 2.13f, -1},
        {Type::faction_solo_quests, R"({"previous": {"average": 1}, "current": {"done": 2}})", "done", 2, 1},
        {Type::faction_solo_quests, R"({"previous": {"done": 1}, "current": {"done": 2}})", "done", 2, 0},
        {Type::faction_expeditions, R"({"previous": {"joined": 1}, "current": {"joined": 2}})", "joined", 2, 0},
        {Type::faction_heals, R"({"current": {"heals": 0}})", "heals", 0, 0},
    };
    for (const auto& [type, activity, figure, shown, change] : cases) {
        const FactionActivitiesTracked tracked(Json::Parse(activity), type);
        EXPECT_FLOAT_EQ(tracked.Current.Get(figure), shown) << activity;
        EXPECT_EQ(tracked.GetChange(figure), change) << activity;
    }
}

TEST(FactionMembership, NamesAreShortAndOfLetters)
{
    TestRun run;
    // The digits stand for the rules in their order, 1 for a rule that is met. The first asks for
    // 3 to 18 characters and does not count the blanks around " AB ". The second fails on dots and
    // on the underscore, but takes letters of other scripts.
    for (const auto& [name, met] : {std::pair("AB", "011"), {" AB ", "011"}, {"ABC", "111"}, {"Eighteen letters..", "101"},
             {"Eighteen letters X", "111"}, {"Nineteen letters XY", "011"}, {"Under_Score", "101"}, {"ねこのて", "111"}, {"", "000"}}) {
        std::string found;
        // An empty name gives zeros whatever the rules say, because it is never shown to them.
        for (const FactionName::Rule& rule : FactionName::Rules()) found += *name && rule.isMet(name) ? '1' : '0';
        EXPECT_EQ(found, met) << name;
    }
}

TEST(FactionMembership, PromotionsPassByRolesThatTheFactionHasNotOpened)
{
    TestRun run;
    // Rank 1 is the highest. A role that may be skipped is passed over until some level has
    // unlocked it. No level here unlocks CoLeader, so Officer and Leader are neighbours
    // throughout.
    const TableRows roles("FactionPermissionsDataManager", R"([{"RoleID": "Leader", "FactionRank": 1},
        {"RoleID": "CoLeader", "FactionRank": 2, "SkipRankIfNoneUnlocked": true}, {"RoleID": "Officer", "FactionRank": 3},
        {"RoleID": "Enforcer", "FactionRank": 4, "SkipRankIfNoneUnlocked": true}, {"RoleID": "Recruit", "FactionRank": 5}])");
    // Exp is what each level costs on top of the one before, not the sum: level 3 needs 100 + 200
    // = 300 points.
    const TableRows levels("FactionPerksDataManager", R"([{"Level": "1", "Exp": 0}, {"Level": "2", "Exp": 100, "Unlocks": "Enforcer:2"},
        {"Level": "3", "Exp": 200}])");
    // At level 1 a recruit rises straight to Officer. From level 2 on Enforcer lies between, and
    // at level 3, which unlocks nothing itself, it stays open. At the ends nothing moves: a
    // recruit cannot fall and a leader cannot rise.
    const struct {
        const char* role;
        int level;
        const char *above, *below;
    } cases[] = {{"Recruit", 1, "Officer", "Recruit"}, {"Recruit", 2, "Enforcer", "Recruit"}, {"Recruit", 3, "Enforcer", "Recruit"},
        {"Officer", 1, "Leader", "Recruit"}, {"Officer", 2, "Leader", "Enforcer"}, {"Leader", 2, "Leader", "Officer"}};
    for (const auto& [role, level, above, below] : cases) {
        const auto member = New<AllianceUserData>(AllianceUserData{.Role = role});
        EXPECT_EQ(AllianceUserData::GetPromotedRole(member, level), above) << role << level;
        EXPECT_EQ(AllianceUserData::GetDemotedRole(member, level), below) << role << level;
    }
    FactionPerksDataManager& growth = FactionPerksDataManager::Instance();
    // A level begins exactly at its sum: 99 is still level 1 and 100 is level 2, 299 is level 2
    // and 300 is level 3. Beyond the last row the level stays at 3.
    for (const auto& [exp, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 3}, {9999, 3}})
        EXPECT_EQ(growth.GetFactionLevelFromExp(exp), level) << exp;
}
