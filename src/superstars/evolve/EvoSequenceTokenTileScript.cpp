#include "superstars/evolve/EvoSequenceTokenTileScript.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/render/Particles.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/StageModel.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(EvoSequenceTokenTileScript)
{
    FIELDS(tokenImage, tokenAnimator, glowAndSplodeTween, TokenExciteDuration, EnergyShotDuration, EnergyPathBendAmt)
    OPTIONAL_FIELDS(starText, StarburstFXTemplate, TokenEnergyFXTemplate, EnergyHitFXTemplate, EnergyShotCurveEase)
}

void EvoSequenceTokenTileScript::OnCreated()
{
    for (const Ref<SceneObject>& effect : {StarburstFXTemplate, TokenEnergyFXTemplate, EnergyHitFXTemplate})
        if (effect) ZQXTemplateManager::FixPrefab(effect);
}

void EvoSequenceTokenTileScript::Populate(const Transform& source, const Ptr<Sprite>& sprite, const std::string& number)
{
    if (tokenImage) tokenImage->SetSprite(sprite);
    auto& own = static_cast<RectTransform&>(GetTransform());
    GetObject().SetParent(nullptr);
    if (const auto* place = dynamic_cast<const RectTransform*>(&source)) {
        const Vector3 scale =
            source.GetObject().GetParent() ? source.GetObject().GetParent()->GetTransform().GetLocalScale() : Vector3{1, 1, 1};
        own.SetSize(place->GetSize() * Vector2{scale.x, scale.y});
    }
    own.SetPosition(source.GetPosition());
    Write(starText, number);
    GetObject().SetActive(true);
}

void EvoSequenceTokenTileScript::SetColorFor6Stars(const Color& color)
{
    if (starText) starText->SetColor(color);
}

// ---- Flight

Ref<SceneObject> EvoSequenceTokenTileScript::AddEffect(const Ref<SceneObject>& source)
{
    if (!source) return nullptr;
    const Ref<SceneObject> effect = Instantiate(source, &GetObject());
    EngineExtensions::ChangeLayer(*effect, GetObject().GetLayer());
    effect->SetActive(true);
    return effect;
}

void EvoSequenceTokenTileScript::BeginFlight(const Ref<SceneObject>& effect)
{
    FlyTokenFxObj = AddEffect(effect);
    StopAnimator();
}

void EvoSequenceTokenTileScript::PlayLoop()
{
    if (!tokenAnimator) return;
    tokenAnimator->SetComponentEnabled(true);
    tokenAnimator->Play("Loop");
}

float EvoSequenceTokenTileScript::LoopSeconds() const
{
    const List<Ptr<AnimationClip>> clips = tokenAnimator ? tokenAnimator->GetPlayingClips() : List<Ptr<AnimationClip>>();
    return clips.empty() || !clips[0] ? 0 : clips[0]->GetLength();
}

void EvoSequenceTokenTileScript::StopAnimator()
{
    if (tokenAnimator) tokenAnimator->SetComponentEnabled(false);
}

// ---- Burst

Routine EvoSequenceTokenTileScript::SpawnBurst(int index)
{
    PlayTween(glowAndSplodeTween);
    co_await Seconds(TokenExciteDuration - 0.1f);
    AddEffect(StarburstFXTemplate);
    co_await ShootEnergy(index);
}

Routine EvoSequenceTokenTileScript::ShootEnergy(int index)
{
    const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance();
    if (!sequence) co_return;
    if (!ZQXLODManager::IsLowEndDevice()) SetSSColorToVFX(AddEffect(TokenEnergyFXTemplate));
    const Ref<Transform> target = sequence->GetStarTargetForEnergy(index);
    Tween::Path(&GetObject(), GetEnergyFlyPath(target->GetPosition(), index), EnergyShotDuration)
        .With(EnergyShotCurveEase)
        .OnEnd(Bind(this, &EvoSequenceTokenTileScript::KillEnergyFX));
    co_await Seconds(EnergyShotDuration);
    if (sequence) sequence->GlowStars();
}

List<Vector3> EvoSequenceTokenTileScript::GetEnergyFlyPath(Vector3 to, int index) const
{
    const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance();
    const Vector3 from = GetTransform().GetPosition();
    float bend = from.x < Screen::Size().x / 2 ? -EnergyPathBendAmt : EnergyPathBendAmt;
    if (sequence->currentAnimMode == AnimSequenceMode::FusingAndFilling_6Stars && sequence->CurrentEvoMode() == EvoSequenceMode::Fuse)
        bend = (EnergyPathBendAmt + 0.5f) * (index % 2 ? 1.0f : -1.0f);
    const Vector3 side{bend * sequence->GetTransform().GetWorldScale().x, 0, 0};
    return {from, Lerp(from, to, 0.3f) + side, Lerp(from, to, 0.7f) + side, to};
}

void EvoSequenceTokenTileScript::KillEnergyFX()
{
    Switch(tokenImage, false);
    Switch(starText, false);
    for (const Ref<Particles>& particles : GetObject().GetComponentsBelow<Particles>()) particles->Stop();
    SetSSColorToVFX(AddEffect(EnergyHitFXTemplate));
}

void EvoSequenceTokenTileScript::SetSSColorToVFX(const Ref<SceneObject>& effect) const
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const Ref<EvoSequenceController> sequence = EvoSequenceController::Instance();
    if (!effect || !stage || !sequence || !sequence->mNewWrestler) return;
    const Color color = stage->ClassColorAssign(ClassNameOf(sequence->mNewWrestler->GetMainGemType()));
    for (const Ref<Particles>& particles : effect->GetComponentsBelow<Particles>(Inactive::Include)) particles->SetStartColor(color);
    for (const Ref<Image>& light : effect->GetComponentsBelow<Image>(Inactive::Include))
        light->SetColor({color.r, color.g, color.b, light->GetColor().a});
}
