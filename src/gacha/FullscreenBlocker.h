#pragma once
#include "engine/scene/Component.h"

// Keeps the player from touching anything while a bag opens.
class FullscreenBlocker : public Component {
    COMPONENT(FullscreenBlocker, Component)
};
