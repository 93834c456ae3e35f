#include "engine/input/InputModule.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"

DESCRIBE(InputModule) { FIELDS(allowMultiTouch) }

constinit Hook<SceneObject&> InputModule::onTap;

void InputModule::Process()
{
    if (IsLocked()) {
        ProcessTouchEvents();
        return;
    }
    bool used = SendUpdateToSelected();
    if (EventSystem::Current().sendsNavigation) {
        if (!used) used = SendMoveToSelected();
        if (!used) SendSubmitToSelected();
    }
    if (!ProcessTouchEvents()) ProcessMouse();
}

// While input is locked, a touch reaches only what may always be pressed.
bool InputModule::LetsPass(const Touch& touch)
{
    if (!IsLocked()) return true;
    const auto known = m_pointers.find(touch.id);
    const bool isNew = touch.phase == TouchPhase::Began;
    const Ref<SceneObject> touched = isNew                       ? EventSystem::Current().RayCast(touch.position).object
                                     : known != m_pointers.end() ? known->second.pressed
                                                                 : nullptr;
    if (touched && HearsWhileLocked(touched)) return true;
    if (known != m_pointers.end() && (isNew || touch.phase >= TouchPhase::Ended)) {
        known->second.canClick = false;
        known->second.hit = {};
        Release(known->second);
        m_pointers.erase(touch.id);
    }
    return false;
}

bool InputModule::ProcessTouchEvents()
{
    bool any = false;
    for (size_t i = 0; i < Input::Touches().size(); ++i) {
        if (i > 0 && !allowMultiTouch) break;
        const Touch touch = Input::Touches()[i];
        if (!LetsPass(touch)) continue;
        bool cancelled = touch.phase == TouchPhase::Canceled;
        bool released = cancelled || touch.phase == TouchPhase::Ended;
        PointerEvent& event = GetPointer(touch.id);
        event.delta = touch.delta;
        event.position = touch.position;
        event.hit = cancelled ? RayHit() : EventSystem::Current().RayCast(touch.position);
        ProcessTouchPress(event, touch.phase == TouchPhase::Began, released);
        if (released) {
            m_pointers.erase(touch.id);
        } else {
            ProcessMove(event);
            ProcessDrag(event);
        }
        any = true;
    }
    return any;
}

void InputModule::ProcessTouchPress(PointerEvent& event, bool pressed, bool released)
{
    if (pressed) Press(event);
    if (released) Release(event);
}

void InputModule::Press(PointerEvent& event)
{
    Ref<SceneObject> target = event.hit.object;
    event.canClick = HearsPress(target, event.position);
    event.delta = {};
    event.dragging = false;
    event.usesDragThreshold = true;
    event.pressPosition = event.position;
    event.pressHit = event.hit;

    EventSystem& system = EventSystem::Current();
    if (FindHandler<SelectHandler>(target) != system.GetSelected()) system.Select(nullptr);
    Enter(event, target);

    Ref<SceneObject> pressed = event.canClick ? SendEventUp(target, &PointerDownHandler::OnPointerDown, event) : nullptr;
    if (!pressed && event.canClick) pressed = FindHandler<PointerClickHandler>(target);

    constexpr float kNextClick = 0.3f; // seconds within which a press counts as one more click
    float now = static_cast<float>(Clock::Unscaled());
    m_clickCount = pressed == m_lastPressed && now - m_lastPressTime < kNextClick ? m_clickCount + 1 : 1;
    m_lastPressed = pressed;
    m_lastPressTime = now;

    event.clickCount = m_clickCount;
    event.pressTime = now;
    event.pressed = pressed;
    event.dragged = FindHandler<DragHandler>(target);
    SendEvent(event.dragged, &PotentialDragHandler::OnPotentialDrag, event);
}

void InputModule::Release(PointerEvent& event)
{
    SendEvent(event.pressed, &PointerUpHandler::OnPointerUp, event);
    Ref<SceneObject> clicked = FindHandler<PointerClickHandler>(event.hit.object);
    if (clicked && clicked == event.pressed && event.canClick) {
        if (event.button == PointerButton::Left) onTap(*clicked);
        SendEvent(clicked, &PointerClickHandler::OnPointerClick, event);
    } else if (event.dragged && event.dragging) {
        SendEventUp(event.hit.object, &DropHandler::OnDrop, event);
    }
    event.canClick = false;
    event.pressed = nullptr;
    if (event.dragged && event.dragging) SendEvent(event.dragged, &EndDragHandler::OnEndDrag, event);
    event.dragging = false;
    event.dragged = nullptr;
    Enter(event, nullptr); // a finger that is lifted hovers over nothing
}

