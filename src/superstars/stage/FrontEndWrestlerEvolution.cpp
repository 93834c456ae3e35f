#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/fight/WrestlerClipEventReceiver.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/StageModel.h"

// What the superstar on the stage does while he becomes better.

void FrontEndWrestlerController::PlayWrestlerAnim(const std::string& trigger, int n)
{
    if (n >= 0 && n < kSlots && mLoadedWrestlerAnim[size_t(n)]) mLoadedWrestlerAnim[size_t(n)]->SetTrigger(trigger);
}

void FrontEndWrestlerController::PlayBattleStartAnimForAll()
{
    for (int n = 0; n < kSlots; n++) PlayWrestlerAnim("Roster_Taunt", n);
}

void FrontEndWrestlerController::FrontEndLightAnim()
{
    if (lightAnim && !ZQXLODManager::IsLowEndDevice()) lightAnim->SetTrigger("Light_Darken");
}

void FrontEndWrestlerController::PlayWrestlerFuseEvoAnim(const std::string& trigger, int n)
{
    const Ref<SceneObject> model = GetLoadedModel(n);
    if (ZQXLODManager::IsLowEndDevice() || !model) return;
    HideUnhideProp(true, n);
    if (const Ref<Animator>& animator = mLoadedWrestlerAnim[size_t(n)]) {
        const Ref<Camera> camera = FaceCamera();
        for (const Ref<Animator>& each : {animator, camera ? camera->GetComponent<Animator>() : nullptr, lightAnim})
            if (each) each->SetTrigger(trigger);
        animator->SetBool("ClothSmbFlag", true);
    }
    const Ref<SceneObject> effect = ZQXResourceManager::LoadTemplate("VFX/PowerUp/VFX_" + trigger + "_" + ClassOfSlot(n));
    if (effect) Instantiate(effect, model)->GetTransform().SetPosition(model->GetTransform().GetPosition());
}

static bool IsPlayingState(const Ref<Animator>& animator, const char* state) { return animator && animator->IsInState(state); }

void FrontEndWrestlerController::StopWrestlerAnimFromEvoEnhanceSequence(EvoSequenceMode mode, int n)
{
    const Ref<SceneObject> model = GetLoadedModel(n);
    if (ZQXLODManager::IsLowEndDevice() || !model || !mLoadedWrestlerAnim[size_t(n)]) return;
    if (const Ref<Animator>& animator = mLoadedWrestlerAnim[size_t(n)]; IsPlayingState(animator, "Fuse")) {
        if (const Ref<WrestlerClipEventReceiver> events = model->GetComponent<WrestlerClipEventReceiver>())
            for (const char* part : {"Off", "LayerOff"}) events->AnimOffsetSwitch(part);
        animator->Play("Roster_Idle");
        const std::string effects = std::string("VFX_") + (mode == EvoSequenceMode::FillUpHollowStar ? "Fuse" : "");
        for (const Ref<SceneObject>& effect : FindNamesBelow(*model, effects)) effect->SetActive(false);
    }
    const Ref<Camera> camera = FaceCamera();
    if (const Ref<Animator> rig = camera ? camera->GetComponent<Animator>() : nullptr; IsPlayingState(rig, "Fuse_Cam")) rig->Play("Empty");
}

void FrontEndWrestlerController::HideUnhideProp(bool hide, int n)
{
    const Ref<SceneObject> model = GetLoadedModel(n);
    if (!model) return;
    for (const Ref<SceneObject>& prop : FindNamesBelow(*model, "Prop")) prop->SetActive(!hide);
}

// Back to the front by the shorter way.
Routine FrontEndWrestlerController::WrestlerRotationReset(int n)
{
    const Ref<SceneObject> model = GetLoadedModel(n);
    if (ZQXLODManager::IsLowEndDevice() || !model) co_return;
    float angle = model->GetTransform().GetLocalEulerAngles().y;
    angle -= 360 * std::floor(angle / 360);
    while (model && angle != 0) {
        const float target = angle <= 180 ? 0 : 360;
        angle += (target - angle) * std::min(Clock::GameDelta() * 3, 1.0f);
        if (std::abs(target - angle) <= 0.01f) angle = 0;
        model->GetTransform().SetLocalEulerAngles({0, angle, 0});
        if (angle != 0) co_await NextFrame();
    }
}

