#include "battle/fight/WrestlerModel.h"

#include "app/assets/LowEndManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/fight/MoveActors.h"
#include "battle/fight/StrikeExclusionScript.h"
#include "battle/fight/WrestlerFightPreview.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(WrestlerModel) {}

Routine WrestlerModel::LoadBundles(Ptr<WrestlerItem> wrestler)
{
    const Ptr<SkinVisualData> visual = wrestler->EquipedSkinVisual;
    if (!visual || !ZQXResourceManager::LoadSSFromODB()) co_return;
    co_await SkinVisualData::LoadCharacterAssetBundleRoutine(visual, nullptr, {});
    if (!wrestler->IsEquipedSkinVisualDefault()) co_await SkinVisualData::LoadSSTextureAssetBundleRoutine(visual, nullptr, {});
}

Ref<WrestlerModel> WrestlerModel::Load(
    const WrestlerItem& wrestler, const Ref<SceneObject>& parent, const Ptr<AnimatorController>& controller)
{
    const Ptr<SkinVisualData>& visual = wrestler.EquipedSkinVisual;
    const Ptr<TemplateAsset> asset = As<TemplateAsset>(ZQXResourceManager::LoadResource(
        visual ? visual->characterAssetBundle() : nullptr, "Characters/" + wrestler.Template(), AssetBundleType::OnDemandBundle));
    const Ref<SceneObject> loaded = asset ? asset->GetRoot() : nullptr;
    if (!loaded) return nullptr;
    const Ref<SceneObject> object = Instantiate(loaded, parent);
    LowEndManager::FixShadersInWrestler(object);
    const Ref<WrestlerModel> model = &object->AddComponent<WrestlerModel>();
    if (!model->animator) return model;
    if (controller) model->animator->SetController(controller);
    SetIndex(*model->animator, "Size_Index", "Size_ID", int(wrestler.Form->SSGroup()->BodyGroup()));
    return model;
}

void WrestlerModel::OnCreated()
{
    animator = GetComponent<Animator>();
    head = FindBelow(GetObject(), "Puppet_Head");
    pelvis = FindBelow(GetObject(), "Puppet_Pelvis");
    renderers = GetComponentsBelow<Renderer>();
    exclusion = GetComponent<StrikeExclusionScript>();
    if (!WrestlerFightPreview::Instance()) return;
    for (const Ref<SkinnedMeshRenderer>& skin : GetComponentsBelow<SkinnedMeshRenderer>(Inactive::Include)) skin->SetReceivesShadows(false);
}
