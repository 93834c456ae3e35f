#pragma once
#include "engine/scene/SceneObject.h"

// Look-ups in all loaded scenes. Objects are found through an index by name, so asking often is cheap.

// The oldest active object of that name. Also "/UI_Battle_HUD/Background_Ring", a path from a root,
// and "Slot1/TalentBoostButton", the end of a path.
Ref<SceneObject> FindObject(std::string_view nameOrPath);
List<Ref<SceneObject>> FindObjectsWithTag(std::string_view tag); // active ones
List<Ref<SceneObject>> FindEveryObject();                        // inactive and surviving ones too, in hierarchy order

// Below an object, inactive ones included.
Ref<SceneObject> FindChild(const SceneObject& parent, std::string_view path); // "Root1/Highlight", from its children on
Ref<SceneObject> FindBelow(SceneObject& top, std::string_view name);          // depth first, itself included; so are these
List<Ref<SceneObject>> FindNamesBelow(SceneObject& top, std::string_view partOfName);
List<Ref<SceneObject>> FindTagsBelow(SceneObject& top, std::string_view tag);

// Components by class, base class or interface, in hierarchy order.
template <class T>
Ref<T> FindFirst(Inactive inactive = Inactive::Skip);
template <class T>
List<Ref<T>> FindEvery(Inactive inactive = Inactive::Skip);

// ---- How it works

struct FoundComponent {
    Component* component = nullptr;
    void* typed = nullptr; // the address as the class that was asked for
};

// A class, base class or interface that is searched for. Whether components of a class are of this kind, and where the
// kind lies in them, is remembered: a dynamic cast is slow and asked very often.
struct ComponentKind {
    void* (*cast)(Component& component);
    std::vector<int32_t> offsets = {}; // by number of class
    void* In(Component& component);
};
template <class T>
ComponentKind& KindOf()
{
    static ComponentKind kind{[](Component& component) -> void* { return dynamic_cast<T*>(&component); }};
    return kind;
}

enum class Where { Here, Above, Below, Everywhere };
FoundComponent FindComponent(Where where, const SceneObject* from, ComponentKind& kind, Inactive inactive);
std::vector<FoundComponent> FindComponents(Where where, const SceneObject* from, ComponentKind& kind, Inactive inactive);

template <class T>
Ref<T> FindIn(Where where, const SceneObject* from, Inactive inactive)
{
    FoundComponent found = FindComponent(where, from, KindOf<T>(), inactive);
    return found.component ? Ref<T>(found.component->GetLink(), found.typed) : nullptr;
}
template <class T>
List<Ref<T>> FindAllIn(Where where, const SceneObject* from, Inactive inactive)
{
    List<Ref<T>> all;
    for (FoundComponent& found : FindComponents(where, from, KindOf<T>(), inactive))
        all.emplace_back(found.component->GetLink(), found.typed);
    return all;
}

template <class T>
Ref<T> FindFirst(Inactive inactive)
{
    return FindIn<T>(Where::Everywhere, nullptr, inactive);
}
template <class T>
List<Ref<T>> FindEvery(Inactive inactive)
{
    return FindAllIn<T>(Where::Everywhere, nullptr, inactive);
}

template <class T>
Ref<T> SceneObject::GetComponent() const
{
    return FindIn<T>(Where::Here, this, Inactive::Include);
}
template <class T>
Ref<T> SceneObject::GetComponentAbove(Inactive inactive) const
{
    return FindIn<T>(Where::Above, this, inactive);
}
template <class T>
Ref<T> SceneObject::GetComponentBelow(Inactive inactive) const
{
    return FindIn<T>(Where::Below, this, inactive);
}
template <class T>
List<Ref<T>> SceneObject::GetComponents() const
{
    return FindAllIn<T>(Where::Here, this, Inactive::Include);
}
template <class T>
List<Ref<T>> SceneObject::GetComponentsAbove(Inactive inactive) const
{
    return FindAllIn<T>(Where::Above, this, inactive);
}
template <class T>
List<Ref<T>> SceneObject::GetComponentsBelow(Inactive inactive) const
{
    return FindAllIn<T>(Where::Below, this, inactive);
}
template <class T>
T& SceneObject::GetOrAddComponent()
{
    Ref<T> found = GetComponent<T>();
    return found ? *found : AddComponent<T>();
}

template <class T>
Ref<T> Component::GetComponent() const
{
    return GetObject().GetComponent<T>();
}
template <class T>
Ref<T> Component::GetComponentAbove(Inactive inactive) const
{
    return GetObject().GetComponentAbove<T>(inactive);
}
template <class T>
Ref<T> Component::GetComponentBelow(Inactive inactive) const
{
    return GetObject().GetComponentBelow<T>(inactive);
}
template <class T>
List<Ref<T>> Component::GetComponents() const
{
    return GetObject().GetComponents<T>();
}
template <class T>
List<Ref<T>> Component::GetComponentsAbove(Inactive inactive) const
{
    return GetObject().GetComponentsAbove<T>(inactive);
}
template <class T>
List<Ref<T>> Component::GetComponentsBelow(Inactive inactive) const
{
    return GetObject().GetComponentsBelow<T>(inactive);
}
