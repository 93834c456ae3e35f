#pragma once
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

// Stands for the store on the stack of screens. What it shows is StoreMain's.
class StoreStackController : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(StoreStackController, UIScreen)
public:
    Ref<Canvas> GetRootCanvas() override;
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void CloseScreen() override;
    void Home() override;
    void OnFocus() override;
    void HideOnPushSubscriptionScreen() override; // the question before a purchase steps aside, too
    void ShowOnCloseSubscriptionScreen() override;
};
