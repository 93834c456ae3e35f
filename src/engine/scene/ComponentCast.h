#pragma once
#include "engine/scene/SceneObject.h"

// For code that walks the components of many objects in every frame: these casts are remembered by class and make no Ref.

// The component as that class, base class or interface; none when it is something else.
template <class T>
T* AsKind(Component& component)
{
    return static_cast<T*>(KindOf<T>().In(component));
}

// The same, but none while the component is not running.
template <class T>
T* AsRunning(Component& component)
{
    return component.IsComponentRunning() ? AsKind<T>(component) : nullptr;
}

// The first running component of that kind on the object.
template <class T>
T* FindRunning(const SceneObject& object)
{
    for (Component* component : object.ComponentsInPlace())
        if (T* found = AsRunning<T>(*component)) return found;
    return nullptr;
}
