/*
 * Turns what the battle asks for into parameters and triggers on the animators of the two
 * superstars in the ring, the camera rig and the ring itself. A move enters through
 * PlayWrestlerAnims, which gathers the actors and either plays the trigger at once or passes it
 * through ProcessAnimTriggerReference, where a dodge may take its place. The caller must have
 * stored its callback before that, because the battle goes on only when it runs. An animation
 * state reports the end through OnAnimSequenceCompleted, and OnFrame then takes the callback out
 * and calls it. The other methods keep the indices, size layers, rotations and props in step with
 * whoever stands in the two slots of Wrestlers.
 */
#include "battle/fight/WrestlerFightController_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/AnimationBattleScene.h"
#include "battle/fight/FightBehaviours.h"
#include "battle/fight/MoveActors.h"
#include "battle/fight/StrikeExclusionScript.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/GameState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

static constexpr const char* kSceneTemplate = "Animators/AnimationBattle";
static constexpr double kLongestRest = 3; // s that a sequence may stand still before it counts as over
// Serves only as the limit for a warning in ProcessAnimTriggerReference; the index itself is
// handed on unchanged.
static constexpr int kMostAbilities = 11;

DESCRIBE(WrestlerFightController_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(WrestlerSpawnPoints, BackgroundSpawnPoint, RingSpawnPoint, PremoveSpawnPoint, VictoryNode, VictoryNode_TagA, VictoryNode_TagB,
        legacyArena, BackgroundVFX_HirezResourceName, mScreenLogoMeshRender, mScreenLogoTextures, ComboVariationCount)
    OPTIONAL_FIELDS(EnvironmentObj, VictoryBackgroundRotation, lightObject, PinVariationCount, VictoryVariationCount)
}

// Null stands both for a missing model and for a model without an animator, so callers need a
// single check.
static Ref<Animator> AnimatorOf(const Ref<WrestlerModel>& model) { return model ? model->animator : nullptr; }
static Ref<Animator> Rig()
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    return camera ? camera->StyleCam.CamAlignNodeAnim : nullptr;
}

void WrestlerFightController_R50::OnCreated()
{
    Singleton::OnCreated();
    const Ref<SceneObject> scene = Template::Load(kSceneTemplate);
    if (scene) Instantiate(scene, &GetObject());
}

void WrestlerFightController_R50::OnFirstFrame()
{
    // The ring object is an optional field. Without it mEnvironmentAnim stays as it was, and
    // TriggerEnvironment does nothing while that is null.
    if (EnvironmentObj) mEnvironmentAnim = EnvironmentObj->GetComponent<Animator>();
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!mScreenLogoMeshRender || !quest) return;
    const int logo = quest->ScreenLogoTextureType();
    const Ptr<Material> screen = mScreenLogoMeshRender->GetMaterial();
    // The quest's logo type is used directly as a place in the texture list. A type outside the
    // list leaves the screen with the texture it already has.
    if (screen && logo >= 0 && logo < mScreenLogoTextures.Count()) screen->SetTexture("_MainTex", mScreenLogoTextures[size_t(logo)]);
}

// ---- The end of a sequence

void WrestlerFightController_R50::OnAnimSequenceCompleted()
{
    // Only marks the end. The callback waits for OnFrame, so the state that reports here does not
    // start the next sequence from inside its own report.
    mIsAnimSequenceFinished = true;
    if (BattleConnectionManager_R50::IsBossBattleMode()) UnSubscribePlayerTurnEndedEvent();
}

void WrestlerFightController_R50::OnFrame()
{
    ShowHealth();
    // During a tutorial pause no callback runs. An end that is reported meanwhile stays in the
    // flag and is served in the first frame after the pause.
    if (LKGame_R50::tutorialPause) return;
    if (!mIsAnimSequenceFinished && !StandsStill()) return;
    mIsAnimSequenceFinished = false;
    m_restsSince = -1;
    // The member must be empty before the call: a callback that starts another sequence stores its
    // own successor there, and clearing the member afterwards would wipe that out, leaving the
    // battle to wait for nothing.
    const Completion<> done = std::exchange(mAnimSequenceFinishCallback, nullptr); // it may begin the next sequence
    done();
}

