#pragma once
#include "engine/scene/Component.h"

class AudioClip;

// Every control that a player taps is heard, so templates need not ask for it. This gives one a sound other than the usual click.
class ClickSound : public Component {
    COMPONENT(ClickSound, Component)
public:
    static void PlayBack(); // for the back key, which has no control

    Ptr<AudioClip> clip; // without one the control is silent
};
