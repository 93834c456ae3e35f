#include "battle/fight/WrestlerClipEventReceiver.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXSoundPlayer.h"
#include "battle/fight/AbilityAnimTriggerData.h"
#include "battle/fight/AnimationEventData.h"
#include "battle/fight/FightHall.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/effects/VFXDamageLabel.h"
#include "ui/effects/VFXManager.h"
#include "ui/text/Grouped.h"

static constexpr int kCriticalSound = 13, kCriticalEffect = 3;
static constexpr int kGemDodgeEnds = 28;   // the kind of event that does it
static constexpr float kCrowdHops = 0.05f; // m by which a fall shakes the picture

DESCRIBE(WrestlerClipEventReceiver)
{
    OPERATIONS(PlayIndexedEvent, PlayIndexedVFX, PlayNamedVFX, HideUnhideOBJ, AnimOffsetSwitch, PlayRandomImpact, ShakeCamera,
        FireNamedTrigger, SetNamedBoolean, SetEnableProp, DestroyVFX)
}

static Ref<Animator> Rig()
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    return camera ? camera->StyleCam.CamAlignNodeAnim : nullptr;
}

void WrestlerClipEventReceiver::OnFirstFrame()
{
    mAnim = GetComponent<Animator>();
    mAnimOffset = GetComponent<WrestlerAnimOffset>();
    mAnimOffsetFlag = mAnimOffset && mAnimOffset->IsComponentEnabled();
}

// ---- Blows

// A dodged one has no effect.
bool WrestlerClipEventReceiver::Hits(const AnimationEventData& event) const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (event.DamagePercent <= 0) return false;
    if (!game) return true;
    return !game->wasDodgeMove && (!game->wasDodgeGem || game->wasUseAbility);
}

static bool ShowsDodge(const LKGame_R50& game)
{
    return (game.wasDodgeGem && !game.wasUseAbility) || game.wasDodgeMove || !game.refilledMPOnDodgeMove;
}

void WrestlerClipEventReceiver::PlayIndexedEvent(int place)
{
    const Ptr<AnimationEventData> row = AnimationEventDataManager::Instance().GetData(place);
    if (!row || row->IDIndex < 0) return;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();

    if (row->SoundIndex >= 0)
        if (const Ref<ZQXSoundPlayer> sounds = ZQXSoundPlayer::Instance())
            sounds->PlayIndexedGenericSound(game && game->wasCritGem ? kCriticalSound : row->SoundIndex);
    Ref<SceneObject> effect;
    if (Hits(*row) && row->VFXIndex >= 0)
        effect = PlayEffectAt(row->VFXBoneName, game && (game->wasCritGem || game->wasCritMove) ? kCriticalEffect : row->VFXIndex);
    const int damage = row->DamagePercent > 0 ? AttackAnimationEvent(row->DamagePercent) : 0;
    if (!row->FacialAnim.empty()) TriggerFacialAnimation(row->FacialAnim);
    if (row->AnimFinished) EndEarly();
    if (camera && row->RopeFadeDisabled) camera->mEnableRayCast = false;
    if (camera && row->RopeFadeEnabled) camera->mEnableRayCast = true;
    if (row->PropDisabled) SetAbilityProp(false);
    if (row->PropEnabled) SetAbilityProp(true);

    if (damage > 0 && effect && camera) SpawnDamageLabel(effect, damage);
    if (game && ShowsDodge(*game))
        if (const Ref<SceneObject> part = FindChildObject(row->VFXBoneName)) SpawnDamageLabel(part, damage);
    if (row->SuspendCamera && camera) camera->StartCameraSuspend();
    SkipAhead(*row);
    if (row->IDIndex == kGemDodgeEnds && game) game->wasDodgeGem = false;
}

