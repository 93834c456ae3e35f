#include "tests/support/ScreenTest.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

ScreenTest::ScreenTest()
{
    SceneObject& object = SceneObject::MakeUI("Canvas");
    object.AddComponent<Canvas>();
    object.AddComponent<CanvasRayCaster>();
    canvas = &object;
    Frames(1); // which gives the canvas its size
}

ScreenTest::~ScreenTest()
{
    DestroyNow(canvas);
    Input::Reset();
}

SceneObject& ScreenTest::Add(std::string_view name, Rect place, const Ref<SceneObject>& parent)
{
    SceneObject& object = SceneObject::MakeUI(name, parent ? parent : canvas);
    RectTransform& rect = object.GetRectTransform();
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetPivot({0, 0});
    rect.SetAnchoredPosition({place.x, place.y});
    rect.SetSizeDelta(place.Size());
    return object;
}

SceneObject& ScreenTest::AddBox(std::string_view name, Rect place, const Ref<SceneObject>& parent)
{
    SceneObject& object = Add(name, place, parent);
    object.AddComponent<Image>();
    return object;
}

void ScreenTest::Tap(Vector2 point)
{
    Input::TouchDown(0, point);
    Frames(2);
    Input::TouchUp(0, point);
    Frames(2);
}

void ScreenTest::Drag(Vector2 from, Vector2 to, int frames, bool lift)
{
    Input::TouchDown(0, from);
    Frames(1);
    for (int i = 1; i <= frames; ++i) {
        Input::TouchMove(0, Lerp(from, to, float(i) / float(frames)));
        Frames(1);
    }
    if (!lift) return;
    Input::TouchUp(0, to);
    Frames(1);
}

Rect PlaceOf(const SceneObject& object)
{
    RectTransform::Corners corners = object.GetRectTransform().GetWorldCorners();
    return {
        corners.bottomLeft.x, corners.bottomLeft.y, corners.topRight.x - corners.bottomLeft.x, corners.topRight.y - corners.bottomLeft.y};
}
