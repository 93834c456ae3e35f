#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class RectTransform;
class ScrollView;
class UITweenController;

// Brings an item of a scroll view into sight.
class ScrollRectEnsureVisible : public Component {
    COMPONENT(ScrollRectEnsureVisible, Component)
public:
    float AnimTime = 0.15f;
    bool Snap = false;                // jump there
    Ref<RectTransform> MaskTransform; // the visible window; the view's own rectangle unless it is set
    float NormalizedY = 0;

    // The next frame shows the item's centre in the centre of the window.
    void CenterOnItem(const Ref<RectTransform>& target) { ScrollTo(target, {0.5f, 0.5f}, false); }
    void TopViewOnItem(const Ref<RectTransform>& target) { ScrollTo(target, {0.5f, 1}, false); }
    // The same with a point of both rectangles; `forceScroll` also moves a view along an axis on which players can't.
    void ScrollOnItemWithOffset(const Ref<RectTransform>& target, Vector2 offset, bool forceScroll)
    {
        ScrollTo(target, offset, forceScroll);
    }
    // Follows an item as long as tweens of this controller move it.
    void CenterOnItem(const Ref<RectTransform>& target, const Ref<UITweenController>& tween);
    void TweenedFloatValue(float value);

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ScrollTo(const Ref<RectTransform>& target, Vector2 point, bool forceScroll);
    Routine ScrollAtEndOfFrame(Ref<RectTransform> target, Vector2 point, bool forceScroll);
    Routine Observe(Ref<RectTransform> target, Ref<UITweenController> tween);
    Vector2 GetGoal(const Ref<RectTransform>& target, Vector2 point, bool forceScroll) const;
    void TweenTo(float normalizedY);

    Ref<ScrollView> _mScrollRect;
};
