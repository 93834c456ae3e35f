#pragma once
#include "ui/stack/UILoader.h"

class FrontEndWrestlerController;
class WrestlerScreenFadeController;

// Makes the object that shows a superstar in the front end, with its fade, when either is first needed.
class FrontEndWrestlerLoader : public UILoader<FrontEndWrestlerLoader> {
    COMPONENT(FrontEndWrestlerLoader, Singleton<FrontEndWrestlerLoader>)
public:
    FrontEndWrestlerLoader() : UILoader("Prefabs/FrontEnd_WrestlerController") {}
    Ref<::FrontEndWrestlerController> FrontEndWrestlerController();
    Ref<::WrestlerScreenFadeController> WrestlerScreenFadeController();

private:
    Ref<::FrontEndWrestlerController> _frontEndWrestlerController;
    Ref<::WrestlerScreenFadeController> _wrestlerScreenFadeController;
};
