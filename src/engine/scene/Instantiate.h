#pragma once
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

// A copy of a template or of a live object as it stands, named source + "(Clone)". References inside the copied tree
// point into the copy, others stay. It keeps the local placement; without a parent it becomes a root of the active scene.
// The created and enabled hooks have run when this returns.
Ref<SceneObject> Instantiate(Ref<SceneObject> source, Ref<SceneObject> parent = nullptr);
Ref<SceneObject> Instantiate(Ref<SceneObject> source, const Vector3& position, const Quaternion& rotation, Ref<SceneObject> parent = nullptr);

// A copy of the whole object on which the component sits; returns the copy of the component.
template <class T> requires std::is_base_of_v<Component, T>
Ref<T> Instantiate(const Ref<T>& source, Ref<SceneObject> parent = nullptr);

// Takes an object or a component out of its parent's children, the layout, the drawing and every search at once.
// Hooks, running code and references reach it until the end of the frame's step.
void DestroySoon(Ref<Object> objectOrComponent);
void DestroySoon(Ref<Object> objectOrComponent, float gameSeconds);
// Finishes before it returns.
void DestroyNow(Ref<Object> objectOrComponent);
