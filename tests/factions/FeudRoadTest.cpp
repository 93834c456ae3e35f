/*
 * Plays the faction feud through its screens with a local server, from the clubhouse over the
 * rules, the team and the search to a claimed rival, a fight and the way back. Begin has to come
 * first in each test: it starts the game at the named moment of the feud and leaves the arena tab
 * open on the clubhouse. From there the tests mix taps with direct calls of the handlers and read
 * the result from the screen or from the feud manager. Most steps wait for a state with a time
 * limit, because answers and screens arrive later than the tap that asked for them.
 */
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DateTime.h"
#include "engine/scene/Find.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsFactionFeudSection.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudController_R28.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "localserver/RunningWeeks.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/factions/FactionMember.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "tutorial/TutorialState.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"

static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }

// The player is in a faction, and its feud has come as far as a column of its row says.
class FeudRoadTest : public FactionMember {
public:
    void Begin(const char* moment)
    {
        // The moment is a column of the feud's row, so StartTime becomes FactionWars.StartTime. If
        // one of the ASSERT checks fails, it ends Begin alone and the test that called it runs on.
        ASSERT_TRUE(Begins(RunningWeeks::HoursUntil(std::string("FactionWars.") + moment)));
        WaitForLeague();
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        Press("/BottomMenuController/Bar/Tabs/Factions");
        ASSERT_TRUE(Reaches("frontEnd_allianceMain", 20));
        Settle();
        Tap("Tabs/Arena");
        EXPECT_FALSE(BadgingSystemManager_R48::Instance()->CheckFactionFeudComingBadge()) << "he has seen it";
        while (TopScreen() != "frontEnd_allianceMain") GoBack();                       // what the invasion has to say at the first visit
        FindObject("Body/Scroll")->GetComponent<ScrollView>()->SetVerticalPosition(1); // the feud stands first once the invasion is over
        Settle();
        Picture("arena");
    }
};

// The referee leads from the clubhouse into the feud.
TEST_F(FeudRoadTest, SLOW_IsShownToWhoDoesNotKnowFeuds)
{
    Begin("StartTime");
    // Leaves the arena first, so that the lesson's opening step, the tap on that tab, has
    // something to do.
    Tap("Tabs/Missions");
    TutorialController& lessons = *TutorialController::Instance();
    ASSERT_TRUE(lessons.StartTutorialBlock("FactionR23_Arena"));
    // These are the places the lesson points at, in its own order. Each is pressed only after a
    // step is on display; a press before that could miss the step and leave the next wait with
    // nothing to find.
    for (const char* target : {"Tabs/Arena", "Feud/Open/Foot/Go", "Collider"}) {
        ASSERT_TRUE(Until([&] { return bool(lessons.DisplayedState()); }, 15)) << target << " " << TopScreen();
        Seconds(2);
        Picture("lesson-feud");
        Press(target);
    }
    EXPECT_TRUE(Until([&] { return !lessons.IsAnyTutorialActive(); }, 5));
    EXPECT_TRUE(lessons.IsBlockComplete("FactionR23_Arena"));
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
}

// Rules, the team, the search, a rival, one of his superstars, a fight and back.
TEST_F(FeudRoadTest, SLOW_LeadsFromTheClubhouseIntoAFightAndBack)
{
    Begin("StartTime");
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals", 20));
    Settle();
    Tap("Buttons/Go");
    Tap("Buttons/Join");
    // The search for a rival team lies between the tap and this screen, hence the long limit
    // compared with the 20 seconds given to ordinary screens.
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 120));
    Seconds(3);
    Tap("Body/Touch");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud", 20));
    Settle();
    FindScreen<FactionFeudController>()->OnClickSelectOpponent(""); // a mate may have claimed the one on any tile
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection", 20));
    Press("Foot/Select");
    ASSERT_TRUE(Until([] { return bool(Feuds().GetClaimedOpponent()); }, 10));
    Seconds(4); // the board shows it
    Press("Own/Fighter(Clone)/Link");
    ASSERT_TRUE(Reaches("frontEnd_event", 20));
    Settle();
    // The first visit to the opponent screen claimed the rival. This one comes from the
    // preparation screen and picks which of his superstars to fight, so it leads back to the
    // preparation and not to the board.
    FindScreen<PVEPrepScreenController>()->OnClickOpponent();
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection", 20));
    Press("Opponent/Card/Superstars/Place(Clone)/Tile");
    ASSERT_TRUE(Reaches("frontEnd_event", 20));
    // Has to stand before Fight is pressed, since it is meant for the battle that starts next.
    server.NextBattle(R"({"health": [100, 1]})");
    Press("Buttons/Fight");
    WaitForBattle();
    PlayMatch();
    ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 60));
    Press("Bar/Big");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_postmatch", 20));
    Picture("result");
    Press("Buttons/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud", 60));
    // The order of the two conditions matters: there may be no claimed opponent yet while the
    // board loads, and the list of victories must not be read before there is one.
    ASSERT_TRUE(Until([] { return Feuds().GetClaimedOpponent() && !Feuds().GetClaimedOpponent()->fightsWon.empty(); }, 10));
    EXPECT_GT(Feuds().GetSelf()->warBrawlScore, 0);
    EXPECT_TRUE(Until([] { return IsShown("Own/Fighter(Clone)/Content/Pips/1/Mark"); }, 10));
}

