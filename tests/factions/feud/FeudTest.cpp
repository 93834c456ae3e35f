#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BoostData.h"
#include "battle/session/BattleRequests.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FactionFeudTrophyData.h"
#include "factions/headquarters/FactionQoLBenefitData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionRequests.h"
#include "localserver/Answers.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "net/RequestBuilder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/factions/FactionMember.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using Flag = UnifiedUpdateCallbackFlag;

// The player is in a faction, and a feud has come as far as the name of the column says.
class FeudTest : public FactionMember {
public:
    void Begin(const char* phase)
    {
        ASSERT_TRUE(Begins(RunningWeeks::HoursUntil(std::string("FactionWars.") + phase)));
        ASSERT_TRUE(Until([] { return Feuds().firstReceiveGetFeudState; }, 5));
    }
    // A match as the server has seen it, and the news of it.
    void Fight(const std::string& foe, bool isWon)
    {
        const Value info = ValueMap{{"opponentWrestlersList", ValueList{ValueMap{{"ID", foe}}}}};
        server.Change([&](Value& player) {
            player.Set("battle",
                ValueMap{{"id", "b" + foe}, {"kind", "ff"}, {"quest", ""}, {"difficulty", 0}, {"battle_data", Json::Write(info)}});
            player.Set("battle_result", ValueMap{{"victory", isWon}, {"stars", 1}, {"score", 0}, {"superstars", ValueList()},
                                            {"foes", ValueList{isWon ? 0.0 : 0.4}}});
        });
        Multiplayer::GetMatchResults("b" + foe)->Execute();
        Seconds(0.5);
        Feuds().ForceRefreshFeudData();
        Seconds(0.5);
    }
    // While a boss is about, his milestones may bring more.
    static int WithBenefit(int points)
    {
        return int(std::lround(points * (1 + FBQOLManager_R55::Instance().GetSumOf(FactionBenefitBoost::FactionFeudMorePoint))));
    }
    static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }
    static std::string Self() { return PlayerInfoScript::Player().ID; }
    static bool Reaches(FactionFeudManager::State state, double seconds)
    {
        for (double waited = 0; waited < seconds && Feuds().curState() != state; ++waited) {
            Feuds().UpdateTeam();
            Until([] { return false; }, 1);
        }
        return Feuds().curState() == state;
    }
    // A mate may be quicker.
    static Ptr<FactionFeudMember> ClaimSomebody()
    {
        for (const Ptr<FactionFeudMember>& member : List(Feuds().curOpponentMatchup->members)) {
            if (Feuds().GetClaimedOpponent() || member->isClaimed()) continue;
            Multiplayer::FeudClaimOpponentR56(Feuds().curFactionFeud->ID, Feuds().curAllianceMatchup->brawlID, member->ID)->Execute();
            Seconds(0.5);
            Feuds().UpdateTeam();
            Seconds(0.5);
        }
        return Feuds().GetClaimedOpponent();
    }
};

