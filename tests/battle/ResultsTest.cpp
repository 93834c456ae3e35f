#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/RewardManager.h"
#include "battle/results/StartedMatch.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/QuestData.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Find.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

// The panel after a match, over the home: it needs no battle.
class Results : public HomeFixture {
public:
    Results()
    {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_QXN_001");
        PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
        PlayerInfoScript::State().NextQuests = {GetNextQuest(quest)};
        PlayerInfoScript::State().lastMatchStarCount = 2;
        PlayerInfoScript::Instance()->UpdateOpponentWrestler();

        LKGame_R50& battle = SceneObject::Make("battle").AddComponent<LKGame_R50>();
        auto fighter = [](PlayerType side, const Ptr<WrestlerItem>& wrestler) {
            const Ptr<PlayerState> state = PlayerState::Create(side, 0, true);
            state->Init(side, wrestler, nullptr);
            return state;
        };
        battle.UserPlayers = {fighter(PlayerType::User, PlayerInfoScript::Resources().GetCurrentWrestler())};
        battle.OpponentPlayers = {fighter(PlayerType::Opponent, PlayerInfoScript::State().OpponentWrestler)};
        battle.Players = {battle.UserPlayers[0], battle.OpponentPlayers[0]};
        battle.onMatchEnd = true;
        SceneObject::Make("results").AddComponent<PostMatchPanelLoader>();
    }

    void Receive(bool isVictory, const std::string& mentors = "{}")
    {
        const std::string reward =
            R"({\"item_id\": \"SoftCurrency\", \"amount\": 200, \"drop_level\": -1, \"balance\": 0, \"converted_to\": \"\", \"converted_to_amount\": 0})";
        ICMultiplayer::Instance()->UpdateMessagesHandler(
            std::string(isVictory ? R"([18001, 0, "pve", true, [], [20, ")" + reward + R"("], {}, 0, [], {}, null, )" + mentors + "]"
                                  : R"([18001, 0, "pve", false, [], [0, ""], {}, 0, [], {}, null, )" + mentors + "]"));
    }
    static Ref<PostMatchController_r16> Panel() { return PostMatchPanelLoader::GetController(); }
    bool WaitForButton(const std::string& label)
    {
        return Until([&] { return TextAt("Bar/Big/Label") == label && IsShown("Bar/Big"); }, 20);
    }
};

TEST_F(Results, AVictoryIsRevealedStepByStepAndLeadsHome)
{
    Panel()->Run(/*isVictory=*/true, /*skipServer=*/false);
    Seconds(2.2);
    Picture("results-victory");
    EXPECT_TRUE(IsShown("Outcome/Victory")) << "it waits for the server";
    Receive(true);
    EXPECT_TRUE(Until([&] { return IsShown("Single/Face"); }, 8));
    Seconds(0.6);
    Picture("results-first-time");
    EXPECT_TRUE(Until([&] { return IsShown("Rank/Face"); }, 15));
    Seconds(1);
    Picture("results-rank");
    ASSERT_TRUE(WaitForButton("Continue"));
    Seconds(1);
    Picture("results-summary");
    const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    int stars = 0;
    EXPECT_TRUE(progress.GetQuestStarCount(0, PlayerInfoScript::State().CurrentActiveQuest, stars));
    EXPECT_EQ(stars, 2);
    const Ptr<QuestData> next = PlayerInfoScript::State().NextQuests[0];
    EXPECT_TRUE(next && progress.IsQuestUnlocked(0, next, next->Chapter()));
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return SceneFlowManager::IsCurrentSceneLoaded() && !FindFirst<LoadingScreenController>(); }, 30));
    EXPECT_EQ(SceneFlowManager::GetCurrentScene(), SceneFlowManager::Scene::FrontEnd);
    Seconds(2);
    Picture("results-home");
}

TEST_F(Results, SkippingLeadsToTheSummaryWithEverythingInIt)
{
    Receive(true);
    Panel()->Run(true, false);
    ASSERT_TRUE(Until([&] { return IsShown("Bar/Small"); }));
    Press("Bar/Small");
    ASSERT_TRUE(WaitForButton("Continue"));
    const Vector2 again = ToScreenPoint(*FindObject("Bar/Big")); // the second tap of two quick ones
    Input::TouchDown(0, again);
    Frames(4);
    Input::TouchUp(0, again);
    Frames(10);
    EXPECT_TRUE(IsShown("Bar/Big")) << "he has not seen the rewards yet";
    EXPECT_EQ(FindObject("Prizes/Content")->ChildCount(), 2) << "the first-time reward and experience, each once";
    Panel()->OnTapScreen();
    Receive(true); // a second word of the server
    Seconds(2);
    EXPECT_EQ(TextAt("Bar/Big/Label"), "Continue") << "nothing is left to skip";
}

