#pragma once
#include "engine/input/PointerEvent.h"
#include "tests/support/TestRun.h"

// A fixture with a canvas over the whole screen of 540 x 960, where one canvas unit is a pixel.
class ScreenTest : public EngineTest {
public:
    ScreenTest();
    ~ScreenTest() override;

    // A UI object at this place, seen from the lower left corner of its parent: the canvas unless one is given.
    SceneObject& Add(std::string_view name, Rect place, const Ref<SceneObject>& parent = nullptr);
    // The same with a picture of one colour, which catches touches.
    SceneObject& AddBox(std::string_view name, Rect place, const Ref<SceneObject>& parent = nullptr);

    void Tap(Vector2 point);
    // A finger goes from one point to the other in so many frames, and stays down unless it is lifted.
    void Drag(Vector2 from, Vector2 to, int frames = 10, bool lift = true);

    Ref<SceneObject> canvas;
};

// Where a UI object lies on the screen.
Rect PlaceOf(const SceneObject& object);