// The battle waits for the end of each sequence. One whose trigger no state knows would never end: it is over when everybody
// has only been standing around for a while.
bool WrestlerFightController_R50::StandsStill()
{
    // Somebody rests if his animator is missing or not running, or if the first playing clip is
    // absent or loops. A clip that does not loop counts as a move still under way. Further clips
    // in the list are not looked at.
    auto rests = [](const Ref<WrestlerModel>& model) {
        const Ref<Animator> animator = AnimatorOf(model);
        if (!animator || !animator->IsComponentRunning()) return true;
        const List<Ptr<AnimationClip>> clips = animator->GetPlayingClips();
        return clips.empty() || !clips[0] || clips[0]->Loops();
    };
    // With one animator missing there is no clip to wait for, so a pending callback is released in
    // this very frame, without the three seconds of rest.
    if (!AnimatorOf(Wrestlers[0]) || !AnimatorOf(Wrestlers[1])) return bool(mAnimSequenceFinishCallback); // nothing can play
    // Both must rest without a break. If they come to rest at game time 10, m_restsSince becomes
    // 10, the check at 12.9 still says no and the one at 13 says yes. If one of them plays a clip
    // that does not loop at 12, the mark goes back to -1 and the count starts afresh.
    const bool isResting = mAnimSequenceFinishCallback && rests(Wrestlers[0]) && rests(Wrestlers[1]);
    if (!isResting) m_restsSince = -1;
    else if (m_restsSince < 0) m_restsSince = Clock::Game();
    if (!isResting || Clock::Game() - m_restsSince < kLongestRest) return false;
    LogError("An animation of the fight has not reported its end; the battle goes on.");
    return true;
}

// The beaten stand bent.
void WrestlerFightController_R50::ShowHealth()
{
    for (int side : {0, 1}) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(ToPlayerType(side));
        const Ref<WrestlerModel>& model = Wrestlers[size_t(side)];
        // A maximum of zero or less is skipped, as it would spoil the division below. Otherwise 30
        // of 120 points give 0.25, and the clamp keeps the share within 0 and 1 when the points
        // fall below zero or exceed the maximum.
        if (!player || !model || player->MaxHP <= 0) continue;
        if (const Ref<FighterFigure> figure = model->GetComponent<FighterFigure>())
            figure->SetHealth(std::clamp(float(player->HP()) / float(player->MaxHP), 0.0f, 1.0f));
    }
}

// ---- Moves

