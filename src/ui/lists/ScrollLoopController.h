#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class RectTransform;
class ScrollView;

// An endless strip of a few cells: the one in view has its neighbours beside it, wherever the content stands.
class ScrollLoopController : public Component {
    COMPONENT(ScrollLoopController, Component)
public:
    Ref<ScrollView> _mScrollRect;
    Ref<RectTransform> _mContent;
    Vector2 CellSize, Spacing;
    List<Ref<SceneObject>> Objs; // in order
    int CurrentIndex = 0;

    void Init();                 // once the cells are there
    int GetCurrentIndex() const; // may lie beyond the cells
    int ResetPosition();         // brings the content back to the first round

    void OnFrame() override;

private:
    bool IsHorizontal() const;
    float GetOffset() const; // of the content along the strip
    void Place(SceneObject& cell, float position) const;

    List<Vector2> Positions; // where Init found the cells
    bool active = false;
    float startPos = 0, endPos = 0, padding = 0;
};
