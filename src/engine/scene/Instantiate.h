#pragma once
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

// A copy of a template, or of a live object as it stands, named source + "(Clone)". References inside the copied tree
// point into the copy, others stay. It keeps its local placement; without a parent it becomes a root of the active scene.
// Created and enabled hooks have run when this returns.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& source, const Ref<SceneObject>& parent = nullptr);
// At a place in the world.
Ref<SceneObject> Instantiate(
    const Ref<SceneObject>& source, Vector3 position, Quaternion rotation, const Ref<SceneObject>& parent = nullptr);

// A copy of the whole object on which the component sits; answers the copy of the component.
Component& InstantiateObjectOf(Component& source, const Ref<SceneObject>& parent);
template <class T>
    requires std::is_base_of_v<Component, T>
Ref<T> Instantiate(const Ref<T>& source, const Ref<SceneObject>& parent = nullptr)
{
    return static_cast<T*>(&InstantiateObjectOf(*source, parent));
}

// All fields that templates fill. References stay as they are.
void CopyFields(const Component& from, Component& to);

// Takes an object or a component out of its parent's children, the layout, the drawing and every search at once.
// Hooks, running code and references still reach it until everything marked is destroyed later in the frame.
void DestroySoon(const Ref<Object>& objectOrComponent);
void DestroySoon(const Ref<Object>& objectOrComponent, float gameSeconds);
// Finishes before it returns.
void DestroyNow(const Ref<Object>& objectOrComponent);
