// What the rows of the table of lessons do. Actions of a feature stand with that feature.
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/IgnoreButtonInput.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "gacha/opening/GachaSequenceController.h"
#include "items/EquipmentRequests.h"
#include "items/flags/FlagMainController.h"
#include "items/flags/FlagSlotMainController.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/steps/FirstStepsProgress.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/popups/Tell.h"
#include "ui/tweens/UITweenController.h"

using Lessons = TutorialController;
using Text_ = const std::string&;

static std::string At(const List<std::string>& parts, size_t place) { return place < parts.size() ? parts[place] : ""; }
static float NumberAt(const List<std::string>& parts, size_t place)
{
    float number = 0;
    TryParseNumber(At(parts, place), number);
    return number;
}

// ---- From step to step

static const LessonActions s_steps{
    {"PassCurrentState", [](Lessons& lessons, Text_) { lessons.PassCurrentState(); }},
    {"PassIfOnState", [](Lessons& lessons, Text_ state) { lessons.PassIfOnState(state); }},
    {"AdvanceIfOnState", [](Lessons& lessons, Text_ state) { lessons.AdvanceIfOnState(state); }},
    {"BackUpIfOnState", [](Lessons& lessons, Text_ state) { lessons.BackUpIfOnState(state); }},
    {"AdvanceIfNextStateIs", [](Lessons& lessons, Text_ state) { lessons.AdvanceIfNextStateIs(state); }},
    {"AdvanceToState", [](Lessons& lessons, Text_ state) { lessons.AdvanceToState(state); }},
    {"CompleteActiveBlock", [](Lessons& lessons, Text_) { lessons.CompleteActiveBlock(); }},
    {"CompleteBlock", [](Lessons& lessons, Text_ block) { lessons.CompleteBlock(block); }},
    {"CompleteTutorial", [](Lessons& lessons, Text_ state) { lessons.CompleteTutorial(state); }},
    {"CompletePrevTutorialsInBlock", [](Lessons& lessons, Text_ state) { lessons.CompletePrevTutorialsInBlock(state); }},
    {"StopTutorial", [](Lessons& lessons, Text_) { lessons.StopTutorial(); }},
    {"ReleaseCurrentTutorial", [](Lessons& lessons, Text_) { lessons.ReleaseCurrentTutorial(); }},
    {"LoadInitialTutorialQuest", [](Lessons& lessons, Text_) { lessons.LoadInitialTutorialQuest(); }},
    {"OnTutorialCompleted", [](Lessons& lessons, Text_) { lessons.onProcessTutorialCompleted(""); }},
    {"SaveDateTimeUserCompletedFTUE", [](Lessons&, Text_) { FirstStepsProgress::NoteEnd(); }},
    {"CheckCurrentWrestlerLevel", [](Lessons&, Text_) {}},
};

// ---- Locks and time

static const LessonActions s_locks{
    {"LockInput", [](Lessons&, Text_) { InputLock::Lock(); }},
    {"UnlockInput", [](Lessons&, Text_) { InputLock::Unlock(); }},
    {"ForceUnlock", [](Lessons&, Text_) { InputLock::Unlock(); }},
    {"LockButtonInput", [](Lessons& lessons, Text_) { InputLock::LockButtonInput(lessons.course->step.allowed); }},
    {"LockAllButtonWhenInTransitionState", [](Lessons&, Text_) { InputLock::LockButtonInput(); }},
    {"UnlockButtonInput", [](Lessons&, Text_) { InputLock::StopButtonLock(); }},
    {"PauseTime", [](Lessons&, Text_) { Clock::SetScale(0); }},
    {"UnpauseTime", [](Lessons&, Text_) { Clock::SetScale(1); }},
    {"PauseBattle", [](Lessons&, Text_) { Lessons::PauseBattle(); }},
    {"UnpauseBattle", [](Lessons&, Text_) { Lessons::UnpauseBattle(); }},
};

// ---- What is to be pressed

static void CloseSuperstarInfo()
{
    if (BattleHudControllerUI_R50::HasInstance()) BattleHudControllerUI_R50::Instance()->CloseAllSSInfoPopup();
}

