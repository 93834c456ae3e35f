// MapCylinderController: the ground turns to a quest, and what the player hears and sees of it.
#include "campaign/MapCylinderController.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "campaign/map/MapAngles.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapCylinderSkyScript.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/UITweenController.h"

// ---- Turning

RoutineHandle MapCylinderController::StartCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, float seconds)
{
    return node ? SetCylinderMoveAnimation(node, node->GetTransform().GetPosition(), seconds) : nullptr;
}

RoutineHandle MapCylinderController::StartCylinderMoveAnimation(std::string_view questId, float seconds)
{
    return StartCylinderMoveAnimation(GetQuestNode(questId), seconds);
}

RoutineHandle MapCylinderController::SetCylinderMoveAnimation(const Ref<MapCylinderNodeScript>& node, Vector3 target, float seconds)
{
    constexpr float kShortTurn = 30; // degrees
    mCylinderRotation.Stop();
    const Transform& ground = CylinderSpinScript->GetTransform();
    const float angle = std::max(AngleAround(ground.GetPosition(), target), 0.0f);
    const float offset = CylinderOffsetAngleX + (node->IsBoss() ? CylinderBossOffsetAngleX : 0);
    const float from = CylinderSpinScript->CurrentAngleEuler, to = angle + offset + from;
    const float turn = AngleBetween(TurnedBy(from), TurnedBy(to));
    if (seconds == 0)
        seconds = turn < kShortTurn ? AnimationTimeAngle30
                                    : Lerp(AnimationTimeAngle30, AnimationTimeAngle360, (turn - kShortTurn) / (360 - kShortTurn));
    return mCylinderRotation = StartRoutine(MapCylinderMoveCoroutine(node, seconds, from, to));
}

Routine MapCylinderController::MapCylinderMoveCoroutine(Ref<MapCylinderNodeScript> node, float seconds, float fromAngle, float toAngle)
{
    constexpr double kLongestDelay = 1; // a tween that cannot play must not hold the ground for ever
    constexpr float kWholeWay = 100;
    mAnimationInProgress = true;
    TweenCylinderAnimation->duration = seconds;
    TweenCylinderAnimationController->ResetToBeginning();
    TweenCylinderAnimationController->PlayWithCallback(Bind(this, &MapCylinderController::CallbackAfterAnimation));
    const double end = Clock::Real() + seconds + kLongestDelay;
    while (mAnimationInProgress && Clock::Real() < end) {
        const float way = RotationSampleAnimation->GetTransform().GetLocalPosition().x / kWholeWay;
        CylinderSpinScript->TurnTo(fromAngle + (toAngle - fromAngle) * way);
        co_await NextFrame();
    }
    CylinderSpinScript->TurnTo(toAngle);
    if (!node) co_return;
    if (currentFightCard || isTicketedEventR46) node->OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/false);
    if (node) mFocusPositionY = node->GetTransform().GetPosition().y;
}

void MapCylinderController::StopTurning()
{
    if (!currentFightCard && !isTicketedEventR46) mCylinderRotation.Stop(); // there the quest panel follows the turn
}

PortraitShowStatus MapCylinderController::IsQuestNodeVisible(const MapCylinderNodeScript& node) const
{
    const Vector3 place = node.GetTransform().GetPosition();
    const float angle = AngleAround(CylinderSpinScript->GetTransform().GetPosition(), place);
    float away = std::abs(std::remainder(angle + CylinderOffsetAngleX, 360.0f));
    if (place.y < mFocusPositionY) away = -away;
    if (away > HideAngleFar || away < HideAngleNear) return PortraitShowStatus::Hide;
    return away > VisibleAngleNear && away < VisibleAngleFar ? PortraitShowStatus::Show : PortraitShowStatus::Stay;
}

// ---- Sounds

void MapCylinderController::PlayMapSound(const Ptr<AudioClip>& clip)
{
    if (MapAudioSource && clip) MapAudioSource->PlayOneShot(clip);
}

