// WrestlerFightController_R50: the end of a match, and what only battles against a faction's boss have.
#include "app/assets/ZQXLODManager.h"
#include "battle/fight/AnimationBattleScene.h"
#include "battle/fight/AnimationPackages.h"
#include "battle/fight/MoveActors.h"
#include "battle/fight/WrestlerAnimOffset.h"
#include "battle/fight/WrestlerClipEventReceiver.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/scene/Transform.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static Ref<Animator> Rig()
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    return camera ? camera->StyleCam.CamAlignNodeAnim : nullptr;
}

static Ref<WrestlerModel> FirstTeammate()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    return game && !game->listTeammateFB.empty() ? game->listTeammateFB[0] : nullptr;
}

// ---- Victory

float WrestlerFightController_R50::GetScaleDataFromWrestler(PlayerType side, int index)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game) return 1;
    const List<Ptr<PlayerState>>& team = side == PlayerType::User ? game->UserPlayers : game->OpponentPlayers;
    const Ptr<PlayerState> player = index >= 0 && index < team.Count() ? team[size_t(index)] : nullptr;
    return player && player->Wrestler ? player->Wrestler->Form->SizeScale() : 1;
}

static void PlaceAt(Transform& model, const Ref<SceneObject>& node)
{
    if (!node) return;
    model.SetPosition(node->GetTransform().GetPosition());
    model.SetRotation(node->GetTransform().GetRotation());
}

void WrestlerFightController_R50::StartVictoryAnimation(PlayerType winner, float variation)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || game->Players.empty()) return LogError("DoStartVictoryAnimation NRE");
    const SpecialMatchType match = LKGame_R50::GetSpecialMatchType();
    const bool isTag = match == SpecialMatchType::TagTeam;
    const bool isBossWin = BattleConnectionManager_R50::IsBossBattleMode() && game->isWinBossBattle && !ZQXLODManager::IsLowEndDevice();
    SetWrestlersRotation(int(winner)); // the nodes turn with those who stand on them
    if (isBossWin) {
        for (int k = 0; k < game->listTeammateFB.Count(); k++) {
            const Ref<WrestlerModel>& mate = game->listTeammateFB[size_t(k)];
            if (!mate || !mate->animator) continue;
            ActivateMultiActorWrestler(mate, true);
            mate->animator->SetFloat("Faction_Boss_Index", float(k + 1));
            mate->animator->SetTrigger("Victory_Boss");
        }
    }

    const List<Ref<WrestlerModel>>& winners = WrestlersByType[size_t(winner)];
    for (int i = 0; i < winners.Count(); i++) {
        const Ref<WrestlerModel>& model = winners[size_t(i)];
        if (!model || !model->animator) continue;
        ActivateMultiActorWrestler(model, true);
        Animator& animator = *model->animator;
        animator.SetInt("Victory_Type", int(match));
        animator.SetFloat("Player_Index", float(winner));
        animator.SetInt("Player_ID", int(winner));
        animator.SetInt("Victory_Role_ID", i);
        animator.SetTrigger(isBossWin ? "Victory_Boss" : "Victory_A");
        const bool isFemale = bool(model->GetComponent<FemaleWrestlerAnimOffset>());
        if (!isFemale) animator.SetTrigger("Victory_Face");
        else if (!isTag) {
            animator.SetBool("IsFemale", true);
            animator.SetTrigger("NoPlayIdle");
        }
        SetComboVariation(animator, variation);
        Transform& place = model->GetTransform();
        PlaceAt(place, !isTag ? VictoryNode : i == 0 ? VictoryNode_TagA : VictoryNode_TagB);
        if (!isTag && i > 0) // a larger team: beside the first one, and a little behind
            place.SetPosition(place.GetPosition() + Vector3(i % 2 ? -0.55f : 0.5f, 0, 0.15f * float(i)));
        const float scale = GetScaleDataFromWrestler(winner, i);
        place.SetLocalScale({scale, scale, scale});
    }
    const List<Ptr<PlayerState>>& team = winner == PlayerType::User ? game->UserPlayers : game->OpponentPlayers;
    if (team.Count() == 1 && team[0]->Wrestler && !winners.empty() && winners[0]) {
        const Ptr<SSGroupData>& group = team[0]->Wrestler->Form->SSGroup();
        const Ref<WrestlerClipEventReceiver> receiver = winners[0]->GetComponent<WrestlerClipEventReceiver>();
        if (group && group->isVictoryAnimUsingProp() && receiver) receiver->SetAbilityProp(true);
    }
    for (const Ref<WrestlerModel>& model : WrestlersByType[size_t(-winner)])
        if (model && model->animator) {
            SetComboVariation(*model->animator, variation);
            model->animator->SetTrigger("Victory_B");
        }

    if (const Ref<Animator> rig = Rig()) {
        SetComboVariation(*rig, variation);
        rig->SetFloat("Attacker_Var", float(winner));
        WrestlerFightCamera::Instance()->StartVictoryAnimation();
        rig->SetLayerWeight(1, winner == PlayerType::Opponent ? 100 : 0);
    }
    if (mEnvironmentAnim) {
        mEnvironmentAnim->SetBool("IsOpponent", winner == PlayerType::Opponent);
        mEnvironmentAnim->SetBool("IsTagMatch", isTag);
        mEnvironmentAnim->SetTrigger("Victory");
    }
    if (BackgroundSpawnPoint) BackgroundSpawnPoint->SetLocalEulerAngles(VictoryBackgroundRotation);
}

