#pragma once
#include "engine/scene/Component.h"

// Explains why the game asks to track, before the system does.
class PrimerPopupController_R48 : public Component {
    COMPONENT(PrimerPopupController_R48, Component)
};
