#pragma once
#include "engine/core/Guard.h"
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

#include <type_traits>

class Camera;
class RayCaster;

// What the event system tells components. They hear it by deriving from the handlers below.
struct InputEvent {
    virtual ~InputEvent() = default;
    bool used = false; // set by a handler that leaves nothing to do for others
};

// One place where a ray from the screen meets something that catches touches.
struct RayHit {
    Ref<SceneObject> object;
    Ref<RayCaster> caster;
    Vector3 worldPosition;
    float distance = 0; // from the camera; 0 on overlays
    explicit operator bool() const { return bool(object); }
};

enum class PointerButton { Left, Right, Middle };

// One finger or the mouse. Positions are screen pixels from the bottom left.
struct PointerEvent : InputEvent {
    int pointerId = 0; // touches from 0; the mouse's buttons other than the left one lie below 0
    PointerButton button = PointerButton::Left;
    Vector2 position, delta, pressPosition, scroll;

    RayHit hit, pressHit;        // what lies under it now, and what lay there when it went down
    Ref<SceneObject> pressed;    // took the press, and will get the release and the click
    Ref<SceneObject> dragged;    // will get the drag
    List<Ref<SceneObject>> over; // the object under the pointer and those above it, which know that it is there

    int clickCount = 0;
    float pressTime = 0; // unscaled
    bool canClick = false;
    bool dragging = false;
    bool usesDragThreshold = true;
};

struct MoveEvent : InputEvent {
    Vector2 direction;
};

#define INPUT_HANDLER(Name, Event) \
    class Name##Handler { \
    public: \
        virtual ~Name##Handler() = default; \
        virtual void On##Name(Event& event) = 0; \
    };

INPUT_HANDLER(PointerEnter, PointerEvent)
INPUT_HANDLER(PointerExit, PointerEvent)
INPUT_HANDLER(PointerDown, PointerEvent)
INPUT_HANDLER(PointerUp, PointerEvent)
INPUT_HANDLER(PointerClick, PointerEvent)
INPUT_HANDLER(PotentialDrag, PointerEvent) // the press may become a drag
INPUT_HANDLER(BeginDrag, PointerEvent)
INPUT_HANDLER(Drag, PointerEvent)
INPUT_HANDLER(EndDrag, PointerEvent)
INPUT_HANDLER(Drop, PointerEvent) // something dragged was let go here; comes before the end of the drag
INPUT_HANDLER(Scroll, PointerEvent)
INPUT_HANDLER(Select, InputEvent)
INPUT_HANDLER(Deselect, InputEvent)
INPUT_HANDLER(UpdateSelected, InputEvent) // every frame while selected
INPUT_HANDLER(Move, MoveEvent)
INPUT_HANDLER(Submit, InputEvent)
#undef INPUT_HANDLER

// Declares hits on its object, and on everything below it, invalid: they go to what lies behind.
class HitFilter {
public:
    virtual ~HitFilter() = default;
    virtual bool IsHitValid(Vector2 screenPoint, const Camera* camera) = 0;
};

// Where a point of the screen lies in the rectangle of a UI object, as the camera of its canvas sees it.
Vector2 ToLocalPoint(const SceneObject& object, Vector2 screenPoint);
// Where a point of an object, given in its own space, is seen on the screen.
Vector2 ToScreenPoint(const SceneObject& object, Vector3 localPoint = {});

// The running components of an object that handle such events, in component order.
template <class Handler>
std::vector<Ref<Handler>> HandlersOf(const SceneObject& object)
{
    std::vector<Ref<Handler>> handlers;
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->IsComponentRunning()) continue;
        if (void* handler = KindOf<Handler>().In(*component)) handlers.emplace_back(component->GetLink(), handler);
    }
    return handlers;
}

// Tells all of them: SendEvent(target, &DragHandler::OnDrag, event). False when there is none.
// A failing handler doesn't keep the others from being told, and one destroyed meanwhile is told as long as it can be.
template <class Handler, class Event>
bool SendEvent(const Ref<SceneObject>& target, void (Handler::*operation)(Event&), std::type_identity_t<Event>& event)
{
    if (!target) return false;
    std::vector<Ref<Handler>> handlers = HandlersOf<Handler>(*target);
    for (const Ref<Handler>& handler : handlers) {
        if (handler) Guarded("input event", [&] { ((*handler).*operation)(event); });
    }
    return !handlers.empty();
}

// The nearest object, itself first, that handles such events.
template <class Handler>
Ref<SceneObject> FindHandler(const Ref<SceneObject>& from)
{
    for (SceneObject* object = from.get(); object; object = object->ParentInPlace()) {
        if (!HandlersOf<Handler>(*object).empty()) return object;
    }
    return nullptr;
}

// Tells the nearest object with a handler, and returns it.
template <class Handler, class Event>
Ref<SceneObject> SendEventUp(const Ref<SceneObject>& from, void (Handler::*operation)(Event&), std::type_identity_t<Event>& event)
{
    Ref<SceneObject> target = FindHandler<Handler>(from);
    SendEvent(target, operation, event);
    return target;
}
