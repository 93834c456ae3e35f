#pragma once
#include "engine/scene/Component.h"

class AudioClip;
class Camera;

// Shows an effect where the player taps while a card package is being opened.
class TouchEffectController : public Component {
    COMPONENT(TouchEffectController, Component)
public:
    Ref<Camera> GachaCamera;
    Ref<SceneObject> TouchEffect;
    Ptr<AudioClip> GachaWrongTapSound; // while the package waits for no tap
    float distance = 0;                // from the camera

    void OnFirstFrame() override;
    void OnFrame() override;
};

// On the effect: it goes by itself.
class TouchEffectItem : public Component {
    COMPONENT(TouchEffectItem, Component)
public:
    void OnFirstFrame() override;
};