TEST_F(FeudTest, ABrawlFromTheFirstMateToTheLastResult)
{
    Begin("StartTime");
    FactionFeudManager& feuds = Feuds();
    EXPECT_EQ(feuds.curState(), FactionFeudManager::Active);
    ASSERT_TRUE(feuds.curPlayerRoster);
    EXPECT_EQ(feuds.curPlayerRoster->GetTotalWrestlerCount(), 5);
    ASSERT_TRUE(feuds.curPendingMatchup);
    EXPECT_EQ(feuds.curPendingMatchup->GetMemberCount(), 1) << "somebody waits already";
    EXPECT_FALSE(feuds.curPlayerRoster->wrestlers[0]->InFactionFeud);

    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinTeamR56());
    ASSERT_TRUE(Reaches(FactionFeudManager::Searching, 60));
    EXPECT_TRUE(feuds.isPlayerTeamSet);
    EXPECT_EQ(feuds.curAllianceMatchup->GetMemberCount(), 5);
    EXPECT_TRUE(PlayerInfoScript::Resources().Wrestlers.Contains(feuds.GetSelf()->wrestlers[0])) << "a copy of the player's superstar";
    EXPECT_TRUE(feuds.GetSelf()->wrestlers[0]->InFactionFeud);
    EXPECT_FALSE(feuds.ShouldLockWrestlers());
    ASSERT_TRUE(Reaches(FactionFeudManager::Brawling, 60));
    EXPECT_TRUE(feuds.ShouldLockWrestlers());
    EXPECT_EQ(feuds.curOpponentMatchup->GetMemberCount(), 5);
    EXPECT_GT(feuds.warTimeLeftInFeud(), 3000);

    // Whom the player claims, nobody else can have; and a wound stays.
    const Ptr<FactionFeudMember> foe = ClaimSomebody();
    ASSERT_TRUE(foe);
    const std::string brawl = feuds.curAllianceMatchup->brawlID, down(foe->wrestlers[0]->Form->ID);
    Fight(down, /*isWon=*/true);
    EXPECT_EQ(feuds.GetClaimedOpponent()->numberOfFightsByClaimed, 1);
    EXPECT_EQ(feuds.GetClaimedOpponent()->fightsWon, List<bool>{true});
    EXPECT_TRUE(feuds.GetClaimedOpponent()->wrestlers[0]->isDefeatedFF());
    EXPECT_EQ(feuds.warScorePersonal, WithBenefit(100));
    Fight(std::string(feuds.GetClaimedOpponent()->wrestlers[1]->Form->ID), /*isWon=*/false);
    ASSERT_TRUE(feuds.GetClaimedOpponent());
    WrestlerItem& hurt = *feuds.GetClaimedOpponent()->wrestlers[1];
    EXPECT_NEAR(hurt.GetCurrentHP(), hurt.HP() * 0.4, 1);
    EXPECT_EQ(feuds.GetSelf()->warBrawlScore, WithBenefit(120));

    // Whoever is beaten stays in the team, and nobody comes in his place.
    const std::string first(feuds.GetSelf()->wrestlers[0]->Form->ID);
    server.Change([&](Value& player) {
        for (const Value& superstar : player["superstars"].List())
            if (WrestlerMappingLTSDataManager::Instance().GetShortKey(superstar["ID"].Text()) == first) superstar.Set("CurrentHP", 0);
    });
    feuds.ForceRefreshFeudData();
    Seconds(0.5);
    EXPECT_EQ(feuds.GetSelf()->wrestlers[0]->Form->ID, first);

    // After its hour the brawl is the last one, also for who has looked away.
    server.GoAhead(RunningWeeks::HoursUntil("FactionWars.StartTime") + 2);
    feuds.ForceRefreshFeudData();
    Seconds(1);
    EXPECT_FALSE(feuds.curAllianceMatchup);
    ASSERT_TRUE(feuds.prevAllianceMatchup && feuds.prevOpponentMatchup);
    EXPECT_EQ(feuds.prevAllianceMatchup->brawlID, brawl);
    EXPECT_GT(feuds.prevOpponentMatchup->GetTotalCurrentBrawlScore(), 0);
    EXPECT_GT(feuds.GetMyFactionRank(), 0);
    EXPECT_TRUE(feuds.curFactionFeudMemberLeaderBoard.Any(
        [](const Ptr<FactionFeudLeaderboardMemberEntryData>& row) { return row->id == Self() && row->score == WithBenefit(120); }));
}

TEST_F(FeudTest, AnAnswerClearsOnlyWhatItWasAskedFor)
{
    Begin("StartTime");
    FactionFeudManager& feuds = Feuds();
    const char *kState = "lk_ff/get_feud_state/", *kTeam = "lk_ff/get_team_data/";
    feuds.curAllianceMatchup = feuds.curOpponentMatchup = New<FactionFeudMatchup>();
    const auto ask = [&](Flag flag, double seconds = 0.5) {
        feuds.Refresh(flag);
        Seconds(seconds);
        return bool(feuds.curOpponentMatchup);
    };
    server.Answer(kState, "[56500, 0, {}]");
    EXPECT_TRUE(ask(Flag::None));

    // Neither a refusal nor a lost answer changes anything, and the next look asks again.
    server.Answer(kTeam, "[56503, -1]");
    EXPECT_TRUE(ask(Flag::GetTeamData));
    EXPECT_TRUE(feuds.CheckFlagUpdateData(Flag::GetTeamData));
    server.Fail(kTeam, Fault::NoReply);
    EXPECT_TRUE(ask(Flag::GetTeamData, 61));
    EXPECT_TRUE(feuds.CheckFlagUpdateData(Flag::GetTeamData));
    EXPECT_TRUE(ask(Flag::None)) << "taken for the lost answer";

    server.Answer(kTeam, R"([56503, 0, {"current_team": {"syndicate_id": "faction-7", "team_id": "t", "members": ["somebody"]}}])");
    EXPECT_FALSE(ask(Flag::GetTeamData));
    EXPECT_FALSE(feuds.CheckFlagUpdateData(Flag::GetTeamData));
    EXPECT_EQ(feuds.curAllianceMatchup->GetMemberByID("somebody")->GetTotalWrestlerCount(), 0) << "a member without a line-up";
    server.Answer(kState, R"([56500, 0, {"isUnderMaintenance": true}])");
    ask(Flag::AllAndRefreshUI);
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive());
    EXPECT_FALSE(UIManager::enableFF);
}

