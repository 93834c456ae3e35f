#pragma once
#include "engine/scene/Component.h"

// Ends its object's rectangle where the screen's safe part does: nothing of it lies under a notch. Its upper anchor is that of the
// screen, so it belongs right below a canvas.
class BelowNotch : public Component {
    COMPONENT(BelowNotch, Component)
public:
    void OnEnabled() override;
};
