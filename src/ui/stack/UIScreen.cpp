#include "ui/stack/UIScreen.h"

#include "app/home/BottomMenuController.h"
#include "app/home/FrontEndCameraController.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/core/Completion.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UIScreenR42.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UIScreen)
{
    LOOK("Screen");
    FIELDS(destroyOnPop, hideOnFocusLost, KeepUnderlyingScreen, IntroTween, OutroTween)
    OPTIONAL_FIELDS(TweenAutomatically, PreventTweens, deactivateOnCreate, m_PrefabShortName, hideFocusRoot)
    BUTTONS(Back)
}

DESCRIBE(BaseUIScreen) {}

// ---- Making one

Ref<UIScreen> UIScreen::Create(const Ref<UIScreen>& prefab, bool deactivate)
{
    prefab->deactivateOnCreate = deactivate;
    Ref<UIScreen> screen = Instantiate(prefab);
    Ref<Canvas> canvas = screen->GetComponent<Canvas>();
    if (canvas && FrontEndCameraController::HasInstance()) {
        const Ref<Camera>& camera = FrontEndCameraController::Instance()->FrontEndUICam;
        canvas->SetCamera(camera);
        if (camera) EngineExtensions::ChangeLayer(screen->GetObject(), camera->GetObject().GetLayer());
    }
    if (deactivate) return screen;
    try {
        RunSetup(*screen);
    } catch (...) {
        DestroySoon(&screen->GetObject());
        throw;
    }
    return screen;
}

void UIScreen::RunSetup(UIScreen& screen)
{
    screen.Setup();
    screen.HasBeenSetup = true;
}

void UIScreen::OnCreated()
{
    if (deactivateOnCreate) GetObject().SetActive(false);
}

Ref<Canvas> UIScreen::rootCanvas()
{
    if (m_rootCanvas) return m_rootCanvas;
    Ref<Canvas> canvas = GetRootCanvas();
    if (!canvas) canvas = GetComponentAbove<Canvas>(Inactive::Include);
    if (canvas) m_rootCanvas = canvas->GetRootCanvas();
    return m_rootCanvas;
}

// ---- Coming and going

Routine UIScreen::PushRoutine(Ptr<ScreenInfo> info)
{
    screenClosed = closeScreenActive = false; // an outro that others have cut short must not close it now
    if (info && info->KeyExists("r37_need_show_on_top")) {
        needShowOnTop = info->Get<bool>("r37_need_show_on_top");
        newSortingOrder = info->Get<int>("r37_new_sorting_order");
        Ref<Canvas> canvas = GetComponent<Canvas>();
        if (needShowOnTop && canvas && canvas->GetSortingOrder() < newSortingOrder) canvas->SetSortingOrder(newSortingOrder);
    }
    co_await NextFrame();
}

Routine UIScreen::PopRoutine()
{
    if (KeepUnderlyingScreen)
        if (Ref<UIScreen> below = UIManager::Instance()->PendingTopScreen()) below->SetOverlayPop();
    co_await NextFrame();
}

void UIScreen::PostPush()
{
    if (TweenAutomatically) RunIntroWithCallback(Bind(this, &UIScreen::PostTween));
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->ShowTitleBar(m_PrefabShortName);
}

void UIScreen::OnMenuChange(Callback<> done)
{
    if (!RunOutroWithCallback(done)) done();
}

bool UIScreen::RunOutroWithCallback(Callback<> done)
{
    if (!OutroTween) return false;
    if (IntroTween && IntroTween->AnyTweenPlaying()) IntroTween->End(); // the longer of the two would have the last word
    OutroTween->PlayWithCallback(std::move(done), true);
    return true;
}

bool UIScreen::RunIntroWithCallback(Callback<> done)
{
    if (!IntroTween) return false;
    IntroTween->PlayWithCallback(std::move(done), true);
    return true;
}