void FrontEndWrestlerController::EnableCloth(bool enable, const Ref<SceneObject>& model)
{
    const Ref<SceneObject> dressed = model ? model : mLoadedWrestlerModels[0];
    if (!dressed) return;
    for (const Ref<Cloth>& cloth : dressed->GetComponentsBelow<Cloth>(Inactive::Include)) cloth->SetComponentEnabled(enable);
}

// ---- The poster that burns up in him

static std::string BurnEffect(const std::string& className) { return "VFX/PowerUp/VFX_PosterEffect_" + className; }

Ref<SceneObject> FrontEndWrestlerController::GetBurningPoster(int n)
{
    if (!GetLoadedModel(n) || ZQXLODManager::IsLowEndDevice()) return nullptr;
    const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance();
    const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate("VFX/PowerUp/VFX_Poster_Burn");
    if (!sequence || !source) return nullptr;
    const Ref<SceneObject> effect = Instantiate(source, &sequence->FlyingTokenParent->GetObject());
    if (const Ref<Animator> animator = effect->GetComponentBelow<Animator>(Inactive::Include)) animator->SetSpeed(0);
    const Ref<SceneObject> paper = FindBelow(*effect, "Paper");
    if (const Ref<Image> picture = paper ? paper->GetComponent<Image>() : nullptr) picture->SetSprite(sequence->PosterSprite());
    return effect;
}

void FrontEndWrestlerController::TriggerBurning(const Ref<SceneObject>& poster, int n)
{
    if (!poster) return;
    if (const Ref<Animator> animator = poster->GetComponentBelow<Animator>(Inactive::Include)) animator->SetSpeed(1);
    const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate(BurnEffect(ClassOfSlot(n)));
    const Ref<SceneObject> place = FindBelow(*poster, "PosterEffect_Spawn");
    if (source && place) Instantiate(source, place);
}

void FrontEndWrestlerController::ForceEndBurningPoster(const Ref<SceneObject>& poster, int n)
{
    const Ref<Animator> animator = poster ? poster->GetComponentBelow<Animator>(Inactive::Include) : nullptr;
    if (!animator || animator->GetSpeed() == 0) return;
    animator->SetSpeed(0);
    const Ref<SceneObject> source = ZQXResourceManager::LoadTemplate(BurnEffect(ClassOfSlot(n)));
    const Ref<SceneObject> place = FindBelow(*poster, "PosterEffect_Spawn");
    if (!source || !place) return;
    for (const Ref<SceneObject>& fire : FindNamesBelow(*place, source->GetName())) fire->SetActive(false);
}

// ---- Colours

Color FrontEndWrestlerController::ClassColorAssign(std::string_view className) const
{
    static constexpr std::string_view kOrder[] = {"Acrobat", "Powerhouse", "Showboat", "Striker", "Technician", "Trickster"};
    const size_t place = size_t(std::ranges::find(kOrder, className) - kOrder);
    return place < std::size(kOrder) && place < classColors.size() ? classColors[place] : Color{0, 0, 0, 0};
}

void FrontEndWrestlerController::FuseEvoVFXLowRes(const Ref<SceneObject>& effect, std::string_view className)
{
    if (!effect || !ZQXLODManager::IsLowEndDevice()) return;
    for (const Ref<Particles>& particles : effect->GetComponentsBelow<Particles>(Inactive::Include))
        particles->SetStartColor(ClassColorAssign(className));
}

std::string FrontEndWrestlerController::ClassOfSlot(int n) const
{
    const Ptr<WrestlerItem> wrestler = GetLoadedWrestlerItem(n);
    return wrestler ? std::string(ClassNameOf(wrestler->GetMainGemType())) : std::string();
}
