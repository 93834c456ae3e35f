#pragma once
#include "core/Singleton.h"

class UITweenController;

// The home screen.
class MainMenuController : public Singleton<MainMenuController> {
    COMPONENT(MainMenuController, Singleton<MainMenuController>)
public:
    void PopulateEventAdvertisement();
    void UpdateOffers() {}

    Ref<UITweenController> HideTween;
    void FocusHome(); // the root screen gets its focus call

    bool isPopulated = false;
};
