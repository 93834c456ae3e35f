#pragma once
#include "ui/stack/UIScreen.h"

enum class MenuType : int;

// A screen that opens a section of the bottom menu: the parameter "MenuType".
class StackBaseController : public UIScreen {
    COMPONENT(StackBaseController, UIScreen)
public:
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;

    MenuType type = MenuType(0);
};
