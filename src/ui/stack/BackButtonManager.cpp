#include "ui/stack/BackButtonManager.h"

#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/input/Input.h"
#include "engine/system/App.h"
#include "gacha/boxes/SBGManager.h"
#include "store/purchase/LKIAPManager.h"
#include "superstars/recruit/WrestlerRecruitDisplayLoader.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"
#include "ui/ClickSound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BackButtonManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void BackButtonManager::AddBackCall(Callback<> call)
{
    if (!mBackCalls.Contains(call)) mBackCalls.Add(std::move(call));
}

void BackButtonManager::RemoveBackCall(const Callback<>& call)
{
    mBackCalls.Remove(call);
    m_silent.Remove(call);
}

void BackButtonManager::Listen(Callback<> call)
{
    if (HasInstance()) Instance()->AddBackCall(std::move(call));
}

void BackButtonManager::StopListening(const Callback<>& call)
{
    if (HasInstance()) Instance()->RemoveBackCall(call);
}

void BackButtonManager::Swallow(Callback<> call)
{
    if (!HasInstance()) return;
    Instance()->ForgetTheGone();
    if (!Instance()->m_silent.Contains(call)) Instance()->m_silent.Add(call);
    Listen(std::move(call));
}

void BackButtonManager::ForgetTheGone()
{
    for (List<Callback<>>* calls : {&mBackCalls, &m_silent}) calls->RemoveIf([](const Callback<>& call) { return !call.OwnerAlive(); });
}

bool BackButtonManager::canProcess() const
{
    if (SBGManager::HasInstance() && SBGManager::Instance()->isInPullRoom) return false;
    if (LKIAPManager::HasInstance() && LKIAPManager::Instance()->isBuyAProduct) return false;
    if (WrestlerRecruitDisplayLoader::HasInstance() && WrestlerRecruitDisplayLoader::Instance()->IsRecruiting) return false;
    if (BattleConnectionManager_R50::HasInstance() && !BattleConnectionManager_R50::Instance()->isFinishedPlayerIntroAnim) return false;
    if (!ReadingPause::HearsKey(Key::Escape) || InputLock::IsLocked() || !SpindleStartUpScene::IsReady() ||
        LoadingScreenController::HasInstance())
        return false;
    if (UIManager::HasInstance() && !UIManager::Instance()->IsIdle()) return false;
    if (TutorialController::IsInFirstSteps()) return false;
    const Ptr<TutorialState> lesson = TutorialController::HasInstance() ? TutorialController::GetActiveState() : nullptr;
    if (lesson && !lesson->Passed) return false; // one that has been passed waits, and holds nobody back
    return !ICWaitIndicator::HasInstance() || !(ICWaitIndicator::Instance()->Shown() || ICWaitIndicator::Instance()->ShownDarkPanel);
}

void BackButtonManager::OnFrame()
{
    if (!Input::WasPressed(Key::Escape) || !canProcess()) return;
    ReadingPause::Follow(Key::Escape);
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (popup && (popup->isInputLocked || popup->GetPopupPriority() != SimplePopupController::PopupPriority::None)) {
        ClickSound::PlayBack(); // it lies above everything, also above a page that came after it
        return popup->ProcessBackButton();
    }
    ForgetTheGone();
    if (!mBackCalls.empty()) {
        const Callback<> last = mBackCalls.back();
        if (!m_silent.Contains(last)) ClickSound::PlayBack();
        return last();
    }
    if (popup)
        popup->ShowPrompt(
            ZQXLocalization::Get("!!QUIT_GAME_TITLE"), ZQXLocalization::Get("!!QUIT_GAME_MESSAGE"), [] { App::Quit(); }, nullptr);
}
