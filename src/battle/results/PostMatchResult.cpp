// PostMatchController_r16: what follows from the server's result.
#include "battle/results/PostMatchController_r16.h"

#include "analytics/LKAdsManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "app/profile/SCSUserAttributes.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/RewardManager.h"
#include "battle/results/UnseenResult.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "events/missions/GameAchievementData.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/BackButtonManager.h"

void PostMatchController_r16::MatchResultReceived() { Receive(/*isInBook=*/false); }
void PostMatchController_r16::MatchResultReceivedR46() { Receive(/*isInBook=*/true); }

void PostMatchController_r16::Receive(bool isInBook)
{
    const bool isOnScreen = isButtonsShow && !isSkipAllButtonShow;
    if (!isOnScreen && NewbieModularFTUEController::IsModularFTUECompleted()) UnseenResult::Note(isVictory);
    StartRoutine(ProcessResult(isInBook));
}

// Runs for each word of the server, and once for a defeat that waits for none. What counts a battle does so once.
Routine PostMatchController_r16::ProcessResult(bool isInBook)
{
    if (!isInBook) co_await Until([] { return !LKGame_R50::HasInstance() || LKGame_R50::Instance()->onMatchEnd; });
    if (SCSUserAttributes::IsAdvertPlacementActive(LKAdsPlacementType::Interstitial) && LKAdsManager::HasInstance())
        LKAdsManager::Instance()->LoadInterstitial("ads_init");
    flowType = GetType(isVictory);
    if (isVictory && !std::exchange(m_isCounted, true)) {
        Guarded("the achievements of a match", [&] { NoteVictory(); });
        if (!isInBook) Guarded("the progress of a match", [&] { WriteProgress(); });
    }
    if (!isInBook && PlayerInfoScript::State().IsPVP) co_await Until([] { return bool(ICMultiplayer::lastPVPBattleReward); });
    Guarded("the boxes of a match", [&] { FillHealthBoxes(); });
    if (!std::exchange(m_isReported, true)) Guarded("the reports of a match", [&] { ReportMatch(isInBook); });
    if (!isInBook) Guarded("the end of a boss battle", [&] { CloseBossBattle(); });
    PlayerInfoScript::Instance()->SaveLK();
    TellResultIsIn();
}

void PostMatchController_r16::FillHealthBoxes()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (!state.IsPVP && !(state.IsFactionFeud && isVictory)) return;
    RewardManager::QuestRewards& won = RewardManager::mQuestRewards;
    won = {.XP = state.IsPVP ? ICMultiplayer::lastPVPBattleReward->xp : 0};
    auto add = [&](int percent) { won.ItemLooted.Add(New<RewardEntry>("FF_LootBox_Health", percent)); };
    if (state.IsPVP)
        for (const int percent : VersusConfigDataManager_R36::Instance().LootBoxThresholdHealthRegainPercent) add(percent);
    else
        for (const int health : MiscParams::Instance().LootBoxHealBonus) add(health);
}

// The room is over; a win opens the next difficulty.
void PostMatchController_r16::CloseBossBattle()
{
    if (!BattleConnectionManager_R50::IsBossBattleMode() || !FBLobbyManager_R53::HasInstance()) return;
    FBLobbyManager_R53::Instance()->CloseStartedRoom(/*notesVictory=*/isVictory && !isAfk);
}

// The result may come while an offer still stands before the panel: "back" is the offer's then.
void PostMatchController_r16::ListenToBack()
{
    if (postMatchRunning && endMatchResultReceived) BackButtonManager::Listen(Bind(this, &PostMatchController_r16::OnClickBackButton));
}

void PostMatchController_r16::TellResultIsIn()
{
    endMatchResultReceived = true;
    ListenToBack();
    onMatchResultReceived(); // the opening goes on
    if (!isSkipAllButtonShow && currFlow && !currFlow->HasReachedSummary()) ShowSkipAllButton();
}

void PostMatchController_r16::NoteVictory()
{
    using Condition = AchievementConditionType;
    const GameStateData& state = PlayerInfoScript::State();
    auto raise = [](Condition condition) { GameAchievementDataDataManager::Instance().SetAchievement(condition, 1); };
    if (state.IsPVP) return raise(Condition::Win_PVP);
    raise(Condition::Win_PVE);
    raise(Condition::Daily_Win_PVE);
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (quest && !state.IsFightCard) GameAchievementDataDataManager::CheckPVE_FactionMS(quest);
    if (const Ptr<CSSTourDataBase_R48> contest = quest ? quest->GetCSSTourData() : nullptr) {
        rbeIDForCSS = contest->rbeID;
        CacheCSSIdentifierArr_R44(contest);
    }
    HandleLeanplumTracking(true);
}

// Ahead of the server, so that the map shows what has opened.
void PostMatchController_r16::WriteProgress()
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (!LineUp::IsOfMap() || !quest) return;
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    int stars = 0;
    progress.GetQuestStarCount(difficulty, quest, stars);
    if (stars < 1 && ChapterDataManager::IsChapterActive(quest->Chapter()))
        progress.AddQuestToNewList(difficulty, quest, LKPVEProgressionData::CLEAR_FIRSTTIME_KEY, 1);
    progress.AddQuestToCompList(difficulty, quest, state.lastMatchStarCount);
    for (const Ptr<QuestData>& next : state.NextQuests) {
        if (!next || progress.IsQuestUnlocked(difficulty, next, next->Chapter())) continue;
        progress.AddQuestToCompList(difficulty, next, -1);
        progress.AddQuestToNewList(difficulty, next, LKPVEProgressionData::NEW_LABEL_KEY, 1);
    }
    if (!state.IsFightCard) progress.WonQuestInLastPVEBattle = quest->ID;
}

void PostMatchController_r16::HandleLeanplumTracking(bool won)
{
    GameStateData& state = PlayerInfoScript::State();
    const std::string quest(state.CurrentActiveQuest ? state.CurrentActiveQuest->ID : "");
    Value attributes = ValueMap();
    if (!won) {
        state.FailedQuestCount = state.PreviouslyFailedQuestID == quest ? state.FailedQuestCount + 1 : 1;
        state.PreviouslyFailedQuestID = quest;
    } else if (TutorialController::IsFTUEComplete()) {
        state.FailedQuestCount = 0;
        state.PreviouslyFailedQuestID = "";
        const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
        const Ptr<ChapterData> chapter = state.CurrentActiveQuest ? state.CurrentActiveQuest->Chapter() : nullptr;
        auto note = [&](const char* key, std::string_view value) {
            if (!value.empty()) attributes.Set(key, std::string(value));
        };
        note("lp.completed_quest", quest);
        if (chapter && !progress.GetUnlockFeature(LKPVEProgressionData::UNLOCK_LEAGUE_KEY).empty())
            note("lp.completed_circuit", chapter->ID);
        if (chapter && !progress.GetUnlockFeature(LKPVEProgressionData::UNLOCK_BOOK_KEY).empty())
            note("lp.completed_tour", chapter->BookID());
    }
    attributes.Set("lp.failed_same_quest_count", std::to_string(state.FailedQuestCount));
    SCSManager::SetSCSAttributes(attributes);
    SCSManager::UpdateSCSData();
}
