#include "battle/fight/WrestlerFightCamera.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/MaterialTransparencyEffect.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerFightPreview.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kReached = 0.1f; // from there on the camera stays

DESCRIBE(CamAttributes) { FIELDS(FightCamTargets, CamAlignNodeAnim, CamFlipParent) }
DESCRIBE(WrestlerFightCamera)
{
    SCENE("BattleScene_R50");
    ORDER(200); // after the animation and what corrects it
    FIELDS(FightCam, curtain, StyleCam, RayCastObject, FollowAnimation)
    FIELDS(Camera_Scale_Large, PinZoomStep, LootBonus_VFX, CameraShakeDuration)
    OPTIONAL_FIELDS(FightCamOrigin, UICam, CameraNode, VictoryNode, BackToOrigin, ClipPlaneIdle, ClipPlaneAction, Camera_Scale_Normal,
        Camera_Scale_Small, TargetScaleThreshold, Use_Smooth_Scaling, Camera_Scale_Speed, DistanceToFade, FadeTargetZOffset, PinScaleSpeed,
        CameraShakePower, CameraShakeFalloff, CameraSuspendDuration)
}

static constexpr float kDistance = 7.9f;      // m to the fighters
static constexpr float kLeastHeight = 2.786f; // m that are seen
static float ViewOf(float height) { return 2 * ToDegrees(std::atan(height / 2 / kDistance)); }

// The fight stands above moves and board, which need so many units from the bottom of their canvas; taller screens give it more
// room. It always shows as much from left to right.
void WrestlerFightCamera::FitToScreen()
{
    const Vector2 screen = Screen::Size();
    if (!FightCam || m_isExpanded || FightCam->GetTarget() || std::exchange(m_screen, screen) == screen) return;
    static constexpr float kWidth = 768, kHeight = 1365, kBelow = 835;
    static constexpr float kLeastWidth = 4; // metres
    const float pixels = std::min(screen.x / kWidth, screen.y / kHeight), y = kBelow * pixels / screen.y;
    FightCam->SetViewport({0, y, 1, 1 - y});
    const float height = std::max(kLeastHeight, kLeastWidth * screen.y * (1 - y) / screen.x);
    FightCam->SetFieldOfView(ViewOf(height));
}

void WrestlerFightCamera::RaiseCurtain()
{
    if (const Ref<UITweenController> tween = std::exchange(curtain, nullptr)) tween->Play();
}

float WrestlerFightCamera::PixelsPerMetre()
{
    if (!FightCam) return 1;
    FitToScreen();
    return FightCam->GetPixelRect().height / (2 * kDistance * std::tan(ToRadians(FightCam->GetFieldOfView()) / 2));
}

void WrestlerFightCamera::OnFirstFrame()
{
    FitToScreen();
    if (FightCam) {
        mViewportRectH = FightCam->GetViewport().height;
        mViewportRectY = FightCam->GetViewport().y;
    }
    mScaleSpeed = Camera_Scale_Speed;
    VipLootBonus_VFX = Template::Load("Prefabs/frontEnd_vip_victory_effect");
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (FightCam && game && game->disableBattleCamera) FightCam->SetCullingMask(0);
}

// ---- Each frame

void WrestlerFightCamera::OnAfterAnimation()
{
    FitToScreen();
    if (!FightCam || !AllowCameraUpdate()) return;
    AdjustScaleBasedOnSize();
    if (FollowAnimation && StyleCam.FightCamTargets.Count() > 1) FollowRig();
    else if (BackToOrigin && FightCamOrigin.Count() > 1) {
        FightCam->GetTransform().SetPosition(FightCamOrigin[0]->GetPosition());
        FightCam->GetTransform().LookAt(FightCamOrigin[1]->GetPosition());
    }
    UpdateP1Target(false);
    DetectObstacle();
    ProcessCameraShake();
}

void WrestlerFightCamera::FollowRig()
{
    auto isPinned = [](PlayerType side) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(side);
        return PinMeterUI_R50::Instance() && player && player->pinned;
    };
    Vector3 place = StyleCam.FightCamTargets[0]->GetPosition();
    const bool scales = Camera_Use_Scale || isPinned(PlayerType::User) || isPinned(PlayerType::Opponent);
    if (scales && playingAnim != "Pre_Move_Camera" && !WrestlerFightPreview::Instance()) place = UpdateTargetScale(place);
    FightCam->GetTransform().SetPosition(place);

    const Ref<Animator>& rig = StyleCam.CamAlignNodeAnim;
    const List<Ptr<AnimationClip>> clips = rig ? rig->GetPlayingClips() : List<Ptr<AnimationClip>>();
    if (!clips.empty() && clips[0]) {
        playingAnim = clips[0]->GetName();
        const Ref<Transform>& aim = StyleCam.FightCamTargets[1];
        if (playingAnim == "MM_Idle_Corner_Cam_V01" && aim->GetPosition().Length() > 1) aim->SetPosition({0, 0.8f, 0});
    }
    FightCam->GetTransform().LookAt(StyleCam.FightCamTargets[1]->GetPosition());
}