void WrestlerFightController_R50::PlayWrestlerAnims(
    const std::string& triggerName, PlayerType attacker, float var, int tier, const Ptr<AbilityData>& data)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const Ptr<PlayerState> player = LKGame_R50::InRing(attacker);
    const bool isZombie = player && player->Wrestler && player->Wrestler->Form->UseZombiePinStyle();
    const Ref<WrestlerModel> model = Wrestlers[size_t(attacker)];
    // The minus on a PlayerType picks the other side, so `second` is whoever faces the attacker.
    const Ref<Animator> first = AnimatorOf(model), second = AnimatorOf(Wrestlers[size_t(-attacker)]);
    // The role tells each animator its part in a shared move: 0 for the attacker, 2 for the one
    // who is hit, and 1 for a partner, set further down.
    for (const auto& [animator, role] : {std::pair{first, 0}, {second, 2}})
        if (animator) {
            animator->SetInt("Tag_Switch_Role_ID", role);
            animator->SetBool("Idle", false); // no longer forced
        }

    Ref<Animator> partner;
    // A partner joins only for a multi-actor move in a tag team match. He is the next one of the
    // attacker's team; an index outside the team, or one that leads back to the model already in
    // the ring, means that nobody joins. CleanupMultiActorAnimations sends him out again.
    if (game && data && data->IsMultiActorAbility && LKGame_R50::GetSpecialMatchType() == SpecialMatchType::TagTeam) {
        const List<Ref<WrestlerModel>>& team = WrestlersByType[size_t(attacker)];
        const int next = attacker == PlayerType::User ? game->nextPlayerIndex() : game->nextOpponentIndex();
        const Ref<WrestlerModel> joining = next >= 0 && next < team.Count() && team[size_t(next)] != model ? team[size_t(next)] : nullptr;
        if (joining) {
            ActivateMultiActorWrestler(joining, true);
            partner = AnimatorOf(joining);
        }
        if (partner) partner->SetInt("Tag_Switch_Role_ID", 1);
    }
    const Ref<WrestlerModel>& target = Wrestlers[size_t(-attacker)];
    // The one who is hit learns beforehand whether a pin by this attacker is still among the
    // coming steps. For the trigger "Pin" itself the earlier answer is kept, since the pin is then
    // already happening.
    if (const Ref<FighterFigure> figure = target ? target->GetComponent<FighterFigure>() : nullptr; figure && triggerName != "Pin") {
        const Ref<BattleEventManager>& steps = BattleEventManager::Instance();
        figure->SetPinnedNext(steps && steps->IsToCome(Steps::PlaySSPinAnimation, int(attacker)));
    }
    // Set before the early exits below, because SetWrestlersRotation reads it later to turn the
    // pair towards whoever acted last.
    DrivingPlayer = attacker;
    // With no trigger, or with either animator missing, no state could report an end. The callback
    // therefore runs right here, inside the caller's own call, and not in a later frame.
    if (triggerName.empty() || !first || !second) {
        const Completion<> done = std::exchange(mAnimSequenceFinishCallback, nullptr);
        return done();
    }

    const MoveActors actors{first, second, partner, Rig(), mEnvironmentAnim};
    // The name is resolved in three steps: a listed kind of move, then a trigger the actors'
    // animators know, then an animation loaded for this battle, which plays as kAny. A name that
    // fails all three is logged, and its callback runs at once so that the battle does not hang.
    const MoveKind* kind = MoveKind::Find(triggerName);
    if (!kind && !actors.Know(triggerName)) {
        // Anything else would never end.
        if (!RuntimeAbilityAnimationDict.Contains(triggerName)) {
            LogWarning("The fight knows no animation " + triggerName);
            const Completion<> done = std::exchange(mAnimSequenceFinishCallback, nullptr);
            return done();
        }
        kind = &MoveKind::kAny;
    }
    // For a kind, the place in the dictionary selects the animation. `var` and `tier` have no
    // influence on this path.
    if (kind) return ProcessAnimTriggerReference(*kind, actors, GetRuntimeAnimationListIndex(triggerName));

    const int position = first->GetInt("Idle_Type_Position");
    // For an attack with a tier, the exclusion script may replace the variation, depending on tier
    // and idle position, unless its list for them is full. A tier of -1 leaves `var` as the caller
    // gave it. `model` needs no check here, because `first` was taken from it and is not null.
    if (tier >= 0 && model->exclusion && !model->exclusion->isExclusionListFull(tier, int(var), position))
        var = float(model->exclusion->ProcessExclusionList(tier, int(var), position));
    actors.Play(triggerName, var, isZombie);
}

// Counts entries in the dictionary's own order and ignores case, so the third entry gives 2. A
// name that is not found gives 0, the same as the first entry; only the log tells the two apart.
// Adding or reordering entries during a battle would shift the indices.
int WrestlerFightController_R50::GetRuntimeAnimationListIndex(const std::string& triggerName) const
{
    int index = 0;
    for (const auto& [name, owner] : RuntimeAbilityAnimationDict) {
        if (EqualIgnoringCase(name, triggerName)) return index;
        index++;
    }
    LogWarning("-=GetRuntimeAnimationListIndex=- Did not find index for trigger - " + triggerName + " returning 0");
    return 0;
}

void WrestlerFightController_R50::ProcessAnimTriggerReference(const MoveKind& kind, const MoveActors& actors, int index)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    auto isHeld = [](PlayerType side) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(side);
        return player && (player->pinned || player->inSubmission);
    };
    // A dodge replaces the whole move, but only while neither side is pinned or in a submission.
    // The routine runs on after this return, and the callback stays pending until the end of the
    // dodge is reported or the fight is found standing still.
    if (game && game->wasDodgeMove && !isHeld(PlayerType::User) && !isHeld(PlayerType::Opponent)) {
        StartRoutine(ResetRingPositionThenDodge(actors));
        return;
    }
    if (index > kMostAbilities) LogWarning("-=ProcessAnimTriggerReference=- Anim index exceeds max ability index - using last anim");
    actors.Play(kind, index);
}

