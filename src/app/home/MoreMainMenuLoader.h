#pragma once
#include "ui/stack/UILoader.h"

class MoreMenuController;

// Makes the "More" menu when it is first needed.
class MoreMainMenuLoader : public UILoader<MoreMainMenuLoader> {
    COMPONENT(MoreMainMenuLoader, Singleton<MoreMainMenuLoader>)
public:
    MoreMainMenuLoader() : UILoader("Prefabs/UI_FrontEnd_More_Main") {}
    Ref<::MoreMenuController> MoreMenuController();
    void DestroyController();

private:
    Ref<::MoreMenuController> _moreMenuController;
};
