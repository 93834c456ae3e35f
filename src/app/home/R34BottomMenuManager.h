#pragma once
#include "core/Singleton.h"

// Shows and hides the tabs for controls of other screens; the home keeps its own.
class R34BottomMenuManager : public Singleton<R34BottomMenuManager> {
    COMPONENT(R34BottomMenuManager, Singleton<R34BottomMenuManager>)
public:
    void ShowBottomMenuButtons();
    void HideBottomMenuButtons();
    void OnEventClick() {}
    void OnRoosterClick() {}
    void OnFactionsClick() {}
    void OnStoreClick() {}
    void OnLootClick() {}
};
