#pragma once
#include "core/Singleton.h"

class MenuBaseScript;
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
    void AddMenuBase(const Ref<MenuBaseScript>& panel);
};
