#include "ui/lists/ScrollLoopController.h"

#include "core/OptionalFields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(ScrollLoopController)
{
    FIELDS(_mScrollRect, _mContent)
    OPTIONAL_FIELDS(CellSize, Spacing, Objs)
}

bool ScrollLoopController::IsHorizontal() const { return _mScrollRect && _mScrollRect->horizontal; }

static float Along(bool horizontal, Vector2 v) { return horizontal ? v.x : v.y; }

void ScrollLoopController::Init()
{
    active = false;
    CurrentIndex = 0;
    Positions.clear();
    Objs.RemoveIf([](const Ref<SceneObject>& cell) { return !cell; });
    for (const Ref<SceneObject>& cell : Objs) Positions.Add(cell->GetTransform().GetLocalPosition());
    if (Objs.empty()) return;
    active = true;
    startPos = Along(IsHorizontal(), Positions.front());
    endPos = Along(IsHorizontal(), Positions.back());
    padding = Along(IsHorizontal(), CellSize + Spacing);
}

float ScrollLoopController::GetOffset() const { return Along(IsHorizontal(), _mContent->GetLocalPosition()); }

// The nearest cell; halves count away from the first one.
int ScrollLoopController::GetCurrentIndex() const
{
    float offset = -GetOffset() - startPos, half = padding * 0.5f;
    if (std::abs(offset) < half || padding == 0) return 0;
    return int((offset + (offset < 0 ? -half : half)) / padding);
}

void ScrollLoopController::Place(SceneObject& cell, float position) const
{
    Vector3 place = cell.GetTransform().GetLocalPosition();
    (IsHorizontal() ? place.x : place.y) = position;
    cell.GetTransform().SetLocalPosition(place);
}

void ScrollLoopController::OnFrame()
{
    if (!active || !_mContent) return;
    int count = Objs.Count();
    auto wrapped = [count](int index) { return (index % count + count) % count; };
    CurrentIndex = wrapped(GetCurrentIndex());
    Ref<SceneObject> current = Objs[size_t(CurrentIndex)];
    if (!current) return;
    float position = Along(IsHorizontal(), current->GetTransform().GetLocalPosition());
    for (int step : {1, -1}) {
        Ref<SceneObject> neighbour = Objs[size_t(wrapped(CurrentIndex + step))];
        if (neighbour && neighbour != current) Place(*neighbour, position + padding * float(step));
    }
}

int ScrollLoopController::ResetPosition()
{
    for (size_t i = 0; i < std::min(Objs.size(), Positions.size()); ++i) {
        if (Objs[i]) Place(*Objs[i], Along(IsHorizontal(), Positions[i]));
    }
    float length = endPos - startPos + padding;
    if (!active || !_mContent || length == 0) return 0;
    float offset = std::fmod(GetOffset(), length);
    Place(_mContent->GetObject(), offset > 0 ? offset - length : offset);
    return GetCurrentIndex();
}
