#include "core/EngineExtensions.h"

#include "engine/scene/SceneObject.h"

void EngineExtensions::ChangeLayer(SceneObject& object, int layer)
{
    object.SetLayer(layer);
    for (SceneObject* child : object.ChildrenInPlace()) ChangeLayer(*child, layer);
}
