#include "tutorial/NewbieModularFTUEController.h"

#include "analytics/TrackUIData_R49.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/InputLock.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Instantiate.h"
#include "tutorial/guide/GuideLocks.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "tutorial/NewbieModularTutorialUI_r33.h"
#include "tutorial/steps/FirstStepsProgress.h"
#include "tutorial/steps/GuidedBattle.h"
#include "tutorial/TutorialReports.h"
#include "ui/KeyFocus.h"
#include "ui/ScreenReports.h"

#include <algorithm>

using Guide = NewbieModularFTUEController;
using Event_ = ModularFTUEAction;
using State = NewbieModularFTUEController::ModularFTUEState;

static constexpr const char *kHome = "frontEnd_main_menu_root", *kVictory = "BTN_VICTORY_CONTINUE";

DESCRIBE(NewbieModularFTUEController) { TEMPLATE("Prefabs/NewbieModularFTUEController"); }
DESCRIBE(NewbieModularFTUEControllerLoader) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

Ref<Guide> Guide::Instance() { return NewbieModularFTUEControllerLoader::Find(); }

bool Guide::IsModularFTUECompleted() { return PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial; }

static NewbieModularTutorialUI_r33& Screen(const Guide& guide) { return *guide.GetComponent<NewbieModularTutorialUI_r33>(); }

// ---- What is kept

int Guide::LoadProgress() { return FirstStepsProgress::Step(); }
void Guide::SaveProgress()
{
    if (!IsModularFTUECompleted() && currentNewbieModularFTUEStep != 0) FirstStepsProgress::SaveStep(currentNewbieModularFTUEStep);
}
bool Guide::ShouldSavePVERewards(const std::string& questId) const { return !FirstStepsProgress::HasPaid(questId); }
void Guide::SavePVERewards(const std::string& questId, const std::string& itemId, int amount)
{
    FirstStepsProgress::NotePrize(questId, itemId, amount);
}
void Guide::SetWrestlerLevelUpdatedStatus() { FirstStepsProgress::NoteLevelUp(); }

// ---- From step to step

static void GoTo(Guide& guide, int step)
{
    guide.currentNewbieModularFTUEStep = step;
    guide.currentNewbieModularFTUEData = NewbieModularFTUEDataManager::Instance().GetData(std::to_string(step));
    guide.currentModularFTUEState = guide.currentNewbieModularFTUEData ? State::ENTRY : State::NONE;
}

void Guide::SetCurrentFTUEStep(int step, ModularFTUEState state)
{
    GoTo(*this, step);
    if (currentNewbieModularFTUEData && state != State::NONE) currentModularFTUEState = state;
    CallModularFTUEAction(Event_::None, "");
}

void Guide::MoveToNextTutorialStep() { SetCurrentFTUEStep(currentNewbieModularFTUEStep + 1, State::ENTRY); }

static Routine GoOnAtHome(Ref<Guide> guide)
{
    co_await Until([] { return UIManager::HasInstance() && UIManager::Instance()->TopScreen() && TopScreenName() == kHome; });
    FirstStepsProgress::GiveAgain();
    if (const Ref<R34TopMenuManager>& bar = R34TopMenuManager::Instance()) bar->PopulateAllData(PlayerInfoScript::Instance()->SaveData);
    if (const Ptr<NewbieModularFTUEData> step = guide->currentNewbieModularFTUEData)
        guide->CallModularFTUEAction(step->EntryCondition, step->EntryParam);
}

void Guide::Populate(bool trackUI)
{
    currentModularFTUEState = State::NONE;
    if (IsModularFTUECompleted()) return;
    if (trackUI)
        LKAnalyticsManager::TrackUI({.screenId = "Scr_Battle",
                                        .screenName = "BattleScreen",
                                        .screenType = "screen",
                                        .category = "ftue",
                                        .interactionType = "load",
                                        .flowName = "account_recovery"},
            /*countsStep=*/true);
    GoTo(*this, LoadProgress());
    SpindleStartUpScene::Instance()->ActiveScene(/*waitForConnectToBattle=*/currentNewbieModularFTUEStep == 0);
    if (!currentNewbieModularFTUEData) return; // the game goes on without a guide
    if (currentNewbieModularFTUEStep > 0) {
        StartRoutine(GoOnAtHome(this));
        return;
    }
    FirstStepsProgress::GiveAgain();
    CallModularFTUEAction(currentNewbieModularFTUEData->EntryCondition, currentNewbieModularFTUEData->EntryParam);
}

