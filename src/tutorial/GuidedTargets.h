#pragma once
#include "engine/core/Ref.h"

#include <span>
#include <string>
#include <string_view>

class SceneObject;

// What the tables of the first steps and of the lessons point at: the object that they mean by "BTN_GO", by a key such as
// "<findplayerabilitytile(ABL_1)>", or by its own name or path. None as long as it is not there.
Ref<SceneObject> FindGuidedTarget(std::string_view name);

// Names that this game's screens know by others.
struct GuidedName {
    std::string_view name, path;
    std::string_view screen; // where it is found
};
std::span<const GuidedName> AllGuidedNames();

// A target that is looked for until it is there, and anew when it goes.
class GuidedTarget {
public:
    GuidedTarget() = default;
    GuidedTarget(std::string name) : m_name(std::move(name)) {}
    GuidedTarget(const Ref<SceneObject>& object) : m_object(object) {}
    explicit operator bool() const { return !m_name.empty() || m_object; }

    // Asked in each frame: a quick finger presses it in the next.
    Ref<SceneObject> Find();

private:
    std::string m_name, m_nameThen; // as it was asked for, and the object's own when it was found
    Ref<SceneObject> m_object;
    double m_next = 0; // real time
};
