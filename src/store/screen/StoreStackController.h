#pragma once
#include "ui/stack/UIScreen.h"

// Stands for the store on the stack of screens. What it shows is StoreMain's.
class StoreStackController : public UIScreen {
    COMPONENT(StoreStackController, UIScreen)
public:
    Ref<Canvas> GetRootCanvas() override;
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void CloseScreen() override;
    void Home() override;
    void OnFocus() override;
};
