#include "core/InputLock.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "campaign/MapCylinderController.h"
#include "core/IgnoreButtonInput.h"
#include "engine/core/Reset.h"
#include "engine/physics/Collider.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "tutorial/TutorialController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/Touchable.h"

#include <unordered_set>

DESCRIBE(InputLock) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static const OnReload s_reset([] { InputLock::ForgetHardLock(); });

bool InputLock::Counts(bool force)
{
    if (force || !isProcessingBattleActionData) return true;
    const bool isPastFirstSteps = TutorialController::HasInstance() && TutorialController::IsFTUEComplete();
    return !(SceneFlowManager::InBattleScene() && isPastFirstSteps);
}

void InputLock::Lock(bool force)
{
    if (Counts(force)) ++mLockInputCount;
}

void InputLock::Unlock(bool force)
{
    if (!Counts(force) || (isHardLock && mLockInputCount == 1)) return;
    mLockInputCount = std::max(mLockInputCount - 1, 0);
}

int InputLock::ForceUnlock() { return std::exchange(mLockInputCount, 0); }

void InputLock::R26SetHardLock(bool hard)
{
    isHardLock = hard;
    mLockInputCount += hard ? 1 : -1;
}

void InputLock::LockObject(SceneObject& object, bool locked)
{
    IgnoreButtonInput& lock = object.GetOrAddComponent<IgnoreButtonInput>();
    lock.Lock = locked;
    ignoreScriptsAll.Add(&lock);
}

// During the first steps of a new player the whole campaign map stays open.
static List<Ref<Collider>> OpenMapNodes()
{
    if (!TutorialController::IsInFirstSteps() || !MapCylinderController::HasInstance()) return {};
    const auto& map = MapCylinderController::Instance()->CylinderRootNode;
    return map ? map->GetComponentsBelow<Collider>(Inactive::Include) : List<Ref<Collider>>();
}

static List<Ref<PZGameGridCellUI_R50>> BoardCells()
{
    const bool hasBoard = SceneFlowManager::InBattleScene() && PZGameBoardUI_R50::Instance();
    return hasBoard ? PZGameBoardUI_R50::Instance()->gridCells : FindEvery<PZGameGridCellUI_R50>();
}

void InputLock::LockButtonInput(const List<Ref<SceneObject>>& buttonObjsToExclude)
{
    StopButtonLockInList();
    std::unordered_set<const SceneObject*> excluded;
    const auto leaveOpen = [&](const SceneObject& object) {
        excluded.insert(&object);
        for (const Ref<Touchable>& reach : object.GetComponentsBelow<Touchable>()) excluded.insert(&reach->GetObject()); // for a finger
    };
    for (const Ref<SceneObject>& object : buttonObjsToExclude)
        if (object) leaveOpen(*object);
    for (Ref<SceneObject> object : buttonObjsToExclude) // a lock on what holds it would keep pointers from it, too
        for (; object; object = object->GetParent()) excluded.insert(object.get());
    auto lockAll = [&](const auto& touchables) {
        for (const auto& touchable : touchables)
            if (touchable) LockObject(touchable->GetObject(), !excluded.contains(&touchable->GetObject()));
    };

    const List<Ref<Button>> buttons = FindEvery<Button>();
    for (const Ref<Button>& button : buttons)
        if (button->GetObject().GetTag() == "PreventLock") leaveOpen(button->GetObject());
    lockAll(buttons);
    lockAll(FindEvery<Toggle>());
    lockAll(FindEvery<Touchable>());
    for (const Ref<Collider>& node : OpenMapNodes()) excluded.insert(&node->GetObject());
    lockAll(FindEvery<Collider>());
    lockAll(BoardCells());
}

void InputLock::StopButtonLockInList()
{
    for (const Ref<IgnoreButtonInput>& lock : ignoreScriptsAll)
        if (lock) lock->Lock = false;
    ignoreScriptsAll.clear();
}

void InputLock::StopButtonLock()
{
    for (const Ref<IgnoreButtonInput>& lock : FindEvery<IgnoreButtonInput>()) lock->Lock = false;
    StopButtonLockInList();
}

List<Ref<Button>> InputLock::allButtons() const { return GetComponentsBelow<Button>(); }

static void ReportLongLock(int seconds)
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    const std::string screen = top ? top->m_PrefabShortName + "\n" : "";
    LKAnalyticsManager::TrackDebugEvent("Input lock over " + std::to_string(seconds) + "s", screen);
}

void InputLock::OnFrame()
{
    constexpr int kThresholds[] = {10, 20, 30, 40}; // seconds
    timer = IsLocked() ? timer + Clock::GameDelta() : 0;
    while (m_reported < std::size(kThresholds) && timer >= float(kThresholds[m_reported])) ReportLongLock(kThresholds[m_reported++]);
}
