// TutorialController: from step to step.
#include "analytics/PrimerManager.h"
#include "app/home/HomeVisit.h"
#include "app/home/MainMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "social/PushMessageData.h"
#include "tutorial/guide/GuideLocks.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/lessons/LessonTargets.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/steps/NameEntry.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "tutorial/TutorialEvent.h"
#include "tutorial/TutorialObject.h"
#include "tutorial/TutorialReports.h"
#include "ui/popups/ToastController.h"

#include <algorithm>

using Lessons = TutorialController;
using LessonWords::Answer;
static TutorialDataManager& Table() { return TutorialDataManager::Instance(); }

// ---- Lists stand still while a lesson points into them

static void LetScroll(const std::string& state, bool may)
{
    using E = TutorialEvent;
    static const struct {
        std::string_view state;
        const Event<>&stop, &go;
    } kLists[] = {
        {"NewPlayerLeagueR42_Step5_TapLeagueObject", E::onDisableLeagueRewardScroller, E::onEnableLeagueRewardScroller},
        {"NewPlayerLeagueR42_Step5_TapLeagueObject", E::onDisableLeagueObjectiveScroller, E::onEnableLeagueObjectiveScroller},
        {"NewPlayerDailyMissionR42_Step4_LeagueScreen", E::onDisableLeagueRewardScroller, E::onEnableLeagueRewardScroller},
        {"NewPlayerDailyMissionR42_Step4_LeagueScreen", E::onDisableLeagueObjectiveScroller, E::onEnableLeagueObjectiveScroller},
        {"OldPlayerR42_Step8_TapGoButton", E::onDisableLeagueRewardScroller, E::onEnableLeagueRewardScroller},
        {"OldPlayerR42_Step8_TapGoButton", E::onDisableLeagueObjectiveScroller, E::onEnableLeagueObjectiveScroller},
        {"NewPlayerDailyMissionR42_Step8_LeagueScreen", E::onDisableDailyMissionScroller, E::onEnableDailyMissionScroller},
        {"OldPlayerR42_Step12_TapOnButtonGo", E::onDisableDailyMissionScroller, E::onEnableDailyMissionScroller},
        {"LaurelTutorial_Step4_TapOnClaimableReward", E::onDisableLaurelRewardScroller, E::onEnableLaurelRewardScroller},
    };
    for (const auto& list : kLists)
        if (list.state == state) may ? list.go() : list.stop();
    may ? E::onEnableScrollerTutorial(state) : E::onDisableScrollerTutorial(state);
}

// ---- Entering a step

static void Enter(Lessons& lessons, const Ptr<TutorialState>& state)
{
    GameStateData& game = PlayerInfoScript::State();
    if (state) LetScroll(state->ID, false);
    game.ActiveTutorialState = state;
    lessons.course->displayed = nullptr;
    lessons.course->step = {};
    if (!state) {
        if (lessons.course->screen) lessons.course->screen->EndLesson();
        return;
    }
    CloseOrdinaryPopup();
    if (ToastController::HasInstance() && ToastController::Instance()->IsShowing()) ToastController::Instance()->R25_HideMessage("");
    lessons.LastEnteredBlock = state->Block;
    game.currentTutorialBlock = Table().GetBlock(state->Block);
    state->Passed = false;
    lessons.course->step.untilShown = std::make_unique<InputLock::Hold>();
    const auto isOver = [&] { return Lessons::GetActiveState() != state; }; // an action may have gone on
    for (const std::string& action : state->EntryFunctionCalls) {
        LessonWords::Do(lessons, action);
        if (isOver()) return;
    }
    if (state->Target == TutorialState::TargetEnum::AdvanceImmediately) return lessons.AdvanceTutorialState();
    for (const std::string& condition : state->ShouldSkipFunctionCalls) {
        const Answer answer = LessonWords::Ask(condition);
        if (answer == Answer::Unknown) return;
        if (answer == Answer::Yes) return lessons.AdvanceTutorialState();
    }
}

// ---- Begin

