#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "ui/stack/ScreenInfo.h"

class Canvas;
class UITweenController;

// A screen or a stacked popup. The stack (UIManager) makes it from its template, sets it up once, pushes it with the
// parameters of its caller, and tells it when another one covers it and when it is on top again.
//
//     DESCRIBE(BagScreen)
//     {
//         TEMPLATE("Prefabs/frontEnd_bag"); // where Prefabs/prefabs_ui.json leads "frontEnd_bag"; a file there replaces the default look
//         FIELDS(title, items)
//         BUTTONS(OnClickOpen)
//     }
//     void BagScreen::Setup() { ...once... }
//     Routine BagScreen::PushRoutine(Ptr<ScreenInfo> info)
//     {
//         m_bag = info->Get<Ptr<Bag>>("bag");
//         co_await UIScreen::PushRoutine(info);
//     }
class UIScreen : public Component {
    COMPONENT(UIScreen, Component)
public:
    using ScreenInfo = ::ScreenInfo;

    // A live screen from a template's component; `deactivate` leaves it switched off, and its set-up to the first push.
    static Ref<UIScreen> Create(const Ref<UIScreen>& prefab, bool deactivate);
    static void RunSetup(UIScreen& screen);

    virtual Ref<Canvas> GetRootCanvas() { return nullptr; } // names another canvas than the one above the screen
    virtual void Setup() = 0;                               // once for each instance
    virtual Routine PushRoutine(Ptr<ScreenInfo> info);
    virtual Routine PopRoutine();
    virtual void PostPush();    // on top now: plays the intro
    virtual void PostTween() {} // the intro has finished
    virtual void OnMenuChange(Callback<> done);
    virtual void CloseScreen(); // plays the outro, then Close
    virtual void Back();        // the back key, and close buttons
    virtual void Home();
    virtual void OnFocus();                                             // on top again
    virtual void OnFocus(const std::string& previousScreenShortName) {} // the one that was just popped
    virtual void OnFocusAfterClickBack() {}
    virtual void FocusTweens();
    virtual void OnLostFocus();     // another screen covers it
    virtual void ManagedUpdate() {} // every frame while stacked
    virtual void SetupFromCallback(Ptr<ScreenInfo> info) {}
    virtual bool CustomClose() { return false; }
    // False when there is nothing to play; the callback does not run then.
    virtual bool RunOutroWithCallback(Callback<> done);
    virtual bool RunIntroWithCallback(Callback<> done);

    // In front of the menus and all pages: popups, and sheets that fill the picture.
    bool IsSheet() const;
    // Nothing of what lies below it is to be seen.
    virtual bool IsWholePage() const;
    // Such a page has come over it, or has gone again.
    virtual void OnCovered(bool isCovered);
    void SetCovered(bool isCovered); // by the stack

    void Close();                                                         // pops it and reports that
    bool IsClosing() const { return closeScreenActive && !screenClosed; } // its outro plays
    Ref<Canvas> rootCanvas();
    void OnFocusCallback();
    void OnLostFocusCallback();
    // The overlay above goes: no intro when this one is on top again.
    void SetOverlayPop();
    void RestoreTweenState();

    void OnCreated() override;

    bool destroyOnPop = true; // otherwise it stays, switched off, for the next push
    bool hideOnFocusLost = false;
    Ref<SceneObject> hideFocusRoot; // what is hidden while another screen covers this one
    bool overlapTransition = false; // the screen below gets no focus calls after this pop
    bool HasBeenSetup = false;
    bool deactivateOnCreate = false;
    bool TweenAutomatically = true;
    bool PreventTweens = false;
    bool KeepUnderlyingScreen = false; // an overlay: the screen below plays neither outro nor intro
    Ref<UITweenController> IntroTween, OutroTween;
    bool needShowOnTop = false;
    int newSortingOrder = 0;
    bool flagFromOverlay = false;
    bool previousState = false; // of PreventTweens, before an overlay raised it
    bool closeScreenActive = false;
    bool screenClosed = false;
    std::string m_PrefabShortName;
    Callback<> closeScreenCallback; // at the end of Close

private:
    Ref<Canvas> m_rootCanvas;
    bool m_isCovered = false;
};

// For templates that need no code.
class BaseUIScreen : public UIScreen {
    COMPONENT(BaseUIScreen, UIScreen)
public:
    void Setup() override {}
};
