#pragma once
#include "app/home/SidebarButton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

class RBEEventData;
class UITweenController;

// Shows the contests in which the player takes part, one after the other.
class SidebarRBEEventButton : public SidebarButton {
    COMPONENT(SidebarRBEEventButton, SidebarButton)
public:
    Routine CycleEventButton(List<Ptr<RBEEventData>> events);
    void OnFrame() override;

    float IconSwitchInterval = 5;
    Ref<UITweenController> IconShowTween, IconHideTween;
    Ref<SceneObject> badge;

private:
    int m_index = 0;
};
