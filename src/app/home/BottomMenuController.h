#pragma once
#include "core/Singleton.h"

class MenuBaseScript;
class ScreenInfo;
enum class MenuType : int;

// The bar below the screens, by which players move between the sections of the game.
class BottomMenuController : public Singleton<BottomMenuController> {
    COMPONENT(BottomMenuController, Singleton<BottomMenuController>)
public:
    void HandleBackButtonTransition(); // closes the tooltip
    void HandleBackButtonStack();      // pops the top screen
    void ShowSingleMenu(MenuType menu, bool hideCurrent, bool checkInputLock);
    bool HideMenu(MenuType menu);
    void HandleOnClickLockedMenu(MenuType menu);
    bool OnClickButtonScreenInfo(MenuType menu, const Ptr<ScreenInfo>& info); // opens an entry; false when it cannot now
    void AddMenuBase(const Ref<MenuBaseScript>& panel);

    bool isExpandLocked = false;
};