// While the player looks on: his brawl has a result, and the ranks are the last ones.
TEST_F(FeudTest, AFeudEndsInTheMidstOfABrawl)
{
    Begin("StartTime");
    FactionFeudManager& feuds = Feuds();
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinTeamR56());
    ASSERT_TRUE(Reaches(FactionFeudManager::Brawling, 120));
    const std::string feud = feuds.curFactionFeud->ID, brawl = feuds.curAllianceMatchup->brawlID;
    server.GoAhead(RunningWeeks::HoursUntil("FactionWars.StartTime") + 23);
    feuds.curFactionFeud->endTime = TFUtils::EpochTime() - 1;
    ASSERT_TRUE(Until([&] { return feuds.prevFactionFeud && feuds.prevFactionFeud->ID == feud; }, 60));
    ASSERT_TRUE(feuds.prevAllianceMatchup && feuds.prevOpponentMatchup);
    EXPECT_EQ(feuds.prevAllianceMatchup->brawlID, brawl);
    EXPECT_EQ(feuds.prevAllianceMatchup->feudID, feud);
    EXPECT_FALSE(feuds.curAllianceMatchup);
    EXPECT_EQ(feuds.GetMyFactionRank(), server.Player()["last_feud"]["rank"].To<int>());

    // Had the device slept since the one before, the last one would be known all the same.
    const auto earlier = New<FactionFeudData>(*feuds.curFactionFeud);
    earlier->ID = "Earlier";
    earlier->endTime -= 2 * 86400;
    feuds.curFactionFeud = earlier;
    feuds.ForceRefreshFeudData();
    EXPECT_TRUE(Until([&] { return feuds.curFactionFeud->ID == feud; }, 10));
}

// The game is open when the next feud begins, or the player is in the ring, where nothing is asked for.
TEST_F(FeudTest, TheNextFeudIsHeardOf)
{
    Begin("EndTime");
    FactionFeudManager& feuds = Feuds();
    const int ahead = RunningWeeks::HoursUntil("FactionWars.EndTime");
    feuds.curFactionFeud = nullptr;
    for (const Ptr<FactionFeudData>& row : FactionFeudDataManager::Instance().GetDatabase())
        if (const int64_t left = row->priorTime - TFUtils::EpochTime(); left > 0) {
            server.GoAhead(ahead + int(left / 3600) + 1);
            row->priorTime = TFUtils::EpochTime() - 10;
            SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::Battle);
            Seconds(35);
            SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::FrontEnd);
            EXPECT_TRUE(Until([&] { return feuds.curFactionFeud && feuds.curFactionFeud->ID == row->ID; }, 3));
            return;
        }
    FAIL() << "no feud is to come";
}

// Who leaves takes neither his points nor the trophy along.
TEST_F(FeudTest, AnotherFactionBeginsAnew)
{
    Begin("StartTime");
    server.Change([&](Value& player) {
        player["feud"].Set("score", 500);
        player.Set("last_feud", ValueMap{{"faction", Faction(7).Id()}, {"rank", 1}, {"score", 9}, {"trophy", "Trophy_Gold"}});
        player.Set("faction", ValueMap{{"syndicate_id", Faction(9).Id()}, {"role", "Recruit"}});
    });
    Feuds().ForceRefreshFeudData();
    Seconds(0.5);
    EXPECT_EQ(server.Player()["feud"]["score"].To<int>(), 0);
    EXPECT_EQ(server.Player()["feud"]["faction"].Text(), Faction(9).Id());
    Multiplayer::GetPlayerAlliance()->Execute();
    Seconds(0.5);
    EXPECT_EQ(AllianceManager::Instance()->PlayerAlliance->ID, Faction(9).Id());
    EXPECT_EQ(AllianceManager::Instance()->PlayerAlliance->FactionFeudTrophy, "");
}