bool WrestlerFightCamera::AllowCameraUpdate()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game && game->disableBattleCamera) return false;
    if (CameraSuspendFlag && Clock::Game() - CameraSuspendTimer <= CameraSuspendDuration) return false;
    CameraSuspendFlag = false;
    return true;
}

void WrestlerFightCamera::StartCameraSuspend()
{
    CameraSuspendFlag = true;
    CameraSuspendTimer = Clock::Game();
}

// ---- Distance

void WrestlerFightCamera::AdjustScaleBasedOnSize()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    auto isOneOf = [this](BodyGroup size) { return mP1_Size == size || mP2_Size == size; };
    if (game && game->isMatchOver && LKGame_R50::GetSpecialMatchType() != SpecialMatchType::TagTeam) mTargetScale = Camera_Scale_Normal;
    else if (isOneOf(BodyGroup::Large)) mTargetScale = Camera_Scale_Large;
    else mTargetScale = isOneOf(BodyGroup::Medium) ? Camera_Scale_Normal : Camera_Scale_Small;
}

Vector3 WrestlerFightCamera::UpdateTargetScale(Vector3 position)
{
    const Vector3 now = FightCam->GetTransform().GetPosition();
    mTargetPosition = position * mTargetScale * mPinModifier;
    const float distance = Distance(mTargetPosition, now);
    if (distance < kReached) {
        mPinModifier = 1;
        return now;
    }
    if (distance > TargetScaleThreshold || !Use_Smooth_Scaling) return mTargetPosition;
    return Lerp(now, mTargetPosition, Camera_Scale_Speed * Clock::GameDelta());
}

void WrestlerFightCamera::ForceUpdateTargetScale() { FightCam->GetTransform().SetPosition(mTargetPosition); }

void WrestlerFightCamera::DoCameraPinEffect(int)
{
    if (Camera_Scale_Speed != PinScaleSpeed) mScaleSpeed = Camera_Scale_Speed;
    Camera_Scale_Speed = PinScaleSpeed;
    mPinModifier = 1 - PinZoomStep;
}

void WrestlerFightCamera::ResetCameraPinEffect(bool resetSpeed)
{
    mPinModifier = 1;
    if (resetSpeed) Camera_Scale_Speed = mScaleSpeed;
}

void WrestlerFightCamera::DoCameraZoomEffect(float factor)
{
    Transform& eye = FightCam->GetTransform();
    eye.SetPosition(eye.GetPosition() * factor);
}

// ---- The picture

static void SetHeight(Camera& camera, float height, float y)
{
    Rect view = camera.GetViewport();
    view.height = height;
    view.y = y;
    camera.SetViewport(view);
}

void WrestlerFightCamera::ExpandBattleCamera()
{
    ResetCameraPinEffect(true);
    m_isExpanded = true;
    if (!FightCam) return;
    SetHeight(*FightCam, 1, 0);
    // A taller screen shows as much from left to right as the usual one.
    constexpr float kUsualShape = 16 / 9.0f;
    const Vector2 screen = Screen::Size();
    FightCam->SetFieldOfView(ViewOf(kLeastHeight * std::max(screen.y / screen.x / kUsualShape, 1.0f)));
}
void WrestlerFightCamera::RestoreBattleCamera()
{
    m_isExpanded = false;
    m_screen = {}; // it is fitted anew
    SetHeight(*FightCam, mViewportRectH, mViewportRectY);
}
void WrestlerFightCamera::TweenCameraHeight(float height) { SetHeight(*FightCam, height, FightCam->GetViewport().y); }
void WrestlerFightCamera::TweenCameraRectY(float y) { SetHeight(*FightCam, FightCam->GetViewport().height, y); }
void WrestlerFightCamera::SetClipPlane(bool isIdle)
{
    if (FightCam) FightCam->SetNearPlane(isIdle ? ClipPlaneIdle : ClipPlaneAction);
}

// ---- Shakes

