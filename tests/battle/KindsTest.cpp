#include "app/home/MainMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/CampaignRequests.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/system/Device.h"
#include "engine/system/MachineClock.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// Every kind of match as a player meets it: from the preparation, fought by auto-play, through the results to the home.
class Kinds : public HomeFixture {
protected:
    explicit Kinds(int hoursAhead = 0) : HomeFixture(SystemLanguage::English, hoursAhead)
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
        UnlockMentorManager::SetFirstTimeUnlockMentor(false); // nor does a welcome keep him from the match
        WaitForLeague();                                      // beginners have no auto-play
    }
    void Prepare(const std::string& questId, const char* setup)
    {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(questId);
        ASSERT_TRUE(quest);
        server.NextBattle(setup);
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        Push("frontEnd_event");
        Settle();
    }
    // In the server's own books, which want an entry and tell the game more than the tables do.
    void PrepareInBook(const std::string& questId, const char* setup)
    {
        server.NextBattle(setup);
        const Ref<MainMenuController> home = MainMenuController::Instance();
        home->StartRoutine(home->GoToMapDirectlyAfterBattle(questId, /*openPreparation=*/true));
        ASSERT_TRUE(Reaches("frontEnd_event", 30));
        Settle();
    }
    static bool IsOver() { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == ZQXLocalization::Get("!!CONTINUE"); }
    void Begin(const std::string& name)
    {
        Picture(name + "-1-preparation");
        Press("Foot/Buttons/Fight");
        WaitForBattle();
        Seconds(8); // a match for points begins with its rules
        Picture(name + "-2-fight");
        if (!LKGame_R50::Instance()->isAutoPlay) Press("AutoPlayUI_R58_IconButton"); // it stays on for the next match
    }
    void End(const std::string& name)
    {
        const auto isOverAtLast = [] {
            const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
            if (top && top->m_PrefabShortName == "frontEnd_vip_loot_box_boost") top->Back(); // one gem short of a box
            return IsOver();
        };
        const bool isOver = Until(isOverAtLast, 400);
        Seconds(3); // until all is counted
        Picture(name + "-3-result");
        ASSERT_TRUE(isOver);
        EXPECT_TRUE(BattleConnectionManager_R50::Instance()->HasVictoryStep());
        if (const char* newRank = "UI_PlayerRankup(Clone)/Panel/Close"; IsShown(newRank)) { // it stands over the results
            Press(newRank);
            Seconds(1);
            Picture(name + "-4-summary");
        }
        Press("Bar/Big");
        ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 60));
        Settle();
    }
    void Fight(const std::string& questId)
    {
        SCOPED_TRACE(questId);
        Prepare(questId, R"({"seed": 7, "health": [100, 8]})");
        Begin(questId);
        End(questId);
    }
    void FightInBook(const std::string& questId)
    {
        SCOPED_TRACE(questId);
        PrepareInBook(questId, R"({"seed": 7, "health": [100, 8]})");
        if (!HasFailure()) Begin(questId);
        if (!HasFailure()) End(questId);
    }
};

TEST_F(Kinds, SLOW_AutoPlayWinsEach)
{
    // Tag team, changed gems, other gems, hardcore, survival, gauntlet, three a side, triple threat, four-way
    for (const char* quest :
        {"Q_QXN_005", "Q_HRB_001", "Q_MKT_001", "Q_MKT_004", "Q_RLW_002", "Q_RLW_006", "Q_RLW_008", "Q_STD_002", "Q_STD_006"})
        if (Fight(quest); HasFailure()) break;
}

// The back key closes the page of the moves as its cross does.
TEST_F(Kinds, SLOW_AutoPlayGoesOnWhenTheMovesHaveBeenRead)
{
    Prepare("Q_QXN_001", R"({"seed": 7, "health": [100, 8]})");
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    Seconds(5);
    Press("Moves/AbilityTray_Player");
    ASSERT_TRUE(Reaches("battle_ability_popup", 10));
    Seconds(1);
    GoBack();
    Press("AutoPlayUI_R58_IconButton");
    End("moves-read");
}

// After each of them the game goes back to its map.
TEST_F(Kinds, SLOW_ACupCountsPoints) { FightInBook("Q_CUP_001"); }
TEST_F(Kinds, SLOW_AGrandTourCountsTheTime) { FightInBook("Q_HGL_001"); }

