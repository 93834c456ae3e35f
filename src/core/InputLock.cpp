#include "core/InputLock.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "campaign/MapCylinderController.h"
#include "core/IgnoreButtonInput.h"
#include "engine/physics/Collider.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "tutorial/TutorialController.h"
#include "ui/Touchable.h"
#include "ui/UIManager.h"

#include <unordered_set>

DESCRIBE(InputLock) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

bool InputLock::Counts(bool force)
{
    return force || !isProcessingBattleActionData || !SceneFlowManager::InBattleScene() || !TutorialController::HasInstance() ||
           !TutorialController::IsFTUEComplete();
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

void InputLock::LockButtonInput(const List<Ref<SceneObject>>& buttonObjsToExclude)
{
    StopButtonLockInList();
    std::unordered_set<const SceneObject*> free;
    for (const Ref<SceneObject>& object : buttonObjsToExclude)
        if (object) free.insert(object.get());
    auto lockAll = [&](const auto& touchables) {
        for (const auto& one : touchables)
            if (one) LockObject(one->GetObject(), !free.contains(&one->GetObject()));
    };

    const List<Ref<Button>> buttons = FindEvery<Button>();
    for (const Ref<Button>& button : buttons)
        if (button->GetObject().GetTag() == "PreventLock") free.insert(&button->GetObject());
    lockAll(buttons);
    lockAll(FindEvery<Toggle>());
    lockAll(FindEvery<Touchable>());
    // During the first steps of a new player the whole campaign map stays open.
    const bool isBeginner = TutorialController::IsInFirstSteps();
    if (isBeginner && MapCylinderController::HasInstance() && MapCylinderController::Instance()->CylinderRootNode)
        for (const Ref<BoxCollider>& node :
            MapCylinderController::Instance()->CylinderRootNode->GetComponentsBelow<BoxCollider>(Inactive::Include))
            free.insert(&node->GetObject());
    lockAll(FindEvery<BoxCollider>());
    const bool hasBoard = SceneFlowManager::InBattleScene() && PZGameBoardUI_R50::Instance();
    lockAll(hasBoard ? PZGameBoardUI_R50::Instance()->gridCells : FindEvery<PZGameGridCellUI_R50>());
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

void InputLock::OnFrame()
{
    constexpr int kThresholds[] = {10, 20, 30, 40};
    timer = IsLocked() ? timer + Clock::GameDelta() : 0;
    if (m_reported == std::size(kThresholds) || timer < float(kThresholds[m_reported])) return;
    Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (LKAnalyticsManager::HasInstance())
        LKAnalyticsManager::Instance()->TrackDebugEvent(
            "Input lock over " + std::to_string(kThresholds[m_reported]) + "s", top ? top->m_PrefabShortName + "\n" : "");
    ++m_reported;
}
