/*
 * Plays battle steps one after another in a running match, once in a tag match and once against a
 * boss, to see that none of them stalls it. PlayAll waits for a battle, so both tests first tell
 * the server what to answer and open the fight.
 */
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleSteps.h"
#include "campaign/QuestData.h"
#include "tests/app/HomeFixture.h"
#include "tests/battle/PlayStep.h"

#include <map>
#include <set>

// No step may hold a match up, whatever the server says with it.
class EveryStep : public HomeFixture {
protected:
    void PlayAll()
    {
        WaitForBattle();
        Seconds(6);
        static const std::map<Steps, std::string> kStructured{{Steps::SetAbilityMP, "[]"}, {Steps::UpdateTeammateHPBar, "{}"}};
        // These steps finish or leave the match and would cut off the ones after them, so they are
        // skipped.
        static const std::set<Steps> kEnds{Steps::OnVictory, Steps::BossBattleTimeout, Steps::OnGiveUpBossBattle,
            Steps::TriggerScoringMatchWin, Steps::ShowResurrectionPopup, Steps::RestoreBattleSetupState};
        for (const StepRow& row : AllSteps()) {
            if (row.step < Steps::PlaySSMoveAnimation || kEnds.contains(row.step)) continue;
            // Two steps get empty JSON; the others get a row of zeros.
            const auto data = kStructured.find(row.step);
            PlayStep(*this, row.step, data != kStructured.end() ? data->second : "0,0,0,0,0,0,0,0", 12);
        }
    }
};

TEST_F(EveryStep, SLOW_IsAnsweredInATagMatch)
{
    ExpectError("List<List<BossAbilityState>> Null");
    server.NextBattle(R"({"seed": 7, "health": [100, 100]})");
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_QXN_005");
    PlayerInfoScript::State().SetActiveQuest(quest, quest->Chapter());
    Push("frontEnd_event");
    Settle();
    Press("Foot/Buttons/Fight");
    PlayAll();
}

TEST_F(EveryStep, SLOW_IsAnsweredAgainstABoss)
{
    server.NextBattle(R"({"seed": 7, "health": [100, 100]})");
    MeetBoss();
    PlayAll();
}
