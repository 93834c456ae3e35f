#include "ui/stack/UILoader.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuBaseScript.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"

Ref<SceneObject> UILoading::MakeBelow(SceneObject& loader, const std::string& prefabPath)
{
    const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate(prefabPath);
    return prefab ? Instantiate(prefab, &loader) : nullptr;
}

void UILoading::SetCanvasCamera(const Ref<SceneObject>& object, const Ref<Camera>& camera)
{
    if (const Ref<Canvas> canvas = object ? object->GetComponent<Canvas>() : nullptr) canvas->SetCamera(camera);
}

void UILoading::AddToBottomMenu(const Ref<SceneObject>& object)
{
    const Ref<MenuBaseScript> panel = object ? object->GetComponentBelow<MenuBaseScript>(Inactive::Include) : nullptr;
    if (panel && BottomMenuController::HasInstance()) BottomMenuController::Instance()->AddMenuBase(panel);
}
