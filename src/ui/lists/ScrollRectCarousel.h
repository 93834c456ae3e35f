#pragma once
#include "engine/animation/Curve.h"
#include "engine/ui/ScrollView.h"

// A scroll view with the settings of a carousel. It does not snap or move by itself; its owner reads them.
class ScrollRectCarousel : public ScrollView {
    COMPONENT(ScrollRectCarousel, ScrollView)
public:
    ENUM_IN_CLASS(Direction, Horizontal = 0, Vertical)

    Direction direction = Direction::Horizontal;
    Ref<RectTransform> gridCellTemplate;
    int gridCellCount = 3;
    float snapVelocityThreshold = 777, snapSpeed = 1700;
    Curve snapCurve;
    float autoMoveSpeed = 1000;
    Vector2 mGridCellSize; // of the template
    List<Ref<SceneObject>> mGridCells;

    void OnCreated() override;
};