// The actors are taken by value: the routine outlives PlayWrestlerAnims, whose local `actors`
// would be gone by the time the wait is over.
Routine WrestlerFightController_R50::ResetRingPositionThenDodge(MoveActors actors)
{
    co_await ResetRingPosition();
    PlayDodgeAnim(actors);
}

Routine WrestlerFightController_R50::ResetRingPosition()
{
    // The idle position of the first superstar speaks for both. Without his animator the position
    // is 0.
    const Ref<Animator> user = AnimatorOf(Wrestlers[0]);
    const auto position = idle_state_position(user ? user->GetInt("Idle_Type_Position") : 0);
    // Relies on the order of the enum: the corner positions come first, the ground ones after
    // them, and corner_a to ground_b is one unbroken range. Outside it the routine ends at once,
    // and the dodge follows without delay.
    if (position < idle_state_position::corner_a || position > idle_state_position::ground_b) co_return;
    const bool isGround = position >= idle_state_position::ground_a;
    const std::string trigger = isGround ? "Ground_Reset" : "Corner_Reset";
    ForceTriggerAllWrestlers(trigger);
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->ForceCameraTrigger(trigger);
    // The reset gets its time to play: 0.86 s from the ground, 1.86 s from a corner. The indices
    // below change only afterwards, so during the reset the animators still hold the old position.
    co_await Seconds(isGround ? 0.86 : 1.86);
    // Back to the places of a normal stand: 0 for the first superstar, 1 for the second, and 0 for
    // the rig.
    for (int slot : {0, 1})
        if (const Ref<Animator> animator = AnimatorOf(Wrestlers[size_t(slot)]))
            SetIndex(*animator, "Idle_Type", "Idle_Type_Position", slot);
    if (const Ref<Animator> rig = Rig()) SetIndex(*rig, "Idle_Type_Cam", "Idle_Type_Cam_Position", 0);
}

void WrestlerFightController_R50::PlayDodgeAnim(const MoveActors& actors)
{
    if (actors.attacker) actors.attacker->SetTrigger("Ability_Dodge_A");
    if (actors.defender) actors.defender->SetTrigger("Ability_Dodge_B");
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->SetAbilityDodgeTrigger();
}

// In a tag the beaten one leaves, else the one whose turn it is.
void WrestlerFightController_R50::ChooseWhoLeaves()
{
    // The first side is checked first, so if both are beaten, it is the first who leaves.
    // UpdateMechanimTurnIndex marks the one leaving with 0.
    for (int side : {0, 1}) {
        const Ptr<PlayerState> player = LKGame_R50::InRing(ToPlayerType(side));
        if (player && (player->isDefeated || player->HP() < 1)) return UpdateMechanimTurnIndex(side);
    }
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (game && game->currentPlayer) UpdateMechanimTurnIndex(int(game->currentPlayer->Type));
}

void WrestlerFightController_R50::ForceTriggerAllWrestlers(const std::string& trigger)
{
    // The turn index has to be in place before the trigger, because the tag animation depends on
    // who leaves. The camera is not triggered here; ResetRingPosition, for one, does that itself.
    if (trigger == "Tag_Switch") ChooseWhoLeaves();
    for (const Ref<WrestlerModel>& model : Wrestlers)
        if (const Ref<Animator> animator = AnimatorOf(model)) animator->SetTrigger(trigger);
}

void WrestlerFightController_R50::TriggerEnvironment(const std::string& trigger)
{
    if (mEnvironmentAnim) mEnvironmentAnim->SetTrigger(trigger);
}

void WrestlerFightController_R50::SetChargeTrigger()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const int slot = game && game->currentPlayer ? int(game->currentPlayer->Type) : -1;
    const Ref<Animator> charging = slot >= 0 ? AnimatorOf(Wrestlers[size_t(slot)]) : nullptr;
    // A charge starts only from the idle state, so it cannot cut into a move that the charging
    // superstar is still playing.
    if (!charging || !charging->IsInState("M_Idle")) return;
    // The one who charges gets type 0 and the other gets type 1, whichever slot they stand in.
    for (const auto& [animator, type] : {std::pair{charging, 0.0f}, {AnimatorOf(Wrestlers[size_t(1 - slot)]), 1.0f}}) {
        if (!animator) continue;
        animator->SetFloat("Charge_Type", type);
        animator->SetTrigger("Charge_Trigger");
    }
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->SetChargeTrigger();
}

