/*
 * Moves a content rectangle behind a viewport by drag, wheel, scroll bars and code. Pointer
 * handlers and setters write the content's anchored position at once; OnAfterAnimation then lets
 * it glide or spring home while no drag holds it. The same step compares the content and view
 * rectangles with the last ones seen and, on a difference, updates the bars and tells the
 * listeners, so a move from whatever source is reported there. GetWayBack works out the limits in
 * the viewport's own coordinates.
 */
#include "engine/ui/ScrollView.h"

#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollBar.h"

DESCRIBE(ScrollView)
{
    FIELDS(content, horizontal, vertical, movement, elasticity, inertia, deceleration, wheelStep, onValueChanged)
    FIELD(viewport).Optional();
    FIELD(horizontalBar).Optional();
    FIELD(verticalBar).Optional();
}

RectTransform& ScrollView::GetViewport() const { return viewport ? *viewport : GetObject().GetRectTransform(); }

void ScrollView::OnEnabled()
{
    if (horizontalBar) horizontalBar->changed += Bind(this, &ScrollView::OnHorizontalBar);
    if (verticalBar) verticalBar->changed += Bind(this, &ScrollView::OnVerticalBar);
}

void ScrollView::OnDisabled()
{
    // A drag or glide must not go on when the view is enabled again.
    m_dragged = false;
    m_velocity = {};
    if (horizontalBar) horizontalBar->changed -= Bind(this, &ScrollView::OnHorizontalBar);
    if (verticalBar) verticalBar->changed -= Bind(this, &ScrollView::OnVerticalBar);
}

// ---- Position

Vector2 ScrollView::GetContentPosition() const { return content ? content->GetAnchoredPosition() : Vector2(); }

void ScrollView::SetContentPosition(Vector2 position)
{
    if (content && position != content->GetAnchoredPosition()) content->SetAnchoredPosition(position);
}