bool Lessons::StartTutorialBlock(const std::string& id)
{
    if (GetActiveState() || PlayerInfoScript::Instance()->ShouldShowBannedPopup()) return false;
    if (PrimerManager::HasInstance() && PrimerManager::Instance()->IsActivePrimer)
        PrimerManager::Instance()->ForceCloseLastPrimerOnTutorialActive();
    const Ptr<TutorialBlock> block = Table().GetBlock(id);
    if (!block) return false;
    const bool wasComplete = block->Completed();
    Table().ResetBlockCompletion(block);
    if (StartTutorial(block->StartState)) {
        HomeVisit::Teach();
        return true;
    }
    if (wasComplete) block->SetCompleted(true); // it may not run now, which is no reason to teach it again
    return false;
}

bool Lessons::StartTutorial(const std::string& id)
{
    const Ptr<::TutorialState> state = Table().GetData(id);
    if (!state || state->Completed || IsBlockComplete(state->Block)) return false;
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!state->QuestID.empty() && (!quest || quest->ID != state->QuestID)) return false;
    const auto isComplete = [this](const std::string& block) { return IsBlockComplete(block); };
    const auto holds = [](const std::string& condition) { return LessonWords::Ask(condition) == Answer::Yes; };
    if (!std::ranges::all_of(state->PrerequisiteBlocks, isComplete) || !std::ranges::all_of(state->ShouldStartFunctionCalls, holds))
        return false;
    Enter(*this, state);
    return true;
}

void Lessons::StartTutorialIfPrevStateComplete(const std::string& id)
{
    const Ptr<::TutorialState> state = Table().GetData(id);
    const Ptr<::TutorialState> before = state ? Table().GetData(state->Index - 1) : nullptr;
    if (state && !(before && before->Block == state->Block && !before->Completed)) StartTutorial(id);
}

bool Lessons::CheckTutorialTriggers()
{
    const Ptr<::TutorialState> first = Table().Find(
        [this](const ::TutorialState& state) { return state.Trigger == "FTUE" && !state.Block.empty() && !IsBlockComplete(state.Block); });
    if (first) StartTutorialBlock(first->Block);
    return bool(first);
}

// ---- Passing and going on

void Lessons::PassCurrentState()
{
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state) return;
    course->step = {};
    course->displayed = nullptr;
    InputLock::StopButtonLock();
    if (course->screen) course->screen->HideStep();
    for (const Ref<TutorialObject>& target : state->ObjectList) DestroySoon(target);
    state->ObjectList.clear();
    state->Passed = true;
    for (const std::string& action : state->ExitFunctionCalls) LessonWords::Do(*this, action);
    LetScroll(state->ID, true);
}

static void Save() { PlayerInfoScript::Instance()->SaveLKForTutorialBlockComplete(); }

// Some lessons end with the question whether the game may send notifications.
static void OfferNotifications(const std::string& block)
{
    const auto& prompts = PushMessageDataManager::Instance().TriggerPointToShowPromptDictionary;
    if (prompts.Contains(block) && MainMenuController::HasInstance())
        MainMenuController::Instance()->ShowNotificationPromptAtTriggerPoint(prompts.Get(block));
}

static void Complete(const TutorialState& state)
{
    if (const Ptr<TutorialBlock> block = Table().GetBlock(state.Block)) block->SetCompleted(true);
    Save();
    OfferNotifications(state.Block);
}

static Ptr<TutorialState> After(const TutorialState& state, bool backwards)
{
    const Ptr<TutorialState> next = Table().GetData(state.Index + (backwards ? -1 : 1));
    if (!next || state.ContinueThrough == TutorialState::ContinueThroughType::False) return nullptr;
    return state.ContinueThrough == TutorialState::ContinueThroughType::True || next->Block == state.Block ? next : nullptr;
}

void Lessons::AdvanceTutorialState(bool backwards)
{
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state) return;
    NameEntry::ShowWhatWasHidden();
    OverwriteNextState = nullptr;
    course->untilNextFrame = std::make_unique<InputLock::Hold>();
    if (!state->Passed) PassCurrentState();
    if (GetActiveState() != state) return; // an exit action has gone somewhere else
    if (!backwards) {
        state->Completed = true;
        if (state->EndState) Complete(*state);
    }
    const Ptr<::TutorialState> chosen = std::exchange(OverwriteNextState, nullptr);
    if (state->Completed)
        LKAnalyticsManager::TrackFteFlowData(state->Index, state->ID, state->FTUE_EndState, state->TutorialType, state->EndState);
    Enter(*this, chosen ? chosen : After(*state, backwards));
}

