#pragma once
#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"

class Text;

// How long a boss still puts up with the team. Battle servers that let it go on for ever tell no end, and no clock shows then.
class BossBattleClock : public Component {
    COMPONENT(BossBattleClock, Component)
public:
    static void SetEnd(const DateTime& end) { s_end = end; } // by the battle server's clock; the default is none

    void OnFrame() override;

    Ref<Text> left; // on an object of its own, which is off while no end is known

private:
    int m_shown = -1;
    static DateTime s_end;
};
