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
static bool IsInBattle() { return bool(WrestlerFightController_R50::Instance()); }
static WrestlerFightController_R50& Fight() { return *WrestlerFightController_R50::Instance(); }

// ---- Superstars

void WrestlerAnimSmb::OnStateEnter(Animator& animator, const StateInfo&, int layer)
{
    if (IsAsleep(animator, layer)) return;
    mIsInBattle = IsInBattle();
    if (!mIsInBattle) return;
    animator.SetBool("In_Idle", In_Idle);
    animator.SetBool("Anim_Interrupt", false);
    Fight().mAnimEventInterrupt = false;
    const bool stands = animator.GetInt("Idle_Type_Position") <= int(idle_state_position::standing_b);
    if (stands && !animator.GetBool("ExtraTurn") && ResetRotations) Fight().ResetWrestlerRotationsOnTurn();
    if (IsActionController) Fight().SetWrestlersRotation(animator.GetInt("Player_ID"));
    ProcessPositionOnExit(animator);
    if (UseCustomModelScale) ScaleModel(animator);
}

void WrestlerAnimSmb::OnStateUpdate(Animator& animator, const StateInfo&, int)
{
    if (!mIsInBattle || !VerifyGroundReset || animator.GetInt("Idle_Type_Position") != int(idle_state_position::ground_b)) return;
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (animator.GetInt("Player_ID") != 0 || !game || !game->CanAcceptUserInput(false, false, false)) return;
    Fight().ForceTriggerAllWrestlers("Ground_Reset");
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->ForceCameraTrigger("Ground_Reset");
}

void WrestlerAnimSmb::OnStateExit(Animator& animator, const StateInfo&, int layer)
{
    if (IsAsleep(animator, layer) || !mIsInBattle || !WrestlerFightController_R50::Instance()) return;
    if (IsExitSeqence && !animator.GetBool("Anim_Interrupt")) Fight().OnAnimSequenceCompleted();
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

BodyGroup WrestlerAnimSmb::FindPlayerSize(const SceneObject& model)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const List<Ref<WrestlerModel>>& models = Fight().AllWrestlers;
    int place = 0;
    for (int i = 0; i < models.Count(); i++)
        if (models[size_t(i)] && models[size_t(i)]->animator && &models[size_t(i)]->animator->GetObject() == &model) place = i;
    const Ptr<PlayerState> player = game && place < game->AllPlayers.Count() ? game->AllPlayers[size_t(place)] : nullptr;
    return player && player->Wrestler ? BodyGroup(player->Wrestler->Form->Group()) : BodyGroup::Medium;
}

void WrestlerAnimSmb::ScaleModel(Animator& animator)
{
    OriginalModelScale = animator.GetTransform().GetLocalScale();
    StateScaleSetting setting = ScaleSettingList.empty() ? StateScaleSetting() : ScaleSettingList[0];
    if (ScaleSettingList.Count() > 1 && !ScaleSettingParameter.empty()) {
        const int value = animator.GetInt(ScaleSettingParameter);
        const int found = ScaleSettingList.FindIndex([&](const StateScaleSetting& one) { return one.anim_target_index == value; });
        if (value < ScaleSettingList.Count() && found >= 0) setting = ScaleSettingList[size_t(found)];
    }
    const BodyGroup size = FindPlayerSize(animator.GetObject());
    animator.GetTransform().SetLocalScale(size == BodyGroup::Small   ? setting.SmallModelScale
                                          : size == BodyGroup::Large ? setting.LargeModelScale
                                                                     : Vector3(1, 1, 1));
}

// ---- The camera rig

void CameraAnimSmb::OnStateEnter(Animator& animator, const StateInfo& state, int layer)
{
    animator.SetBool("P2_Cam", Submission_In_State && animator.GetInt("Player_Turn_ID") == 0);
    if (IsAsleep(animator, layer)) return;
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance();
    if (LockLayerAtStart) animator.SetBool("Lock_Layer", true);
    if (DisableFade && camera) camera->mEnableRayCast = false;
    if (idle_position_on_exit != cam_idle_state_position::none) {
        const int position = int(idle_position_on_exit);
        animator.SetFloat("Idle_Type_Cam", float(position));
        animator.SetInt("Idle_Type_Cam_Position", position);
        if (fight && fight->mEnvironmentAnim) {
            fight->mEnvironmentAnim->SetFloat("Idle_Type", float(position));
            fight->mEnvironmentAnim->SetInt("Idle_Type_Position", position);
        }
    }
    if (camera) camera->SetClipPlane(UseWideClipPlane);

    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const bool isOpponents = state.name != "M_Idle" && game && game->currentPlayer && game->currentPlayer->Type == PlayerType::Opponent;
    if (isOpponents && fight) fight->FlipEnvironment(true);
    if (isOpponents && !UseP2Cam) {
        animator.SetFloat("Attacker_Var", 1);
        if (fight) fight->FlipCamera(true);
        return;
    }
    if (fight) {
        fight->FlipCamera(false);
        if (!isOpponents) fight->FlipEnvironment(false);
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
    for (const Ref<Cloth>& cloth : mObj->GetComponentsBelow<Cloth>(Inactive::Include)) cloth->SetComponentEnabled(enable);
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
    if (IsInBattle()) Fight().TriggerBossBreakerAnim3SS();
}
