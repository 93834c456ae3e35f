#pragma once
#include "ui/stack/UILoader.h"

class WrestlerRecruitDisplayController;

// Makes the display that presents a recruited superstar when it is first needed.
class WrestlerRecruitDisplayLoader : public UILoader<WrestlerRecruitDisplayLoader> {
    COMPONENT(WrestlerRecruitDisplayLoader, Singleton<WrestlerRecruitDisplayLoader>)
public:
    WrestlerRecruitDisplayLoader() : UILoader("Prefabs/UI_All_Recruit_WrestlerDisplay") {}
    Ref<WrestlerRecruitDisplayController> Controller();

    bool IsRecruiting = false;

private:
    Ref<WrestlerRecruitDisplayController> _controller;
};
