#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;
class UITweenController;

// A day of the streak of daily claims.
class DailyStreakController_R52 : public Component {
    COMPONENT(DailyStreakController_R52, Component)
public:
    void Populate(int day, bool filled, bool current); // `current`: the one that is claimed now

private:
    Routine FadeOn();

    Ref<Text> number;
    Ref<SceneObject> foreground, frame, increaseEffect;
    Ref<UITweenController> pipIn;
};