static bool Matches(Event_ awaited, const std::string& awaitedParameter, Event_ happened, const std::string& parameter)
{
    return awaited == Event_::skip || (happened != Event_::None && awaited == happened && awaitedParameter == parameter);
}

static void EnterStep(Guide& guide);
static void LeaveStep(Guide& guide);

// A match may end, or the player may find another way, before all steps have had their turn. The screen that comes then belongs to
// a later one. No step is left out that waits for a screen itself.
static void SkipWhatIsOver(Guide& guide, const std::string& screen)
{
    const Ptr<NewbieModularFTUEData> step = guide.currentNewbieModularFTUEData;
    const bool waitsToEnter = guide.currentModularFTUEState == State::ENTRY;
    const Event_ awaited = waitsToEnter ? step->EntryCondition : step->ExitCondition;
    if (awaited == Event_::skip || awaited == Event_::onScreenLoad) return;
    const auto& steps = NewbieModularFTUEDataManager::Instance().GetDatabase();
    int next = guide.currentNewbieModularFTUEStep + 1;
    while (next < steps.Count() && steps[size_t(next)]->EntryCondition != Event_::onScreenLoad) ++next;
    if (next >= steps.Count() || steps[size_t(next)]->EntryParam != screen) return;
    if (!waitsToEnter) {
        guide.HideUI();
        for (const std::string& action : step->ExitActions) guide.Do(action);
    }
    GoTo(guide, next);
}

// What the home needs is still to come: a new player fights first.
static void GoHome()
{
    SpindleStartUpScene::Instance()->AssetBundleDoneCallback -= &GoHome;
    SceneFlowManager::LoadFrontEndScene();
}
static void GoHomeAfterDownload()
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    start.assetBundleDownloader->isDownloadBackground = false; // the player waits now, and sees how far it is
    start.AssetBundleDoneCallback -= &GoHome;
    start.AssetBundleDoneCallback += &GoHome;
    start.SetAsyncStateForFTUE();
}

void Guide::CallModularFTUEAction(ModularFTUEAction happened, const std::string& parameter)
{
    if (IsModularFTUECompleted() || !currentNewbieModularFTUEData || currentModularFTUEState == State::NONE) return;
    curModularFTUECondition = happened;
    if (happened == Event_::onButtonTap && parameter == kVictory) GoHomeAfterDownload();
    if (happened == Event_::onScreenLoad) SkipWhatIsOver(*this, parameter);
    const Ptr<NewbieModularFTUEData> step = currentNewbieModularFTUEData; // it may change meanwhile
    if (currentModularFTUEState == State::ENTRY && Matches(step->EntryCondition, step->EntryParam, happened, parameter)) {
        EnterStep(*this);
        if (step->ExitCondition == Event_::skip && step == currentNewbieModularFTUEData) LeaveStep(*this);
    } else if (currentModularFTUEState == State::EXIT && Matches(step->ExitCondition, step->ExitParam, happened, parameter)) {
        LeaveStep(*this);
    }
}

static void AwaitButton(Guide& guide, const std::string& name);

