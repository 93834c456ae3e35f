#include "battle/results/PostMatchPanelLoader.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/results/PostMatchController_r16.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"

DESCRIBE(PostMatchPanelLoader) { SCENE("BattleScene_R50"); }

Ref<PostMatchController_r16> PostMatchPanelLoader::GetController()
{
    const Ref<PostMatchPanelLoader>& loader = Instance();
    if (!loader) return nullptr;
    Ref<PostMatchController_r16>& panel = loader->theController;
    if (!panel) {
        const Ref<SceneObject> prefab = ZQXResourceManager::LoadTemplate(loader->templateName);
        if (!prefab) return nullptr;
        panel = Instantiate(prefab, &loader->GetObject())->GetComponent<PostMatchController_r16>();
        if (const Ref<Canvas> canvas = panel->GetComponent<Canvas>()) canvas->SetComponentEnabled(false); // the ring is still to be seen
    }
    panel->Begin();
    return panel;
}

void PostMatchPanelLoader::DestroyController()
{
    if (theController) DestroySoon(&std::exchange(theController, nullptr)->GetObject());
}
