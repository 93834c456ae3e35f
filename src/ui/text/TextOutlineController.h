#pragma once
#include "engine/scene/Component.h"

class Outline;
class Shadow;

// Switches the outline and the shadow of a label.
class TextOutlineController : public Component {
    COMPONENT(TextOutlineController, Component)
public:
    Ref<Outline> textOutline;
    Ref<Shadow> textShadow;

    void UpdateShadowAndOutline(bool enableOutline, bool enableShadow);
};