// ---- Who else is in the ring

void WrestlerFightController_R50::ActivateMultiActorWrestler(const Ref<WrestlerModel>& model, bool active)
{
    if (!model) return LogWarning("Activate Partner Wrestler - null wrestler detected!!");
    if (model->animator) model->animator->SetComponentEnabled(active);
    model->GetObject().SetActive(active);
    LKGame_R50::EnableWrestlerRenderers(model, active);
}

void WrestlerFightController_R50::CleanupMultiActorAnimations()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    if (!game || game->isMatchOver || LKGame_R50::GetSpecialMatchType() != SpecialMatchType::TagTeam) return;
    // The partner is looked up again by the next index, as PlayWrestlerAnims did. This has to run
    // before that index moves on, or another model would be switched off and the partner would
    // stay.
    const int next[] = {game->nextPlayerIndex(), game->nextOpponentIndex()};
    for (int side : {0, 1}) {
        const List<Ref<WrestlerModel>>& team = WrestlersByType[size_t(side)];
        if (next[side] < 0 || next[side] >= team.Count() || team[size_t(next[side])] == Wrestlers[size_t(side)]) continue; // alone by now
        ActivateMultiActorWrestler(team[size_t(next[side])], false);
    }
}

// The two in the ring act together; they look as their rows say.
void WrestlerFightController_R50::PairFigures()
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    // Models and players are matched by place alone, so both lists must keep the same order. The
    // shorter one ends the loop.
    for (int i = 0; game && i < AllWrestlers.Count() && i < game->AllPlayers.Count(); i++) {
        const Ptr<PlayerState>& player = game->AllPlayers[size_t(i)];
        const Ref<FighterFigure> figure = AllWrestlers[size_t(i)] ? AllWrestlers[size_t(i)]->GetComponent<FighterFigure>() : nullptr;
        if (figure && player && player->Wrestler) figure->SetLook(FighterLook::Of(*player->Wrestler));
    }
    const Ref<FighterFigure> first = Wrestlers[0] ? Wrestlers[0]->GetComponent<FighterFigure>() : nullptr;
    // The pair is linked from the first one's side. An empty second slot passes null.
    if (first) first->SetOpponent(Wrestlers[1] ? Wrestlers[1]->GetComponent<FighterFigure>() : nullptr);
}

void WrestlerFightController_R50::UpdateWrestlerSwitch()
{
    for (const Ref<WrestlerModel>& model : Wrestlers) {
        const Ref<Animator> animator = AnimatorOf(model);
        // Only somebody parked by EmptyResetNonActiveWrestlers is woken. Anyone in another state
        // keeps his current animation.
        if (!animator || !animator->IsInState("Empty_Reset")) continue;
        animator->SetComponentEnabled(true); // he has waited outside
        animator->Play("M_Idle");
    }
    // The new pair needs all three: its sizes, its player indices, and the layers that depend on
    // both sizes. False leaves the idle positions untouched.
    UpdateMechanimSizeIndex();
    UpdateMechanimPlayerIndex(false);
    UpdateMechanimLayersForSize(-1, -1);
}

void WrestlerFightController_R50::EmptyResetNonActiveWrestlers()
{
    for (const List<Ref<WrestlerModel>>& team : WrestlersByType) {
        // Starts at 1, since the first of each team is the one who opens the match in the ring.
        for (size_t i = 1; i < team.size(); i++) {
            const Ref<Animator> animator = AnimatorOf(team[i]);
            if (!animator) continue;
            animator->Play("Empty_Reset");
            // An animator is switched off only once it really is in the empty state; one that has
            // not got there keeps running. UpdateWrestlerSwitch looks for this same state when it
            // brings him back.
            if (animator->IsInState("Empty_Reset")) animator->SetComponentEnabled(false);
        }
    }
}