int WrestlerClipEventReceiver::AttackAnimationEvent(float percent)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    if (!game || !fight) return 0;
    for (int side : {0, 1})
        if (fight->Wrestlers[size_t(side)] && &fight->Wrestlers[size_t(side)]->GetObject() == &GetObject())
            return game->OnAttackAnimationEvent(LKGame_R50::InRing(ToPlayerType(side)), percent);
    return 0;
}

// The sequence is over, although the clip goes on.
void WrestlerClipEventReceiver::EndEarly()
{
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    if (!fight || !fight->AllowTurnInterrupt) return;
    fight->SetAnimEventInterrupt(true);
    fight->OnAnimSequenceCompleted();
    if (mAnim) mAnim->SetBool("Anim_Interrupt", true);
}

void WrestlerClipEventReceiver::SkipAhead(const AnimationEventData& event)
{
    FightStage* const stage = FightStage::Current();
    if (!mAnim || !stage || (!event.SkipAnim && !event.SkipRing)) return;
    const float time = mAnim->GetNormalizedTime() + stage->GetSkipValue();
    if (event.SkipAnim) {
        mAnim->Play(std::string(mAnim->GetStateName()), 0, time);
        if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->JumpNormalizedTime(mAnim->GetInt("Player_ID"));
    }
    const Ref<Animator> ring = stage->GetEnvironmentAnim();
    if (event.SkipRing && ring) ring->Play(std::string(ring->GetStateName()), 0, time);
}

void WrestlerClipEventReceiver::ShakeCamera(float power)
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (!camera) return;
    camera->CameraShakePower = power;
    camera->DoCameraShake();
    const Ref<FightHallPicture> hall = power > kCrowdHops ? FindFirst<FightHallPicture>() : nullptr;
    if (hall) hall->LetCrowdHop();
}

// ---- The number of a hit

// The next hit of a combination has its number below those that still rise.
static Vector2 BelowOthers(Vector2 place, const SceneObject& numbers, const SceneObject& own)
{
    constexpr Vector2 kSize{170, 90};
    for (const Ref<SceneObject>& other : numbers.Children()) {
        if (!other || other.get() == &own || !other->GetComponent<VFXDamageLabel>()) continue;
        const Vector2 taken = other->GetRectTransform().GetAnchoredPosition();
        if (std::abs(taken.x - place.x) < kSize.x && std::abs(taken.y - place.y) < kSize.y) place.y = taken.y - kSize.y;
    }
    return place;
}

