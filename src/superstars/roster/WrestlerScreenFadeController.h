#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

// Fades the front end's superstar scene to black or white.
class WrestlerScreenFadeController : public Component {
    COMPONENT(WrestlerScreenFadeController, Component)
public:
    void ShowBlackFade(Callback<> done, bool white, float duration);
};
