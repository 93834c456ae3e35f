#pragma once
#include "engine/scene/Component.h"

class Texture;

// Shows one of three logos, chosen at random.
class FX_RandomTextureSwap : public Component {
    COMPONENT(FX_RandomTextureSwap, Component)
public:
    void OnFirstFrame() override;
    Ptr<Texture> logo1, logo2, logo3;
    Ref<SceneObject> screenLogo;
};