void WrestlerClipEventReceiver::SpawnDamageLabel(const Ref<SceneObject>& place, int damage)
{
    const Ref<ParticleCanvasController>& canvas = ParticleCanvasController::Instance();
    const Ref<VFXManager> effects = VFXManager::Instance();
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (!canvas || !canvas->rectTransform || !canvas->VFXSpawnPoint || !effects || !effects->vfx_damage_label || !camera ||
        !camera->FightCam)
        return;
    const Ref<SceneObject> object = Instantiate(effects->vfx_damage_label, &canvas->VFXSpawnPoint->GetObject());
    const Ref<VFXDamageLabel> label = object->GetComponent<VFXDamageLabel>();
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (label && label->VfxDodge) label->VfxDodge->SetActive(false);
    if (!label || !game || !label->TxtDamage) return;

    Vector3 point = place->GetTransform().GetPosition();
    point.z = 0;
    // The fight takes the upper part of the screen.
    const Rect screen = canvas->rectTransform->GetRect(), view = camera->FightCam->GetViewport();
    const Vector3 seen = camera->FightCam->WorldToViewport(point);
    const Vector2 wanted{(view.x + seen.x * view.width - 0.5f) * screen.width, (view.y + seen.y * view.height - 0.5f) * screen.height};
    object->GetRectTransform().SetAnchoredPosition(BelowOthers(wanted, canvas->VFXSpawnPoint->GetObject(), *object));

    static constexpr Color kGold = Color::FromBytes(255, 218, 41), kRed{1, 0, 0, 1}, kGreen = Color::FromBytes(1, 255, 121);
    const bool isCritical = game->wasCritGem || (game->wasCritMove && game->showCritMove), dodged = ShowsDodge(*game);
    label->TxtDamage->SetText(Grouped(damage));
    label->TxtDamage->SetColor(dodged ? kGreen : isCritical ? kGold : kRed);
    if (label->TxtCrit) {
        label->TxtCrit->SetText(ZQXLocalization::Get("!!R41_CRITICAL_TEXT_IN_BATTLE"));
        label->TxtCrit->GetObject().SetActive(isCritical && !dodged);
    }
    if (label->RadialShatter) label->RadialShatter->GetObject().SetActive(isCritical && !dodged);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (!dodged) {
        if (isCritical && effects->vfx_critFrame && hud && hud->critFrameTf) {
            Transform& frame = Instantiate(effects->vfx_critFrame, &hud->critFrameTf->GetObject())->GetTransform();
            frame.SetLocalPosition({});
            frame.SetLocalScale({1.1f, 1.1f, 1.1f});
        }
        return;
    }

    if (label->VfxDodge) label->VfxDodge->SetActive(true);
    if (game->wasDodgeGem && !game->wasUseAbility) label->TxtDamage->SetText(ZQXLocalization::Get("!!R41_DODGE_TEXT_IN_BATTLE"));
    if (!game->wasDodgeMove && game->refilledMPOnDodgeMove) return;
    label->TxtDamage->SetText(ZQXLocalization::Get("!!R41_BREAK_TEXT_IN_BATTLE"));
    // Part of what the dodged move has cost comes back.
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    const Ptr<PlayerState>& player = game->currentPlayer;
    for (const Ptr<AbilityState>& move : player&& fight ? player->AbilitySet : List<Ptr<AbilityState>>()) {
        if (!move || !move->Item || !move->Item->Form || move->Item->Form->ID != fight->dodgedAbilityID) continue;
        move->FillAbilityMeter(std::max(0, move->GetLinkBasedCost() - MiscParams::Instance().DodgedAbilityCost));
        if (hud) hud->UpdateAbilityFillTileImage(player->Type);
    }
    game->refilledMPOnDodgeMove = true;
}

// ---- Effects

Ref<SceneObject> WrestlerClipEventReceiver::FindChildObject(const std::string& name) const { return FindBelow(GetObject(), name); }

// Stays with the part that it plays on.
static void Attach(const Ref<SceneObject>& effect, const Ref<SceneObject>& parent)
{
    effect->SetParent(parent);
    effect->GetTransform().SetLocalRotation({});
}

Ref<SceneObject> WrestlerClipEventReceiver::PlayEffectAt(const std::string& part, int index)
{
    const Ref<SceneObject> place = FindChildObject(part);
    const Ref<VFXManager> effects = VFXManager::Instance();
    const Ref<SceneObject> effect = place && effects ? effects->PlayVFX(index, place->GetTransform().GetPosition()) : nullptr;
    if (effect) Attach(effect, place);
    return effect;
}

void WrestlerClipEventReceiver::PlayIndexedVFX(ClipEvent event) { PlayEffectAt(event.text, event.whole); }

void WrestlerClipEventReceiver::PlayNamedVFX(ClipEvent event)
{
    if (event.whole == 1 && ZQXLODManager::IsLowEndDevice()) return;
    Guarded("named effect", [&] {
        const std::vector<std::string> words = Split(event.text, ':');
        auto word = [&](size_t i) { return i < words.size() ? words[i] : std::string(); };
        const Ref<VFXManager> effects = VFXManager::Instance();
        const bool isModel = word(0) == "Null";
        const Ref<SceneObject> place = isModel ? Ref<SceneObject>(GetObject()) : FindChildObject(word(0));
        if (!place || !effects) return;
        const Vector3 point = place->GetTransform().GetPosition();
        const Ref<SceneObject> source = isModel ? As<SceneObject>(event.object) : nullptr;
        const Ref<SceneObject> effect = source ? effects->PlayVFX(source, point) : effects->PlayVFX(word(1), point);
        if (!effect) return;
        EngineExtensions::ChangeLayer(*effect, GetObject().GetLayer());
        Attach(effect, place);
        if (ToLower(word(2)) == "true") effect->GetTransform().SetLocalScale({1, 1, 1});
    });
}