// Whoever runs out of patience in a match against the clock gives it up, and loses it.
TEST_F(Kinds, SLOW_AGrandToursMatchIsGivenUp)
{
    PrepareInBook("Q_HGL_001", R"({"seed": 7})");
    Begin("give-up");
    Press("Pause");
    ASSERT_TRUE(Until([] { return IsShown("Panel/Buttons/GiveUp"); }, 20));
    Seconds(1);
    Picture("give-up-pause");
    Press("Panel/Buttons/GiveUp");
    Seconds(1);
    Picture("give-up-question");
    Press("Panel/Buttons/No");
    ASSERT_TRUE(Until([] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Back to the Chapter"; }, 60));
    Seconds(3);
    Picture("give-up-result");
    Press("Bar/Big");
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root", 60));
}

// The best of a grand tour's first stage meet in its final, on the morning of the round's last day.
class LastDay : public Kinds {
protected:
    static int HoursUntil()
    {
        constexpr int64_t hour = 3600, week = 7 * 24, begin = 6 * 24 + 2;
        return int((begin + week - MachineClock::Microseconds() / 1'000'000 / hour % week) % week);
    }
    LastDay() : Kinds(HoursUntil()) {}
};

TEST_F(LastDay, SLOW_AGrandTourHasItsFinal)
{
    Multiplayer::GetNewPVEProgress({"Hourglass-1"})->Execute();
    ASSERT_TRUE(Until([&] { return server.Player()["books"].Contains("Hourglass-1"); }));
    server.Change([&](Value& player) { player["books"]["Hourglass-1"]["Chapters"]["T4"].Set("Best", 900); });
    FightInBook("Q_HGF_001");
}

// The last superstar of a player gets up again for cash, once.
TEST_F(Kinds, SLOW_TheBeatenHaveALastChance)
{
    const auto cash = [] { return PlayerInfoScript::Resources().HardCurrency(); };
    const int64_t before = cash();
    Prepare("Q_HRB_005", R"({"seed": 7, "health": [3, 100]})");
    Begin("last-chance");
    ASSERT_TRUE(Until([] { return IsShown("Content/Yes"); }, 200));
    Seconds(1);
    Picture("last-chance-offer");
    Press("Content/Yes");
    ASSERT_TRUE(Until([] { return LKGame_R50::InRing(PlayerType::User)->HP() > 0; }, 20));
    Seconds(2);
    Picture("last-chance-risen");
    EXPECT_LT(cash(), before);
    ASSERT_TRUE(Until([] { return IsShown("Bar/Small") || IsShown("Bar/Big"); }, 400));
    Seconds(3);
    Picture("last-chance-result");
}

TEST_F(Kinds, SLOW_TheBossFallsToATeamAndPays)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    const int64_t coins = PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency");
    BeginBossBattle();
    ASSERT_TRUE(Reaches("setup_boss_battle_popup_r53", 60));
    Seconds(1.5); // until the loading screen has gone
    Picture("boss-setup");
    WaitForBattle();
    Seconds(3);
    Picture("boss");
    ASSERT_TRUE(Until(IsOver, 120)); // the companions strike by themselves
    Seconds(1);
    Picture("boss-result");
    Press("Bar/Big");
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root", 60));
    EXPECT_GT(PlayerInfoScript::Resources().GetCurrencyAmount("SoftCurrency"), coins);
}

// The player stands when the boss has had enough, or lies already.
TEST_F(Kinds, SLOW_ABossWhoseTimeIsUpLetsEverybodyGo)
{
    for (const char* const setup : {R"({"seed": 7, "time": 12})", R"({"seed": 7, "time": 25, "turn": 5, "health": [1, 100]})"}) {
        SCOPED_TRACE(setup);
        server.NextBattle(setup);
        MeetBoss();
        ASSERT_TRUE(Until([] { return IsShown("Buttons/Ok") || IsOver(); }, 60));
        if (!IsOver()) Press("Buttons/Ok");
        ASSERT_TRUE(Until(IsOver, 30));
        BattlePauseController::Instance()->ShowPauseMenu();
        EXPECT_FALSE(BattlePauseController::PauseMenuOpen);
        Press("Bar/Big");
        ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 60));
        Settle();
    }
}

TEST_F(Kinds, SLOW_TheBossIsBeatenWhicheverMessageIsLost)
{
    for (int number = 1; number <= 4; ++number) {
        SCOPED_TRACE(number);
        server.NextBattle(R"({"seed": 7, "health": [100, 1], "lost": )" + std::to_string(number) + "}");
        MeetBoss();
        ASSERT_TRUE(Until(IsOver, 120));
        Press("Bar/Big");
        ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 60));
        Settle();
    }
}

// Who is asked to fight the boss may leave any match for it.
TEST_F(Kinds, SLOW_AnInvitationCallsAwayFromAMatch)
{
    constexpr int64_t kAlways = 4'000'000'000;
    BossEventManager::Instance()->currentBossEvent = New<BossEventData>(BossEventData{.Phase3EndTime = kAlways, .EventEndTime = kAlways});
    Prepare("Q_QXN_005", R"({"seed": 7})");
    Begin("invited");
    const auto tap = [] {
        FBLobbyManager_R53::Instance()->OnPlayerTapOnToast("larkspur://dat.Action.faction_boss/room-7/new_invitation_in_battle");
        ASSERT_TRUE(Reaches("warning_popup_r53", 20));
        Seconds(1);
    };
    tap();
    Picture("invited-3-question");
    Press("Buttons/Left");
    Seconds(1);
    EXPECT_FALSE(LKGame_R50::Instance()->isMatchOver);
    tap();
    Press("Buttons/Right");
    ASSERT_TRUE(Until(IsOver, 60));
    Picture("invited-4-result");
    EXPECT_EQ(LKGame_R50::Instance()->forceQuitBattleInfo->info, "room-7/new_invitation_in_battle");
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return !SceneFlowManager::InBattleScene() && !TopScreen().empty(); }, 60));
    Seconds(3);
    Picture("invited-5-after");
}

