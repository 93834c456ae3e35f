#pragma once
#include "engine/scene/Component.h"
#include "ui/popups/UIToolTipScreen.h"

class Image;

// A bubble with the face of the present event's boss.
class UITooltipBoss_R53 : public Component, public UIToolTipScreen {
    COMPONENT(UITooltipBoss_R53, Component)
public:
    void Popualte();
    void Populate(Ptr<ScreenInfo>) override { Popualte(); }

    Ref<Image> bossIcon;
};
