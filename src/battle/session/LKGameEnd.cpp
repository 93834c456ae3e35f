#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleReports.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "engine/render/Atlas.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const StepPresenters s_steps({
    {Steps::ShowResurrectionPopup, &LKGame_R50::ShowResurrectionPopup},
    {Steps::OnResurrect, &LKGame_R50::OnResurrect},
});

// ---- The server has named the winner

void LKGame_R50::OnMatchEnd(const std::string& data, Completion<> done) { StartRoutine(EndMatch(data, std::move(done))); }

// "winner,stars,loot gems,...,healing"
Routine LKGame_R50::EndMatch(std::string data, Completion<> done)
{
    if (BattleConnectionManager_R50::IsBossBattleMode() && battleHudController && battleHudController->isPlayingThrowAnim)
        co_await Until([this] { return onThrowAnimEnd; });
    endMatchParams = data;
    const StepFields fields(data);
    int stars = 0;
    if (fields.Count() >= 5 && TryParseNumber(fields.Text(4), totalHealingInMatch))
        LKAnalyticsManager::SetTotalHealing(totalHealingInMatch);
    if (const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance()) session->SendAnalyticsOnEndBattle();
    if (fields.Text(0) == "0" && TryParseNumber(fields.Text(1), stars)) NoteVictory(stars);
    onMatchEnd = true;
    OnPlayerEndedMatch(ToPlayerType(fields.Int(0)), endMatchParams);
    done();
}

// The map shows it at once; the server's own record follows later.
void LKGame_R50::NoteVictory(int stars)
{
    GameStateData& state = PlayerInfoScript::State();
    state.lastMatchStarCount = stars;
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (!LineUp::IsOfMap() || !quest || !ChapterDataManager::IsChapterActive(quest->Chapter())) return;

    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    int before = 0;
    progress.GetQuestStarCount(difficulty, quest, before);
    if (before < 1) progress.AddQuestToNewList(difficulty, quest, LKPVEProgressionData::CLEAR_FIRSTTIME_KEY, 1);
    progress.AddQuestToCompList(difficulty, quest, stars);
    for (const Ptr<QuestData>& next : state.NextQuests) {
        if (!next || progress.IsQuestUnlocked(difficulty, next, next->Chapter())) continue;
        progress.AddQuestToCompList(difficulty, next, -1); // open, and never played
        progress.AddQuestToNewList(difficulty, next, LKPVEProgressionData::NEW_LABEL_KEY, 1);
    }
}

void LKGame_R50::OnPlayerEndedMatch(PlayerType winner, const std::string& data)
{
    const bool hasWon = winner == PlayerType::User;
    if (hasWon) {
        if (pzGameBoard) pzGameBoard->RemoveOpponentGemModifier();
        ShowBench(PlayerType::User);
    }
    const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController(); // while the banner shows, and room for its pictures
    Atlas::Reserve(0.25f);                // mostly there still is as much: a battle begins with more
    if (panel) panel->isVictory = hasWon; // the result of an invasion's attack doesn't tell
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) pause->ClosePauseMenu();
    if (battleHudController) {
        battleHudController->CloseOpponentInfoSection();
        battleHudController->CloseSpecialHUDs();
    }
    matchOverPauseLock = true;
    if (BattleConnectionManager_R50::IsBossBattleMode()) ShowBanner(winner, data, /*setMatchEnd=*/false);
    else StartRoutine(OnPlayerEndedMatchWaitFor3Count(-winner, data));
}

void LKGame_R50::ShowBench(PlayerType side)
{
    if (!wrestlerFightController) return;
    const List<Ref<WrestlerModel>>& models = wrestlerFightController->WrestlersByType[size_t(side)];
    const int inRing = side == PlayerType::User ? currentPlayerIndex : currentOpponentIndex;
    for (int i = 0; i < models.Count(); ++i)
        if (i != inRing) EnableWrestlerRenderers(models[size_t(i)], true);
}

