#include "tutorial/steps/GuidedBattle.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/ChapterData.h"
#include "campaign/map/NextQuest.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/guide/GuideLocks.h"
#include "tutorial/guide/HandController_r33.h"
#include "tutorial/NewbieModularFTUEBattleData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/steps/FirstStepsProgress.h"

DESCRIBE(GuidedBattle) { FIELDS(hand) }

static const Ref<PZGameBoardUI_R50>& Board() { return PZGameBoardUI_R50::Instance(); }

// ---- Before it begins

void GuidedBattle::SetUp(const NewbieModularFTUEBattleData& battle)
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(battle.QuestID);
    if (!quest) return;
    state.SetActiveQuest(quest, quest->Chapter());
    if (const Ptr<QuestData> next = GetNextQuest(quest)) state.NextQuests = {next};
    state.PlayerWrestlers[0] = PlayerInfoScript::Resources().GetWrestler(battle.SSID);
    if (!state.PlayerWrestlers[0]) state.PlayerWrestlers[0] = New<WrestlerItem>(battle.SSID, 0);
    const List<Ptr<QuestLoadoutData>> foes = quest->SetLoadouts();
    for (size_t i = 0; i < foes.size() && i < state.OpponentWrestlers.size(); ++i)
        if (foes[i]) state.OpponentWrestlers[i] = New<WrestlerItem>(*foes[i], 1.0);
    state.OpponentWrestler = state.OpponentWrestlers[0];
}

void GuidedBattle::Prepare(const std::string& battleId)
{
    NewbieModularFTUEController& guide = *GetComponent<NewbieModularFTUEController>();
    const Ptr<NewbieModularFTUEBattleData> battle = NewbieModularFTUEBattleDataManager::Instance().GetData(battleId);
    const Ptr<QuestData> quest = battle ? QuestDataManager::Instance().GetData(battle->QuestID) : nullptr;
    if (!quest) return;
    if (quest->Chapter()) PlayerInfoScript::Progress().AddUnlockedChapter(0, quest->Chapter()->ID);
    if (guide.currentNewbieModularFTUEStep == 0 && SpindleAssetBundleDownloader::HasInstance())
        SpindleAssetBundleDownloader::Instance()->isDownloadBackground = true;
    FirstStepsProgress::AddSuperstar(battle->SSID);
    FirstStepsProgress::NoteSuperstar(battle->SSID);
    // The server has been told of the first battle before the first step.
    const Ptr<QuestData>& active = PlayerInfoScript::State().CurrentActiveQuest;
    if (!active || active->ID != quest->ID) SetUp(*battle);
    guide.currentBattleId = battleId;
    PZGameUI_R50::onSetUpBoard -= Bind(this, &GuidedBattle::StartBattle);
    PZGameUI_R50::onSetUpBoard += Bind(this, &GuidedBattle::StartBattle);
    CloseOrdinaryPopup();
}

void GuidedBattle::StartBattle()
{
    PZGameUI_R50::onSetUpBoard -= Bind(this, &GuidedBattle::StartBattle);
    const NewbieModularFTUEController& guide = *GetComponent<NewbieModularFTUEController>();
    const Ptr<NewbieModularFTUEBattleData> battle = NewbieModularFTUEBattleDataManager::Instance().GetData(guide.currentBattleId);
    if (!battle) return;
    if (const Ptr<PlayerState> player = LKGame_R50::InRing(PlayerType::User)) player->cantLose = true;
    if (Board()) {
        Board()->ClearGemSpawnQueue();
        for (const GemType gem : battle->SpawnGems) Board()->QueueSpawnedGemType(gem);
    }
    if (!guide.downloadFullAssetBundle) return;
    LKAssetBundleDownloader::Instance()->isDownloadFullAssetBundleInBackground = true;
    SpindleAssetBundleDownloader::Instance()->isDownloadBackground = true;
    SpindleStartUpScene::Instance()->SetAsyncStateForFTUE();
}

// ---- The swap that is shown. It waits, is made and taken back, and begins anew until the board is touched.

static List<int> NumbersIn(const std::string& places)
{
    List<int> numbers;
    for (const std::string& text : SplitAndTrim(places, ':'))
        if (int number = 0; TryParseNumber(text, number)) numbers.Add(number);
    return numbers;
}

static constexpr float kUntilSwap = 2, kUntilHand = 1, kAgainAfter = 6, kSwapSpeed = 0.2075f;

