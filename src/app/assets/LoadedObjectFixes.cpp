#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Material.h"
#include "engine/ui/Graphic.h"

void ZQXResourceManager::ApplyFastUIShaderToChildren(SceneObject& object)
{
    if (!ZQXLODManager::IsLowFPS()) return;
    static const Ptr<Material> fast = New<Material>("FastUI", Shader::Find("ZQX/ZQX_UI_Fast-Default"));
    for (const Ref<Graphic>& graphic : object.GetComponentsBelow<Graphic>(Inactive::Include)) graphic->SetMaterial(fast);
}