void InputModule::ProcessMove(PointerEvent& event) { Enter(event, event.hit.object); }

void InputModule::Enter(PointerEvent& event, const Ref<SceneObject>& object)
{
    const bool isThereAlready = object ? !event.over.empty() && event.over.front() == object : event.over.empty();
    if (isThereAlready) return;
    List<Ref<SceneObject>> over;
    for (Ref<SceneObject> above = object; above; above = above->GetParent()) over.Add(above);
    List<Ref<SceneObject>> before = std::exchange(event.over, over);
    for (const Ref<SceneObject>& left : before) {
        if (left && !over.Contains(left)) SendEvent(left, &PointerExitHandler::OnPointerExit, event);
    }
    for (const Ref<SceneObject>& entered : over) {
        if (!before.Contains(entered)) SendEvent(entered, &PointerEnterHandler::OnPointerEnter, event);
    }
}

void InputModule::ProcessDrag(PointerEvent& event)
{
    if (!event.dragged || event.delta == Vector2()) return;
    if (!event.dragging) {
        float threshold = event.usesDragThreshold ? EventSystem::Current().dragThreshold : 0;
        if (Distance(event.position, event.pressPosition) < threshold) return;
        event.dragging = true;
        SendEvent(event.dragged, &BeginDragHandler::OnBeginDrag, event);
    }
    if (event.pressed != event.dragged) { // a button in a list that is being dragged lets go, and is not clicked
        SendEvent(event.pressed, &PointerUpHandler::OnPointerUp, event);
        event.canClick = false;
        event.pressed = nullptr;
    }
    SendEvent(event.dragged, &DragHandler::OnDrag, event);
}

void InputModule::ProcessMouse()
{
    if (!Input::HasMouse()) return;
    // While no button is held, the mouse hovers as the touch that its left button will begin.
    PointerEvent& hover = GetPointer(0);
    hover.delta = Input::MousePosition() - hover.position;
    hover.position = Input::MousePosition();
    // What lies under a resting mouse may change, too, but a search among all graphics in every frame would cost more than it tells.
    constexpr int kRestingInterval = 6; // frames
    const bool rests = hover.delta == Vector2() && Input::Wheel() == Vector2();
    m_restingFrames = rests ? m_restingFrames + 1 : 0;
    if (m_restingFrames % kRestingInterval == 0) hover.hit = EventSystem::Current().RayCast(hover.position);
    ProcessMove(hover);
    if (Input::Wheel() != Vector2()) {
        hover.scroll = Input::Wheel();
        SendEventUp(hover.hit.object, &ScrollHandler::OnScroll, hover);
    }
    ProcessButton(1);
    ProcessButton(2);
}

void InputModule::ProcessButton(int button)
{
    int id = -1 - button;
    bool known = m_pointers.contains(id);
    if (!known && !Input::IsButtonHeld(button)) return;
    PointerEvent& event = GetPointer(id);
    event.button = static_cast<PointerButton>(button);
    event.delta = known ? Input::MousePosition() - event.position : Vector2();
    event.position = Input::MousePosition();
    event.hit = EventSystem::Current().RayCast(event.position);
    if (!known) Press(event);
    if (Input::IsButtonHeld(button)) {
        ProcessDrag(event);
    } else {
        Release(event);
        m_pointers.erase(id);
    }
}

PointerEvent& InputModule::GetPointer(int id)
{
    PointerEvent& event = m_pointers[id];
    event.pointerId = id;
    event.used = false;
    return event;
}

bool InputModule::SendUpdateToSelected()
{
    InputEvent event;
    SendEvent(EventSystem::Current().GetSelected(), &UpdateSelectedHandler::OnUpdateSelected, event);
    return event.used;
}

bool InputModule::SendMoveToSelected()
{
    MoveEvent event;
    event.direction.x = static_cast<float>(Input::WasPressed(Key::Right) - Input::WasPressed(Key::Left));
    event.direction.y = static_cast<float>(Input::WasPressed(Key::Up) - Input::WasPressed(Key::Down));
    if (event.direction != Vector2()) SendEvent(EventSystem::Current().GetSelected(), &MoveHandler::OnMove, event);
    return event.used;
}

bool InputModule::SendSubmitToSelected()
{
    InputEvent event;
    const Ref<SceneObject> selected = EventSystem::Current().GetSelected();
    if (!selected || !(Input::WasPressed(Key::Return) || Input::WasPressed(Key::Space))) return false;
    if (!HearsKey(selected)) return true;
    if (selected->IsActive()) onTap(*selected);
    SendEvent(selected, &SubmitHandler::OnSubmit, event);
    return event.used;
}
