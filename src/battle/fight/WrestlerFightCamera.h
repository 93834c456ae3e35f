#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"

class Animator;
class Camera;
class UITweenController;
enum class BodyGroup : int;

// The rig that moves the fight camera.
struct CamAttributes {
    RECORD(CamAttributes)
    List<Ref<Transform>> FightCamTargets; // where the camera sits, and where it looks
    Ref<Animator> CamAlignNodeAnim;       // plays the shots
    Ref<Transform> CamFlipParent;         // mirrored when the other side is filmed
};

// Films the fight. An animated rig plans the shots; this follows it after each animation, and adds what depends on the moment:
// distance for large superstars, the punch of a pin count, shakes, and scenery that fades when it stands in the way.
class WrestlerFightCamera : public Singleton<WrestlerFightCamera> {
    COMPONENT(WrestlerFightCamera, Singleton<WrestlerFightCamera>)
public:
    // ---- Shots
    void StartVictoryAnimation();
    void StartLootBonus();
    void StartVipLootBonus();
    void StopLootBonus();
    void ForceCameraTrigger(const std::string& trigger);
    void ForceCameraIdleForBossMode();
    void SetDodgeTrigger();        // of a gem attack
    void SetAbilityDodgeTrigger(); // of a move
    void SetPremoveCameraTrigger();
    void SetChargeTrigger();
    void TriggerBossPinOut();
    void TriggerTagSwitch();
    void JumpNormalizedTime(int layer);

    // ---- What the rig knows of the battle
    void SetExtraTurn(bool extraTurn);
    void SetIdleFidget(int shot);     // 1 or 2 while nobody acts for long, 0 for none
    void RegisterTierIndex(int tier); // from 1
    void SetPinAlert(bool alert);
    void SetIsBossDefeat(bool defeat);
    void UpdateTurnID(int playerIndex);
    void UpdatePinState();
    void SetPlayer2Layer(bool opponentSide);
    void UpdateWrestlerSizeParameters();
    void UpdateP1Target(bool force);

    // ---- The picture
    void ExpandBattleCamera(); // over the whole height
    void RestoreBattleCamera();
    void TweenCameraHeight(float height);
    void TweenCameraRectY(float y);
    void SetClipPlane(bool isIdle);
    void RaiseCurtain();    // it hides the battle until somebody enters
    float PixelsPerMetre(); // of the fighters, while the rig rests
    void EnableFade(bool enable) { mEnableRayCast = enable; }
    const CamAttributes& GetCamAttributes() const { return StyleCam; }

    // ---- Effects
    void DoCameraPinEffect(int count); // a punch towards the ring
    void ResetCameraPinEffect(bool resetSpeed);
    void DoCameraZoomEffect(float factor);
    void DoCameraShake();
    void StartCameraSuspend();
    bool AllowCameraUpdate();

    // ---- Steps of each frame
    void AdjustScaleBasedOnSize();
    Vector3 UpdateTargetScale(Vector3 position);
    void ForceUpdateTargetScale();
    void DetectObstacle();
    void ProcessCameraShake();

    void OnFirstFrame() override;
    void OnAfterAnimation() override;

    List<Ref<Transform>> FightCamOrigin; // place and aim while the camera does not follow the rig
    Ref<Camera> FightCam, UICam;
    Ref<UITweenController> curtain;
    CamAttributes StyleCam;
    Ref<SceneObject> CameraNode, RayCastObject, VictoryNode;
    bool FollowAnimation = true, BackToOrigin = false;
    float ClipPlaneIdle = 2.1f, ClipPlaneAction = 0.2f;
    BodyGroup mP1_Size = BodyGroup(0), mP2_Size = BodyGroup(0);
    float Camera_Scale_Large = 1.3f, Camera_Scale_Normal = 1, Camera_Scale_Small = 1;
    bool Camera_Use_Scale = false; // wanted by the current shot
    float mTargetScale = 1, TargetScaleThreshold = 3;
    Vector3 mTargetPosition;
    bool Use_Smooth_Scaling = true;
    float Camera_Scale_Speed = 2, mScaleSpeed = 0;
    Ref<SceneObject> mP1Target; // the pelvis of the first superstar
    float DistanceToFade = 2, FadeTargetZOffset = 0;
    bool mEnableRayCast = true;
    float PinZoomStep = 0.3f, PinScaleSpeed = 10, mPinModifier = 1;
    Ref<SceneObject> LootBonus_VFX, VipLootBonus_VFX, mLootVFX;
    bool mDoCameraShake = false;
    Vector3 mOriginalCameraPos;
    float CameraShakeDuration = 0.5f, CameraShakePower = 0.1f, CameraShakeFalloff = 1, mCameraShakeTimer = 0;
    float CameraSuspendDuration = 0.5f;
    bool CameraSuspendFlag = false;
    double CameraSuspendTimer = 0;
    std::string playingAnim; // the rig's clip
    float mViewportRectH = 0, mViewportRectY = 0;

private:
    void FollowRig();
    void FitToScreen();

    Vector2 m_screen; // for which the picture was fitted
    bool m_isExpanded = false;
};