TEST_F(Results, ANewRankIsCelebratedOverTheSummary)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    player.AddPlayerRankXP(player.GetXpToReachRank(5) - player.RankXP(), nullptr); // the first rank that brings something
    Receive(true);
    Panel()->Run(true, false);
    ASSERT_TRUE(Until([&] { return IsShown("Bar/Small"); }));
    Press("Bar/Small");
    ASSERT_TRUE(Until([&] { return IsShown("UI_PlayerRankup(Clone)/Panel/Close"); }, 20));
    Seconds(1);
    Picture("results-new-rank");
    EXPECT_EQ(TextAt("Panel/Emblem/Rank"), "5");
    Press("UI_PlayerRankup(Clone)/Panel/Close");
    Seconds(1);
    EXPECT_TRUE(player.Notices.empty());
    ASSERT_TRUE(WaitForButton("Continue"));
    Press("Bar/Big");
    EXPECT_TRUE(Until([] { return SceneFlowManager::GetCurrentScene() == SceneFlowManager::Scene::FrontEnd; }, 30));
}

TEST_F(Results, ADefeatOffersAnotherTryAndMentorsDoNotHideTheButtons)
{
    ReadStartOfMatch(Json::Parse(R"([[8000, 0, [{"mentor_bonus": {"SS_101": {"score": 2}}}]]])"));
    Receive(false, R"({"SS_101": {"score": "3"}, "SS_102": {"SoftCurrency": 1}, "SS_103": {"SoftCurrency": "many"}})");
    EXPECT_EQ(Panel()->GetMentorBonusByType("score"), 5);
    EXPECT_EQ(Panel()->GetAllMentorRewards().Count(), 2);
    EXPECT_TRUE(StartOfMatch().cssMentorRewardLst.empty());

    Panel()->Run(/*isVictory=*/false, /*skipServer=*/true);
    Seconds(2);
    Picture("results-defeat");
    ASSERT_TRUE(WaitForButton("Try Again"));
    Seconds(1.5);
    Picture("results-defeat-summary");
    Press("Bar/Big");
    Frames(2);
    EXPECT_EQ(SceneFlowManager::GetReturnLocation(), SceneFlowManager::ReturnLocation::PVEPrep);
}

TEST_F(Results, AFightCardTellsWhatTheNextMatchBrings)
{
    const Ptr<ChapterData> card = ChapterDataManager::Instance().GetData("FC_Matinee");
    const List<Ptr<QuestData>> matches = card->Quests();
    GameStateData& state = PlayerInfoScript::State();
    state.SetActiveQuest(matches[0], card);
    state.IsFightCard = true;
    Receive(true);
    Panel()->Run(/*isVictory=*/true, /*skipServer=*/false);
    ASSERT_TRUE(Until([&] { return IsShown("Next/Prize/Tile"); }, 30));
    Seconds(1);
    Picture("results-card");
    EXPECT_EQ(TextAt("Next/Prize/Name"), New<RewardEntry>(matches[1]->FirstWinReward())->DisplayName());
}

// Who loses a brawl sees how both factions stand, and then what mentors have saved of it; arrows lead back and forth.
TEST_F(Results, ALostBrawlShowsBothFactionsAndWhatMentorsHaveSaved)
{
    AllianceManager::Instance()->PlayerAlliance = New<AllianceData>(AllianceData{.ID = "own", .Name = "Teapots", .Symbol = "Teapot"});
    FactionFeudManager& feud = *FactionFeudManager::Instance();
    const auto other = New<FactionFeudMatchup>();
    other->factionName = "The Others";
    other->factionLogo = "Garden Gnome";
    const auto member = New<FactionFeudMember>();
    member->warBrawlScore = 120;
    other->members.Add(member);
    other->factionWarScore = 1200; // of the whole feud
    PlayerInfoScript::State().IsFactionFeud = true;
    Receive(false, R"({"SS_101": {"score": "3"}})");
    Panel()->matchWarScore = 40;
    Panel()->Run(/*isVictory=*/false, /*skipServer=*/true);
    ASSERT_TRUE(Until(
        [&] {
            feud.curOpponentMatchup = other; // the home's server knows of no feud
            return IsShown("Cost/Other/Logo");
        },
        30));
    EXPECT_EQ(TextAt("Cost/Other/Score"), "120") << "of this brawl, as the own one";
    Seconds(0.5);
    Picture("results-brawl");
    ASSERT_TRUE(Until([&] { return IsShown("Mentors/Box/1"); }, 10));
    Seconds(1);
    Picture("results-brawl-mentors");
    Press("More/Next");
    Seconds(0.5);
    Picture("results-brawl-again");
    EXPECT_EQ(FindObject("battle_postmatch_summary_defeat(Clone)/Cost")->GetComponent<CanvasGroup>()->GetAlpha(), 1);
}

