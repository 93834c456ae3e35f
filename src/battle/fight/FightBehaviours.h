#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Math.h"

// What the states of the fight's animators do beside moving somebody. Their fields stand in the controllers.

enum class BodyGroup : int;

// Where a superstar stands after a state; also the value of "Idle_Type_Position".
ENUM(idle_state_position, standing_a = 0, standing_b, corner_a, corner_b, ground_a, ground_b, None)
ENUM(cam_idle_state_position, standing = 0, corner, ground, none)

struct StateScaleSetting {
    RECORD(StateScaleSetting)
    int anim_target_index = 0;
    Vector3 SmallModelScale{0.92f, 0.92f, 0.92f}, LargeModelScale{1.08f, 1.08f, 1.08f};
};

// Superstars: reports the end of a sequence, keeps the idle position, turns both towards each other.
class WrestlerAnimSmb : public StateBehaviour {
    COMPONENT(WrestlerAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateUpdate(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;

    static void ResetComboFloats(Animator& animator); // all numbers with a fraction

    idle_state_position idle_position_on_exit = idle_state_position::standing_a;
    bool IsExitSeqence = false;      // its end is the end of the sequence
    bool IsActionController = false; // the ring turns to who plays this
    bool ResetRotations = false;
    bool UseCustomModelScale = false, ResetScaleAfterState = true;
    bool SetTagEvent = false, VerifyGroundReset = false, In_Idle = false;
    std::string ScaleSettingParameter;
    List<StateScaleSetting> ScaleSettingList{{}};

private:
    void ProcessPositionOnExit(Animator& animator);
    void ScaleModel(Animator& animator, BodyGroup size);

    Vector3 OriginalModelScale{1, 1, 1};
};

// The camera rig: what the camera does in each shot.
class CameraAnimSmb : public StateBehaviour {
    COMPONENT(CameraAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;

    cam_idle_state_position idle_position_on_exit = cam_idle_state_position::standing;
    bool UseP2Cam = false, UseWideClipPlane = false, DisableFade = false, Submission_In_State = false;
    bool ForceLayerChangeForNextState = false, Use_Size_Scale = false, LockLayerAtStart = false, UnlockLayerAtEnd = false;
};

// Stops cloth for a moment after a cut.
class ClothAnimSmb : public StateBehaviour {
    COMPONENT(ClothAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateUpdate(Animator& animator, const StateInfo& state, int layer) override;

    float delay = 1;

private:
    void Enable(bool enable);

    Ref<SceneObject> mObj;
    double mStartTimer = 0;
    bool mActivate = false;
};

struct AnimSpeedItem {
    RECORD(AnimSpeedItem)
    int control_index = 0;
    float speed = 1;
};

// Sets one parameter, a speed, by another.
class AnimSpeedSmb : public StateBehaviour {
    COMPONENT(AnimSpeedSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateUpdate(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;

    std::string SpeedParameter, ControlParameter;
    List<AnimSpeedItem> ControlSpeedList{{}};
    int TargetLayer = 0;

private:
    bool mIsInBattle = false, mAlterSpeed = false;
    float mOriginalSpeed = 0;
};

// Gives a model its size in the front end.
class ScaleAnimSmb : public StateBehaviour {
    COMPONENT(ScaleAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
    void OnStateExit(Animator& animator, const StateInfo& state, int layer) override;

    bool UseXMLData = true, ResetScaleAfterState = true, RestrictToFrontEnd = true;

private:
    Vector3 OriginalModelScale{1, 1, 1};
};

// A boss breaker calls for its third actor.
class BossBreakerAnimSmb : public StateBehaviour {
    COMPONENT(BossBreakerAnimSmb, StateBehaviour)
public:
    void OnStateEnter(Animator& animator, const StateInfo& state, int layer) override;
};
