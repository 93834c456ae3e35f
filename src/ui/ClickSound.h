#pragma once
#include "engine/scene/Component.h"

class AudioClip;

// Every control clicks when it is tapped, without any component. This one gives its control another sound.
class ClickSound : public Component {
    COMPONENT(ClickSound, Component)
public:
    static void PlayBack(); // for the back key, which has no control
    static Ptr<AudioClip> Usual();

    Ptr<AudioClip> clip; // without one the control is silent
};
