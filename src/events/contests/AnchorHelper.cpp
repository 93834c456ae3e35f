#include "events/contests/AnchorHelper.h"

#include "engine/input/PointerEvent.h"
#include "engine/ui/RectTransform.h"

// Corners move sideways only.
static constexpr struct Preset {
    Vector2 point, factor;
} kPresets[] = {{{0.5f, 0.5f}, {0, 0}}, {{0, 0.5f}, {0.5f, 0}}, {{1, 0.5f}, {-0.5f, 0}}, {{0.5f, 1}, {0, -0.5f}}, {{0, 1}, {0.5f, 0}},
    {{1, 1}, {-0.5f, 0}}, {{0.5f, 0}, {0, 0.5f}}, {{0, 0}, {0.5f, 0}}, {{1, 0}, {-0.5f, 0}}};

static const Preset* Find(AnchorHelper anchor) { return size_t(anchor) < std::size(kPresets) ? &kPresets[size_t(anchor)] : nullptr; }

void AnchorHelperExtension::UpdateAnchor(AnchorHelper anchor, RectTransform& rectangle, bool setPositionToZero)
{
    if (const Preset* preset = Find(anchor)) {
        rectangle.SetPivot(preset->point);
        rectangle.SetAnchors(preset->point, preset->point);
    }
    if (setPositionToZero) rectangle.SetAnchoredPosition({});
}

Vector2 AnchorHelperExtension::GetDivideFactor(AnchorHelper anchor)
{
    const Preset* preset = Find(anchor);
    return preset ? preset->factor : Vector2{1, 1};
}

Rect UISpaceHelper::SeenFrom(const SceneObject& space, const SceneObject& target)
{
    const RectTransform::Corners corners = target.GetRectTransform().GetLocalCorners();
    const Vector2 from = ToLocalPoint(space, ToScreenPoint(target, corners.bottomLeft));
    const Vector2 to = ToLocalPoint(space, ToScreenPoint(target, corners.topRight));
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}
