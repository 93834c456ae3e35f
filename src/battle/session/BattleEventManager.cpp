#include "battle/session/BattleEventManager.h"

#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Log.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "tutorial/NewbieModularFTUEController.h"

static constexpr char kVictory[] = "Victory";
static constexpr double kLongestAction = 60; // s of game time

static const OnReload s_reset([] { BattleEventManager::ShouldNextStep = false; });

DESCRIBE(BattleEventManager) { SCENE("BattleScene_R50"); }

void BattleEventManager::OnCreated()
{
    Singleton::OnCreated();
    AddListener<ServerActions>({{ServerActions::ReceiveMessage, Bind(this, &BattleEventManager::OnServerReceiveMessage)}});
    AddListener<Steps>({{Steps::StepDone, Bind(this, &BattleEventManager::OnStepDone)}});
}

void BattleEventManager::OnFrame()
{
    ProcessQueueActions();
    GoOnWithoutAnswer(m_main);
    GoOnWithoutAnswer(m_sub);
}

// ---- Frames

void BattleEventManager::OnServerReceiveMessage(const BusMessage& message)
{
    const auto* const frame = message.data.Try<Ptr<BattleActionData>>();
    if (frame && *frame) AddToActionQueue(*frame, (*frame)->type() != int(UserActions::UpdateBossBattleUI));
}

void BattleEventManager::AddToActionQueue(const Ptr<BattleActionData>& frame, bool isMainAction) { LaneOf(isMainAction).queue.Add(frame); }

static bool HasStep(const Ptr<BattleActionData>& frame, Steps wanted)
{
    if (!frame) return false;
    for (const BattleAction& action : frame->battleaction())
        for (const BattleStep& step : action.battlestep())
            if (step.step() == int(wanted)) return true;
    return false;
}
bool BattleEventManager::IsToCome(Steps step, int side) const
{
    for (int action = m_main.nextAction; m_main.frame && action < m_main.frame->battleaction_size(); action++)
        for (const BattleStep& later : m_main.frame->battleaction(action).battlestep()) {
            if (later.step() == int(step)) return later.data() == std::to_string(side);
            if (later.step() == int(Steps::PlaySSAttackAnimation) || later.step() == int(Steps::PlaySSMoveAnimation)) return false;
        }
    return false;
}
static bool IsVictory(const Ptr<BattleActionData>& frame) { return frame && frame->data() == kVictory; }

bool BattleEventManager::HasVictoryStep(bool isMainAction) const
{
    const Lane& lane = isMainAction ? m_main : m_sub;
    const auto isLast = [&](const Ptr<BattleActionData>& frame) {
        return isMainAction ? HasStep(frame, Steps::OnVictory) : IsVictory(frame);
    };
    return isLast(lane.frame) || lane.queue.Any(isLast);
}

void BattleEventManager::ProcessQueueActions()
{
    if (!m_main.queue.empty() && !isProcessingActions) {
        isProcessingActions = true;
        const Ptr<BattleActionData> frame = m_main.queue.front();
        m_main.queue.RemoveAt(0);
        ProcessMainBattleActions(frame);
    }
    if (!m_sub.queue.empty() && !isProcessingSubActions) {
        MoveVictoryActionToTheEnd();
        isProcessingSubActions = true;
        const Ptr<BattleActionData> frame = m_sub.queue.front();
        m_sub.queue.RemoveAt(0);
        StartRoutine(ProcessSubBattleActions(frame));
    }
}

void BattleEventManager::MoveVictoryActionToTheEnd()
{
    const auto last = std::ranges::find_if(m_sub.queue, IsVictory);
    if (last != m_sub.queue.end()) std::rotate(last, last + 1, m_sub.queue.end());
}

void BattleEventManager::ProcessMainBattleActions(const Ptr<BattleActionData>& frame)
{
    m_main.frame = frame;
    m_main.nextAction = 0;
    if (const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance()) session->LockInput();
    ProcessNextAction(true);
}

// The end of the match waits until everything else has been shown.
Routine BattleEventManager::ProcessSubBattleActions(Ptr<BattleActionData> frame)
{
    m_sub.frame = frame;
    if (IsVictory(frame)) {
        isProcessingVictoryActions = true;
        co_await Until([this] {
            const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
            return !isProcessingActions && m_main.queue.empty() && (!session || session->GetQueueReceiveActions() == 0);
        });
    }
    m_sub.nextAction = 0;
    ProcessNextAction(false);
}

// ---- Actions