// The panel does what the screen does, wherever it stands.
TEST_F(FeudRoadTest, ThePanelLeadsIntoTheTeam)
{
    Begin("StartTime");
    SceneObject& panel = FindScreen<FactionHomeController_r47>()->factionFeudController_R28->GetObject();
    // Waits a second for the panel to take its new shape and then scrolls to the other end from
    // where Begin left the view. It is called again after each change of the panel, before the
    // next press or picture.
    const auto scroll = [] {
        Seconds(1);
        FindObject("Body/Scroll")->GetComponent<ScrollView>()->SetVerticalPosition(0);
        Seconds(0.2);
    };
    panel.SetActive(true);
    scroll();
    Picture("panel");
    EXPECT_NE(TextAt("FeudPanel/Front/TeamHead/Count").find('4'), std::string::npos) << "one has come";

    const Ptr<WrestlerItem> hurt = Feuds().curPlayerRoster->wrestlers[0];
    // With a single point left, the plus on the tile opens a popup and does not join. The same
    // press after the health is restored goes straight through, so the two presses differ only in
    // this one superstar's health.
    hurt->SetCurrentHP(1);
    Press("FeudPanel/Front/Team/Fighter(Clone)/Free/Plus");
    EXPECT_TRUE(Reaches("frontEnd_factionfeud_modals", 20));
    Settle();
    Picture("panel-heal");
    GoBack();
    hurt->SetCurrentHP(hurt->HP());
    Press("FeudPanel/Front/Team/Fighter(Clone)/Free/Plus");
    ASSERT_TRUE(Until([] { return IsShown("FeudPanel/Waiting"); }, 5));
    scroll();
    Picture("panel-joined");
    Press("FeudPanel/Front/Team/Fighter(Clone)/Leave");
    EXPECT_TRUE(Until([] { return !IsShown("FeudPanel/Waiting"); }, 5));
    scroll();
    Press("FeudPanel/Ways/Close");
    EXPECT_FALSE(panel.IsActive());
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");
}

