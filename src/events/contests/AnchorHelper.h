#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"

class RectTransform;
class SceneObject;

// The point of a rectangle by which it hangs on another one.
ENUM(AnchorHelper, Middle = 0, MiddleLeft, MiddleRight, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight, None)

namespace AnchorHelperExtension {
void UpdateAnchor(AnchorHelper anchor, RectTransform& rectangle, bool setPositionToZero); // pivot and anchors; None keeps them
Vector2 GetDivideFactor(AnchorHelper anchor); // from the middle of its target to the side where it hangs, in sizes of the target
} // namespace AnchorHelperExtension

namespace UISpaceHelper {
Rect SeenFrom(const SceneObject& space, const SceneObject& target); // whatever canvases they stand on
}
