#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/preparation/BattleEntry.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

class InvasionAttack : public HomeFixture, public testing::WithParamInterface<bool> {};

TEST_P(InvasionAttack, IsFoughtAndReported)
{
    const bool wins = GetParam();
    const auto invasion = New<InvasionDetailData>();
    invasion->timeBattleStart = TFUtils::ServerTimeUtc().AddHours(-1);
    invasion->timeBattleEnd = TFUtils::ServerTimeUtc().AddHours(1);
    FactionInvasionManager_R28::Instance()->curFactionInvasion = invasion;
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty("PVP_TagTeam", 0);
    ASSERT_TRUE(quest);
    const List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
    for (size_t place = 0; place < 2; ++place) {
        state.PlayerWrestlers[place] = owned[place];
        state.OpponentWrestlers[place] = owned[place + 2];
    }
    state.SetActiveQuest(quest, nullptr);
    state.SetInvasionBattleMode(true);
    state.invasionExpectedEndTime = TFUtils::EpochTime() + 3600;
    server.Answer("lk_invasion/match/end_match/",
        R"([28302, 0, {"team_point": 12, "points": [10, 2], "rewards": [{"id": "SoftCurrency", "amount": 150}]}])");
    server.NextBattle(wins ? R"({"seed": 7, "health": [100, 1]})" : R"({"seed": 7, "health": [1, 100]})");
    UIManager::Instance()->TopScreen()->GetObject().AddComponent<BattleEntry>().Connect(BattleConnectionManager_R50::BattleType::Pvp);
    WaitForBattle();
    EXPECT_TRUE(IsShown("Attack/Time"));
    ASSERT_TRUE(Until(
        [&] {
            const Ref<LKGame_R50>& battle = LKGame_R50::Instance();
            const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
            if (!battle->isMatchOver && !std::exchange(battle->isAutoPlay, true) && session->MayPlayForUser())
                session->SendEventMessage(UserActions::UseAutoPlay, std::string());
            const Ref<UIScreen> top = UIManager::Instance()->TopScreen(); // who has missed a box by one gem is told what members get
            if (top && top->m_PrefabShortName == "frontEnd_vip_loot_box_boost") top->Back();
            return battle->isMatchOver;
        },
        200));
    ASSERT_TRUE(Until([&] { return server.CountRequests("lk_invasion/match/end_match/") == 1; }, 60));
    EXPECT_EQ(server.LastRequest("lk_invasion/match/end_match/")["win"].Text(), wins ? "1" : "0");
    EXPECT_EQ(server.CountRequests("lk_battle/get_match_results/"), 0);
    EXPECT_TRUE(Until([&] { return Preferences::Has(wins ? "UnseenVictoryOf" : "UnseenDefeatOf"); }, 5)) << "his phone may die now";
    for (int i = 0; i < 12 && SceneFlowManager::InBattleScene(); ++i) {
        Seconds(2);
        for (const char* button : {"Bar/Big", "Bar/Small"})
            if (IsShown(button)) {
                Press(button);
                break;
            }
    }
    EXPECT_EQ(state.InvasionRewardPoints, (List<int>{10, 2}));
    EXPECT_TRUE(Until([] { return SceneFlowManager::InFrontEnd(); }, 60));
}
INSTANTIATE_TEST_SUITE_P(, InvasionAttack, testing::Bool());
