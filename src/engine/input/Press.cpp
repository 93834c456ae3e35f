#include "engine/input/Press.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

static constexpr float kPatience = 10, kLongestFrame = 0.1f; // seconds; a slow machine gets more of them

Press::Press(std::string_view path) : m_path(path), m_left(kPatience) {}

bool Press::Step()
{
    if (m_frames > 0) {
        if (m_frames == 1) Input::TouchUp(0, m_point);
        return ++m_frames > 3;
    }
    Ref<SceneObject> object = FindObject(m_path);
    const InputModule& module = EventSystem::Current().GetModule();
    const bool locked = module.IsLocked() && !(object && module.HearsWhileLocked(object));
    if (object && !locked) {
        m_point = ToScreenPoint(*object, object->HasRectTransform() ? Vector3(object->GetRectTransform().GetRect().Center()) : Vector3());
        Input::TouchDown(0, m_point);
        m_frames = 1;
    } else if ((m_left -= std::min(Clock::UnscaledDelta(), kLongestFrame)) <= 0) {
        throw PressFailed("Cannot press " + m_path + ": " + (object ? "input is locked" : "no active object is called like that"));
    }
    return false;
}
