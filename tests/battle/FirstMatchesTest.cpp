// The first evening of a newcomer: he takes the line-up that the game offers him, and then trains whoever was in the ring.
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "events/league/LeagueUpRewardController.h"
#include "localserver/SampleContent.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/StartFixture.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UIScreen.h"

// Plays a series of matches with nobody at the controls. Wins sends the connect message, the
// listener added in the constructor loads the battle scene on the answer, and GoOn, run with each
// check of Until, answers what stands in the way until the home screen is back.
class FirstMatches : public testing::Test, public Game {
public:
    FirstMatches() : Game("front end", Newcomer())
    {
        TutorialController::Instance()->DebugCompleteAllTutorials(/*ftueOnly*/ false, /*ignoreUnlock*/ true); // they would wait for him
        m_session->AddListener<ServerActions>(
            {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(); })}});
    }
    // Static, because its result is an argument for the Game base, before any member of this class
    // exists.
    static Value Newcomer()
    {
        Value player = SampleContent().NewBeginner();
        player.Set("beginner", false); // the match that teaches him is behind him
        return player;
    }
    // The server plays for him, as well as he would himself.
    void GoOn()
    {
        // GoOn is called over and over during one match, so each step first asks whether there is
        // something to answer.
        const Ref<SimplePopupController> popups = SimplePopupController::Instance();
        if (popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None) popups->OnClickYes();
        const Ref<UIScreen> top = UIManager::Instance()->TopScreen(); // he does not pay for getting up again
        if (top && UIManager::Instance()->IsIdle()) {
            if (top->m_PrefabShortName == "battle_resurrection_popup") Press("Buttons/No");
            else if (const Ref<LeagueUpRewardController> league = As<LeagueUpRewardController>(top)) league->OnClickEnd();
            else if (top->m_PrefabShortName == "frontEnd_league_up_onetime_offer") top->Back();
            else if (top->m_PrefabShortName == "frontEnd_vip_loot_box_boost") top->Back(); // one gem short of a box
        }
        if (PostMatchPanelLoader::HasController()) PostMatchPanelLoader::Instance()->theController->OnClickBackButton();
        // std::exchange sets the flag and returns its old value, so later calls ask for nothing
        // while the flag stays on.
        const Ref<LKGame_R50>& game = LKGame_R50::Instance();
        if (game && !game->isMatchOver && !std::exchange(game->isAutoPlay, true) && m_session->MayPlayForUser() &&
            m_session->isFinishedProcessAllAction)
            m_session->SendEventMessage(UserActions::UseAutoPlay, std::string());
    }
    bool Wins(const Ptr<QuestData>& quest, const std::string& seed)
    {
        GameStateData& state = PlayerInfoScript::State();
        state.SetPveBattleMode(true);
        state.SetActiveQuest(quest, quest->Chapter());
        LineUp::SetOpponents();
        LineUp::RelieveStandIns();
        LineUp::FillPlayerSlots();
        // Comparing the doubled health avoids rounding a half: with 101 in full, 50 is healed
        // because 100 < 101, while 51 is not.
        for (const Ptr<WrestlerItem>& one : LineUp::Player()) // the game asks for it before the match
            if (one->IsInjured() || one->GetCurrentHP() * 2 < one->HP())
                Multiplayer::HealWrestlerMax(std::string(one->Form->ID))->Execute();
        Seconds(1);
        // The digit goes in without quotes, giving {"seed": 3} for "3", and it is set before the
        // connect message asks for the battle.
        server.NextBattle(R"({"seed": )" + seed + "}");
        m_session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
        // The comma operator runs GoOn first and then yields the condition, so waiting and playing
        // happen in the same loop.
        EXPECT_TRUE(Until([&] { return GoOn(), LKGame_R50::HasInstance() && LKGame_R50::Instance()->isMatchOver; }, 300));
        const bool isWon = server.Player()["battle_result"]["victory"].Bool();
        EXPECT_TRUE(Until([&] { return GoOn(), Start::IsAtHome(); }, 200))
            << "stays at " << (UIManager::Instance()->TopScreen() ? UIManager::Instance()->TopScreen()->m_PrefabShortName : "no screen");
        return isWon;
    }
    static void Train(const std::string& wrestler)
    {
        for (int i = 0; i < 4; ++i) {
            Multiplayer::LevelUpWrestler(wrestler, 1)->Execute(); // the server refuses what he cannot pay
            Seconds(0.5);
        }
    }

private:
    // Initialised after the Game base and before the constructor's body, which already adds a
    // listener to it.
    Ref<BattleConnectionManager_R50> m_session = BattleConnectionManager_R50::Instance();
};

TEST_F(FirstMatches, SLOW_AreWonByWhoTrains)
{
    // Losses are gathered instead of ending the run, because the matches share one player and his
    // training carries over to the next.
    std::string lost;
    for (const char* id : {"Q_QXN_001", "Q_QXN_002", "Q_QXN_003", "Q_QXN_004", "Q_QXN_005", "Q_QXN_006", "Q_QXN_007", "Q_QXN_008",
             "Q_QXN_009", "Q_HRB_001"}) {
        SCOPED_TRACE(id);
        // Character 8 is the last digit of the ID, so Q_QXN_003 is played with seed 3, and
        // Q_HRB_001 has seed 1 like the first.
        if (!Wins(QuestDataManager::Instance().GetData(id), std::string(1, id[8]))) lost += std::string(id) + " ";
        Train(std::string(PlayerInfoScript::State().PlayerWrestlers[0]->Form->ID));
    }
    // Each lost ID is followed by a space, hence the one in the comparison. Losing 003 as well
    // gives "Q_QXN_003 Q_QXN_009 ", which fails.
    EXPECT_TRUE(lost.empty() || lost == "Q_QXN_009 ") << lost << "was lost, and not only to the boss of the village";
}