void WrestlerFightCamera::DoCameraShake()
{
    if (!FightCam || TutorialController::IsTeaching()) return;
    if (!std::exchange(mDoCameraShake, true)) mOriginalCameraPos = FightCam->GetTransform().GetLocalPosition();
    mCameraShakeTimer = CameraShakeDuration;
}

static Vector3 PointInSphere()
{
    Vector3 point;
    do point = {Random::Between(-1.0f, 1.0f), Random::Between(-1.0f, 1.0f), Random::Between(-1.0f, 1.0f)};
    while (point.Length() > 1);
    return point;
}

void WrestlerFightCamera::ProcessCameraShake()
{
    if (!mDoCameraShake) return;
    Transform& eye = FightCam->GetTransform();
    if (!TutorialController::IsTeaching() && mCameraShakeTimer > 0) {
        eye.SetLocalPosition(mOriginalCameraPos + PointInSphere() * CameraShakePower);
        mCameraShakeTimer -= Clock::GameDelta() * CameraShakeFalloff;
        return;
    }
    mCameraShakeTimer = 0;
    eye.SetLocalPosition(mOriginalCameraPos);
    mDoCameraShake = false;
}

// ---- Scenery in the way

void WrestlerFightCamera::UpdateP1Target(bool force)
{
    if (mP1Target && !force) return;
    FightStage* const stage = FightStage::Current();
    if (const Ref<WrestlerModel> first = stage ? stage->GetFirstModel() : nullptr) mP1Target = first->pelvis;
}

void WrestlerFightCamera::DetectObstacle()
{
    FightStage* const stage = FightStage::Current();
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    if (!mEnableRayCast || !mP1Target || !RayCastObject || !stage || !stage->GetFirstModel() || (fight && fight->IsPinBossDefeat)) return;
    const Vector3 from = RayCastObject->GetTransform().GetPosition();
    const Vector3 way = mP1Target->GetTransform().GetPosition() + Vector3(0, 0, FadeTargetZOffset) - from;
    for (const ColliderHit& hit : Collider::RayCastAll({from, way.Normalized()}, way.Length())) {
        if (hit.distance > DistanceToFade * mTargetScale || !hit.collider) continue;
        if (const Ref<MaterialTransparencyEffect> effect = hit.collider->GetComponent<MaterialTransparencyEffect>())
            effect->SetTransparency(true);
    }
}

// ---- What the rig knows

static Ref<Animator> Rig(const WrestlerFightCamera& camera) { return camera.StyleCam.CamAlignNodeAnim; }
static void Trigger(const WrestlerFightCamera& camera, const std::string& name)
{
    if (const Ref<Animator> rig = Rig(camera)) rig->SetTrigger(name);
}
static void SetBool(const WrestlerFightCamera& camera, const char* name, bool value)
{
    if (const Ref<Animator> rig = Rig(camera)) rig->SetBool(name, value);
}

void WrestlerFightCamera::ForceCameraTrigger(const std::string& trigger) { Trigger(*this, trigger); }
void WrestlerFightCamera::SetDodgeTrigger() { Trigger(*this, "Dodge_Cam"); }
void WrestlerFightCamera::SetAbilityDodgeTrigger() { Trigger(*this, "Ability_Dodge_Cam"); }
void WrestlerFightCamera::SetPremoveCameraTrigger() { Trigger(*this, "Premove_Cam"); }
void WrestlerFightCamera::TriggerBossPinOut() { Trigger(*this, "Pin_Out_Cam"); }
void WrestlerFightCamera::TriggerTagSwitch() { Trigger(*this, "Tag_Switch"); }
void WrestlerFightCamera::SetPinAlert(bool alert) { SetBool(*this, "Pin_Alert", alert); }
void WrestlerFightCamera::SetIsBossDefeat(bool defeat) { SetBool(*this, "IsBossDefeat", defeat); }

void WrestlerFightCamera::ForceCameraIdleForBossMode()
{
    const Ref<Animator> rig = Rig(*this);
    if (!rig) return;
    rig->SetTrigger("Idle_Cam");
    rig->SetFloat("Idle_Type_Cam", 0);
    rig->SetInt("Idle_Type_Cam_Position", 0);
}

void WrestlerFightCamera::SetChargeTrigger()
{
    const Ref<Animator> rig = Rig(*this);
    if (!rig) return;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    rig->SetTrigger("Charge_Trigger");
    rig->SetFloat("Charge_Type", game && game->currentPlayer ? float(game->currentPlayer->Type) : 0);
}

void WrestlerFightCamera::SetExtraTurn(bool extraTurn)
{
    const Ref<Animator> rig = Rig(*this);
    if (rig && rig->GetBool("ExtraTurn") != extraTurn) rig->SetBool("ExtraTurn", extraTurn);
}

