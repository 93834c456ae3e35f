#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Slider;
class Text;

// After a battle against the boss: how many battles of the event's last milestone the player has fought.
class MilestonePostMatchController_R55 : public Component {
    COMPONENT(MilestonePostMatchController_R55, Component)
public:
    void Populate();
    void UpdateProgressBar(); // counts what has come since the bar was last seen

    Ref<Slider> progress;
    Ref<Text> currentProgressPointText;
    Ref<SceneObject> rectProgressBarTrail; // a light at the end of the bar, while it moves
    Ref<Animator> vfxProgressBar;

    void OnEnabled() override { Populate(); }

private:
    Routine Fill();
    void Show(float battles);

    int m_most = 1;
};