void Lessons::PassIfOnState(const std::string& id)
{
    if (IsStateActive(id)) PassCurrentState();
}
void Lessons::AdvanceIfOnState(const std::string& id)
{
    if (IsStateActive(id)) AdvanceTutorialState();
}
void Lessons::BackUpIfOnState(const std::string& id)
{
    if (IsStateActive(id)) AdvanceTutorialState(/*backwards=*/true);
}
void Lessons::AdvanceIfNextStateIs(const std::string& id)
{
    const Ptr<::TutorialState> state = GetActiveState(), next = state ? Table().GetData(state->Index + 1) : nullptr;
    if (next && next->ID == id) AdvanceTutorialState();
}

void Lessons::AdvanceToState(const std::string& id)
{
    if (IsStateActive(id)) return;
    if (const Ptr<::TutorialState> state = GetActiveState()) {
        if (!state->Passed) PassCurrentState();
        if (state->EndState) CompleteActiveBlock();
    }
    Enter(*this, Table().GetData(id));
}

// ---- The end

void Lessons::CompleteActiveBlock()
{
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state) return;
    state->Completed = true;
    CompleteBlock(state->Block);
}

void Lessons::CompleteBlock(const std::string& id)
{
    const Ptr<TutorialBlock> block = Table().GetBlock(id);
    if (!block) return;
    block->SetCompleted(true);
    Save();
}

void Lessons::CompleteTutorial(const std::string& id)
{
    const Ptr<::TutorialState> state = Table().GetData(id);
    if (!state) return;
    state->Completed = true;
    AdvanceTutorialState();
}

void Lessons::CompletePrevTutorialsInBlock(const std::string& id)
{
    const Ptr<::TutorialState> state = Table().GetData(id);
    for (int i = state ? state->Index - 1 : -1; i >= 0; --i) {
        const Ptr<::TutorialState> before = Table().GetData(i);
        if (before->Block != state->Block || before->Completed) return;
        before->Completed = true;
    }
}

// So that the block can begin again.
static void ForgetStepsUpTo(const TutorialState& last)
{
    for (int i = last.Index; i >= 0; --i) {
        const Ptr<TutorialState> state = Table().GetData(i);
        if (!state || (i < last.Index && state->EndState)) return; // the tables go before the scene when the game ends
        state->Passed = state->Completed = false;
    }
}

static void Cancel(Lessons& lessons)
{
    PlayerInfoScript::State().ActiveTutorialState = nullptr;
    lessons.course->step = {};
    lessons.course->displayed = nullptr;
    InputLock::StopButtonLock();
    if (lessons.course->screen) lessons.course->screen->HideAll();
    if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance()) {
        board->ClearGemSpawnQueue();
        board->ClearForcePickedGridCells();
        board->ClearForcedGemsAfterMoveList();
    }
    LessonWords::Do(lessons, "EnableAbilityPopup(true)");
}

void Lessons::StopTutorial()
{
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state) return;
    PassCurrentState();
    ForgetStepsUpTo(*state);
    Cancel(*this);
}

void Lessons::ReleaseCurrentTutorial()
{
    PassCurrentState();
    Cancel(*this);
}

void Lessons::DebugCompleteAllTutorials(bool ftueOnly, bool)
{
    Table().DebugCompleteAllTutorials(ftueOnly);
    ReleaseCurrentTutorial();
}

void Lessons::DebugCompleteCurrentTutorialBlock()
{
    if (const Ptr<TutorialBlock>& block = PlayerInfoScript::State().currentTutorialBlock) block->SetCompleted(true);
    ReleaseCurrentTutorial();
    Save();
}

// ---- Each frame

static void Show(Lessons& lessons, const Ptr<TutorialState>& state)
{
    LessonStep& step = lessons.course->step;
    LessonScreen& screen = ScreenOf(lessons);
    lessons.course->displayed = state;
    screen.Show(*state, step);
    step.allowed.clear();
    if (state->UseFullScreenCollider()) step.allowed.Add(screen.tapAnywhere);
    else
        for (const Ref<TutorialObject>& target : state->ObjectList)
            if (target) step.allowed.Add(&target->GetObject());
    InputLock::LockButtonInput(step.allowed);
    step.untilShown = nullptr;
    step.untilDelayed = nullptr;
    for (const std::string& action : state->DisplayFunctionCalls) LessonWords::Do(lessons, action);
}