float WrestlerFightController_R50::GetVictoryAnimLength()
{
    const char* clip =
        LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam ? "Gen_Victory_Tag_A_Dummy_01" : "Gen_Victory_Dummy_01";
    // The copy that the superstars play has the clips that packages brought.
    const Ref<AnimationBattleScene>& scene = AnimationBattleScene::Instance();
    Ptr<AnimatorController> controller = Wrestlers[0] && Wrestlers[0]->animator ? Wrestlers[0]->animator->GetController() : nullptr;
    if (!controller && scene) controller = scene->StyleOverrideController;
    const AnimationClipOverrides clips(controller);
    const Ptr<AnimationClip> played = clips.Get(clip) ? clips.Get(clip) : clips.GetOriginalClip(clip);
    return played ? played->GetLength() : 0;
}

// ---- The boss battle catches up with the server: what plays is cut short

void WrestlerFightController_R50::SubscribePlayerTurnEndedEvent()
{
    UnSubscribePlayerTurnEndedEvent(); // once is enough
    if (const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance())
        session->PlayerTurnEndedCallback += Bind(this, &WrestlerFightController_R50::SpeedUpAnimInBossMode);
}

void WrestlerFightController_R50::UnSubscribePlayerTurnEndedEvent()
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (session && BattleConnectionManager_R50::IsBossBattleMode())
        session->PlayerTurnEndedCallback -= Bind(this, &WrestlerFightController_R50::SpeedUpAnimInBossMode);
}

void WrestlerFightController_R50::SpeedUpAnimInBossMode()
{
    UnSubscribePlayerTurnEndedEvent();
    for (const Ref<WrestlerModel>& model : Wrestlers)
        if (model && model->animator) model->animator->SetComponentEnabled(false);
    StartRoutine(SpeedUpAnimCallback_IE());
}

Routine WrestlerFightController_R50::SpeedUpAnimCallback_IE()
{
    co_await NextFrame();
    ForceSSIdleForBossMode();
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->ForceCameraIdleForBossMode();
}

void WrestlerFightController_R50::ForceSSIdleForBossMode()
{
    for (int slot : {0, 1}) {
        const Ref<Animator> animator = Wrestlers[size_t(slot)] ? Wrestlers[size_t(slot)]->animator : nullptr;
        if (!animator) continue;
        animator->SetBool("Idle", true);
        animator->SetFloat("Idle_Type", float(slot));
        animator->SetInt("Idle_Type_Position", slot);
        animator->SetComponentEnabled(true);
    }
}

// ---- The boss's end

void WrestlerFightController_R50::PlayBossElimination()
{
    const Ref<WrestlerModel> mate = FirstTeammate();
    if (mate) ActivateMultiActorWrestler(mate, true);
    auto trigger = [](const Ref<Animator>& animator, const char* name) {
        if (animator) animator->SetTrigger(name);
    };
    trigger(Wrestlers[0] ? Wrestlers[0]->animator : nullptr, "Boss_Elimination_A1");
    trigger(mate ? mate->animator : nullptr, "Boss_Elimination_A2");
    trigger(Wrestlers[1] ? Wrestlers[1]->animator : nullptr, "Boss_Elimination_B");
    trigger(Rig(), "Boss_Elimination");
    trigger(mEnvironmentAnim, "Boss_Elimination");
}

void WrestlerFightController_R50::SetTriggerAnimBossDefeat(bool active, Completion<> done)
{
    if (active) TriggerEnvironment("Pin_Boss");
    IsPinBossDefeat = active;
    for (const Ref<WrestlerModel>& model : Wrestlers)
        if (model && model->animator) model->animator->SetBool("IsBossDefeat", active);
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->SetIsBossDefeat(active);
    if (done) mAnimSequenceFinishCallback = std::move(done);
}

void WrestlerFightController_R50::SetTriggerAnimBossOut(Completion<> done)
{
    ForceTriggerAllWrestlers("Pin_Out");
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->TriggerBossPinOut();
    mAnimSequenceFinishCallback = std::move(done);
}

void WrestlerFightController_R50::SetupBossBreakerAnim3SS(const std::string& trigger)
{
    const Ref<WrestlerModel> mate = FirstTeammate();
    if (!mate || !mate->animator) return;
    isPlayingAnim3SS = true;
    const int index = GetRuntimeAnimationListIndex(trigger);
    mate->animator->SetFloat("Ability_Index", float(index));
    mate->animator->SetInt("Ability_ID", index);
}

void WrestlerFightController_R50::TriggerBossBreakerAnim3SS()
{
    const Ref<WrestlerModel> mate = FirstTeammate();
    if (!isPlayingAnim3SS || !mate || !mate->animator) return;
    mate->animator->SetTrigger("Ability_FB_C");
    isPlayingAnim3SS = false;
}