GuideScreen::HandFrom HandFromText(const std::string& text);

// "target, hand, where the hand points". The step is shown once it is there.
static void ForceTap(Lessons& lessons, Text_ text)
{
    const List<std::string> parts = SplitAndTrim(text, ',');
    LessonStep& step = lessons.course->step;
    CloseSuperstarInfo();
    step.isForced = true;
    step.forced = At(parts, 0);
    step.hand = HandFromText(At(parts, 1));
    if (!At(parts, 2).empty()) step.handTarget = At(parts, 2);
}

// "target, hand, -, -, button": pressing it does what that button does.
static void ForceTapLater(Lessons& lessons, Text_ text)
{
    const List<std::string> parts = SplitAndTrim(text, ',');
    ForceTap(lessons, At(parts, 0) + "," + At(parts, 1));
    lessons.course->step.pressedInstead = At(parts, 4);
}

static void PointAt(Lessons& lessons, Text_ text)
{
    const List<std::string> parts = SplitAndTrim(text, ',');
    lessons.course->step.handTarget = At(parts, 0);
    lessons.course->step.hand = HandFromText(At(parts, 1));
}

static Ref<UITweenController> TappingOf(Lessons& lessons)
{
    return ScreenOf(lessons).hand->GetComponentBelow<UITweenController>(Inactive::Include);
}

static const LessonActions s_pointing{
    {"ForceTapButton", ForceTap},
    {"ForceTapButtonWithSpawnWait", ForceTapLater},
    {"AttachHandToObject", PointAt},
    {"ShowHandPointerWithSpawnWait", ForceTap},
    {"SetTapObjectOffset",
        [](Lessons& lessons, Text_ text) {
            const List<std::string> parts = SplitAndTrim(text, ',');
            lessons.course->step.handOffset = {NumberAt(parts, 0), NumberAt(parts, 1), NumberAt(parts, 2)};
            ScreenOf(lessons).pointerOffset = lessons.course->step.handOffset;
        }},
    {"SetFingerPointerToInitialPosition",
        [](Lessons& lessons, Text_) {
            if (const Ref<UITweenController> tapping = TappingOf(lessons)) tapping->ResetToBeginning();
        }},
    {"PlayFingerPointerTween",
        [](Lessons& lessons, Text_) {
            if (const Ref<UITweenController> tapping = TappingOf(lessons); tapping && !tapping->AnyTweenPlaying()) tapping->Play();
        }},
};

// ---- Arrows and shade

// "target, angle, x, y, z". The arrow comes as soon as its target is there.
static void ShowArrowLater(Lessons& lessons, Text_ text)
{
    const List<std::string> parts = SplitAndTrim(text, ',');
    if (!parts.empty())
        ScreenOf(lessons).ShowArrow(parts[0], NumberAt(parts, 1), {NumberAt(parts, 2), NumberAt(parts, 3), NumberAt(parts, 4)});
}
static void ShowArrow(Lessons& lessons, Text_ text)
{
    if (FindGuidedTarget(At(SplitAndTrim(text, ','), 0))) ShowArrowLater(lessons, text);
}

static Routine ShowArrowsOnBuffs(Ref<Lessons> lessons, std::string text)
{
    const Ptr<TutorialState> state = Lessons::GetActiveState();
    List<Ref<SceneObject>> buffed;
    while (buffed.empty()) {
        co_await RealSeconds(0.05);
        if (Lessons::GetActiveState() != state) co_return;
        const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
        const Ref<RosterSuperstarTrainersController> trainers = hub ? hub->GetComponentBelow<RosterSuperstarTrainersController>() : nullptr;
        if (trainers) buffed = trainers->GetBuffedObject();
    }
    const List<std::string> parts = SplitAndTrim(text, ',');
    for (const Ref<SceneObject>& object : buffed)
        ScreenOf(*lessons).ShowArrow(object, NumberAt(parts, 0), {NumberAt(parts, 1), NumberAt(parts, 2), NumberAt(parts, 3)});
}

// ---- Shade. The rows name what stays bright, or places: "x, y, width, height" on the canvas.

