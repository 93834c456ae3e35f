#include "battle/board/PZGameUI_R50.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/board/GemPoolManager_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameCameraUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/rules/GemData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

static bool s_hasSwapped; // and no gem has gone yet

// The controller and its states. Touches stand in PuzzleInput.cpp, steps of the battle server in PuzzleSteps.cpp.

DESCRIBE(PZGameUI_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(matchSound, GemsDropSound, snowfallGemChangeSound, smokeGemChangeSound)
    OPTIONAL_FIELDS(gemFallSound)
}

void PZGameUI_R50::OnCreated()
{
    Singleton::OnCreated();
    board = PZGameBoardUI_R50::Instance();
    gameCamera = PZGameCameraUI_R50::Instance();
    if (gameCamera) gameCamera->SetComponentEnabled(false); // until the entrance is over
    audioSource = GetComponent<AudioSource>();
}

void PZGameUI_R50::OnFirstFrame()
{
    Reset();
    MakePool();
}

void PZGameUI_R50::MakePool()
{
    if (gemPoolManager) return;
    SceneObject& pool = SceneObject::MakeUI("GemPool", GetObject().GetParent());
    gemPoolManager = pool.AddComponent<GemPoolManager_R50>();
}

void PZGameUI_R50::OnDestroyed()
{
    if (Clock::Scale() == 0) Clock::SetScale(1);
    Singleton::OnDestroyed();
}

void PZGameUI_R50::Reset()
{
    turnEnded = false;
    turnCount = cascadeCount = 0;
}

void PZGameUI_R50::StartGame(Completion<> done)
{
    StartRoutine(ShowStartBanner());
    if (!board) board = PZGameBoardUI_R50::Instance();
    MakePool();
    Reset();
    SetPuzzleState(PuzzleState::SetupBoard);
    onSetUpBoard();
    if (board) board->Setup();
    if (gameCamera) gameCamera->SetComponentEnabled(true);
    if (board) board->FindDeepestCellInEachCollumn();
    done();
}

Routine PZGameUI_R50::ShowStartBanner()
{
    if (!TutorialController::HasInstance() || !TutorialController::IsFTUEComplete()) co_return;
    constexpr float kSlowDevice = 2; // seconds, for its first pictures
    if (ZQXLODManager::IsLowEndDevice()) co_await Seconds(kSlowDevice);
    if (const Ref<BattleBoostMessageController_R50> messages = BattleBoostMessageController_R50::Instance())
        messages->ShowStartBattleMessage();
}

void PZGameUI_R50::PauseGame(bool paused)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!paused) Clock::SetScale(LKGame_R50::HasInstance() ? LKGame_R50::Instance()->battleSpeed : 1);
    else if (!hud || !hud->battleEnded) Clock::SetScale(0);
}

void PZGameUI_R50::StopGame()
{
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->StopRoutine("AbilitySequence");
}

void PZGameUI_R50::OnBeginTurn()
{
    ResetCalculations();
    if (board) board->OnBeginTurn();
}

void PZGameUI_R50::ResetCalculations()
{
    totalGemDamage = totalGemHealing = TotalDamageReduce = TotalGemDamageOriginal = TotalGemDamageOriginalNoDebuff = 0;
}

// ---- States

void PZGameUI_R50::SetPuzzleState(PuzzleState state)
{
    if (state == puzzleState) return;
    lastPuzzleState = std::exchange(puzzleState, state);
    stateStartTime = float(Clock::Game());
    if (_draggedBlockUi) CancelDrag(false); // the turn has ended under the finger
    if (state == PuzzleState::NextTurn) {
        ++turnCount;
        DoEndTurn(PuzzleState::Ready);
    } else if (state == PuzzleState::Play) {
        turnEnded = s_hasSwapped = false;
        cascadeCount = 0;
        if (lastTouchID) _lastTouchedGridCellUi = nullptr;
    }
}

