#include "ui/effects/VFXManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "core/OptionalFields.h"
#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "ui/effects/VFXSelfDestroy.h"
#include "ui/TemplateParts.h"

DESCRIBE(VFXManager)
{
    TEMPLATE("Prefabs/VFXManager");
    FIELDS(vfx_list, vfx_damage_label, vfx_critFrame)
    OPTIONAL_FIELDS(vfx_premoves)
}

DESCRIBE(VFXManagerLoader)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

Ref<VFXManager> VFXManager::Instance() { return VFXManagerLoader::Find(); }

void VFXManager::OnCreated()
{
    for (Ref<SceneObject>& effect : vfx_list) effect = ZQXTemplateManager::FixPrefab(effect);
    vfx_damage_label = ZQXTemplateManager::FixPrefab(vfx_damage_label);
}

static Ref<SceneObject> FindEffect(const std::string& name) { return ZQXResourceManager::LoadTemplate("VFX/" + name); }

static void EndAfter(const Ref<SceneObject>& effect, float duration)
{
    VFXSelfDestroy& end = effect->AddComponent<VFXSelfDestroy>();
    if (std::abs(duration - VFXManager::kUntilFaded) < 1e-4f) end.StartAutoDestroy();
    else end.StartDestroyAfter(duration);
}

Ref<SceneObject> VFXManager::PlayVFX(int index, Vector3 position)
{
    return index >= 0 && index < vfx_list.Count() ? PlayVFX(vfx_list[size_t(index)], position) : nullptr;
}

Ref<SceneObject> VFXManager::PlayVFX(const std::string& name, Vector3 position) { return PlayVFX(FindEffect(name), position); }

Ref<SceneObject> VFXManager::PlayVFX(const Ref<SceneObject>& effect, Vector3 position)
{
    return effect ? Instantiate(effect, position, Quaternion()) : nullptr;
}

Ref<SceneObject> VFXManager::Play(const std::string& name, float duration, Vector3 position, Quaternion)
{
    Ref<SceneObject> effect = PlayVFX(name, position); // always upright
    if (effect) EndAfter(effect, duration);
    return effect;
}

Ref<SceneObject> VFXManager::PlayInCanvas(
    const std::string& name, const Ref<SceneObject>& parent, float duration, Vector3 position, Quaternion rotation, bool isAutoDestroy)
{
    const Ref<SceneObject> prefab = FindEffect(name);
    if (!prefab) return nullptr;
    Ref<SceneObject> effect = Instantiate(prefab, parent);
    effect->GetTransform().SetPosition(position);
    effect->GetTransform().SetRotation(rotation);
    if (isAutoDestroy) EndAfter(effect, duration);
    return effect;
}

Ref<SceneObject> VFXManager::ReplaceAt(const Ref<SceneObject>& anchor, const std::string& name)
{
    Empty(anchor);
    const Ref<VFXManager> effects = anchor ? Instance() : nullptr;
    return effects ? effects->PlayInCanvas(name, anchor, 0, anchor->GetTransform().GetPosition(), {}, false) : nullptr;
}
