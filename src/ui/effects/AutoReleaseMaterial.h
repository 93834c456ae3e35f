#pragma once
#include "engine/scene/Component.h"

// Does nothing, since copies of materials go with their renderer. It exists because templates name it.
class AutoReleaseMaterial : public Component {
    COMPONENT(AutoReleaseMaterial, Component)
public:
    bool IsRoot = true;
};
