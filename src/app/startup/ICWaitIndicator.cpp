#include "app/startup/ICWaitIndicator.h"

#include "analytics/RedRingTrackerManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/TemplateLoaders.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/system/ActivityIndicator.h"
#include "engine/ui/Image.h"
#include "ui/text/LoadingTextController_R33.h"
#include "ui/tweens/UITweenController.h"

#include <algorithm>

DESCRIBE(ICWaitIndicator)
{
    TEMPLATE("Prefabs/UI_Server_Wait_R33");
    FIELDS(hidableRoot, BG, ShowTween, HideTween, DarkPanel_ShowTween, DarkPanel_HideTween)
    OPTIONAL_FIELDS(largeLoadingIcon, LoadingTextController)
}

Ref<ICWaitIndicator> ICWaitIndicator::Instance() { return UIServerWaitR33Loader::Find(); }

// The first show may come in the frame in which the ring is made.
void ICWaitIndicator::OnCreated()
{
    if (BG) defaultBGColor = BG->GetColor();
}

void ICWaitIndicator::OnFrame()
{
    if (Shown()) RedRingTrackerManager::Update();
}

void ICWaitIndicator::SetCounter(int shows)
{
    if (shows > mShownCounter || shows == 1) RedRingTrackerManager::OnShowRedRing();
    else RedRingTrackerManager::OnHideRedRing();
    mShownCounter = shows;
}

void ICWaitIndicator::PlayRing()
{
    if (BG) BG->SetColor(ClearColorBG ? Color(0, 0, 0, 0) : defaultBGColor);
    if (hidableRoot) hidableRoot->SetActive(true);
    if (ShowTween) ShowTween->Play();
}

Routine ICWaitIndicator::PlayLater()
{
    co_await Seconds(DelayTime);
    if (Shown()) PlayRing();
}

Routine ICWaitIndicator::JumpLater()
{
    co_await Seconds(DelayTime);
    if (!Shown()) co_return;
    if (hidableRoot) hidableRoot->SetActive(true);
    if (ZQXLODManager::IsLowEndDevice()) ActivityIndicator::Start();
    if (ShowTween) ShowTween->End();
}

void ICWaitIndicator::StopPending() { std::exchange(m_pending, nullptr).Stop(); }

void ICWaitIndicator::Show()
{
    InputLock::Lock();
    ++m_locks;
    if (Shown()) return SetCounter(mShownCounter + 1);
    SetCounter(1);
    if (isHideLoading) return;
    if (SceneFlowManager::InBattleScene()) PlayRing();
    else if (!m_pending) m_pending = StartRoutine(PlayLater());
}

void ICWaitIndicator::ShowInstant(bool lockInput)
{
    if (lockInput) InputLock::Lock();
    m_locks += lockInput;
    if (Shown()) return SetCounter(mShownCounter + 1);
    SetCounter(1);
    if (!isHideLoading && !m_pending) m_pending = StartRoutine(JumpLater());
}

void ICWaitIndicator::ShowWithoutInputlock()
{
    if (Shown()) return SetCounter(mShownCounter + 1);
    SetCounter(1);
    if (hidableRoot) hidableRoot->SetActive(true);
    if (ShowTween) ShowTween->Play();
}

bool ICWaitIndicator::CountHide(bool unlockInput)
{
    const int left = unlockInput ? m_locks : mShownCounter - m_locks;
    if (left <= 0 && m_lifted[unlockInput] > 0) { // its lock went when it was lifted
        --m_lifted[unlockInput];
        return !Shown();
    }
    if (unlockInput) InputLock::Unlock();
    m_locks = std::max(m_locks - unlockInput, 0);
    if (Shown()) SetCounter(mShownCounter - 1);
    return !Shown();
}

void ICWaitIndicator::Hide(bool unlockInput)
{
    if (!CountHide(unlockInput)) return;
    StopPending();
    ActivityIndicator::Stop();
    if (HideTween) HideTween->PlayWithCallback(Bind(this, &ICWaitIndicator::OnHidden));
}

void ICWaitIndicator::OnHidden()
{
    ClearColorBG = false;
    if (BG) BG->SetColor(defaultBGColor);
}

void ICWaitIndicator::Lift()
{
    if (!Shown()) return;
    const bool locks = m_locks > 0;
    Hide(locks);
    ++m_lifted[locks];
}

void ICWaitIndicator::PutBack()
{
    const bool locks = m_lifted[true] > 0;
    if (m_lifted[locks] == 0) return;
    --m_lifted[locks];
    if (locks) Show();
    else ShowInstant(/*lockInput=*/false);
}

void ICWaitIndicator::HideButUI(bool unlockInput)
{
    if (CountHide(unlockInput)) StopPending();
}

void ICWaitIndicator::HideWithoutInputlock()
{
    if (!CountHide(false)) return;
    ActivityIndicator::Stop();
    if (HideTween) HideTween->Play();
}

void ICWaitIndicator::ShowDarkPanelWithoutInputlock()
{
    if (ZQXLODManager::IsLowEndDevice()) { // the game's own icon would stutter there
        ActivityIndicator::Start();
        if (largeLoadingIcon) largeLoadingIcon->SetActive(false);
    }
    if (DarkPanel_ShowTween) DarkPanel_ShowTween->Play();
    ShownDarkPanel = true;
}

void ICWaitIndicator::HideDarkPanelWithoutInputlock(bool native)
{
    InputLock::Unlock(); // taken by whoever has started what the panel covered
    if (native && !Shown()) ActivityIndicator::Stop();
    if (DarkPanel_HideTween) DarkPanel_HideTween->Play();
    ShownDarkPanel = false;
}

ICWaitIndicator::Hold::Hold(bool locksInput) : m_ring(Instance()), m_locksInput(locksInput)
{
    if (!m_ring) return;
    if (locksInput) m_ring->Show();
    else m_ring->ShowInstant(/*lockInput=*/false);
}

ICWaitIndicator::Hold::~Hold()
{
    if (m_ring) m_ring->Hide(m_locksInput);
}

ICWaitIndicator::DarkPanel::DarkPanel(bool shown) : m_ring(shown ? Instance() : nullptr)
{
    if (m_ring) m_ring->ShowDarkPanelWithoutInputlock();
}
ICWaitIndicator::DarkPanel::~DarkPanel()
{
    if (m_ring) m_ring->HideDarkPanelWithoutInputlock(false);
}
