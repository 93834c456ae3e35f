#include "ui/VFXManager.h"

#include "engine/core/Math.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(VFXManager) {}

Ref<VFXManager> VFXManager::Instance()
{
    NOT_BUILT();
    return nullptr;
}

Ref<SceneObject> VFXManager::PlayInCanvas(const std::string&, const Ref<SceneObject>&, float, Vector3, Quaternion, bool)
{
    NOT_BUILT();
    return nullptr;
}