// ---- What the animators know

void WrestlerFightController_R50::UpdateMechanimTurnIndex(int playerIndex)
{
    // The index is relative to the turn: with playerIndex 1, slot 1 gets 0 and slot 0 gets 1.
    for (int slot : {0, 1})
        if (const Ref<Animator> animator = AnimatorOf(Wrestlers[size_t(slot)]))
            SetIndex(*animator, "Turn_Index", "Turn_ID", slot == playerIndex ? 0 : 1);
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->UpdateTurnID(playerIndex);
}

void WrestlerFightController_R50::SetAttackerVariationToCamera(float var)
{
    if (const Ref<Animator> rig = Rig()) rig->SetFloat("Attacker_Var", var);
}

void WrestlerFightController_R50::SetPinAlert(bool alert)
{
    for (const Ref<WrestlerModel>& model : Wrestlers) {
        // The loop ends at the first slot without an animator, so an empty first slot also keeps
        // the second from being told. The camera gets the alert in either case.
        if (!AnimatorOf(model)) break;
        model->animator->SetBool("Pin_Alert", alert);
    }
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->SetPinAlert(alert);
}

void WrestlerFightController_R50::BroadcastExtraTurn(bool extraTurn)
{
    for (const Ref<WrestlerModel>& model : Wrestlers) {
        if (!AnimatorOf(model)) break;
        if (model->animator->GetBool("ExtraTurn") != extraTurn) model->animator->SetBool("ExtraTurn", extraTurn);
    }
}

void WrestlerFightController_R50::RegisterTierIndex(int tier)
{
    for (const Ref<WrestlerModel>& model : Wrestlers) {
        if (!AnimatorOf(model)) break;
        // Tiers count from 1 and the animator's index from 0, so tier 3 is stored as 2. The camera
        // below receives the tier as it came.
        SetIndex(*model->animator, "Tier_Index", "Tier_ID", tier - 1);
    }
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->RegisterTierIndex(tier);
}

void WrestlerFightController_R50::UpdateMechanimPlayerIndex(bool setIdle)
{
    PairFigures();
    for (int slot : {0, 1}) {
        const Ref<Animator> animator = AnimatorOf(Wrestlers[size_t(slot)]);
        if (!animator) continue;
        SetIndex(*animator, "Player_Index", "Player_ID", slot);
        if (setIdle) SetIndex(*animator, "Idle_Type", "Idle_Type_Position", slot);
    }
}

void WrestlerFightController_R50::EnsureIndexStatus(bool setIdle)
{
    for (int slot : {0, 1}) {
        const Ref<Animator> animator = AnimatorOf(Wrestlers[size_t(slot)]);
        if (!animator) continue;
        auto report = [&](const char* name) {
            LogInfo("Wrong " + std::string(name) + ". reset to " + std::to_string(slot) + " for " +
                    Wrestlers[size_t(slot)]->GetObject().GetName());
        };
        auto ensure = [&](const char* floatName, const char* intName) {
            // The exact comparison is deliberate enough to rely on: slots are whole numbers that a
            // float holds exactly, so a blended value such as 0.5 counts as wrong and is replaced.
            if (animator->GetFloat(floatName) != float(slot)) {
                report(floatName);
                animator->SetFloat(floatName, float(slot));
            }
            if (animator->GetInt(intName) != slot) {
                report(intName);
                animator->SetInt(intName, slot);
            }
        };
        ensure("Player_Index", "Player_ID");
        if (setIdle) ensure("Idle_Type", "Idle_Type_Position");
    }
}

void WrestlerFightController_R50::PrintCurrentIndexStatus(GameState state)
{
    LogInfo("EEEEE : CurrentIndexStatus is : " + std::string(NameOf(state)));
    for (const Ref<WrestlerModel>& model : Wrestlers) {
        const Ref<Animator> animator = AnimatorOf(model);
        if (!animator) continue;
        LogInfo(Format("{0} {1} {2} {3}", animator->GetFloat("Player_Index"), animator->GetInt("Player_ID"),
            animator->GetFloat("Idle_Type"), animator->GetInt("Idle_Type_Position")));
    }
}