// A match for points tells what has scored.
TEST_F(Results, TheRecapListsWhatHasScored)
{
    UIManager::Instance()->QueuePush("frontEnd_battle_recap_r46", New<ScreenInfo>(ScreenInfo{{"win", 1}}));
    Seconds(2);
    EXPECT_NE(TopScreen(), "frontEnd_battle_recap_r46") << "nothing was counted";

    const auto method = New<BattleScoreItem>(New<BattleScoreData>(), 0.0f, List<Ptr<WrestlerItem>>());
    method->Form->Point = 20;
    method->Count = 3;
    const auto score = New<BattleScore>(Chapter_R46(), Quest_R46(), nullptr);
    score->BattleScoreDict.Set("Break", method);
    if (!BattleScoreManager::HasInstance()) SceneObject::Make("score").AddComponent<BattleScoreManager>();
    BattleScoreManager::Instance()->currentBattleScore = score;
    UIManager::Instance()->QueuePush("frontEnd_battle_recap_r46", New<ScreenInfo>(ScreenInfo{{"win", 1}}));
    EXPECT_TRUE(Reaches("frontEnd_battle_recap_r46"));
    Seconds(1);
    const List<Ref<Text>> texts = FindObject("Page/List")->GetComponentsBelow<Text>();
    for (const char* expected : {"3 x 20", "60"})
        EXPECT_TRUE(texts.Any([&](const Ref<Text>& text) { return text->GetText() == expected; })) << expected;
    Picture("results-recap");
    BattleScoreManager::Instance()->currentBattleScore = nullptr;
}

// What a reward brings in a live event is counted beside it, milestone by milestone.
TEST_F(Results, ARewardFillsTheBarOfItsLiveEvent)
{
    const auto event = New<RBEEventData>();
    event->ID = "Jubilee";
    event->DescriptionKey = "Collect points at the jubilee";
    const auto user = New<RBEUser>();
    user->EventID = "Jubilee";
    user->MilestoneReward = New<RBEMilestoneData>();
    for (const int points : {100, 200}) {
        const auto step = New<RBEMilestoneEntry>();
        step->MilestonePoint = points;
        user->MilestoneReward->AddMilestoneEntry(step);
    }
    RBEManager& events = FindFirst<RBEManager>() ? *RBEManager::Instance() : SceneObject::Make("events").AddComponent<RBEManager>();
    events.lastRBEUserData = {user};
    events.lastRBEEvents = {event};
    events.dataForToast = {ValueMap{{"event_id", "Jubilee"}, {"added", 50}}};

    const Ref<PostMatchController_r16> panel = Panel();
    panel->CacheRBEProgressData(
        Json::Parse(R"({"Jubilee": {"old_point": 80, "inventory": {"SoftCurrency": {"amount": 200, "added_point": 200}}}})"));
    RewardManager::mQuestRewards.GuaranteedRewardEntry = New<RewardEntry>("SoftCurrency", 50);
    panel->Run(true, /*skipServer=*/true);
    ASSERT_TRUE(Until([] { return IsShown("Face/Event"); }, 15));
    Picture("results-event");
    EXPECT_EQ(TextAt("Event/Bar/Label"), "80/100");
    EXPECT_TRUE(Until([] { return TextAt("Event/Bar/Label") == "130/200"; }, 5)) << TextAt("Event/Bar/Label");
    Picture("results-event-milestone");
    EXPECT_TRUE(events.dataForToast.empty()) << "no toast tells it again";
    ASSERT_TRUE(WaitForButton("Continue"));
    EXPECT_FALSE(IsShown("Single/Face"));
}

