#include "superstars/stage/StageModel.h"

#include "app/assets/LowEndManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Instantiate.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/RosterAnimHolder.h"
#include "ui/effects/AutoReleaseMaterial.h"

static Ref<SceneObject> FindModel(const WrestlerItem& wrestler)
{
    const Ptr<SkinVisualData>& visual = wrestler.EquipedSkinVisual;
    for (const std::string& path : {wrestler.EntranceTemplate(), wrestler.Template()}) {
        if (path.empty()) continue;
        const Ptr<TemplateAsset> asset = As<TemplateAsset>(ZQXResourceManager::LoadResource(
            visual ? visual->characterAssetBundle() : nullptr, "Characters/" + path, AssetBundleType::OnDemandBundle));
        if (asset && asset->GetRoot()) return asset->GetRoot();
    }
    return nullptr;
}

Routine LoadStageModel(Ptr<WrestlerItem> wrestler, Ref<SceneObject> place, Ref<SceneObject>* model)
{
    if (!wrestler->EquipedSkinVisual) wrestler->EquipSkin("");
    if (const Ptr<SkinVisualData> visual = wrestler->EquipedSkinVisual) {
        co_await SkinVisualData::LoadCharacterAssetBundleRoutine(visual, nullptr, {});
        if (!wrestler->IsEquipedSkinVisualDefault()) co_await SkinVisualData::LoadSSTextureAssetBundleRoutine(visual, nullptr, {});
    }
    const Ref<SceneObject> source = FindModel(*wrestler);
    if (!source) LogWarning("There is no model of " + std::string(wrestler->Form->GroupID()));
    if (source && place) {
        const Ref<SceneObject> made = Instantiate(source, place);
        *model = made;
        made->AddComponent<AutoReleaseMaterial>();
        LowEndManager::FixShadersInWrestler(made);
        EngineExtensions::ChangeLayer(*made, place->GetLayer());
        if (const Ref<FighterFigure> figure = made->GetComponent<FighterFigure>()) figure->SetLook(FighterLook::Of(*wrestler));
    }
    if (wrestler->EquipedSkinVisual) wrestler->EquipedSkinVisual->UnloadCharacterAssetBundle();

    const Ref<RosterAnimHolder>& holder = RosterAnimHolder::Instance();
    const Ref<Animator> animator = *model ? (*model)->GetComponent<Animator>() : nullptr;
    if (!animator || !holder || !holder->RosterOverrideController || wrestler->IntroWrestlerAnimator().empty()) co_return;
    const Ptr<AnimatorController> own = holder->RosterOverrideController->Copy();
    co_await holder->LoadRosterPackageCo(own, wrestler);
    if (animator) animator->SetController(own);
}

std::string_view ClassNameOf(GemType color)
{
    switch (color) {
    case GemType::Blue: return "Acrobat";
    case GemType::Red: return "Powerhouse";
    case GemType::Yellow: return "Showboat";
    case GemType::Black: return "Striker";
    case GemType::Green: return "Technician";
    case GemType::Purple: return "Trickster";
    default: return {};
    }
}