static int SizeOf(const Ptr<PlayerState>& player)
{
    // An empty slot counts as medium, so every caller gets a usable size.
    return player && player->Wrestler ? player->Wrestler->Form->Group() : int(BodyGroup::Medium);
}

void WrestlerFightController_R50::UpdateMechanimSizeIndex()
{
    for (int slot : {0, 1})
        if (const Ref<Animator> animator = AnimatorOf(Wrestlers[size_t(slot)]))
            SetIndex(*animator, "Size_Index", "Size_ID", SizeOf(LKGame_R50::InRing(ToPlayerType(slot))));
}

// The active one of a side, or one of its team.
static Ref<Animator> FighterOf(const WrestlerFightController_R50& fight, int side, int index)
{
    const List<Ref<WrestlerModel>>& team = fight.WrestlersByType[size_t(side)];
    if (index < 0) return AnimatorOf(fight.Wrestlers[size_t(side)]);
    return index < team.Count() ? AnimatorOf(team[size_t(index)]) : nullptr;
}

void WrestlerFightController_R50::ResetMechanimLayersForSize(int p1Index, int p2Index)
{
    // Clears only the layers that depend on size, 1 to 8. Layer 0, medium against medium, and the
    // face layer at the end keep their weights.
    for (const Ref<Animator>& animator : {FighterOf(*this, 0, p1Index), FighterOf(*this, 1, p2Index)})
        for (int layer = int(WrestlerLayerIndex::small_to_small); animator && layer <= int(WrestlerLayerIndex::large_to_large); layer++)
            animator->SetLayerWeight(layer, 0);
}

void WrestlerFightController_R50::UpdateMechanimLayersForSize(int p1Index, int p2Index)
{
    // Clearing comes first; otherwise the layer of an earlier opponent would keep its weight
    // beside the new one.
    ResetMechanimLayersForSize(p1Index, p2Index);
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    // An index of -1 asks for whoever is in the ring, any other for that place in the team. A
    // place beyond the team counts as medium.
    auto sizeOf = [&](int side, int index) {
        if (index < 0 || !game) return SizeOf(LKGame_R50::InRing(ToPlayerType(side)));
        const List<Ptr<PlayerState>>& team = side == 0 ? game->UserPlayers : game->OpponentPlayers;
        return SizeOf(index < team.Count() ? team[size_t(index)] : nullptr);
    };
    const int sizes[] = {sizeOf(0, p1Index), sizeOf(1, p2Index)};
    for (int side : {0, 1}) {
        const Ref<Animator> animator = FighterOf(*this, side, side == 0 ? p1Index : p2Index);
        // Own size goes first, then the other's. With a large first superstar against a small one,
        // side 0 gets large to small and side 1 small to large.
        if (animator) SetSizeLayer(*animator, sizes[side], sizes[1 - side]);
    }
}

// ---- What states ask

bool WrestlerFightController_R50::MayGetUp(int playerID) const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    // Only player 0 can get up this way, and only while the game takes input.
    return playerID == 0 && game && game->CanAcceptUserInput(false, false, false);
}

BodyGroup WrestlerFightController_R50::FindPlayerSize(const SceneObject& model) const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    // A model that is not in the list keeps place 0 and so gets the size of the first player.
    int place = 0;
    for (int i = 0; i < AllWrestlers.Count(); i++)
        if (AllWrestlers[size_t(i)] && &AllWrestlers[size_t(i)]->GetObject() == &model) place = i;
    return BodyGroup(SizeOf(game && place < game->AllPlayers.Count() ? game->AllPlayers[size_t(place)] : nullptr));
}

// ---- Places

static void Turn(const List<Ref<Transform>>& anchors, float first, float second)
{
    // The first anchor takes `first`; those after it take `second`. Missing anchors are skipped
    // without shifting the others.
    for (size_t i = 0; i < anchors.size(); i++)
        if (anchors[i]) anchors[i]->SetLocalEulerAngles({0, i == 0 ? first : second, 0});
}

void WrestlerFightController_R50::SetWrestlersRotation(int playerIndex)
{
    // Both anchors get the same turn, so the whole scene is swung round and the two keep their
    // positions relative to each other.
    const float turn = playerIndex == int(PlayerType::User) ? 0 : 180;
    Turn(WrestlerSpawnPoints, turn, turn);
}

