#include "engine/scene/SendMessage.h"

#include "engine/core/Guard.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

void SendMessage(const Ref<SceneObject>& object, std::string_view operation, const Any& argument)
{
    if (!object || !object->IsActive()) return;
    for (const Ref<Component>& component : object->GetComponents<Component>())
        Guarded(operation, [&] {
            if (component) component->GetClass().Call(*component, operation, argument);
        });
}

void SendMessageBelow(const Ref<SceneObject>& top, std::string_view operation, const Any& argument)
{
    if (!top || !top->IsActive()) return;
    SendMessage(top, operation, argument);
    if (top)
        for (const Ref<SceneObject>& child : top->Children()) SendMessageBelow(child, operation, argument);
}

void SendMessageToAll(std::string_view operation, const Any& argument)
{
    List<Ref<SceneObject>> roots;
    for (Scene* scene : SceneManager::Loaded()) roots.AddAll(scene->Roots());
    for (const Ref<SceneObject>& root : roots) SendMessageBelow(root, operation, argument);
}