// A changed line-up is saved, or lost only after a question.
TEST_F(FeudRoadTest, KeepsTheLineUp)
{
    // Has to come before Begin, so that the injuries are dated before the feud starts. A feud that
    // begins days later must then find the first place of the team filled.
    server.Change([](Value& player) {
        for (const Value& superstar : player["superstars"].List())
            for (const char* moment : {"HPInjuredTime", "HPUpdatedTime"}) superstar.Set(moment, DateTime::UtcNow().ToUnix());
    });
    Begin("StartTime");
    EXPECT_TRUE(Feuds().curPlayerRoster->wrestlers[0]) << "whoever was knocked out days ago has recovered";
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals", 20));
    Settle();
    Tap("Buttons/Go");
    TutorialController& lessons = *TutorialController::Instance();
    TutorialDataManager& table = TutorialDataManager::Instance();
    // Both lessons are made new, as either may have been finished in this profile. Since the feud
    // is already open, only the steps of the second are shown, yet finishing them must mark the
    // first as done too.
    for (const char* block : {"FactionFeud_Prep_Lineup", "FactionFeud_Open_Lineup"}) table.ResetBlockCompletion(table.GetBlock(block));
    Press("Buttons/LineUp");
    for (const auto& [step, tapped] :
        {std::pair("FactionFeud_Open_Lineup_Rows", "Collider"), {"FactionFeud_Open_Lineup_Save", "Buttons/Save"}}) {
        ASSERT_TRUE(Until([&] { return lessons.DisplayedState() && lessons.DisplayedState()->ID == step; }, 5)) << step;
        Seconds(0.5);
        Picture(step);
        Press(tapped);
    }
    Settle();
    EXPECT_TRUE(lessons.IsBlockComplete("FactionFeud_Prep_Lineup")) << "it is the same for both";
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud") << "the button of which the last sentence speaks does its work";
    // Leaving without saving has to come first: it must still show 5/5 afterwards, while the round
    // that saves takes one superstar out for good and shows 4/4. In the other order the second
    // count would prove nothing.
    for (const bool saves : {false, true}) {
        Tap("Buttons/LineUp");
        ASSERT_EQ(TopScreen(), "frontEnd_factionfeud_fightcard");
        // Fetched anew in each round, because the screen has been closed in between and the
        // earlier reference would be of no use.
        FightClubController& lineUp = *FindScreen<FightClubController>();
        // Placing null empties the slot, which is the smallest change that makes the line-up
        // differ from the saved one.
        lineUp.PlaceWrestler(FindEvery<FightClubWrestlerSlot_1_2_Script>().front(), nullptr);
        Settle();
        Picture(saves ? "line-up-saved" : "line-up-changed");
        if (saves) {
            Tap("Buttons/Save");
        } else {
            GoBack();
            EXPECT_EQ(TopScreen(), "frontEnd_factionfeud_modals");
            Picture("line-up-leave");
            Tap("Buttons/Go");
        }
        EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
        Seconds(1);
        EXPECT_EQ(TextAt("LineUp/Tile/Content/Stats/Standing"), saves ? "4/4" : "5/5");
    }
    Feuds().ForceRefreshFeudData(); // as the server has it
    Seconds(2);
    EXPECT_EQ(TextAt("LineUp/Tile/Content/Stats/Standing"), "4/4");
}

TEST_F(FeudRoadTest, SLOW_SurvivesLostAnswers)
{
    Begin("StartTime");
    Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals", 20));
    Settle();
    Tap("Buttons/Go");
    // No answer comes at all, so the popup appears only after the game has given up waiting. That
    // explains the long limit on the wait for it.
    server.Fail("lk_ff/join_team/", Fault::NoReply);
    Press("Buttons/Join");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 120));
    Tap("Ok"); // tries it again
    EXPECT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 120));
    // The flag must be cleared once the repeated request has gone through; left set, it would
    // claim that a join is still under way.
    EXPECT_FALSE(Feuds().isSendingJoinTeamRequest);
    Seconds(3);
    Tap("Body/Touch");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud", 20));
    Settle();

    FindScreen<FactionFeudController>()->OnClickSelectOpponent("");
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection", 20));
    Settle();
    server.Fail("lk_ff/claim_opponent/", Fault::NoReply);
    Press("Foot/Select");
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 120));
    Tap("Ok");
    Settle();
    // Both endings are right. The unanswered claim leaves the rival open to mates, so the repeat
    // may be refused; then the popup must name that reason, no opponent may be kept, and the
    // checks for a claimed one are skipped.
    if (SimplePopupController::Instance()->IsActive()) { // a mate was faster meanwhile
        EXPECT_EQ(SimplePopupController::Instance()->Title->GetText(), ZQXLocalization::Get("!!FF_ERROR_OPP_CLAIMED"));
        EXPECT_FALSE(Feuds().GetClaimedOpponent());
        return;
    }
    EXPECT_TRUE(Until([] { return bool(Feuds().GetClaimedOpponent()); }, 10));
    EXPECT_TRUE(Reaches("frontEnd_factionFeud", 20));
}

static std::string ToastText()
{
    const Ref<ToastController>& toasts = ToastController::Instance();
    // Gives an empty text when there is no controller or no toast on show, so the callers can
    // search the result at once while they wait.
    return toasts && toasts->description->GetObject().IsActive() ? toasts->description->GetText() : "";
}