static std::optional<LessonScreen::Area> AreaIn(Text_ text)
{
    const List<std::string> parts = SplitAndTrim(text, ',');
    float numbers[4];
    for (size_t i = 0; i < 4; ++i)
        if (!TryParseNumber(At(parts, i), numbers[i])) return std::nullopt;
    return LessonScreen::Area{{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
}

static void ShowShade(Lessons& lessons, Text_ text)
{
    if (const auto area = AreaIn(text)) ScreenOf(lessons).ShowShade(*area);
    else ScreenOf(lessons).SpeakOf(text);
}

// Nothing below it can be pressed.
static void CoverPlace(Lessons& lessons, Text_ text)
{
    if (const auto area = AreaIn(text)) ScreenOf(lessons).Cover(0, *area, /*catchesTouches=*/true);
    else ScreenOf(lessons).SpeakOf(text);
}

// Whoever knows leagues may press what is below.
static void CoverAnotherPlace(Lessons& lessons, Text_ text)
{
    if (const auto area = AreaIn(text))
        ScreenOf(lessons).CoverLater(*area, /*catchesTouches=*/!lessons.IsBlockComplete("NewPlayerLeagueR42"));
}

static const LessonActions s_looks{
    {"SetActiveCharacters", [](Lessons& lessons, Text_ text) { ScreenOf(lessons).ShowFigures(ToLower(text) == "true"); }},
    {"ShowArrow", ShowArrow},
    {"ShowArrowWithSpawnWait", ShowArrowLater},
    {"ShowArrowOnBuff", [](Lessons& lessons, Text_ text) { lessons.StartRoutine(ShowArrowsOnBuffs(&lessons, text)); }},
    {"HideArrows", [](Lessons& lessons, Text_) { ScreenOf(lessons).HideArrows(); }},
    {"ShowShade", ShowShade},
    {"ShowShadeHD", CoverPlace},
    {"ShowShadeDisableRaycast", CoverPlace},
    {"ShowShadeDisableRaycast2", CoverAnotherPlace},
    {"HideShade", [](Lessons& lessons, Text_) { ScreenOf(lessons).HideShade(); }},
    {"SetCenterHighlightTextForDefaultLog", [](Lessons& lessons, Text_) { ScreenOf(lessons).CenterSpeech(true); }},
    {"UnsetCenterHighlightTextForDefaultLog", [](Lessons& lessons, Text_) { ScreenOf(lessons).CenterSpeech(false); }},
};

// ---- The board

static const Ref<PZGameBoardUI_R50>& Board() { return PZGameBoardUI_R50::Instance(); }

// "column, row, column, row": these shine, all others fade.
static void HighlightCells(Text_ text)
{
    if (!Board()) return;
    const List<std::string> parts = SplitAndTrim(text, ',');
    List<Ref<PZGameGridCellUI_R50>> cells;
    for (size_t i = 0; i + 1 < parts.size(); i += 2)
        if (const auto cell = Board()->GetGridCell(int(NumberAt(parts, i)), int(NumberAt(parts, i + 1)))) cells.Add(cell);
    Board()->HighlightTutorialGridCells(true, cells);
}

static const LessonActions s_board{
    {"HighlightGridCells", [](Lessons&, Text_ text) { HighlightCells(text); }},
    {"UnhighlightGridCells",
        [](Lessons&, Text_) {
            if (Board()) Board()->HighlightTutorialGridCells(false, {});
        }},
    {"ForcePlayMove",
        [](Lessons&, Text_ text) {
            const List<std::string> parts = SplitAndTrim(text, ',');
            const auto number = [&](size_t place) { return int(NumberAt(parts, place)); };
            if (Board() && parts.size() >= 4)
                Board()->ForcePlayMove(number(0), number(1), number(2), number(3), ToLower(At(parts, 4)) == "true");
        }},
};

// ---- Moves

static void LockMoves(bool locks)
{
    AbilityTrayScript::abilityPopupDisabled = locks;
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance())
        for (const Ref<AbilityTrayScript>& tray : hud->AbilityTrays) {
            if (!tray) continue;
            if (locks) tray->GetObject().GetOrAddComponent<IgnoreButtonInput>().Lock = true;
            else if (const Ref<IgnoreButtonInput> lock = tray->GetComponent<IgnoreButtonInput>()) DestroySoon(lock);
        }
    if (const Ref<LKGame_R50> battle = LKGame_R50::Instance()) battle->disableUserInput = locks;
}

static Routine UnlockMovesLater()
{
    co_await NextFrame();
    co_await NextFrame();
    LockMoves(false);
}

static void ClosePopupOfMoves()
{
    if (const Ref<AbilityPopupController> popup = FindOnStack<AbilityPopupController>()) popup->CloseScreen();
}

// The player is led to one move, from a board on which nothing else can be done.
static Routine UseMove(Ref<Lessons> lessons, std::string text)
{
    const Ptr<TutorialState> state = Lessons::GetActiveState();
    {
        const InputLock::Hold lock;
        LockMoves(true);
        co_await NextFrame();
        co_await NextFrame();
        ClosePopupOfMoves();
        co_await NextFrame();
    }
    lessons->StartRoutine(UnlockMovesLater());
    if (Lessons::GetActiveState() != state) co_return;
    HighlightCells("");
    ForceTap(*lessons, text);
}

static const LessonActions s_moves{
    {"EnableAbilityPopup",
        [](Lessons& lessons, Text_ text) {
            if (ToLower(text) == "false") LockMoves(true);
            else if (AbilityTrayScript::abilityPopupDisabled) lessons.StartRoutine(UnlockMovesLater());
        }},
    {"HideAbilityPopup", [](Lessons&, Text_) { ClosePopupOfMoves(); }},
    {"UseAbility", [](Lessons& lessons, Text_ text) { lessons.StartRoutine(UseMove(&lessons, text)); }},
};

// ---- Screens

static void FinishFlagTutorial()
{
    if (const Ref<FlagMainController> flags = FindOnStack<FlagMainController>()) flags->ResumeScroll();
    if (const Ref<FlagSlotMainController> slots = FindOnStack<FlagSlotMainController>()) slots->ResumeScroll();
    Multiplayer::ExecuteWithBlocking(ICMPMessageType::FINISH_FLAG_TUTORIAL, Multiplayer::FinishFlagTutorial());
}

static void ShowBackStage(bool shows)
{
    UIManager::Instance()->DisplayCurrentScreen(!shows);
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance())
        shows ? room->OpenBackstage() : room->CloseBackstage();
}

