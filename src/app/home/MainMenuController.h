#pragma once
#include "core/Singleton.h"

// The home screen.
class MainMenuController : public Singleton<MainMenuController> {
    COMPONENT(MainMenuController, Singleton<MainMenuController>)
public:
    void PopulateEventAdvertisement();
};
