#pragma once
#include "engine/scene/Component.h"

// The button of a tile that shows an advertisement. Without one it is grey.
struct AdButton {
    static void EnableButton(Component& tile, bool enabled);
};