static const LessonActions s_screens{
    {"SetBottomMenu",
        [](Lessons&, Text_ text) {
            const Ref<BottomMenuController> menu = BottomMenuController::Instance();
            const std::string wanted = At(SplitAndTrim(text, ','), 0);
            if (!menu || (wanted != "Show" && wanted != "Hide")) return;
            const BottomMenuStatus status = wanted == "Show" ? BottomMenuStatus::Show : BottomMenuStatus::Hide;
            if (menu->mStatus != status) menu->SetMenuStatus(status, nullptr, /*playSound=*/true);
        }},
    {"ShowFrontEndMenu", [](Lessons&, Text_ screen) { UIManager::Instance()->QueuePush(screen, New<ScreenInfo>()); }},
    {"CloseFrontEndTopMenu",
        [](Lessons&, Text_) {
            if (const Ref<UIScreen> top = UIManager::Instance()->TopScreen()) top->CloseScreen();
        }},
    {"ShowMessageRoutine", // "title, text"
        [](Lessons&, Text_ text) {
            const size_t comma = std::min(text.find(','), text.size());
            const std::string title(Trim(text.substr(0, comma))), body(Trim(text.substr(std::min(comma + 1, text.size()))));
            Tell(title, body);
        }},
    {"ShowBackStage", [](Lessons&, Text_) { ShowBackStage(true); }},
    {"HideBackStage", [](Lessons&, Text_) { ShowBackStage(false); }},
    {"OnFinishFlagTutorial", [](Lessons&, Text_) { FinishFlagTutorial(); }},
};
