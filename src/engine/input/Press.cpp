#include "engine/input/Press.h"

#include "engine/core/Log.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/Control.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

static constexpr float kPatience = 10, kLongestFrame = 0.1f; // seconds; a slow machine gets more of them

static Vector2 MiddleOf(const SceneObject& object)
{
    return ToScreenPoint(object, object.HasRectTransform() ? Vector3(object.GetRectTransform().GetRect().Center()) : Vector3());
}

static bool IsAbove(const SceneObject& object, Ref<SceneObject> below)
{
    while (below && &*below != &object) below = below->GetParent();
    return bool(below);
}

// Whether a finger in its middle, which touches that, presses it. Else it is covered.
static bool GetsPress(SceneObject& object, const Ref<SceneObject>& touched)
{
    if (!touched) return false;
    if (IsAbove(object, touched) || IsAbove(*touched, object.GetParent())) return true;
    if (const Ref<SceneObject> control = FindHandler<PointerClickHandler>(touched))
        return control == FindHandler<PointerClickHandler>(&object);
    return object.GetParent() && IsAbove(*object.GetParent(), touched); // what lies beside it and is no control itself belongs to it
}

static Ref<SceneObject> TouchedAt(const SceneObject& object) { return EventSystem::Current().RayCast(MiddleOf(object)).object; }

static std::string PathOf(Ref<SceneObject> object)
{
    std::string path;
    for (int steps = 0; object && steps < 3; object = object->GetParent(), ++steps) path = "/" + object->GetName() + path;
    return path.substr(1);
}

// Pages that lie below others keep their objects: of those with the same name, the one that a finger can reach is meant.
static Ref<SceneObject> FindReachable(const std::string& path)
{
    const Ref<SceneObject> oldest = FindObject(path);
    if (!oldest || GetsPress(*oldest, TouchedAt(*oldest))) return oldest;
    for (const Ref<SceneObject>& other : FindEveryObject()) {
        if (!other->IsActive() || other->GetName() != oldest->GetName() || path.starts_with('/')) continue;
        Ref<SceneObject> above = other;
        std::string full;
        for (; above; above = above->GetParent()) full = "/" + above->GetName() + full;
        if (full.ends_with("/" + path) && GetsPress(*other, TouchedAt(*other))) return other;
    }
    return oldest;
}

static std::string ButtonsInSight()
{
    std::string names;
    for (const Ref<Control>& control : FindEvery<Control>())
        if (control->CanBePressed() && GetsPress(control->GetObject(), TouchedAt(control->GetObject())))
            names += "\n  " + PathOf(control->GetObject());
    return names.empty() ? "" : ". There are:" + names;
}

Press::Press(std::string_view path) : m_path(path), m_left(kPatience) {}

bool Press::Step()
{
    if (m_frames > 0) {
        if (m_frames == 1) Input::TouchUp(0, m_point);
        return ++m_frames > 3;
    }
    Ref<SceneObject> object = FindReachable(m_path);
    const InputModule& module = EventSystem::Current().GetModule();
    const bool locked = module.IsLocked() && !(object && module.HearsWhileLocked(object));
    if (object && !locked && module.HearsPress(TouchedAt(*object), MiddleOf(*object))) {
        m_point = MiddleOf(*object);
        if (const Ref<SceneObject> touched = TouchedAt(*object); touched && !GetsPress(*object, touched))
            LogWarning(PathOf(touched) + " lies in front of " + m_path + ", and gets the press");
        Input::TouchDown(0, m_point);
        m_frames = 1;
    } else if ((m_left -= std::min(Clock::UnscaledDelta(), kLongestFrame)) <= 0) {
        throw PressFailed(
            "Cannot press " + m_path + ": " + (object ? "input is locked" : "no active object is called like that" + ButtonsInSight()));
    }
    return false;
}