void UIScreen::CloseScreen()
{
    if (closeScreenActive && !screenClosed) {
        // An outro that was cut short tells nobody; the next press then closes the screen.
        if (!As<UIScreenR42>(Ref(this)) && (!OutroTween || !OutroTween->AnyTweenPlaying())) Close();
        return;
    }
    if (!closeScreenActive && screenClosed) return Close();
    closeScreenActive = true;
    if (!KeepUnderlyingScreen && TopMenuTitleBarController::HasInstance() && TopMenuTitleBarController::Instance()->IsVisible())
        TopMenuTitleBarController::Instance()->HideTitleBar(true, "");
    // Also when a push cuts the outro short: a screen that never closes would refuse every later try.
    const Completion<> close = Bind(this, [](UIScreen& self) {
        if (self.closeScreenActive) self.Close(); // unless the next screen has closed it already
    });
    if (!TweenAutomatically || !RunOutroWithCallback(close)) close();
}

void UIScreen::Close()
{
    if (BottomMenuController::HasInstance()) {
        BottomMenuController::Instance()->HandleBackButtonTransition();
        BottomMenuController::Instance()->HandleBackButtonStack();
    } else {
        UIManager::Instance()->QueuePop(false);
    }
    closeScreenActive = false;
    screenClosed = true;
    closeScreenCallback();
}

void UIScreen::Back()
{
    if (!UIManager::HasInstance() || UIManager::Instance()->IsIdle()) CloseScreen();
}

void UIScreen::Home()
{
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->OnClickHome();
}

// ---- Covered and on top again

void UIScreen::OnFocus()
{
    screenClosed = false;
    if (!PreventTweens) {
        if (!RunIntroWithCallback(Bind(this, &UIScreen::OnFocusCallback))) OnFocusCallback();
    } else {
        // The intro is left out, not what it would have brought back.
        if (hideOnFocusLost && hideFocusRoot) hideFocusRoot->SetActive(true);
        if (flagFromOverlay) RestoreTweenState();
    }
    // One that comes again has the focus before it is on top: until then the bar would speak of the page below.
    const bool isOnTop = UIManager::HasInstance() && UIManager::Instance()->TopScreen() == this;
    if (isOnTop && TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->ShowTitleBar(m_PrefabShortName);
}

void UIScreen::FocusTweens()
{
    if (PreventTweens) return;
    if (hideOnFocusLost && RunIntroWithCallback(Bind(this, &UIScreen::OnFocusCallback))) return;
    OnFocusCallback();
}

void UIScreen::OnFocusCallback()
{
    if (hideOnFocusLost && hideFocusRoot) hideFocusRoot->SetActive(true);
    if (IntroTween) PostTween();
}

void UIScreen::OnLostFocus()
{
    if (!PreventTweens) OnLostFocusCallback();
}

void UIScreen::OnLostFocusCallback()
{
    if (hideOnFocusLost && hideFocusRoot) hideFocusRoot->SetActive(false);
}

bool UIScreen::IsSheet() const
{
    const Ref<Canvas> canvas = GetComponent<Canvas>();
    return canvas && canvas->GetSortingLayer() == "UI Menus";
}

bool UIScreen::IsWholePage() const { return !KeepUnderlyingScreen && GetComponent<Canvas>() && !IsSheet(); }

void UIScreen::SetCovered(bool isCovered)
{
    if (std::exchange(m_isCovered, isCovered) != isCovered) OnCovered(isCovered);
}

void UIScreen::OnCovered(bool isCovered)
{
    if (const Ref<Canvas> canvas = rootCanvas()) canvas->SetCovered(isCovered);
}

void UIScreen::SetOverlayPop()
{
    previousState = PreventTweens;
    flagFromOverlay = true;
    PreventTweens = true;
}

void UIScreen::RestoreTweenState()
{
    PreventTweens = previousState;
    flagFromOverlay = false;
    previousState = false;
}
