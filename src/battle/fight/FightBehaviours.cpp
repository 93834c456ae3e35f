#include "battle/fight/FightBehaviours.h"

#include "app/startup/SceneFlowManager.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(StateScaleSetting) { FIELDS(anim_target_index, SmallModelScale, LargeModelScale) }
DESCRIBE(WrestlerAnimSmb)
{
    FIELDS(idle_position_on_exit, IsExitSeqence, IsActionController, ResetRotations, UseCustomModelScale, ResetScaleAfterState, SetTagEvent,
        VerifyGroundReset, In_Idle, ScaleSettingParameter, ScaleSettingList)
}
DESCRIBE(CameraAnimSmb)
{
    FIELDS(idle_position_on_exit, UseP2Cam, UseWideClipPlane, DisableFade, Submission_In_State, ForceLayerChangeForNextState,
        Use_Size_Scale, LockLayerAtStart, UnlockLayerAtEnd)
}
DESCRIBE(ClothAnimSmb) { FIELDS(delay) }
DESCRIBE(AnimSpeedItem) { FIELDS(control_index, speed) }
DESCRIBE(AnimSpeedSmb) { FIELDS(SpeedParameter, ControlParameter, ControlSpeedList, TargetLayer) }
DESCRIBE(ScaleAnimSmb) { FIELDS(UseXMLData, ResetScaleAfterState, RestrictToFrontEnd) }
DESCRIBE(BossBreakerAnimSmb) {}

static bool IsAsleep(const Animator& animator, int layer) { return layer != 0 && animator.GetLayerWeight(layer) == 0; }

// ---- Superstars

void WrestlerAnimSmb::OnStateEnter(Animator& animator, const StateInfo&, int layer)
{
    FightStage* const stage = FightStage::Current();
    if (IsAsleep(animator, layer) || !stage) return;
    animator.SetBool("In_Idle", In_Idle);
    animator.SetBool("Anim_Interrupt", false);
    if (const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance()) fight->SetAnimEventInterrupt(false);
    const bool stands = animator.GetInt("Idle_Type_Position") <= int(idle_state_position::standing_b);
    if (stands && !animator.GetBool("ExtraTurn") && ResetRotations) stage->ResetWrestlerRotationsOnTurn();
    if (IsActionController) stage->SetWrestlersRotation(animator.GetInt("Player_ID"));
    ProcessPositionOnExit(animator);
    if (UseCustomModelScale) ScaleModel(animator, stage->FindPlayerSize(animator.GetObject()));
}

void WrestlerAnimSmb::OnStateUpdate(Animator& animator, const StateInfo&, int)
{
    if (!VerifyGroundReset || animator.GetInt("Idle_Type_Position") != int(idle_state_position::ground_b)) return;
    FightStage* const stage = FightStage::Current();
    if (!stage || !stage->MayGetUp(animator.GetInt("Player_ID"))) return;
    stage->ForceTriggerAllWrestlers("Ground_Reset");
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->ForceCameraTrigger("Ground_Reset");
}

void WrestlerAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int layer)
{
    FightStage* const stage = FightStage::Current();
    if (IsAsleep(animator, layer) || !stage) return;
    if (IsExitSeqence && !animator.GetBool("Anim_Interrupt")) stage->OnAnimSequenceCompleted();
    if (UseCustomModelScale && ResetScaleAfterState) animator.GetTransform().SetLocalScale(OriginalModelScale);
    if (SetTagEvent) animator.SetBool("TagEvent", true);
}

// Of the two standing positions each player has his own.
void WrestlerAnimSmb::ProcessPositionOnExit(Animator& animator)
{
    if (idle_position_on_exit == idle_state_position::None) return;
    int position = int(idle_position_on_exit);
    const int player = animator.GetInt("Player_ID");
    if (position <= int(idle_state_position::standing_b) && (player == 0 || player == 1)) position = player;
    animator.SetFloat("Idle_Type", float(position));
    animator.SetInt("Idle_Type_Position", position);
}

void WrestlerAnimSmb::ScaleModel(Animator& animator, BodyGroup size)
{
    OriginalModelScale = animator.GetTransform().GetLocalScale();
    StateScaleSetting setting = ScaleSettingList.empty() ? StateScaleSetting() : ScaleSettingList[0];
    if (ScaleSettingList.Count() > 1 && !ScaleSettingParameter.empty()) {
        const int value = animator.GetInt(ScaleSettingParameter);
        const int found = ScaleSettingList.FindIndex([&](const StateScaleSetting& one) { return one.anim_target_index == value; });
        if (value < ScaleSettingList.Count() && found >= 0) setting = ScaleSettingList[size_t(found)];
    }
    animator.GetTransform().SetLocalScale(size == BodyGroup::Small   ? setting.SmallModelScale
                                          : size == BodyGroup::Large ? setting.LargeModelScale
                                                                     : Vector3(1, 1, 1));
}

void WrestlerAnimSmb::ResetComboFloats(Animator& animator)
{
    const Ptr<AnimatorController>& controller = animator.GetController();
    for (const AnimatorParameter& parameter : controller ? controller->GetParameters() : List<AnimatorParameter>())
        if (parameter.kind == ParameterKind::Float) animator.SetFloat(parameter.name, 0);
}