// Everything twice, away while the team sets out, out of the faction in the midst of the brawl.
TEST_F(FeudRoadTest, SLOW_PlayedInAHurry)
{
    Begin("StartTime");
    // Three presses may open the rules only once. A second copy would still lie on top after the
    // single tap on Go below, where the feud screen is expected.
    for (int i = 0; i < 3; ++i) Press("Feud/Open/Foot/Go");
    ASSERT_TRUE(Reaches("frontEnd_factionfeud_modals", 20));
    Settle();
    Picture("hurry-rules");
    Tap("Buttons/Go");
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
    Press("Buttons/Join");
    // Asks to join a second time right after the press, before an answer can have come.
    FindScreen<FactionFeudController>()->OnClickGo();
    Seconds(1);
    Picture("hurry-joined");
    // The button is there only if the team is still waiting after a second. Then leaving is
    // doubled as well, and the new join is only a tenth of a second old when the player walks away
    // to the main menu.
    if (IsShown("Buttons/Leave")) {
        Press("Buttons/Leave");
        FindScreen<FactionFeudController>()->OnClickLeave();
        Seconds(1);
        Press("Buttons/Join");
        Seconds(0.1);
    }
    while (TopScreen() != "frontEnd_main_menu_root") GoBack();
    EXPECT_TRUE(Until([] { return ToastText().find("Opponents found") != std::string::npos; }, 90)) << ToastText();
    Picture("hurry-toast");
    // The screen that shows the rival has not been seen yet, as the search ended while the player
    // was elsewhere. The link must therefore lead to it first and not directly to the board.
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested(FactionFeudManager::kLink);
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_warAnims", 30));
    Seconds(3);
    Picture("hurry-found");
    Tap("Body/Touch");
    Seconds(1);
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
    Seconds(100);
    Picture("hurry-board");
    Press("Foot/Buttons/Fight");
    // Looks through the whole stack, because the press just before may already have put another
    // screen above the board.
    FindOnStack<FactionFeudController>()->OnClickFight();
    ASSERT_TRUE(Reaches("frontEnd_factionFeud_opponentSelection", 20));
    Settle();
    Picture("hurry-pick");
    Press("Foot/Select");
    ASSERT_TRUE(Until([] { return bool(Feuds().GetClaimedOpponent()); }, 10));
    ASSERT_TRUE(Reaches("frontEnd_factionFeud", 20));
    Seconds(3);
    Picture("hurry-claimed");
    Press("Foot/Buttons/Fight");
    ASSERT_TRUE(Reaches("frontEnd_event", 20));
    Settle();
    Picture("hurry-prep");
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud");
    Tap("Buttons/Ranks");
    Picture("hurry-ranks");
    Tap("Prizes");
    Picture("hurry-prizes");
    while (TopScreen() != "frontEnd_factionFeud") GoBack();

    // The leader has shown him the door.
    Multiplayer::LeaveAlliance(AllianceManager::Instance()->PlayerAlliance->ID)->Execute();
    // The request was sent without any of the screens that normally lead to it, so the feud
    // screens have to find out by themselves and close within these seconds.
    Seconds(5);
    Picture("hurry-out");
    EXPECT_FALSE(AllianceManager::IsInFaction());
    EXPECT_FALSE(IsOnStack("frontEnd_factionFeud")) << TopScreen();
    EXPECT_FALSE(IsOnStack("frontEnd_factionfeud_leaderboard")) << TopScreen();
    // Being out of the faction must free the whole roster. A superstar still marked as fighting in
    // the feud would stay tied to a team that the player no longer has.
    EXPECT_FALSE(PlayerInfoScript::Resources().Wrestlers.Any([](const Ptr<WrestlerItem>& one) { return one->InFactionFeud; }));
    // The screens were closed from outside and not by the player, so a lock that one of them had
    // taken must have been given back.
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(FeudRoadTest, LinksLeadToTheFeud)
{
    Begin("StartTime");
    GoBack();
    Settle();
    // The same link arrives twice in a row. One step back from the feud must then lead to the
    // clubhouse; a second feud screen underneath would show up there instead.
    for (int i = 0; i < 2; ++i) DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.factionwar");
    ASSERT_TRUE(Until([] { return IsOnStack("frontEnd_factionFeud"); }, 20)) << TopScreen();
    Settle();
    Picture("link");
    while (TopScreen() != "frontEnd_factionFeud") GoBack();
    GoBack();
    EXPECT_EQ(TopScreen(), "frontEnd_allianceMain");

    while (TopScreen() != "frontEnd_main_menu_root") GoBack();
    Settle();
    Tap("Modes/Events");
    Picture("feud-in-hub");
    // Enters by the item in the events hub, a third way to the feud besides the clubhouse and the
    // link. The handler is called directly, so the item's place on the page does not matter.
    FindFirst<EventsFactionFeudItem>()->OnTap();
    EXPECT_TRUE(Reaches("frontEnd_factionFeud", 20));
}