// Modes whose battles come from elsewhere: whatever is missing, the player finds a way out.
TEST_F(Results, AContestSuperstarBringsMore)
{
    const std::string bonus =
        R"({\"item_id\": \"SoftCurrency\", \"amount\": 20, \"drop_level\": -1, \"balance\": 0, \"converted_to\": \"\", \"converted_to_amount\": 0})";
    ASSERT_TRUE(Until([] { return !RBEManager::Instance()->lastRBEUserData.empty(); }));
    const std::string event = RBEManager::Instance()->lastRBEUserData[0]->EventID;
    Panel()->Run(true, false);
    std::string seven = bonus; // they fill a page of six, and one more
    for (int i = 1; i < 7; ++i) seven += R"(", ")" + bonus;
    ICMultiplayer::Instance()->UpdateMessagesHandler(
        R"([18001, 0, "pve", true, [], [20, ""], {}, 0, [")" + seven + R"("], {")" + event +
        R"(": {"old_point": 80, "inventory": {"SoftCurrency": {"amount": 140, "added_point": 140}}}}, null, {}])");
    ASSERT_TRUE(Until([&] { return IsShown("Contest/Face/Event"); }, 15));
    Seconds(1.5);
    Picture("results-contest-superstar");
    EXPECT_EQ(FindObject("Contest/Face/Rows/1")->ChildCount(), 3);
    EXPECT_EQ(FindObject("Contest/Face/Rows/2")->ChildCount(), 3);
    EXPECT_EQ(TextAt("Contest/Face/Event/Bar/Label"), "80/150");
    ASSERT_TRUE(Until([&] { return FindObject("Contest/Face/Flying")->ChildCount() > 0; }, 5));
    Seconds(0.2);
    Picture("results-contest-flight");
    ASSERT_TRUE(Until([&] { return FindObject("Contest/Face/Rows/1")->ChildCount() == 1; }, 8));
    EXPECT_EQ(TextAt("Contest/Face/Event/Bar/Label"), "200/300") << "where the first page has ended";
    Seconds(1);
    Picture("results-contest-second-page");
    const auto strip = [] { return FindObject("Prizes")->GetComponent<ScrollView>()->GetNormalizedPosition().x; };
    EXPECT_TRUE(Until([&] { return FindObject("Prizes") && strip() > 0.9f; }, 20));
    EXPECT_TRUE(Until([&] { return strip() < 0.001f; }, 3)) << "it rests where it begins";
    Picture("results-strip");
    ASSERT_TRUE(WaitForButton("Continue"));
    EXPECT_FALSE(IsShown("Contest/Face"));
}

TEST_F(Results, EveryModeEndsWithAWayOut)
{
    GameStateData& state = PlayerInfoScript::State();
    ICMultiplayer::lastPVPBattleReward = New<LKBattleReward>();
    const auto city = New<InvasionElementData_R28>(1, 1);
    city->owner_team_id = "foes:0";
    state.InvasionSlot = city->GetDefenseSlotData("0", "0");
    state.InvasionSlot->TeamSlotsData.Set(
        "foes:0", New<InvasionUserSlotData>("", "", InvasionSlotStatus::NA, ValueList{ValueMap{{"ss_id", "SS_1012B"}}}, 0));
    *ICMultiplayer::lastPVPBattleReward = {.eloDelta = -12, .elo = 488, .opponentElo = 530, .xp = 15, .vscDelta = 40};
    const struct {
        const char* name;
        bool GameStateData::* mode;
        std::string won, lost; // the large button
        int64_t points = 250;
    } kModes[] = {
        {"tournament", &GameStateData::IsPVP, "Home", "Home"}, // it has ended
        {"feud", &GameStateData::IsFactionFeud, "Continue", "Continue"},
        {"late", &GameStateData::IsFactionFeud, "Continue", "Continue", 0},
        {"invasion", &GameStateData::IsInvasion, "Somebody Else", "Try Again"},
        {"fightcard", &GameStateData::IsFightCard, "Continue", "Try Again"},
    };
    for (const auto& mode : kModes) {
        for (const bool won : {true, false}) {
            SCOPED_TRACE(std::string(mode.name) + (won ? ", won" : ", lost"));
            state.ClearBattleMode();
            state.*mode.mode = true;
            const Ref<PostMatchController_r16> panel = Panel();
            panel->matchWarScore = mode.points;
            panel->pvpReward = ICMultiplayer::lastPVPBattleReward;
            panel->Run(won, /*skipServer=*/true);
            Seconds(3);
            for (int tap = 0; tap < 12; ++tap) {
                panel->OnTapScreen();
                Seconds(0.4);
            }
            EXPECT_TRUE(WaitForButton(won ? mode.won : mode.lost)) << TextAt("Bar/Big/Label");
            Seconds(3);
            EXPECT_EQ(FindEvery<Text>().Any([](const Ref<Text>& one) { return one->GetText() == "The brawl was already over."; }),
                mode.points == 0);
            Picture(std::string("results-") + mode.name + (won ? "-won" : "-lost"));
            PostMatchPanelLoader::Instance()->DestroyController();
            Frames(2);
        }
    }
    state.ClearBattleMode();
}