TEST_F(FeudTest, TheEndBringsRanksAndPrizes)
{
    server.GoAhead(RunningWeeks::HoursUntil("FactionWars.EndTime"));
    std::string last;
    for (const Value& row : SampleContent().Table("FactionWars").List())
        if (RunningWeeks::SecondsOf(row["EndTime"]) <= NowSeconds()) last = row["FactionWarID"].Text();
    server.Change({{"feud", ValueMap{{"id", last}, {"faction", Faction(7).Id()}, {"count", 1}, {"score", 500000}, {"fellows", ValueMap()},
                                {"brawl", nullptr}, {"last", nullptr}, {"told", 0}}}});
    Begin("EndTime");
    ASSERT_TRUE(Feuds().prevFactionFeud);
    EXPECT_EQ(Feuds().prevFactionFeud->ID, last);
    const auto isPrize = [](const Value& mail) { return mail["subject"] == Value("!!FF_MAIL"); };
    EXPECT_EQ(std::ranges::count_if(server.Player()["mail"].List(), isPrize), 1);
    Feuds().ForceRefreshFeudData();
    Seconds(0.5);
    EXPECT_EQ(std::ranges::count_if(server.Player()["mail"].List(), isPrize), 1) << "paid twice";
    const std::string& trophy = AllianceManager::Instance()->PlayerAlliance->FactionFeudTrophy;
    ASSERT_FALSE(trophy.empty());
    const Ptr<BoostData> boost =
        BoostDataManager::Instance().GetData(FactionFeudTrophyDataManager::Instance().GetData(trophy)->trophyBoost);
    ASSERT_TRUE(boost);
    EXPECT_EQ(boost->DurationType, "Trophy") << "the preparation doesn't show it";

    ASSERT_TRUE(Feuds().prevFeudRewards);
    EXPECT_FALSE(Feuds().prevFeudRewards->empty());
    server.Change([](Value& player) { player["last_feud"]["scores"].Set("score", 0); });
    Feuds().ForceRefreshFeudData();
    Seconds(0.5);
    ASSERT_TRUE(Feuds().prevFeudRewards);
    EXPECT_TRUE(Feuds().prevFeudRewards->empty()) << "he has not fought";

    Seconds(1.1);
    EXPECT_TRUE(IsShown("Faction/Feud"));
    Feuds().curFactionFeudLeaderBoard.clear(); // of a faction that is younger than the feud
    Feuds().curFactionFeudLeaderboardUserEntry = nullptr;
    Seconds(1.1);
    EXPECT_FALSE(IsShown("Faction/Feud"));
}

TEST_F(FeudTest, WhoeverStaysAwayForWeeksStillGetsHisPrize)
{
    Begin("StartTime");
    server.Change([&](Value& player) { player["feud"].Set("score", 500000); });
    server.GoAhead(HoursAhead() + 5 * 7 * 24);
    Multiplayer::GetFeudStateR56()->Execute();
    Seconds(0.5);
    EXPECT_FALSE(MailedPrizes(server, "!!FF_MAIL").empty());
}

// From the choice of the opponent through the fight and its score back to the feud.
TEST_F(FeudTest, SLOW_AFightIsPlayedAndCounts)
{
    Begin("StartTime");
    for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    WaitForLeague();
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinTeamR56());
    ASSERT_TRUE(Reaches(FactionFeudManager::Brawling, 120));
    ASSERT_TRUE(ClaimSomebody());

    server.NextBattle(R"({"seed": 7, "health": [100, 8]})");
    Open("frontEnd_event", {{"isFactionFeud", true}});
    Picture("feud-1-preparation");
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    Seconds(8);
    Picture("feud-2-fight");
    PlayMatch();
    const bool isOver = Until([] { return IsShown("Bar/Big") && TextAt("Bar/Big/Label") == "Continue"; }, 100);
    Seconds(3);
    Picture("feud-3-result");
    ASSERT_TRUE(isOver);
    EXPECT_GT(server.Player()["feud"]["score"].To<int>(), 0);
    Press("Bar/Big");
    ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_factionfeud_postmatch"; }, 60)) << TopScreen();
    Picture("feud-4-points");
    Press("Buttons/Go");
    EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_factionFeud"; }, 60)) << TopScreen();
}