void PZGameUI_R50::OnFrame()
{
    static double s_lastFrame = 0;
    guiDelta = s_lastFrame > 0 ? float(Clock::Real() - s_lastFrame) : 0;
    s_lastFrame = Clock::Real();
    if (Clock::Scale() <= 0) return;
    ReplayQueuedTouch();
    UpdatePuzzleState();
    if (inputMode == InputMode::SelectGridCell && selectGridCellUpdateCallback) selectGridCellUpdateCallback();
}

void PZGameUI_R50::UpdatePuzzleState()
{
    const auto play = [this](const Ptr<AudioClip>& sound) {
        if (audioSource && sound) audioSource->PlayOneShot(sound);
    };
    switch (puzzleState) {
    case PuzzleState::SwapBlocks:
        if (board && !board->IsDoneMovingBlocks()) return;
        s_hasSwapped = true;
        return SetPuzzleState(PuzzleState::WaitForBlocksToDrop);
    case PuzzleState::DestroyBlocks:
        if (const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance())
            guide->CallModularFTUEAction(ModularFTUEAction::onDestroyBlockDone, "");
        play(std::exchange(s_hasSwapped, false) ? matchSound : gemFallSound); // only now is it sure that the swap matches
        return SetPuzzleState(PuzzleState::WaitForBlocksToDrop);
    case PuzzleState::WaitForBlocksToDrop:
        if (board && board->IsDoneDroppingBlocks()) EndTurn();
        return;
    default: return;
    }
}

void PZGameUI_R50::EndTurn()
{
    DoEndTurn(PuzzleState::NextTurn);
    if (const Ref<BattleMessagesController> banners = BattleMessagesController::Instance()) banners->ForceEnd();
}

// From the last drop through EndTurn and NextTurn to Ready at once, unless a listener leads elsewhere.
void PZGameUI_R50::DoEndTurn(PuzzleState next)
{
    if (!std::exchange(turnEnded, true)) {
        cascadeCount = 0;
        if (const Ref<BattleMessagesController> banners = BattleMessagesController::Instance()) banners->EndTextFX();
        SetPuzzleState(PuzzleState::EndTurn);
        if (board) board->OnEndTurn(true);
        if (puzzleState != PuzzleState::EndTurn) return;
    }
    SetPuzzleState(next);
}

// ---- Services

PZGameUI_R50::Cell PZGameUI_R50::ParseGridCell(std::string_view column, std::string_view row) const
{
    int c = 0, r = 0;
    const bool areNumbers = TryParseNumber(column, c) && TryParseNumber(row, r);
    return areNumbers && board ? board->GetGridCell(c, r) : nullptr;
}

GemType PZGameUI_R50::GetRandomGemType(GemType except) const
{
    const Ptr<GemData> row = PZGameBoardUI_R50::ChooseRandomGemData(except == GemType::None ? List<GemType>() : List<GemType>{except});
    return row ? row->BlockColor : GemType::None;
}

bool PZGameUI_R50::WildcardMatch(std::string_view text, std::string_view pattern)
{
    // Where to go on when the text after a "*" does not fit.
    size_t at = 0, in = 0, star = pattern.npos, fromStar = 0;
    while (at < text.size()) {
        if (in < pattern.size() && pattern[in] == '*') {
            star = in++;
            fromStar = at;
        } else if (in < pattern.size() && (pattern[in] == '?' || pattern[in] == text[at])) {
            ++in;
            ++at;
        } else if (star != pattern.npos) {
            in = star + 1;
            at = ++fromStar;
        } else {
            return false;
        }
    }
    return pattern.find_first_not_of('*', in) == pattern.npos;
}

float PZGameUI_R50::GUIScale()
{
    static const float scale = [] {
        const float height = float(Device::ScreenHeight());
        if (height <= 480) return height / 480 * 0.5f;
        return height < 1800 ? height / 1024 : height / 1920 * 2;
    }();
    return scale;
}

bool PZGameUI_R50::SkipsAnimations()
{
    return BattleConnectionManager_R50::HasInstance() && BattleConnectionManager_R50::Instance()->shouldSkipAnim;
}
