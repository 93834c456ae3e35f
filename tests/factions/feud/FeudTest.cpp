#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleRequests.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/members/AllianceManager.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "net/RequestBuilder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"

// The player is in a faction, and a feud has come as far as the name of the column says.
class FeudTest : public testing::Test, public Game, public HomeControls {
public:
    void Begin(const char* phase)
    {
        server.GoAhead(RunningWeeks::HoursUntil(std::string("FactionWars.") + phase));
        server.player.Set("faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}});
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(ReachesFrontEnd());
        ASSERT_TRUE(Until([] { return Feuds().firstReceiveGetFeudState; }, 5));
    }
    static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }
    static std::string Self() { return PlayerInfoScript::Player().ID; }
    static bool Reaches(FactionFeudManager::State state, double seconds)
    {
        return Until(
            [state] {
                Feuds().UpdateTeam();
                return Feuds().curState() == state;
            },
            seconds);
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
}
