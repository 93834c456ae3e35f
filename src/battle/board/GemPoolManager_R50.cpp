#include "battle/board/GemPoolManager_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

DESCRIBE(GemPoolManager_R50) {}

Ref<PZGameBlockUI_R50> GemPoolManager_R50::Spawn()
{
    while (!m_gems.empty()) {
        const Ref<PZGameBlockUI_R50> gem = m_gems.front();
        m_gems.RemoveAt(0);
        if (!gem) continue;
        constexpr float kUsualScale = 0.65f; // until whoever takes it sets its own
        gem->GetTransform().SetLocalScale(Vector3(1, 1, 1) * kUsualScale);
        gem->GetObject().SetActive(true);
        return gem;
    }
    return nullptr;
}

void GemPoolManager_R50::Despawn(const Ref<PZGameBlockUI_R50>& gem)
{
    if (!gem) return;
    SceneObject& object = gem->GetObject();
    object.SetParent(&GetObject(), Keep::Local);
    object.SetActive(false);
    PZGameBlockUI_R50& fresh = object.AddComponent<PZGameBlockUI_R50>();
    CopyFields(*gem, fresh); // those that its template fills
    m_gems.Add(&fresh);
    DestroyNow(gem);
}