static void EnterStep(Guide& guide)
{
    const Ptr<NewbieModularFTUEData> step = guide.currentNewbieModularFTUEData;
    guide.currentModularFTUEState = State::EXIT;
    if (step->EntryParam == kHome) guide.SaveProgress();
    // The match is won, and need not be fought again by who leaves in front of its results.
    if (step->ExitParam == kVictory) FirstStepsProgress::SaveStep(guide.currentNewbieModularFTUEStep + 1);
    if (BattleHudControllerUI_R50::HasInstance()) BattleHudControllerUI_R50::Instance()->CloseAllSSInfoPopup();

    NewbieModularTutorialUI_r33& screen = Screen(guide);
    screen.HideArrows();
    guide.canCallExitAction = false;
    screen.ShowDialog(*step, Bind(&guide, [](Guide& self) { self.canCallExitAction = true; }));
    const bool waitsForTap = step->ExitCondition == Event_::onTap;
    screen.onTap = Bind(&guide, &Guide::OnTap);
    screen.TakeEveryTap(waitsForTap);
    screen.DarkenAll(waitsForTap);
    // The battle that pauses for this step may still be showing a blow, and has locked the input until its end.
    if (waitsForTap && BattleConnectionManager_R50::HasInstance()) BattleConnectionManager_R50::Instance()->UnlockInput(true);
    if (waitsForTap) InputLock::LockButtonInput({screen.tapAnywhere});
    else if (step->ExitCondition == Event_::onButtonTap) AwaitButton(guide, step->ExitParam);
    else InputLock::StopButtonLock();
    for (const std::string& action : step->Actions) guide.Do(action);
}

static void LeaveStep(Guide& guide)
{
    const Ptr<NewbieModularFTUEData> step = guide.currentNewbieModularFTUEData;
    guide.HideUI();
    for (const std::string& action : step->ExitActions) guide.Do(action);
    const bool isLast = guide.currentNewbieModularFTUEStep >= NewbieModularFTUEDataManager::Instance().GetDataCount() - 1;
    LKAnalyticsManager::TrackFteFlowData(std::atoi(step->ID.c_str()), step->StepName, isLast, "Initial Tutorial", isLast);
    if (step == guide.currentNewbieModularFTUEData) guide.MoveToNextTutorialStep();
}

void Guide::OnTap()
{
    if (canCallExitAction) CallModularFTUEAction(Event_::onTap, "");
}

// ---- What is to be pressed

namespace {
// Hears the press together with the button, and tells the guide. However quick the player is: nothing else would lead on.
class NewbieModularFTUEObject_r33 : public DefaultButton, public PointerClickHandler, public SubmitHandler {
    COMPONENT(NewbieModularFTUEObject_r33, DefaultButton)
public:
    void OnPointerClick(PointerEvent&) override { OnPress(); }
    void OnSubmit(InputEvent&) override { OnPress(); }
    std::string name;

private:
    void OnPress()
    {
        const Ref<Guide> guide = Guide::Instance();
        const std::string pressed = name;
        DestroySoon(this);
        if (guide) guide->CallModularFTUEAction(Event_::onButtonTap, pressed);
    }
};
DESCRIBE(NewbieModularFTUEObject_r33) {}
} // namespace

static void AwaitButton(Guide& guide, const std::string& name)
{
    static constexpr std::string_view kReportedElsewhere[] = {"BTN_NAMEINPUT_OKAY", "BTN_VICTORY_CONTINUE", "BTN_HOME_CAREER"};
    const bool isReported = std::ranges::find(kReportedElsewhere, name) != std::end(kReportedElsewhere);
    const auto isOver = [step = guide.currentNewbieModularFTUEData] {
        const Ref<Guide> now = Guide::Instance();
        return !now || now->currentNewbieModularFTUEData != step;
    };
    guide.StartRoutine(LeadTo(name, isOver, [name, isReported](SceneObject& target) {
        if (!isReported) target.GetOrAddComponent<NewbieModularFTUEObject_r33>().name = name;
    }));
}

// ---- The end

void Guide::HideUI()
{
    canCallExitAction = false;
    Screen(*this).HideAll();
    GetComponent<GuidedBattle>()->FinishSwap();
    InputLock::StopButtonLock();
}

void Guide::CompleteFTUE()
{
    StopRoutines();
    currentNewbieModularFTUEData = nullptr;
    currentModularFTUEState = State::NONE;
    HideUI();
    GetComponent<GuidedBattle>()->Pause(false);
}

bool Guide::ShouldNextBattleStep() { return IsModularFTUECompleted() || GetComponent<GuidedBattle>()->MayTurnChange(); }
