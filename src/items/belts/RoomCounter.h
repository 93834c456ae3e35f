#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;
class UITweenController;

// "24/200": how many there are, and for how many there is room. New places are counted up before the player's eyes.
class RoomCounter : public Component {
    COMPONENT(RoomCounter, Component)
public:
    void Show(int count, int places);

    Ref<Text> label;
    Ref<UITweenController> flash;

private:
    Routine CountUp(int count, int places, int added);
    int m_places = 0;
    RoutineHandle m_run;
};
