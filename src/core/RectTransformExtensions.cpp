#include "core/RectTransformExtensions.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"

void RectTransformExtensions::SetLeftTopPosition(RectTransform& rectangle, Vector2 position)
{
    const Rect fromPivot = rectangle.GetRect();
    rectangle.SetLocalPosition({position.x - fromPivot.x, position.y - fromPivot.Top(), rectangle.GetLocalPosition().z});
}

Rect RectTransformExtensions::GetScreenRect(const RectTransform& rectangle, const Canvas& canvas)
{
    const Ref<Camera> camera = canvas.GetMode() == Canvas::Mode::Overlay ? nullptr : canvas.GetCamera();
    auto onScreen = [&](Vector3 corner) {
        const Vector3 point = camera ? camera->WorldToScreen(corner) : corner;
        return Vector2{point.x, Screen::Size().y - point.y};
    };
    const RectTransform::Corners corners = rectangle.GetWorldCorners();
    const Vector2 topLeft = onScreen(corners.topLeft), size = onScreen(corners.bottomRight) - topLeft;
    return {topLeft.x, topLeft.y, size.x, size.y};
}

static Component& GetOrAdd(SceneObject& object, const ClassInfo& type)
{
    for (Component* component : object.ComponentsInPlace())
        if (&component->GetClass() == &type) return *component;
    return object.AddComponent(type);
}

Component& RectTransformExtensions::CopyComponent(const Component& original, SceneObject& destination)
{
    Component& copy = GetOrAdd(destination, original.GetClass());
    CopyFields(original, copy);
    return copy;
}