// Goes through world corners, so that differences in scale and parent count. The content must be
// set, which the callers check first.
Rect ScrollView::GetContentRect() const
{
    RectTransform::Corners corners = content->GetWorldCorners();
    Vector2 min = GetViewport().ToLocal(corners.bottomLeft), max = GetViewport().ToLocal(corners.topRight);
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vector2 ScrollView::GetNormalizedPosition() const
{
    if (!content) return {0, 1};
    Layout::Settle(content->GetObject());
    Rect view = GetViewport().GetRect(), all = GetContentRect();
    float wide = all.width - view.width, high = all.height - view.height;
    // The hidden length before the view, divided by the whole hidden length: content 300 wide in a
    // view of 100, its left edge 50 before the view's, gives 50 / 200 = 0.25. Content that fits
    // counts as being at its left and top.
    return {wide > 0 ? (view.x - all.x) / wide : 0, high > 0 ? (view.y - all.y) / high : 1};
}

void ScrollView::SetNormalizedPosition(Vector2 position)
{
    if (!content) return;
    Layout::Settle(content->GetObject());
    Rect view = GetViewport().GetRect(), all = GetContentRect();
    float wide = all.width - view.width, high = all.height - view.height; // what fits stays where it is
    // The inverse of GetNormalizedPosition: with 200 hidden, the left edges together and 0.5 asked
    // for, the content moves by 0 - 200 * 0.5 = -100.
    Vector2 move{wide > 0 ? view.x - all.x - wide * position.x : 0, high > 0 ? view.y - all.y - high * position.y : 0};
    SetContentPosition(GetContentPosition() + move);
    // Otherwise a glide would carry the content away from the place just set.
    m_velocity = {};
}

// The signed way home along one axis, 0 when the content covers the view. In a view from 0 to 100,
// content of length 120 that starts at -50 ends at 70 and has to go 30; if it starts at 10, it has
// to go -10.
static float WayBack(float viewStart, float viewLength, float start, float length, float pivot)
{
    float way = std::max(viewStart + viewLength - start - length, 0.0f);
    if (length <= viewLength) way = viewStart + (viewLength - length) * pivot - start; // what is short stays where its pivot is
    else if (start > viewStart) way = viewStart - start;
    return std::abs(way) < 0.01f ? 0 : way; // places are rounded
}

Vector2 ScrollView::GetWayBack(Vector2 move) const
{
    if (movement == ScrollMovement::Unrestricted) return {};
    Rect view = GetViewport().GetRect(), all = GetContentRect();
    Vector2 pivot = content->GetPivot();
    return {horizontal ? WayBack(view.x, view.width, all.x + move.x, all.width, pivot.x) : 0,
        vertical ? WayBack(view.y, view.height, all.y + move.y, all.height, pivot.y) : 0};
}

// ---- Movement

// A critically damped spring: it swings home without overshooting, however long a frame takes.
static void Spring(float& position, float& velocity, float way, float elasticity, float seconds)
{
    // Solves the whole frame in one formula instead of small steps. With elasticity 0.1 the
    // stiffness is 20; from rest, a way of 100 has (100 + 2000 * 0.1) * e^-2, about 41, left after
    // 0.1 seconds.
    float stiffness = 2 / std::max(elasticity, 0.001f), fade = std::exp(-stiffness * seconds);
    float push = velocity - stiffness * way;
    float left = (way - push * seconds) * fade;
    velocity = (velocity - stiffness * push * seconds) * fade;
    // The formula only nears its end, so the last bit is cut off to bring the content to rest.
    if (std::abs(left) < 0.05f && std::abs(velocity) < 1) left = velocity = 0;
    position += way - left;
}

void ScrollView::Glide(float seconds)
{
    Vector2 back = GetWayBack(), position = GetContentPosition(), before = position;
    if (back == Vector2() && m_velocity == Vector2()) return;
    auto glide = [&](float& place, float& velocity, float way) {
        // Each axis is decided alone: one beyond its end springs back with the velocity it has,
        // while the other may still glide.
        if (movement == ScrollMovement::Elastic && way != 0) {
            Spring(place, velocity, way, elasticity, seconds);
        } else if (inertia) {
            // The power makes the loss of speed independent of the frame rate.
            velocity *= std::pow(deceleration, seconds);
            if (std::abs(velocity) < 1) velocity = 0;
            place += velocity * seconds;
        } else {
            velocity = 0;
        }
    };
    glide(position.x, m_velocity.x, back.x);
    glide(position.y, m_velocity.y, back.y);
    // The content hasn't moved yet, so GetWayBack is given the move that is about to be made.
    if (movement == ScrollMovement::Clamped) position += GetWayBack(position - before);
    SetContentPosition(position);
}

void ScrollView::OnAfterAnimation()
{
    if (!content) return;
    // No end of the drag arrives when the input was locked meanwhile.
    if (m_dragged && m_pointer >= 0 && !Input::FindTouch(m_pointer)) m_dragged = false;
    float seconds = Clock::UnscaledDelta();
    if (!m_dragged) {
        Glide(seconds);
    } else if (inertia && seconds > 0) {
        Vector2 velocity = (GetContentPosition() - m_lastPosition) / seconds;
        m_velocity = Lerp(m_velocity, velocity, seconds * 10); // the last moments of the drag count
    }

    Rect all = GetContentRect(), view = GetViewport().GetRect();
    m_lastPosition = GetContentPosition();
    if (all == m_lastContent && view == m_lastView) return;
    // Stored before the calls below: ShowBars reads both, and a move made by a listener still
    // shows as a difference in the next frame.
    m_lastContent = all;
    m_lastView = view;
    ShowBars();
    Vector2 position = GetNormalizedPosition();
    RunAll(onValueChanged, position);
    scrolled(position);
}

void ScrollView::ShowBars()
{
    Vector2 position = GetNormalizedPosition();
    auto show = [](const Ref<ScrollBar>& bar, float value, float view, float all) {
        if (!bar) return;
        bar->GetObject().SetActive(all > view + 0.5f);
        bar->SetSize(all > 0 ? view / all : 1);
        // Silently, since a report would come back through OnHorizontalBar or OnVerticalBar, and
        // SetNormalizedPosition would stop the glide.
        bar->SetValueSilently(value);
    };
    show(horizontalBar, position.x, m_lastView.width, m_lastContent.width);
    show(verticalBar, position.y, m_lastView.height, m_lastContent.height);
}

// ---- Pointer

void ScrollView::OnPotentialDrag(PointerEvent& event)
{
    if (event.button == PointerButton::Left) m_velocity = {};
}

// A strip in a list leaves to the list what goes the other way. When something else on it follows the finger, too, it keeps it.
static Ref<SceneObject> FindOuterView(const ScrollView& strip, Vector2 way)
{
    const bool isUpright = std::abs(way.y) > std::abs(way.x);
    // The strip is itself one of these handlers, so more than one means that another component on
    // the object follows the drag.
    if ((isUpright ? strip.vertical : strip.horizontal) || HandlersOf<EndDragHandler>(strip.GetObject()).size() > 1) return nullptr;
    for (SceneObject* object = strip.GetObject().ParentInPlace(); object; object = object->ParentInPlace()) {
        const Ref<ScrollView> outer = object->GetComponent<ScrollView>();
        if (outer && outer->IsComponentRunning() && (isUpright ? outer->vertical : outer->horizontal)) return object;
    }
    return nullptr;
}

void ScrollView::OnBeginDrag(PointerEvent& event)
{
    if (event.button != PointerButton::Left || !content) return;
    if (const Ref<SceneObject> outer = FindOuterView(*this, event.position - event.pressPosition)) {
        // The outer view gets both calls here, the first of which stops its glide. It may hand the
        // drag further out in the same way.
        event.dragged = outer;
        SendEvent(outer, &PotentialDragHandler::OnPotentialDrag, event);
        SendEvent(outer, &BeginDragHandler::OnBeginDrag, event);
        return;
    }
    m_grip = ToLocalPoint(GetViewport().GetObject(), event.position);
    m_start = m_lastPosition = GetContentPosition();
    m_pointer = event.pointerId;
    m_dragged = true;
}

// The farther beyond its end, the harder it is to pull.
static float Stretch(float beyond, float view)
{
    if (beyond == 0 || view <= 0) return 0;
    constexpr float kGive = 0.55f; // at the end itself, the content follows by this part of the finger's way
    // Nears the view's length however far the pull goes: 100 beyond in a view of 200 gives (1 - 1
    // / 1.275) * 200, about 43.
    return std::copysign((1 - 1 / (std::abs(beyond) * kGive / view + 1)) * view, beyond);
}

void ScrollView::OnDrag(PointerEvent& event)
{
    if (!m_dragged || event.pointerId != m_pointer || !content) return;
    // Measured from the beginning of the drag, not from the last event, so the resistance doesn't
    // add up.
    Vector2 way = ToLocalPoint(GetViewport().GetObject(), event.position) - m_grip;
    Vector2 position = m_start + Vector2{horizontal ? way.x : 0, vertical ? way.y : 0};
    Vector2 back = GetWayBack(position - GetContentPosition());
    // Goes to the end itself first; elastic content is then put beyond it again by the shortened
    // pull, opposite to the way back.
    position += back;
    if (movement == ScrollMovement::Elastic) {
        Vector2 view = GetViewport().GetSize();
        position -= Vector2{Stretch(back.x, view.x), Stretch(back.y, view.y)};
    }
    SetContentPosition(position);
}

void ScrollView::OnEndDrag(PointerEvent& event)
{
    if (event.pointerId == m_pointer) m_dragged = false;
}

void ScrollView::OnScroll(PointerEvent& event)
{
    if (!content) return;
    Vector2 move = Vector2{event.scroll.x, -event.scroll.y} * wheelStep;
    if (!vertical && move.x == 0) { // an ordinary wheel also turns what goes sideways, unless it lies in a page that goes down
        const Ref<SceneObject> parent = GetObject().GetParent();
        const Ref<ScrollView> page = parent ? parent->GetComponentAbove<ScrollView>() : nullptr;
        if (page && page->vertical) return page->OnScroll(event);
        move.x = -move.y;
    }
    move = {horizontal ? move.x : 0, vertical ? move.y : 0};
    // The way back takes the move into account, so under the wheel even elastic content stops at
    // its end.
    SetContentPosition(GetContentPosition() + move + GetWayBack(move));
}