void WrestlerFightCamera::SetIdleFidget(int shot)
{
    const Ref<Animator> rig = Rig(*this);
    if (!rig || rig->GetFloat("Idle_Fidget_Cam") == float(shot)) return;
    rig->SetFloat("Idle_Fidget_Cam", float(shot));
    if (shot == 0) rig->SetTrigger("Idle_Fidget_Exit");
    else rig->ResetTrigger("Idle_Fidget_Exit"); // nobody may have taken it
}

void WrestlerFightCamera::RegisterTierIndex(int tier)
{
    const Ref<Animator> rig = Rig(*this);
    if (!rig) return;
    rig->SetFloat("Tier_Index", float(tier - 1));
    rig->SetInt("Tier_ID", tier - 1);
}

void WrestlerFightCamera::UpdateTurnID(int playerIndex)
{
    if (const Ref<Animator> rig = Rig(*this)) rig->SetInt("Player_Turn_ID", playerIndex);
}

void WrestlerFightCamera::UpdatePinState()
{
    auto isPinned = [](PlayerType side) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(side);
        return player && player->pinned;
    };
    SetBool(*this, "P1_PinState", isPinned(PlayerType::User));
    SetBool(*this, "P2_PinState", isPinned(PlayerType::Opponent));
}

void WrestlerFightCamera::SetPlayer2Layer(bool opponentSide)
{
    const Ref<Animator> rig = Rig(*this);
    if (rig && !rig->GetBool("Lock_Layer")) rig->SetLayerWeight(1, opponentSide ? 100 : 0);
}

void WrestlerFightCamera::UpdateWrestlerSizeParameters()
{
    auto sizeOf = [](PlayerType side) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(side);
        return player && player->Wrestler ? BodyGroup(player->Wrestler->Form->Group()) : BodyGroup::Small;
    };
    mP1_Size = sizeOf(PlayerType::User);
    mP2_Size = sizeOf(PlayerType::Opponent);
}

void WrestlerFightCamera::JumpNormalizedTime(int layer)
{
    const Ref<Animator> rig = Rig(*this);
    FightStage* const stage = FightStage::Current();
    if (rig && stage) rig->Play(std::string(rig->GetStateName(layer)), layer, rig->GetNormalizedTime(layer) + stage->GetSkipValue());
}

// ---- The end of the match

void WrestlerFightCamera::StartVictoryAnimation()
{
    const Ref<Animator> rig = Rig(*this);
    if (!rig) return;
    if (VictoryNode && StyleCam.CamFlipParent) StyleCam.CamFlipParent->SetPosition(VictoryNode->GetTransform().GetPosition());
    const SpecialMatchType match = LKGame_R50::GetSpecialMatchType();
    if (match == SpecialMatchType::Single && CameraNode) CameraNode->GetTransform().SetLocalPosition({});
    rig->SetInt("Victory_Type", int(match));
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const bool isBossWin =
        BattleConnectionManager_R50::IsBossBattleMode() && !ZQXLODManager::IsLowEndDevice() && game && game->isWinBossBattle;
    if (isBossWin) rig->SetInt("FactionBossPlayer", game->listTeammateFB.Count() + 1);
    rig->SetTrigger(isBossWin ? "Victory_Boss" : "Victory_Cam");
}

void WrestlerFightCamera::StartLootBonus()
{
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    const Ref<Transform> background = fight ? fight->BackgroundSpawnPoint : nullptr;
    Use_Smooth_Scaling = false;
    if (background) background->SetLocalEulerAngles({0, -90, 0});
    Trigger(*this, "LootBonus_Cam");
    if (!LootBonus_VFX || !background) return;
    mLootVFX = Instantiate(LootBonus_VFX, &background->GetObject());
    mLootVFX->GetTransform().SetLocalRotation({});
}

void WrestlerFightCamera::StartVipLootBonus()
{
    if (!PlayerInfoScript::Player().isCanShowVip) return;
    if (mLootVFX) {
        if (const Ref<Animator> animator = mLootVFX->GetComponent<Animator>()) animator->SetComponentEnabled(false);
        if (mLootVFX->ChildCount() > 0) mLootVFX->GetChild(0).SetActive(false);
    }
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (VipLootBonus_VFX && hud && hud->VictorySpawnPoint) Instantiate(VipLootBonus_VFX, hud->VictorySpawnPoint);
}

void WrestlerFightCamera::StopLootBonus()
{
    Use_Smooth_Scaling = true;
    DestroySoon(mLootVFX);
}