// A teammate may give more time in the moment in which it ends.
TEST_F(Kinds, SLOW_TimeThatComesLateCanBeUsed)
{
    server.NextBattle(R"({"seed": 7, "turn": 5})");
    MeetBoss();
    const auto hud = [] { return BattleHudControllerUI_R50::Instance(); };
    ASSERT_TRUE(Until([&] { return hud() && hud()->isPlayerActionLocked; }, 60));
    const int64_t now = TFUtils::BattleServerTimeUtc().ToUnix();
    hud()->ModifyPlayerActionTimer(std::to_string(now - 5) + "," + std::to_string(now + 8) + ",0", nullptr);
    EXPECT_TRUE(hud()->HasActionTime());
    EXPECT_FALSE(InputLock::IsLocked());
}

// The reply to a rescue is lost: whoever asks again gets up, and has paid once.
TEST_F(Kinds, SLOW_TheBossLetsGoOfWhoHasPaid)
{
    const auto cash = [] { return PlayerInfoScript::Resources().HardCurrency(); };
    const int64_t before = cash();
    server.NextBattle(R"({"seed": 7, "turn": 15, "round": 1, "health": [1, 100]})");
    MeetBoss();
    ASSERT_TRUE(Until([] { return IsShown("Offer/Yes"); }, 120));
    server.Fail("lk_battle/boss_battle_resurrect/", Fault::NoReply);
    Press("Offer/Yes");
    ASSERT_TRUE(Until([] { return IsShown("Buttons/Ok"); }, 120));
    Seconds(0.5); // until it has its size
    Picture("rescue-lost");
    Press("Buttons/Ok");
    EXPECT_TRUE(Until([] { return LKGame_R50::InRing(PlayerType::User)->HP() > 0; }, 20));
    EXPECT_EQ(cash(), before - 100);
}

// The boss strikes while the answer to a prop is on its way. The battle refuses it then, and the next one can be used.
TEST_F(Kinds, SLOW_APropThatComesTooLateHoldsUpNothing)
{
    PlayerInfoScript::Player().SelectedConsumableIDs = {"Smelling_Salts"};
    server.NextBattle(R"({"seed": 7, "turn": 6, "round": 1})");
    MeetBoss();
    ASSERT_TRUE(Until([] { return BattleHudControllerUI_R50::Instance()->HasActionTime(); }, 60));
    server.Fail("lk_consumables/use_consumable/", Fault::After(7000));
    BattleHudControllerUI_R50::Instance()->UseCurrentComsumable();
    EXPECT_TRUE(LKGame_R50::Instance()->isUsingProp);
    EXPECT_TRUE(Until([] { return !LKGame_R50::Instance()->isUsingProp; }, 30));
    EXPECT_EQ(server.Player()["battle"]["used_helps"].Count(), 0);
}

// A tournament's match begins where tournaments will; its end is shown, paid and left here.
TEST_F(Kinds, SLOW_ATournamentsMatchEndsWithItsOwnResult)
{
    Prepare("Q_QXN_002", R"({"seed": 7, "health": [100, 1]})");
    Begin("versus");
    GameStateData& state = PlayerInfoScript::State();
    state.IsPVP = true;
    const Ref<PVPHubController> hub = PVPHubController::Instance();
    if (hub) hub->CurrentTournamentPlayerData = New<LKTournamentPlayerData>(Json::Parse(R"({"tourney_id": "T", "elo": 500})"));
    server.Answer("lk_battle/get_match_results/",
        R"([36103, 0, true, [], {"elo_delta": 12, "elo": 512, "opponent_elo": 530, "xp": 15, "vsc_delta": 40}], [18001, 0, "pvp", true, []])");
    ASSERT_TRUE(Until([] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Home"; }, 400)) << TextAt("Bar/Big/Label");
    Seconds(2);
    Picture("versus-result");
    ASSERT_TRUE(ICMultiplayer::lastPVPBattleReward);
    EXPECT_EQ(ICMultiplayer::lastPVPBattleReward->opponentEloDelta, -12);
    if (hub) EXPECT_EQ(hub->CurrentTournamentPlayerData->elo, 512);
    EXPECT_TRUE(state.isPopulatedEndPVPMatchData);
}