void BattleEventManager::ProcessNextAction(bool isMainAction)
{
    Lane& lane = LaneOf(isMainAction);
    ++lane.played;
    lane.steps.clear();
    lane.exits.clear();
    const bool isThere = lane.frame && lane.nextAction < lane.frame->battleaction_size();
    if (!isThere || lane.frame->battleaction(lane.nextAction).battlestep_size() == 0) return FinishFrame(isMainAction);

    const BattleAction& action = lane.frame->battleaction(lane.nextAction++);
    for (const BattleStep& step : action.battlestep()) lane.steps.Add(New<PlayedStep>(step.step(), step.data()));
    for (const int exit : action.exit())
        if (exit >= 0 && exit < lane.steps.Count()) lane.exits.Add(exit);
    lane.started = Clock::Game();

    const HoldFlag broadcasting(lane.isBroadcasting);
    const List<Ptr<PlayedStep>> steps = lane.steps;
    const bool isOutdated = isMainAction && IsOutdatedTurn(*lane.frame);
    for (const Ptr<PlayedStep>& step : steps) {
        if (isOutdated && ShowsTurn(Steps(step->step))) MarkDone(step);
        else BroadcastStep(step);
    }
}

// After a pause in a boss battle, the turns that were missed only change figures.
bool BattleEventManager::IsOutdatedTurn(const BattleActionData& frame)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    return session && session->IsBossBattleMode() && frame.endturntime() < session->endTurnTimeCached &&
           (session->IsBossTurnBattleData(frame) || session->IsPlayerTurnBattleData(frame));
}
bool BattleEventManager::ShowsTurn(Steps step)
{
    return step == Steps::PlaySSAttackAnimation || step == Steps::PlayBossMoveAnimation || step == Steps::FlipGemBoard;
}

// A number that is no step may be that of an intent, so it is not sent around.
void BattleEventManager::BroadcastStep(const Ptr<PlayedStep>& step)
{
    if (FindStep(step->step)) SendEventMessage(Steps(step->step), step);
    else SendEventMessage(Steps::StepDone, step);
}

void BattleEventManager::FinishFrame(bool isMainAction)
{
    if (!isMainAction) {
        isProcessingSubActions = isProcessingVictoryActions = false;
        return;
    }
    isProcessingActions = false;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (m_main.frame && m_main.frame->type() == int(UserActions::UseAbility) && game && game->pzGameBoard && game->IsInTutorialQuest())
        game->pzGameBoard->NextTutorialStepAfterUsingMove();
    SendEventMessage(UserActions::FinishedProcessActions, m_main.frame);
}

// ---- Answers

void BattleEventManager::OnStepDone(const BusMessage& message)
{
    const auto* const step = message.data.Try<Ptr<PlayedStep>>();
    if (!step || !*step) return;
    if ((*step)->step == int(Steps::InitBattle)) isBattleInited = true; // published by the battle's own scene
    StartRoutine(ProcessOnStepDone(*step));
}

bool BattleEventManager::IsHeldByTutorial()
{
    const Ref<NewbieModularFTUEController> lessons = NewbieModularFTUEController::Instance();
    return lessons && !lessons->ShouldNextBattleStep();
}

Routine BattleEventManager::ProcessOnStepDone(Ptr<PlayedStep> step)
{
    if (step->step == int(Steps::SwitchTurn) && IsHeldByTutorial()) {
        const HoldFlag held(m_isHeld);
        co_await Until([] { return ShouldNextStep; });
        ShouldNextStep = false;
    }
    MarkDone(step);
}

// Whoever answers twice, or for an action that is over, changes nothing.
void BattleEventManager::MarkDone(const Ptr<PlayedStep>& step)
{
    for (Lane* const lane : {&m_main, &m_sub}) {
        if (!lane->steps.Contains(step)) continue;
        step->IsDone = true;
        StartRoutine(CheckNextAction(lane == &m_main));
    }
}

Routine BattleEventManager::CheckNextAction(bool isMainAction)
{
    const Lane& lane = LaneOf(isMainAction);
    const int action = lane.played;
    while (lane.isBroadcasting) co_await NextFrame();
    if (lane.played != action || lane.steps.empty()) co_return; // it has gone on meanwhile
    for (const int exit : lane.exits)
        if (!lane.steps[size_t(exit)]->IsDone) co_return;
    ProcessNextAction(isMainAction);
}

// A presenter that forgets its answer must not hold the match for good.
void BattleEventManager::GoOnWithoutAnswer(Lane& lane)
{
    if (lane.steps.empty() || m_isHeld || Clock::Game() < lane.started + kLongestAction) return;
    for (const Ptr<PlayedStep>& step : List<Ptr<PlayedStep>>(lane.steps)) {
        if (step->IsDone) continue;
        LogError("Nobody has told that step " + NameOf(Steps(step->step)) + " '" + step->data + "' was shown.");
        MarkDone(step);
    }
}