void WrestlerClipEventReceiver::DestroyVFX(const std::string& partOfName)
{
    for (const Ref<SceneObject>& effect : FindNamesBelow(GetObject(), partOfName)) DestroySoon(effect);
}

void WrestlerClipEventReceiver::PlayRandomImpact()
{
    if (const Ref<ZQXSoundPlayer> sounds = ZQXSoundPlayer::Instance()) sounds->PlayRandomImpactSound();
}

// ---- Props, faces, parameters

void WrestlerClipEventReceiver::HideUnhideOBJ(ClipEvent event)
{
    if (const Ref<SceneObject> part = FindChildObject(event.text)) part->SetActive(event.whole != 0);
}

void WrestlerClipEventReceiver::SetAbilityProp(bool shows)
{
    if (const Ref<SceneObject> prop = FindChildObject("Ability_Prop")) prop->SetActive(shows);
    if (const Ref<SceneObject> put = FindChildObject("Ability_Prop_Disabled")) put->SetActive(!shows);
}

void WrestlerClipEventReceiver::SetEnableProp(const std::string& text)
{
    const std::vector<std::string> words = Split(std::string(Trim(text)), ':');
    if (words.size() < 2) return;
    const bool shows = ToLower(words[1]) == "true";
    for (const Ref<SceneObject>& part : FindNamesBelow(GetObject(), words[0]))
        if (part->GetName() == words[0]) part->SetActive(shows);
}

void WrestlerClipEventReceiver::TriggerFacialAnimation(const std::string& name)
{
    const int place = AbilityAnimTriggerDataManager::Instance().GetAbilityAnimTriggerList("FacialAnimTrigger").IndexOf(ToLower(name));
    const Ref<Animator> animator = mAnim ? mAnim : GetComponent<Animator>();
    if (place < 0 || !animator) return;
    animator->SetTrigger("FacialAnim_Trigger");
    animator->SetInt("FacialAnim_ID", place);
}

void WrestlerClipEventReceiver::FireNamedTrigger(ClipEvent event)
{
    if (mAnim) mAnim->SetTrigger(event.text);
    if (const Ref<Animator> rig = event.whole != 0 ? Rig() : nullptr) rig->SetTrigger(event.text);
}

void WrestlerClipEventReceiver::SetNamedBoolean(ClipEvent event)
{
    if (mAnim) mAnim->SetBool(event.text, event.whole != 0);
    if (const Ref<Animator> rig = event.number != 0 ? Rig() : nullptr) rig->SetBool(event.text, event.whole != 0);
}

void WrestlerClipEventReceiver::AnimOffsetSwitch(const std::string& state)
{
    if (!mAnimOffsetFlag && (state == "On" || state == "Off")) {
        DestroySoon(mAnimOffset);
        mAnimOffset = nullptr;
        if (state == "On" && !GetComponent<FemaleWrestlerAnimOffsetEntrance>())
            mAnimOffset = &GetObject().AddComponent<WrestlerAnimOffset>();
    }
    if (state == "On" && mAnimOffset) mAnimOffset->SetComponentEnabled(true);
    const Ref<FrontEndWrestlerController> frontEnd = state == "Off" ? FindFirst<FrontEndWrestlerController>() : nullptr;
    if (frontEnd) frontEnd->HideUnhideProp(false, 0);
    if (mAnim && (state == "On" || state == "LayerOff")) mAnim->SetLayerWeight(1, state == "On" ? 1 : 0);
}
