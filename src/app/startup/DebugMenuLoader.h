#pragma once
#include "engine/scene/Component.h"

// Scenes may hold it to mark the place of the developers' menu. The game as it ships has no such menu, so nothing is loaded.
class DebugMenuLoader : public Component {
    COMPONENT(DebugMenuLoader, Component)
};
