#pragma once
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

// A tile that waits, switched off, for what a bag brings. None without a template or a place.
template <class Tile>
Ref<Tile> MakeHidden(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent)
{
    if (!prefab || !parent) return nullptr;
    const Ref<SceneObject> object = Instantiate(prefab, parent);
    object->GetTransform().SetLocalPosition({});
    object->SetActive(false);
    return object->GetComponent<Tile>();
}
