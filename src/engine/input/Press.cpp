#include "engine/input/Press.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/render/Camera.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

static constexpr double kPatience = 10; // seconds

Press::Press(std::string_view path) : m_path(path), m_end(Clock::Real() + kPatience) {}

bool Press::Step()
{
    if (m_frames > 0) {
        if (m_frames == 1) Input::TouchUp(0, m_point);
        return ++m_frames > 3;
    }
    Ref<SceneObject> object = FindObject(m_path);
    bool locked = EventSystem::Current().GetModule().IsLocked();
    if (object && !locked) {
        m_point = GetScreenPoint(*object);
        Input::TouchDown(0, m_point);
        m_frames = 1;
    } else if (Clock::Real() >= m_end) {
        throw PressFailed("Cannot press " + m_path + ": " + (object ? "input is locked" : "no active object is called like that"));
    }
    return false;
}

Vector2 GetScreenPoint(const SceneObject& object)
{
    Vector3 middle = object.GetTransform().GetPosition();
    if (object.HasRectTransform()) middle = object.GetRectTransform().ToWorld(Vector3(object.GetRectTransform().GetRect().Center()));
    Ref<Canvas> canvas = object.GetComponentAbove<Canvas>();
    Ref<Camera> camera = canvas ? canvas->GetCamera() : Camera::FindForLayer(object.GetLayer());
    return camera ? Vector2(camera->WorldToScreen(middle)) : Vector2(middle);
}