void WrestlerFightController_R50::SetWrestlersRotation(const Ref<Animator>&, bool isIdle, bool isCharge)
{
    // Idling changes nothing, and a charge sets the anchors to 0 and 180 degrees. Any other move
    // turns them by DrivingPlayer, so PlayWrestlerAnims must have run for the current move.
    if (isIdle) return;
    if (isCharge) Turn(WrestlerSpawnPoints, 0, 180);
    else SetWrestlersRotation(int(DrivingPlayer));
}

void WrestlerFightController_R50::ResetWrestlerRotationsOnTurn() { Turn(WrestlerSpawnPoints, 0, 0); }

void WrestlerFightController_R50::FlipCamera(bool flip)
{
    const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance();
    if (!camera || !camera->StyleCam.CamFlipParent) return;
    Vector3 scale = camera->StyleCam.CamFlipParent->GetLocalScale();
    // The sign is set, not multiplied, so flipping twice in a row does not undo itself. A depth
    // scale other than 1 would be lost; x and y are kept.
    scale.z = flip ? -1 : 1;
    camera->StyleCam.CamFlipParent->SetLocalScale(scale);
}

void WrestlerFightController_R50::NormalizeAllWrestlerSizeTransform()
{
    for (const Ref<WrestlerModel>& model : AllWrestlers)
        if (model) model->GetTransform().SetLocalScale({1, 1, 1});
}

void WrestlerFightController_R50::SetWrestlersInSlowMotion(bool slow)
{
    for (const Ref<WrestlerModel>& model : Wrestlers)
        if (const Ref<Animator> animator = AnimatorOf(model)) animator->SetSpeed(slow ? 0.1f : 1);
}

// ---- Objects by name

Ref<Transform> WrestlerFightController_R50::FindChildObject(const Ref<Transform>& parent, const std::string& name, bool contains)
{
    if (!parent) return nullptr;
    SceneObject& top = parent->GetObject();
    // The parent itself is tested before its children, and the search goes down each branch in
    // turn, so the first match in that order wins. With `contains`, part of a name is enough.
    if (const std::string& own = top.GetName(); own == name || (contains && own.find(name) != own.npos)) return parent;
    for (const Ref<SceneObject>& child : top.Children())
        if (const Ref<Transform> found = FindChildObject(&child->GetTransform(), name, contains)) return found;
    return nullptr;
}

void WrestlerFightController_R50::HideChildObject(
    const Ref<Transform>& parent, const std::string& name, const std::string& exception, bool contains)
{
    if (!parent) return;
    SceneObject& top = parent->GetObject();
    const std::string& own = top.GetName();
    // An exact name is hidden whatever the exception says; the exception protects only partial
    // matches. With name "Belt" and exception "Gold", "Belt" and "Belt_Red" go and "Belt_Gold"
    // stays. The walk continues below hidden objects and does not stop at the first match.
    if (own == name || (contains && own.find(name) != own.npos && own.find(exception) == own.npos)) top.SetActive(false);
    for (const Ref<SceneObject>& child : top.Children()) HideChildObject(&child->GetTransform(), name, exception, contains);
}

Ref<Transform> WrestlerFightController_R50::FindAbilityProp(const Ref<Transform>& parent)
{
    if (!parent) return nullptr;
    // Unlike FindChildObject, this does not test the parent itself. Each child's whole branch is
    // searched before the next child, so a prop deep in the first branch is found before a direct
    // second child.
    for (const Ref<SceneObject>& child : parent->GetObject().Children()) {
        if (child->GetName() == "Ability_Prop") return &child->GetTransform();
        if (const Ref<Transform> found = FindAbilityProp(&child->GetTransform())) return found;
    }
    return nullptr;
}

void WrestlerFightController_R50::InitAbilityProp()
{
    // Covers everybody in the battle, not just the two in the ring, and hides the first prop found
    // on each.
    for (const Ref<WrestlerModel>& model : AllWrestlers)
        if (const Ref<Transform> prop = model ? FindChildObject(&model->GetTransform(), "Ability_Prop", false) : nullptr)
            prop->GetObject().SetActive(false);
}
