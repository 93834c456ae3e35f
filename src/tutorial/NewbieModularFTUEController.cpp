#include "tutorial/NewbieModularFTUEController.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "core/InputLock.h"
#include "data/Cells.h"
#include "engine/core/Log.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Preferences.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "tutorial/NewbieModularTutorialUI_r33.h"
#include "tutorial/NewbieRequests.h"
#include "tutorial/TutorialController.h"

using Event_ = ModularFTUEAction;
using State = NewbieModularFTUEController::ModularFTUEState;

static constexpr const char *kProgress = "SAVE_PROGRESS_MODULAR_FTUE", *kHome = "frontEnd_main_menu_root";
static constexpr std::string_view kReportedElsewhere[] = {"BTN_NAMEINPUT_OKAY", "BTN_VICTORY_CONTINUE", "BTN_HOME_CAREER"};

DESCRIBE(NewbieModularFTUEController) { TEMPLATE("Prefabs/NewbieModularFTUEController"); }
DESCRIBE(NewbieModularFTUEControllerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<NewbieModularFTUEController> NewbieModularFTUEController::Instance() { return NewbieModularFTUEControllerLoader::Find(); }

bool NewbieModularFTUEController::IsModularFTUECompleted()
{
    return PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
}

static NewbieModularTutorialUI_r33& Screen(const NewbieModularFTUEController& guide)
{
    return *guide.GetComponent<NewbieModularTutorialUI_r33>();
}

// ---- Steps

int NewbieModularFTUEController::LoadProgress() { return Preferences::GetInt(kProgress); }

void NewbieModularFTUEController::SaveProgress()
{
    if (IsModularFTUECompleted() || currentNewbieModularFTUEStep == 0) return;
    Preferences::SetInt(kProgress, currentNewbieModularFTUEStep);
    Preferences::Save();
}

static void GoTo(NewbieModularFTUEController& guide, int step)
{
    guide.currentNewbieModularFTUEStep = step;
    guide.currentNewbieModularFTUEData = NewbieModularFTUEDataManager::Instance().GetData(std::to_string(step), /*allowNull=*/true);
    guide.currentModularFTUEState = guide.currentNewbieModularFTUEData ? State::ENTRY : State::NONE;
}
void NewbieModularFTUEController::SetCurrentFTUEStep(int step, ModularFTUEState state)
{
    GoTo(*this, step);
    if (currentNewbieModularFTUEData && state != State::NONE) currentModularFTUEState = state;
    CallModularFTUEAction(Event_::None, "");
}
void NewbieModularFTUEController::MoveToNextTutorialStep() { SetCurrentFTUEStep(currentNewbieModularFTUEStep + 1, State::ENTRY); }

void NewbieModularFTUEController::Populate(bool)
{
    if (IsModularFTUECompleted()) return;
    GoTo(*this, LoadProgress());
    SpindleStartUpScene::Instance()->ActiveScene(/*waitForConnectToBattle=*/currentNewbieModularFTUEStep == 0);
    if (currentNewbieModularFTUEStep == 0 && currentNewbieModularFTUEData)
        CallModularFTUEAction(currentNewbieModularFTUEData->EntryCondition, currentNewbieModularFTUEData->EntryParam);
}

static bool Matches(Event_ awaited, const std::string& awaitedParameter, Event_ happened, const std::string& parameter)
{
    return awaited == Event_::skip || (happened != Event_::None && awaited == happened && awaitedParameter == parameter);
}

// A match may end before all of its steps have had their turn. The screen that comes then belongs to a later one.
static void SkipWhatIsOver(NewbieModularFTUEController& guide, const std::string& screen)
{
    const auto& steps = NewbieModularFTUEDataManager::Instance().GetDatabase();
    const Event_ awaited = guide.currentNewbieModularFTUEData->EntryCondition;
    if (awaited == Event_::skip || awaited == Event_::onScreenLoad) return;
    for (int next = guide.currentNewbieModularFTUEStep; next < steps.Count(); ++next) {
        const NewbieModularFTUEData& step = *steps[size_t(next)];
        if (step.EntryCondition != Event_::onScreenLoad || step.EntryParam != screen) continue;
        guide.currentNewbieModularFTUEStep = next;
        guide.currentNewbieModularFTUEData = steps[size_t(next)];
        return;
    }
}

static void GoHome() { SceneFlowManager::LoadFrontEndScene(); }

static Routine AwaitTarget(Ref<NewbieModularFTUEController> guide, std::string name); // and lets the player press nothing else

static void EnterStep(NewbieModularFTUEController& guide)
{
    const Ptr<NewbieModularFTUEData> step = guide.currentNewbieModularFTUEData;
    guide.currentModularFTUEState = State::EXIT;
    if (step->EntryParam == kHome) guide.SaveProgress();
    Screen(guide).ShowDialog(*step);
    guide.canCallExitAction = true;
    if (step->ExitCondition == Event_::onButtonTap) guide.StartRoutine(AwaitTarget(&guide, step->ExitParam));
    else InputLock::StopButtonLock();
    for (const std::string& action : step->Actions) guide.Do(action);
}

static void LeaveStep(NewbieModularFTUEController& guide)
{
    const Ptr<NewbieModularFTUEData> step = guide.currentNewbieModularFTUEData;
    guide.canCallExitAction = false;
    guide.HideUI();
    for (const std::string& action : step->ExitActions) guide.Do(action);
    if (step == guide.currentNewbieModularFTUEData) guide.MoveToNextTutorialStep();
}

void NewbieModularFTUEController::CallModularFTUEAction(ModularFTUEAction happened, const std::string& parameter)
{
    if (IsModularFTUECompleted()) return;
    if (happened == Event_::onButtonTap && parameter == "BTN_VICTORY_CONTINUE") {
        SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
        start.AssetBundleDoneCallback += &GoHome;
        start.SetAsyncStateForFTUE();
    }
    if (currentModularFTUEState == State::ENTRY && happened == Event_::onScreenLoad) SkipWhatIsOver(*this, parameter);
    const Ptr<NewbieModularFTUEData> step = currentNewbieModularFTUEData; // it may change meanwhile
    if (currentModularFTUEState == State::ENTRY && Matches(step->EntryCondition, step->EntryParam, happened, parameter)) {
        EnterStep(*this);
        if (step->ExitCondition == Event_::skip && step == currentNewbieModularFTUEData) LeaveStep(*this);
    } else if (currentModularFTUEState == State::EXIT && Matches(step->ExitCondition, step->ExitParam, happened, parameter)) {
        LeaveStep(*this);
    }
}

void NewbieModularFTUEController::OnTap()
{
    if (canCallExitAction) CallModularFTUEAction(Event_::onTap, "");
}

// ---- What is to be pressed

namespace {
class GuidedButton : public Component, public PointerClickHandler {
    COMPONENT(GuidedButton, Component)
public:
    void OnPointerClick(PointerEvent&) override
    {
        const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance();
        const std::string pressed = name;
        DestroySoon(this);
        if (guide) guide->CallModularFTUEAction(Event_::onButtonTap, pressed);
    }
    std::string name;
};
DESCRIBE(GuidedButton) {}
}

static Routine AwaitTarget(Ref<NewbieModularFTUEController> guide, std::string name)
{
    const Ptr<NewbieModularFTUEData> step = guide->currentNewbieModularFTUEData;
    const auto isOver = [&] { return step != guide->currentNewbieModularFTUEData; };
    InputLock::LockButtonInput({});
    co_await Until([&] { return isOver() || (FindGuidedTarget(name) && !InputLock::IsLocked()); });
    if (isOver()) co_return;
    const Ref<SceneObject> target = FindGuidedTarget(name);
    if (std::ranges::find(kReportedElsewhere, name) == std::end(kReportedElsewhere)) target->AddComponent<GuidedButton>().name = name;
    InputLock::LockButtonInput({target});
    co_await RealSeconds(0.3); // more buttons may have come meanwhile
    if (!isOver() && target) InputLock::LockButtonInput({target});
}

// ---- What the steps of the table do

using Guide = NewbieModularFTUEController;
using Arguments = const List<std::string>&;
static int NumberAt(Arguments texts, int place) { return std::atoi(texts[size_t(place)].c_str()); }

static constexpr struct {
    std::string_view name;
    int arguments;
    void (*run)(Guide& guide, Arguments texts);
} kActions[] = {
    {"PrepareBattle", 1, [](Guide&, Arguments) {}}, // the server has set it up
    {"SaveProgress", 0, [](Guide& guide, Arguments) { guide.SaveProgress(); }},
    {"ShowHand", 2, [](Guide& guide, Arguments texts) { Screen(guide).ShowHand(texts[0]); }},
    {"HideHand", 0, [](Guide& guide, Arguments) { Screen(guide).HideHand(); }},
    {"ShowNameInputPopup", 0, [](Guide&, Arguments) { TutorialController::Instance()->ShowNameEntry(); }},
    {"ShowGachaRewards", 1, [](Guide& guide, Arguments texts) { guide.gachaRewards = Split(texts[0], ':'); }},
    {"SetPVETutorialBookID", 1, [](Guide& guide, Arguments texts) { guide.pveTutorialBookId = texts[0]; }},
    {"GemSwapAnim", 1,
        [](Guide& guide, Arguments texts) {
            const List<std::string> cells = Split(texts[0], ':');
            const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
            if (cells.size() != 4 || !board) return;
            const auto forced =
                board->NewbieModularForcePlayMove(NumberAt(cells, 1), NumberAt(cells, 0), NumberAt(cells, 3), NumberAt(cells, 2), false);
            if (forced.size() != 2) return;
            Screen(guide).ShowSwipe(&forced[0]->GetObject(), &forced[1]->GetObject());
            guide.isShowingHandAnim = true;
        }},
    {"FinishGemSwapAnim", 0,
        [](Guide& guide, Arguments) {
            guide.isShowingHandAnim = false;
            if (const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance()) board->NewbieModularCancelForcedMove();
        }},
    {"ResetUserFromModularTutorial", 1,
        [](Guide& guide, Arguments texts) {
            const Ptr<TFServerOp> request =
                Multiplayer::ResetUserFromModularTutorial(texts[0], Bind(&guide, [](Guide& self, bool isDone, const Value&) {
                    if (isDone) self.CompleteFTUE();
                }));
            Multiplayer::ExecuteWithBlocking(request);
        }},
};

void NewbieModularFTUEController::Do(const std::string& action)
{
    List<std::string> texts = SplitAndTrim(action, ',');
    const std::string name = texts[0];
    texts.RemoveAt(0);
    for (const auto& known : kActions)
        if (known.name == name && known.arguments == texts.Count()) return known.run(*this, texts);
    LogWarning("The guided way knows no action '" + action + "'");
}

void NewbieModularFTUEController::HideUI()
{
    Screen(*this).HideDialog();
    Screen(*this).HideHand();
    InputLock::StopButtonLock();
}

void NewbieModularFTUEController::CompleteFTUE()
{
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = true;
    currentNewbieModularFTUEData = nullptr;
    currentModularFTUEState = State::NONE;
    HideUI();
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::NotSet);
    SceneFlowManager::LoadFrontEndScene();
}

bool NewbieModularFTUEController::ShouldNextBattleStep() { return true; }
bool NewbieModularFTUEController::ShouldSavePVERewards(const std::string&) const { return false; }
void NewbieModularFTUEController::SavePVERewards(const std::string&, const std::string&, int) {}
void NewbieModularFTUEController::SetWrestlerLevelUpdatedStatus() {}
