#include "tutorial/TutorialController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "tutorial/guide/TutorialHand.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialDataManager.h"
#include "tutorial/TutorialObject.h"

DESCRIBE(TutorialController)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

// ---- Asked by everybody

bool TutorialController::IsFTUEComplete()
{
    return !NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted();
}

Ptr<TutorialState> TutorialController::GetActiveState()
{
    return PlayerInfoScript::HasInstance() ? PlayerInfoScript::State().ActiveTutorialState : nullptr;
}

bool TutorialController::IsBlockActive(const std::string& block) const
{
    const Ptr<TutorialState> state = GetActiveState();
    return state && state->Block == block;
}
bool TutorialController::IsStateActive(const std::string& id) const
{
    const Ptr<TutorialState> state = GetActiveState();
    return state && state->ID == id;
}
bool TutorialController::IsStateActiveAndNotPassed(const std::string& id) const { return IsStateActive(id) && !GetActiveState()->Passed; }

bool TutorialController::IsBlockComplete(const std::string& id) const
{
    const Ptr<TutorialBlock> block = TutorialDataManager::Instance().GetBlock(id);
    return !block || block->Completed();
}
bool TutorialController::IsTutorialComplete(const std::string& id) const
{
    const Ptr<TutorialState> state = TutorialDataManager::Instance().GetData(id, /*allowNull=*/true);
    return state && (state->Completed || IsBlockComplete(state->Block));
}

bool TutorialController::IsFTUETutorialActive() const
{
    static constexpr std::string_view kBlocks[] = {
        "Fight1", "Backstage1", "Fight2", "Backstage2", "Fight3", "Backstage3", "Fight4", "Backstage4"};
    const Ptr<TutorialState> state = GetActiveState();
    return state && std::ranges::find(kBlocks, state->Block) != std::end(kBlocks);
}

bool TutorialController::isFinishedFactionFTUE() const
{
    for (const char* block : {"FactionR47_Home", "FactionR23_PROffice_P1", "FactionR23_PROffice_P2", "FactionHeal", "FactionR23_Arena"})
        if (!IsBlockComplete(block)) return false;
    return true;
}

TutorialController::FunctionCall TutorialController::ParseFunctionCall(std::string_view entry)
{
    const size_t open = entry.find('(');
    if (open == entry.npos) return {.name = std::string(entry)};
    FunctionCall call{.name = std::string(Trim(entry.substr(0, open)))};
    const size_t close = entry.rfind(')');
    if (close != entry.npos && close > open) call.argument = Trim(entry.substr(open + 1, close - open - 1));
    return call;
}

// ---- What is on screen

Ptr<TutorialState> TutorialController::DisplayedState() const { return course->displayed; }
std::string TutorialController::GetDisplayedBlock() const { return course->displayed ? course->displayed->Block : ""; }
bool TutorialController::IsAnyPanelActive() const { return course->screen && course->screen->IsSpeaking(); }
bool TutorialController::IsFullScreenColliderActive() const { return course->screen && course->screen->TakesEveryTap(); }

void TutorialController::OnEventEntered(const Ref<SceneObject>& tapped)
{
    const Ptr<TutorialState> state = GetActiveState();
    if (!state || !course->step.allowed.Contains(tapped) || state->ManualClose()) return;
    if (state->ManualAdvance) PassCurrentState();
    else AdvanceTutorialState();
}

// Whoever taps the button of which the last sentence speaks wants to press it.
static Routine PressBelow(Ref<SceneObject> pointedAt, Vector2 finger)
{
    co_await Until([] { return !InputLock::IsLocked(); });
    const Ref<SceneObject> hit = EventSystem::Current().RayCast(finger).object;
    const Ref<Button> button = hit ? hit->GetComponentAbove<Button>() : nullptr;
    for (Ref<SceneObject> part = button && button->CanBePressed() ? &button->GetObject() : nullptr; part; part = part->GetParent())
        if (part == pointedAt) co_return button->Click();
}

void TutorialController::OnClickFullScreenCollider()
{
    const int finger = Input::Touches().FindIndex([](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    const Ref<SceneObject> pointedAt = course->step.handTarget.Find();
    if (course->screen) OnEventEntered(course->screen->tapAnywhere);
    if (finger < 0 || !pointedAt || IsAnyTutorialActive()) return;
    StartRoutine(PressBelow(pointedAt, Input::Touches()[size_t(finger)].position));
}

void TutorialController::AddStateObject(TutorialObject& object)
{
    const Ptr<::TutorialState> state = TutorialDataManager::Instance().GetData(object.TutorialState);
    if (!state) return;
    state->ClearOutDestroyedTutorialObjects();
    if (auto* drag = dynamic_cast<TutorialDragObject*>(&object)) {
        if (!state->DragTargetList.Contains(drag)) state->DragTargetList.Add(drag);
    } else if (!state->ObjectList.Contains(&object)) {
        state->ObjectList.Add(&object);
    }
}

void TutorialController::ShowHand(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyFirst)
{
    course->step.untilShown = nullptr;
    if (cells.empty() && !course->screen) return;
    TutorialHand& hand = *ScreenOf(*this).boardHand;
    hand.SetVisible(!cells.empty());
    if (!cells.empty()) hand.Setup(cells, onlyFirst);
}
void TutorialController::SetHandVisible(bool visible)
{
    if (course->screen) course->screen->boardHand->SetVisible(visible);
}
void TutorialController::ResetHand(bool setVisible)
{
    if (!course->screen) return;
    course->screen->boardHand->Reset();
    if (setVisible) course->screen->boardHand->SetVisible(true);
}

void TutorialController::PauseBattle() { LKGame_R50::tutorialPause = true; }
void TutorialController::UnpauseBattle() { LKGame_R50::tutorialPause = false; }