void GuidedBattle::ShowSwap(const std::string& places)
{
    const List<int> numbers = NumbersIn(places);
    if (numbers.size() != 4 || !Board()) return;
    m_swap = Board()->NewbieModularForcePlayMove(numbers[1], numbers[0], numbers[3], numbers[2], false);
    if (m_swap.size() != 2) return m_swap.clear();
    m_colors.clear();
    m_positions.clear();
    for (const Ref<PZGameGridCellUI_R50>& cell : m_swap) {
        m_colors.Add(cell->block ? cell->block->gemType : GemType::None);
        m_positions.Add(cell->GetTransform().GetLocalPosition());
    }
    InputLock::LockButtonInput({&m_swap[0]->GetObject(), &m_swap[1]->GetObject()});
    hand->Populate({&m_swap[0]->GetObject(), &m_swap[1]->GetObject()});
    NewbieModularFTUEController::Instance()->isShowingHandAnim = true;
    m_isShowing = true;
    m_swapping = StartRoutine(SwapTwice(kUntilSwap));
    m_showing = StartRoutine(ShowHand(kUntilHand));
}

Routine GuidedBattle::SwapTwice(float delay)
{
    m_swapStart = Clock::Real() + delay;
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance()) {
        puzzle->onGridCellPress -= Bind(this, &GuidedBattle::OnBoardTouched);
        puzzle->onGridCellPress += Bind(this, &GuidedBattle::OnBoardTouched);
    }
    co_await RealSeconds(delay);
    for (int times = 0; times < 2 && Board() && m_swap.size() == 2; ++times) {
        NewbieModularFTUEController::Instance()->shouldIgnoreGridCellInput = true;
        Board()->SwapBlocksFTUE(m_swap[0], m_swap[1], kSwapSpeed);
        co_await Until([] { return !Board() || Board()->IsDoneMovingBlocks(); });
    }
    NewbieModularFTUEController::Instance()->shouldIgnoreGridCellInput = false;
}

Routine GuidedBattle::ShowHand(float delay)
{
    m_handStart = Clock::Real() + delay;
    co_await RealSeconds(delay);
    hand->ShowHandAnimation();
}

void GuidedBattle::OnFrame()
{
    if (!m_isShowing) return;
    if (Clock::Real() - m_swapStart >= kAgainAfter) {
        m_swapping.Stop();
        m_swapping = StartRoutine(SwapTwice(0));
    }
    if (Clock::Real() - m_handStart >= kAgainAfter) {
        m_showing.Stop();
        m_showing = StartRoutine(ShowHand(0));
    }
}

void GuidedBattle::StopShowing()
{
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance()) puzzle->onGridCellPress -= Bind(this, &GuidedBattle::OnBoardTouched);
    hand->HideHandAnimation();
    m_swapping.Stop();
    m_showing.Stop();
    m_isShowing = false;
    NewbieModularFTUEController::Instance()->shouldIgnoreGridCellInput = false;
}

// The swap itself is the player's now.
void GuidedBattle::OnBoardTouched()
{
    StopShowing();
    if (Board() && m_swap.size() == 2) Board()->CancelSwapBlockFTUE(m_swap[0], m_swap[1], m_colors, m_positions);
    m_isShowing = true; // once more, if nothing comes of it
    m_swapStart = m_handStart = Clock::Real();
}

void GuidedBattle::FinishSwap()
{
    NewbieModularFTUEController::Instance()->isShowingHandAnim = false;
    if (m_swap.empty()) return;
    StopShowing();
    m_swap.clear();
    InputLock::StopButtonLock();
    if (Board()) Board()->NewbieModularCancelForcedMove();
}

// ---- Gems

void GuidedBattle::Highlight(const std::string& places)
{
    const List<int> numbers = NumbersIn(places);
    m_highlighted.clear();
    if (!Board()) return;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
        if (const Ref<PZGameGridCellUI_R50> cell = Board()->GetGridCell(numbers[i + 1], numbers[i])) m_highlighted.Add(cell);
    Board()->UpdateGemsOrder(m_highlighted);
}

void GuidedBattle::Dim(bool dims)
{
    if (!dims) m_highlighted.clear();
    if (!Board()) return;
    if (!dims) return Board()->HideDim();
    Board()->ShowDim();
    Board()->UpdateGemsOrder(m_highlighted);
}

void GuidedBattle::ForcePicks(const std::string& places)
{
    const List<int> numbers = NumbersIn(places);
    if (numbers.size() % 2 || !Board()) return;
    for (size_t i = 0; i < numbers.size(); i += 2) Board()->QueueForcePickGridCell(numbers[i + 1], numbers[i]);
}

// ---- Pauses

void GuidedBattle::Pause(bool pauses)
{
    LKGame_R50::tutorialPause = pauses;
    if (!pauses && std::exchange(m_holdsTurn, false)) BattleEventManager::ShouldNextStep = true;
}

bool GuidedBattle::MayTurnChange()
{
    if (LKGame_R50::tutorialPause) m_holdsTurn = true;
    return !LKGame_R50::tutorialPause;
}

void GuidedBattle::OnDisabled() { PZGameUI_R50::onSetUpBoard -= Bind(this, &GuidedBattle::StartBattle); }
