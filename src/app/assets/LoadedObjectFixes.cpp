// What the resource manager does to every object that it hands out.

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Material.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"

void ZQXResourceManager::FixLoadedResource(SceneObject& object)
{
    FixAudioMixers(object);
    ApplyFastUIShaderForFPS(object);
}

// The player's volumes reach only the groups of the one live mixer.
void ZQXResourceManager::FixAudioMixers(SceneObject& object)
{
    if (!HasInstance()) return;
    Ptr<AudioMixer>& mixer = Instance()->audioMixer;
    if (const Ptr<AudioMixer> live = LKAssetBundleDownloader::masterMixer()) mixer = live; // a reload may bring another
    if (!mixer) return;
    for (const Ref<AudioSource>& source : object.GetComponentsBelow<AudioSource>(Inactive::Include))
        if (const Ptr<AudioGroup> group = source->group ? mixer->FindGroup(source->group->GetName()) : nullptr) source->group = group;
}

void ZQXResourceManager::ApplyFastUIShaderToChildren(SceneObject& object)
{
    if (!ZQXLODManager::IsLowFPS()) return;
    for (const Ref<Graphic>& graphic : object.GetComponentsBelow<Graphic>(Inactive::Include)) ApplyFastUIShaderToSingle(graphic);
}

bool ZQXResourceManager::ApplyFastUIShaderToSingle(const Ref<Graphic>& graphic)
{
    static const Ptr<Material> fast = New<Material>("FastUI", Shader::Find("ZQX/ZQX_UI_Fast-Default"));
    if (!graphic) return false;
    const Ptr<Material>& material = graphic->GetMaterial();
    if (material != fast && material->GetName() != "Default UI Material") return false;
    const bool isMasked = bool(graphic->GetComponentAbove<Mask>(Inactive::Include)); // the fast one knows no masks
    graphic->SetMaterial(isMasked ? nullptr : fast);
    return !isMasked;
}