// ---- The camera rig

void CameraAnimSmb::OnStateEnter(Animator& animator, const StateInfo& state, int layer)
{
    animator.SetBool("P2_Cam", Submission_In_State && animator.GetInt("Player_Turn_ID") == 0);
    if (IsAsleep(animator, layer)) return;
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    FightStage* const stage = FightStage::Current();
    if (LockLayerAtStart) animator.SetBool("Lock_Layer", true);
    if (DisableFade && camera) camera->mEnableRayCast = false;
    if (idle_position_on_exit != cam_idle_state_position::none) {
        const int position = int(idle_position_on_exit);
        animator.SetFloat("Idle_Type_Cam", float(position));
        animator.SetInt("Idle_Type_Cam_Position", position);
        if (const Ref<Animator> ring = stage ? stage->GetEnvironmentAnim() : nullptr) {
            ring->SetFloat("Idle_Type", float(position));
            ring->SetInt("Idle_Type_Position", position);
        }
    }
    if (camera) camera->SetClipPlane(UseWideClipPlane);

    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const bool isOpponents = state.name != "M_Idle" && game && game->currentPlayer && game->currentPlayer->Type == PlayerType::Opponent;
    if (isOpponents && stage) stage->FlipEnvironment(true);
    if (isOpponents && !UseP2Cam) {
        animator.SetFloat("Attacker_Var", 1);
        if (stage) stage->FlipCamera(true);
        return;
    }
    if (stage) {
        stage->FlipCamera(false);
        if (!isOpponents) stage->FlipEnvironment(false);
    }
    if (camera) camera->Camera_Use_Scale = Use_Size_Scale;
}

void CameraAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int layer)
{
    if (IsAsleep(animator, layer)) return;
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (DisableFade && camera) camera->mEnableRayCast = true;
    if (ForceLayerChangeForNextState && camera) camera->SetPlayer2Layer(animator.GetInt("Player_Turn_ID") == 0);
    if (UnlockLayerAtEnd) animator.SetBool("Lock_Layer", false);
    Use_Size_Scale = false; // only the first visit asks for it
}

// ---- Cloth

void ClothAnimSmb::Enable(bool enable)
{
    for (const Ref<Cloth>& cloth : mObj->GetComponentsBelow<Cloth>(Inactive::Include)) {
        cloth->ClearMotion();
        cloth->SetComponentEnabled(enable);
    }
    for (const Ref<RigidBody>& body : mObj->GetComponentsBelow<RigidBody>(Inactive::Include))
        if (body->GetObject().GetName().find("Joint") != std::string::npos) body->freezesRotation = !enable;
}

void ClothAnimSmb::OnStateEnter(Animator& animator, const StateInfo&, int)
{
    mObj = &animator.GetObject();
    if (animator.GetBool("ClothSmbFlag")) return animator.SetBool("ClothSmbFlag", false);
    Enable(false);
    mStartTimer = Clock::Game();
    mActivate = true;
}

void ClothAnimSmb::OnStateUpdate(Animator&, const StateInfo&, int)
{
    if (!mActivate || Clock::Game() - mStartTimer <= delay) return;
    Enable(true);
    mActivate = false;
}

// ---- Speed and size

void AnimSpeedSmb::OnStateEnter(Animator& animator, const StateInfo&, int)
{
    mIsInBattle = SceneFlowManager::InBattleScene();
    if (!mIsInBattle) return;
    mAlterSpeed = !SpeedParameter.empty() && !ControlParameter.empty();
    mOriginalSpeed = animator.GetFloat(SpeedParameter);
}

void AnimSpeedSmb::OnStateUpdate(Animator& animator, const StateInfo&, int)
{
    if (!mIsInBattle || !mAlterSpeed || animator.GetLayerWeight(TargetLayer) != 100) return;
    const int control = animator.GetInt(ControlParameter);
    const int found = ControlSpeedList.FindIndex([&](const AnimSpeedItem& item) { return item.control_index == control; });
    if (found >= 0) animator.SetFloat(SpeedParameter, ControlSpeedList[size_t(found)].speed);
    mAlterSpeed = false;
}

void AnimSpeedSmb::OnStateExit(Animator& animator, const StateInfo&, int)
{
    if (mIsInBattle && !SpeedParameter.empty()) animator.SetFloat(SpeedParameter, mOriginalSpeed);
}

void ScaleAnimSmb::OnStateEnter(Animator& animator, const StateInfo&, int)
{
    OriginalModelScale = animator.GetTransform().GetLocalScale();
    if (!UseXMLData || (RestrictToFrontEnd && !SceneFlowManager::InFrontEnd())) return;
    const float scale = animator.GetFloat("Wrestler_Scale");
    animator.GetTransform().SetLocalScale({scale, scale, scale});
}

void ScaleAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int)
{
    if (ResetScaleAfterState) animator.GetTransform().SetLocalScale(OriginalModelScale);
}

void BossBreakerAnimSmb::OnStateEnter(Animator&, const StateInfo&, int)
{
    if (const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance()) fight->TriggerBossBreakerAnim3SS();
}
