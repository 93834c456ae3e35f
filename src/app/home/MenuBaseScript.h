#pragma once
#include "engine/scene/Component.h"

// A panel that belongs to an entry of the bottom menu.
class MenuBaseScript : public Component {
    COMPONENT(MenuBaseScript, Component)
};