Routine LKGame_R50::OnPlayerEndedMatchWaitFor3Count(PlayerType loser, std::string data)
{
    co_await Until([this] { return !battleHudController || battleHudController->IsPinCounterTweenDone(); });
    const bool hasWon = loser != PlayerType::User;
    if (!hasWon) ShowBench(PlayerType::Opponent);
    else if (TutorialController::IsFTUEComplete() && !std::exchange(healthCountdownPulsedLoot, true) && battleHudController) {
        PlayTween(battleHudController->hideFlashLootTween);
        PlayTween(battleHudController->pulseLootTween);
    }
    ShowBanner(-loser, data, /*setMatchEnd=*/false);
}

void LKGame_R50::ShowBanner(PlayerType winner, const std::string& data, bool setMatchEnd)
{
    OnIdleState();
    const Callback<> shown = Bind(this, [winner](LKGame_R50& self) { self.OnEndMatchBanner(winner); });
    if (!battleHudController) return;
    const bool hasWon = winner == PlayerType::User;
    battleHudController->OnMatchOver(hasWon, data, setMatchEnd);
    if (hasWon) battleHudController->ShowYouWinBanner(shown);
    else battleHudController->ShowYouLoseBanner(shown);
}

void LKGame_R50::OnEndMatchBanner(PlayerType winner)
{
    isMatchOver = true;
    SetGameState(GameState::WaitForRetry);
    if (battleHudController) battleHudController->ShowEndMatchBanner(winner == PlayerType::User);
}

// ---- A battle against a faction's boss is lost

void LKGame_R50::PlayPostMatchSequence(const std::string& data, bool setMatchEnd) { StartRoutine(LoseBossBattle(data, setMatchEnd)); }

// Nothing else will name a winner, so the results must not wait for that.
Routine LKGame_R50::LoseBossBattle(std::string data, bool setMatchEnd)
{
    matchOverPauseLock = onMatchEnd = true;
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) pause->ClosePauseMenu();
    if (battleHudController) battleHudController->UpdateDeadPopupUI(/*allowRevive=*/false);
    if (BattleConnectionManager_R50::IsBossBattleMode() && !isWinBossBattle) co_await Until([this] { return onThrowAnimEnd; });
    ShowBanner(PlayerType::Opponent, data, setMatchEnd);
}

// ---- The last chance

void LKGame_R50::ShowResurrectionPopup()
{
    static constexpr const char* kPopup = "battle_resurrection_popup";
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) pause->ClosePauseMenu();
    if (const Ptr<PlayerState> user = GetPlayer(PlayerType::User); user && user->cantLose) return Resurrect(); // and pays nothing
    const Ref<UIManager>& screens = UIManager::Instance();
    if (screens && !(screens->TopScreen() && screens->TopScreen()->m_PrefabShortName == kPopup)) screens->QueuePush(kPopup);
}

void LKGame_R50::Resurrect()
{
    if (battleHudController) battleHudController->HidePinnedIcon(); // nobody counts while he gets up
    SendEventMessage(UserActions::Resurrect, std::string());
}

void LKGame_R50::DontResurrect(OutcomeTrigger trigger, bool resetHP)
{
    if (battleHudController) {
        battleHudController->CloseOpponentInfoSection();
        battleHudController->CloseSpecialHUDs();
    }
    if (trigger != OutcomeTrigger::none && !isMatchOver && outcomeTrigger != OutcomeTrigger::finisher) outcomeTrigger = trigger;
    isMatchOver = true;
    if (pzGame) pzGame->StopGame();
    OnIdleState();
    SendEventMessage(UserActions::Quit, std::string(resetHP ? "1" : "0"));
}

void LKGame_R50::OnResurrect(const std::string& data, Completion<> done)
{
    if (!Teams.empty()) ++Teams[0].resurrectCount;
    if (const Ref<BattlePauseController> pause = BattlePauseController::Instance()) pause->ClosePauseMenu();
    LKAnalyticsManager::OnResurrect();
    StandUp();
    done();
}

void LKGame_R50::StandUp()
{
    if (const Ptr<PlayerState> user = GetPlayer(PlayerType::User)) user->isDefeated = false;
    if (!battleHudController) return;
    battleHudController->StopDeadPopupRoutine();
    battleHudController->isPlayingThrowAnim = battleHudController->playThrowAnimFlag = false;
    battleHudController->UpdateHealthBar(0, -1, -1, /*showCritical=*/true, /*animate=*/true);
    battleHudController->DisableSSInfoPopups(false);
}
