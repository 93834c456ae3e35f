#pragma once
#include "engine/scene/Component.h"

class AudioClip;

// Plays a sound when its effect appears and destroys the effect a little later.
class VFXSelfDestructScript : public Component {
    COMPONENT(VFXSelfDestructScript, Component)
public:
    void OnFirstFrame() override;

    float DestroyTime = 1.3f;
    Ptr<AudioClip> sfx;
};
