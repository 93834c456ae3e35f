#pragma once
#include "engine/scene/Component.h"

// The feud's tray on the arena tab of the faction's home.
class FactionFeudUIController_r47 : public Component {
    COMPONENT(FactionFeudUIController_r47, Component)
public:
    std::string GetCurrentRouteFromDisplayMode() const; // where a tap leads; empty for the feud's hub
};
