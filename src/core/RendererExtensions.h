#pragma once
#include "engine/render/Camera.h"

// What a camera sees of the UI.
class RendererExtensions {
public:
    // Whether at least one of its corners lies on the screen.
    static bool IsVisibleFrom(const RectTransform& rectangle, const Camera& camera) { return camera.Shows(rectangle); }
};
