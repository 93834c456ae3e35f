#include "ui/lists/ScrollRectEnsureVisible.h"

#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ScrollRectEnsureVisible)
{
    FIELDS(Snap)
    OPTIONAL_FIELDS(MaskTransform, AnimTime)
}

void ScrollRectEnsureVisible::OnCreated()
{
    _mScrollRect = GetComponent<ScrollView>();
    if (!MaskTransform) MaskTransform = GetComponent<RectTransform>();
}

void ScrollRectEnsureVisible::OnEnabled()
{
    if (_mScrollRect && _mScrollRect->content) _mScrollRect->SetNormalizedPosition({0, 1});
}

void ScrollRectEnsureVisible::OnFrame()
{
    if (_mScrollRect) NormalizedY = _mScrollRect->GetVerticalPosition();
}

void ScrollRectEnsureVisible::ScrollTo(const Ref<RectTransform>& target, Vector2 point, bool forceScroll)
{
    if (_mScrollRect && _mScrollRect->content && _mScrollRect->IsComponentRunning())
        StartRoutine(ScrollAtEndOfFrame(target, point, forceScroll));
}

// Only at the end of the frame has the layout given the item its final place.
Routine ScrollRectEnsureVisible::ScrollAtEndOfFrame(Ref<RectTransform> target, Vector2 point, bool forceScroll)
{
    co_await EndOfFrame();
    if (!target || !MaskTransform || !_mScrollRect || !_mScrollRect->content) co_return;
    Vector2 goal = GetGoal(target, point, forceScroll);
    if (Snap) _mScrollRect->SetNormalizedPosition(goal);
    else TweenTo(goal.y);
}

// Where a point of a rectangle, from (0, 0) to (1, 1), stands as the view sees it.
static Vector2 PointSeenFrom(const ScrollView& view, const RectTransform& rect, Vector2 point)
{
    Vector2 place = Vector2(rect.GetLocalPosition()) + (point - rect.GetPivot()) * rect.GetSize();
    Ref<SceneObject> parent = rect.GetObject().GetParent();
    Vector3 world = parent ? parent->GetTransform().ToWorld(Vector3(place)) : Vector3(place);
    return view.GetTransform().ToLocal(world);
}

Vector2 ScrollRectEnsureVisible::GetGoal(const Ref<RectTransform>& target, Vector2 point, bool forceScroll) const
{
    const ScrollView& view = *_mScrollRect;
    Vector2 way = PointSeenFrom(view, *MaskTransform, point) - PointSeenFrom(view, *target, point);
    Vector2 hidden = view.content->GetSize() - view.GetObject().GetRectTransform().GetSize();
    Vector2 goal = view.GetNormalizedPosition();
    if ((view.horizontal || forceScroll) && hidden.x != 0) goal.x -= way.x / hidden.x;
    if ((view.vertical || forceScroll) && hidden.y != 0) goal.y -= way.y / hidden.y;
    if (view.movement == ScrollMovement::Unrestricted) return goal;
    return {std::clamp(goal.x, 0.0f, 1.0f), std::clamp(goal.y, 0.0f, 1.0f)};
}

void ScrollRectEnsureVisible::TweenTo(float normalizedY)
{
    Tween::Number(_mScrollRect->GetVerticalPosition(), normalizedY, AnimTime, Bind(this, &ScrollRectEnsureVisible::TweenedFloatValue))
        .With(Ease::Linear);
}

void ScrollRectEnsureVisible::TweenedFloatValue(float value)
{
    if (_mScrollRect) _mScrollRect->SetVerticalPosition(value);
}

void ScrollRectEnsureVisible::CenterOnItem(const Ref<RectTransform>& target, const Ref<UITweenController>& tween)
{
    if (tween && _mScrollRect && _mScrollRect->content) StartRoutine(Observe(target, tween));
}

// Halves its distance to the moving item in each frame, and ends with a tween once the item stands.
Routine ScrollRectEnsureVisible::Observe(Ref<RectTransform> target, Ref<UITweenController> tween)
{
    float goalY = _mScrollRect->GetVerticalPosition();
    do {
        if (!target || !MaskTransform || !_mScrollRect || !_mScrollRect->content) co_return;
        const Vector2 goal = GetGoal(target, {0.5f, 0.5f}, false);
        const Vector2 now = _mScrollRect->GetNormalizedPosition();
        goalY = goal.y;
        _mScrollRect->SetNormalizedPosition(Snap ? goal : Vector2{now.x, (now.y + goal.y) / 2});
        co_await NextFrame();
    } while (tween && tween->AnyTweenPlaying());
    if (_mScrollRect) TweenTo(goalY);
}