// Whether its delay is over. It begins once there is something to show.
static bool IsDelayOver(LessonStep& step, float delay)
{
    if (delay <= 0) return true;
    if (!step.delayed) {
        step.delayed = 0;
        step.untilDelayed = std::make_unique<InputLock::Hold>();
    } else {
        *step.delayed += Clock::UnscaledDelta();
    }
    return *step.delayed >= delay;
}

// Nobody is locked in by a target that does not come. A lesson that has lost it with the scene in which it began ends instead.
static void LosePatience(Lessons& lessons)
{
    constexpr float kPatience = 30, kInAnotherScene = 10, kOnceShown = 4; // s
    LessonStep& step = lessons.course->step;
    if (LoadingScreenController::HasInstance()) return;
    step.waited += Clock::UnscaledDelta();
    if (lessons.course->isFromBefore && step.waited >= kInAnotherScene) lessons.StopTutorial();
    else if (!step.allowed.empty() && step.waited >= kOnceShown) lessons.StopTutorial(); // it has left with its page
    else if (step.waited >= kPatience) step.untilShown = nullptr;
}

// A page may have come over what is to be pressed, or a bar has left with it. Then the lesson waits for another time.
static bool IsLeftAlone(LessonStep& step)
{
    constexpr float kPatience = 4, kEvery = 0.5f; // s
    if (step.shown < kEvery || SceneFlowManager::InBattleScene() || InputLock::IsLocked()) return false;
    step.shown -= kEvery;
    step.outOfReach = LessonTargets::IsInReach(step) ? 0 : step.outOfReach + kEvery;
    if (step.outOfReach == 0) InputLock::LockButtonInput(step.allowed); // buttons come for as long as a page stands
    return step.outOfReach >= kPatience;
}

void Lessons::OnFrame()
{
    if (course->untilNextFrame) {
        course->untilNextFrame = nullptr;
        return;
    }
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state) return;
    LessonStep& step = course->step;
    for (const std::string& condition : state->ShouldAdvanceFunctionCall)
        if (LessonWords::Ask(condition) != Answer::No) return AdvanceTutorialState();
    if (state->Passed) return;

    const auto isThere = [](const Ref<TutorialObject>& target) { return bool(target); };
    if (course->displayed == state && !state->ObjectList.empty() && !state->ObjectList.Any(isThere)) {
        state->ObjectList.clear(); // a list was filled anew: the target has come back as another object
        course->displayed = nullptr;
        step.waited = 0;
    }
    if (course->displayed == state) {
        constexpr float kSettling = 0.3f; // s, in which more buttons may come
        step.shown += Clock::UnscaledDelta();
        if (step.shown >= kSettling && !std::exchange(step.isLockedAgain, true)) InputLock::LockButtonInput(step.allowed);
        if (IsLeftAlone(step)) StopTutorial();
        return;
    }
    if (LoadingScreenController::HasInstance()) return; // what the step speaks of lies below the curtain
    LessonTargets::Attach(*state, step);
    if (!LessonTargets::IsThere(*state, step)) return LosePatience(*this);
    if (IsDelayOver(step, state->StartDelay)) Show(*this, state);
}

// ---- The scene

void Lessons::OnCreated()
{
    course = New<LessonCourse>();
    Singleton::OnCreated();
}

// The step may have waited for this scene.
void Lessons::OnFirstFrame()
{
    const Ptr<::TutorialState> state = GetActiveState();
    if (!state || state->Passed || Instance().get() != this) return;
    course->isFromBefore = true;
    Enter(*this, state);
}

// What has been shown here belongs here: such a lesson begins anew another time.
void Lessons::OnDestroyed()
{
    if (const Ptr<::TutorialState> state = course ? course->displayed : nullptr; state && PlayerInfoScript::HasInstance()) {
        ForgetStepsUpTo(*state);
        PlayerInfoScript::State().ActiveTutorialState = nullptr;
        InputLock::StopButtonLockInList();
    }
    LKGame_R50::tutorialPause = false;
    course = nullptr;
    Singleton::OnDestroyed();
}