void MapCylinderController::PlayLineLoopSound(bool on)
{
    const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance();
    if (!player || !LineLoopSound) return;
    on ? player->PlayLoopSound(LineLoopSound) : player->StopLoopSound(LineLoopSound);
}

// ---- Colours

void MapCylinderController::FixShaders()
{
    FixShader(BaseLineMaterial);
    FixShader(WalkLineMaterial);
}

// What comes from a bundle keeps that bundle's shaders.
void MapCylinderController::FixShader(const Ptr<Material>& material)
{
    if (!material || !material->GetShader()) return;
    if (const Ptr<Shader> shader = Shader::Find(material->GetShader()->GetName())) material->SetShader(shader);
}

void MapCylinderController::TintObjects(SceneObject& object, const Color& color, const Color& sprite)
{
    for (const Ref<Renderer>& renderer : object.GetComponentsBelow<Renderer>(Inactive::Include)) {
        if (const Ref<SpriteRenderer> picture = As<SpriteRenderer>(renderer)) picture->SetColor(sprite);
        for (const Ptr<Material>& material : renderer->GetMaterials()) {
            if (material->HasProperty("_TintColor")) material->SetColor("_TintColor", color);
            if (material->HasProperty("_SpecColor")) material->SetColor("_SpecColor", SpecColor(color));
        }
    }
}

Routine MapCylinderController::TintMapObjectsCo(Color primary1, Color primary2, Color secondary1, Color secondary2)
{
    co_await NextFrame();
    TintMapObjects(primary1, primary2, secondary1, secondary2);
}

void MapCylinderController::TintMapObjects(const Color& primary1, const Color& primary2, const Color& secondary1, const Color&)
{
    const Ref<MapCylinderSkyScript> sky = GetComponentBelow<MapCylinderSkyScript>();
    const struct {
        Ref<SceneObject> object;
        const Color &color, &sprite;
    } parts[] = {
        {FindBelow(GetObject(), "BG_Cylinder_Streets"), primary1, secondary1},
        {FindBelow(GetObject(), "Map_Cylinder_Inner"), primary2, secondary1},
        {sky ? sky->SkyPlane : nullptr, primary2, secondary1},
        {sky ? sky->SkyMoonPlane : nullptr, secondary1, secondary1},
        {sky ? sky->SkyLineObject : nullptr, primary1, secondary1},
    };
    for (const Ref<SceneObject>& building : tintableObjects)
        if (building) TintObjects(*building, primary1, secondary1);
    for (const auto& part : parts)
        if (part.object) TintObjects(*part.object, part.color, part.sprite);
    RefreshMapVisualForAll(false);
}

// ---- A chapter begins anew

RoutineHandle MapCylinderController::PlayResetChapter() { return StartRoutine(ResetChapterRoutine()); }

bool MapCylinderController::IsAnimPLaying(const Ref<Animator>& animator, std::string_view state)
{
    if (!animator || (!state.empty() && !animator->IsInState(state))) return false;
    return animator->GetNormalizedTime() <= 1 || animator->IsInTransition();
}

Routine MapCylinderController::ResetChapterRoutine()
{
    if (!resetAnimPanel || !inOutPanelAnim || !flareAnim) co_return;
    co_await Seconds(1);
    resetAnimPanel->SetActive(true);
    inOutPanelAnim->SetTrigger("in");
    flareAnim->SetTrigger("flare");
    PlaySound(SoundResetChapter);
    co_await NextFrame();
    co_await Until([this] { return !IsAnimPLaying(inOutPanelAnim); });
    Switch(goForceOutBtn, true);
    co_await Until([this] { return isForceOut || !IsAnimPLaying(flareAnim); });
    isForceOut = false;
    inOutPanelAnim->SetTrigger("out");
    co_await NextFrame();
    co_await Until([this] { return !IsAnimPLaying(inOutPanelAnim); });
    resetAnimPanel->SetActive(false);
    Switch(goForceOutBtn, false);
}
