#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/BoundCall.h"

class RectTransform;
class ScrollBar;

ENUM(ScrollMovement, Unrestricted = 0, Elastic, Clamped) // elastic: pulled beyond its end, the content springs back

// A window onto something larger, which the player drags.
class ScrollView : public Component,
                   public PotentialDragHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public ScrollHandler {
    COMPONENT(ScrollView, Component)
public:
    Ref<RectTransform> content;
    Ref<RectTransform> viewport; // the own rectangle unless it is set
    bool horizontal = true, vertical = true;
    ScrollMovement movement = ScrollMovement::Elastic;
    float elasticity = 0.1f; // about the seconds that the spring takes
    bool inertia = true;
    float deceleration = 0.135f; // what is left of the speed after a second
    float wheelStep = 60;        // canvas units for a line of the mouse wheel
    Ref<ScrollBar> horizontalBar, verticalBar;

    List<BoundCall> onValueChanged;
    Event<Vector2> scrolled; // the normalized position

    Vector2 GetContentPosition() const;
    void SetContentPosition(Vector2 position);
    // From 0 to 1 on each axis; vertical 1 is the top.
    Vector2 GetNormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    float GetHorizontalPosition() const { return GetNormalizedPosition().x; }
    float GetVerticalPosition() const { return GetNormalizedPosition().y; }
    void SetHorizontalPosition(float position) { SetNormalizedPosition({position, GetVerticalPosition()}); }
    void SetVerticalPosition(float position) { SetNormalizedPosition({GetHorizontalPosition(), position}); }

    Vector2 GetVelocity() const { return m_velocity; } // canvas units per second
    void SetVelocity(Vector2 velocity) { m_velocity = velocity; }
    void StopMovement() { m_velocity = {}; }
    bool IsDragged() const { return m_dragged; }
    RectTransform& GetViewport() const;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;
    void OnPotentialDrag(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    Rect GetContentRect() const; // as the viewport sees it
    // How far the content has to go to be within the view, once it has moved by this much.
    Vector2 GetWayBack(Vector2 move = {}) const;
    void Glide(float seconds);
    void ShowBars();
    void OnHorizontalBar(float value) { SetHorizontalPosition(value); }
    void OnVerticalBar(float value) { SetVerticalPosition(value); }

    Vector2 m_velocity;
    Vector2 m_grip, m_start; // where pointer and content were when the drag began
    Vector2 m_lastPosition;
    Rect m_lastContent, m_lastView;
    int m_pointer = 0;
    bool m_dragged = false;
};
