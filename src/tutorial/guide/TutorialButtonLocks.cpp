#include "tutorial/guide/TutorialButtonLocks.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleModeConfigData.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "core/Follow.h"
#include "core/IgnoreButtonInput.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/ui/Button.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialEvent.h"

#include <algorithm>

DESCRIBE(LockButtonBeforeTutorialFinish) { FIELDS(tutorialBlockId) }
DESCRIBE(AutoLockInTutorial) { OPTIONAL_FIELDS(isLock) }

// ---- Until a lesson

static bool IsOffered(const std::string& lesson)
{
    if (!NewbieModularFTUEController::IsModularFTUECompleted() || !SceneFlowManager::InBattleScene()) return false;
    if (lesson == "AutoplayR58") {
        const Ptr<PlayerAutoPlayInfo> info = BattleModeUtil_R58::GetPlayerAutoPlayInfo(BattleModeSpecific::None);
        return info && info->configData && info->configData->isAutoPlayEnable() && info->isUnlocked;
    }
    if (lesson != "SpeedupR58") return false;
    const Ptr<PlayerSpeedUpInfo> info = BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific::None);
    return info && info->configData && info->configData->isSpeedUpEnable() && info->isUnlocked;
}

bool LockButtonBeforeTutorialFinish::MustWait() const
{
    const Ref<TutorialController> lessons = TutorialController::Instance();
    return lessons && std::ranges::any_of(tutorialBlockId, [&](const std::string& lesson) {
        return IsOffered(lesson) && !lessons->IsBlockComplete(lesson) && !lessons->IsBlockActive(lesson);
    });
}

void LockButtonBeforeTutorialFinish::OnEnabled()
{
    Button& button = *GetComponent<Button>();
    m_wasInteractable = button.IsInteractable();
    if (!MustWait()) return;
    button.SetInteractable(false);
    Follow(this, TutorialEvent::onCompletedBlock, &LockButtonBeforeTutorialFinish::OnBlockCompleted);
}

void LockButtonBeforeTutorialFinish::OnDisabled() { GetComponent<Button>()->SetInteractable(m_wasInteractable); }

void LockButtonBeforeTutorialFinish::OnBlockCompleted(const std::string&)
{
    if (!MustWait()) GetComponent<Button>()->SetInteractable(m_wasInteractable);
}

// ---- With the others

void AutoLockInTutorial::OnEnabled()
{
    const List<Ref<IgnoreButtonInput>>& others = InputLock::GetIgnoreScriptsAll();
    if (others.empty()) return;
    const Ref<IgnoreButtonInput> lock = &GetObject().GetOrAddComponent<IgnoreButtonInput>();
    if (others.Contains(lock)) return;
    lock->Lock = isLock;
    m_follows = true;
}

void AutoLockInTutorial::OnFrame()
{
    if (!m_follows) return;
    const List<Ref<IgnoreButtonInput>>& others = InputLock::GetIgnoreScriptsAll();
    const Ref<IgnoreButtonInput> lock = GetComponent<IgnoreButtonInput>();
    if (others.empty()) lock->Lock = false;
    m_follows = !others.empty() && !others.Contains(lock);
}
