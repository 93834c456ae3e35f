#include "battle/fight/SSBattleAnimationManager_R50.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/fight/WrestlerModel.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/InputLock.h"
#include "engine/animation/Animator.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Log.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossItem.h"
#include "superstars/figures/FighterFigure.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"

DESCRIBE(SSBattleAnimationManager_R50) { SCENE("BattleScene_R50"); }

using Manager = SSBattleAnimationManager_R50;
static const StepPresenters s_steps({{Steps::PlaySSMoveAnimation, &Manager::DoPlayMoveSlot},
    {Steps::PlaySSAttackAnimation, &Manager::DoPlayAttackAnimation}, {Steps::PlaySSPinAnimation, &Manager::DoPinPlayer},
    {Steps::PlayPinKickoutAnimation, &Manager::DoPlayPinKickoutAnimation}, {Steps::PlayBossMoveAnimation, &Manager::PlayBossAnimation},
    {Steps::PlayBossBreakerAnimation, &Manager::PlayBossBreakerAnimation}, {Steps::PlayPremove, &Manager::DoPlayPremove}});

static PlayerType SideOf(const StepFields& fields) { return ToPlayerType(fields.Int(0)); }

static WrestlerFightController_R50& Fight() { return *WrestlerFightController_R50::Instance(); }

static void NoteMove(int damage, bool dodged, bool critical)
{
    LKGame_R50& game = *LKGame_R50::Instance();
    game.wasDodgeMove = dodged;
    game.wasCritMove = game.showCritMove = critical;
    game.totalDamage_R50 = game.damageRemaining_R50 = damage;
}

// Tells everybody that the move has been played, then acknowledges.
static Completion<> MoveDone(Completion<> done)
{
    return Callback<>([done = std::move(done)] {
        if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance()) hud->AbilityAnimDoneCallback();
        if (const Ref<LKGame_R50>& game = LKGame_R50::Instance()) game->OnIdleState();
        done();
    });
}

static void FaceAttacker(PlayerType attacker)
{
    Fight().UpdateMechanimTurnIndex(int(attacker));
    Fight().SetAttackerVariationToCamera(float(attacker));
}

// While the game catches up with the server, nothing is played.
static bool SkipsAnimation()
{
    return BattleConnectionManager_R50::IsBossBattleMode() && BattleConnectionManager_R50::Instance()->shouldSkipAnim;
}

// ---- Moves and blows. A step that cannot be read, or that names somebody who isn't there, is acknowledged at once.

void Manager::DoPlayMoveSlot(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 5) return done();
    const PlayerType attacker = SideOf(fields);
    const Ptr<PlayerState> player = LKGame_R50::InRing(attacker);
    const int slot = fields.Int(1);
    const Ptr<AbilityState> move = player && slot >= 0 && slot < player->AbilitySet.Count() ? player->AbilitySet[size_t(slot)] : nullptr;
    if (!move || !move->Item) {
        LogWarning("There is no move " + data);
        return done();
    }
    NoteMove(fields.Int(2), fields.Flag(3), fields.Flag(4));
    Fight().mAnimSequenceFinishCallback = MoveDone(std::move(done));
    FaceAttacker(attacker);
    if (SkipsAnimation()) Fight().OnAnimSequenceCompleted();
    else {
        if (BattleConnectionManager_R50::IsBossBattleMode()) Fight().SubscribePlayerTurnEndedEvent();
        const Ptr<AbilityData>& row = move->Item->Form;
        Fight().PlayWrestlerAnims(row ? std::string(row->AnimTrigger()) : std::string(), attacker, 0, -1, row);
    }
    LKGame_R50::Instance()->playMoveAnimationDone = true;
}

void Manager::DoPlayAttackAnimation(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const PlayerType attacker = SideOf(fields);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (fields.Count() < 5 || !hud) return done();
    LKGame_R50& game = *LKGame_R50::Instance();
    game.wasDodgeGem = fields.Flag(3);
    game.wasCritGem = fields.Flag(4);
    game.totalDamage_R50 = game.damageRemaining_R50 = fields.Int(2);
    game.CalculateDamage_player = LKGame_R50::InRing(attacker);

    auto strike = [attacker, fields](Completion<> then) {
        if (const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance())
            display->TriggerCombo(fields.Int(1), attacker, std::move(then), false, false, fields.Flag(3), fields.Flag(4));
    };
    const bool isBossBattle = BattleConnectionManager_R50::IsBossBattleMode();
    const Ref<WrestlerModel>& boss = Fight().Wrestlers[1];
    constexpr int kLying = 5;
    if (SkipsAnimation()) {
        Fight().mAnimSequenceFinishCallback = std::move(done);
        Fight().OnAnimSequenceCompleted();
    } else if (isBossBattle && attacker == PlayerType::Opponent && boss && boss->animator &&
               boss->animator->GetInt("Idle_Type_Position") == kLying) {
        // He gets up first.
        Fight().mAnimSequenceFinishCallback = Callback<>([strike, done = std::move(done)] { strike(done); });
        Fight().ForceTriggerAllWrestlers("Ground_Reset");
        if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->ForceCameraTrigger("Ground_Reset");
    } else {
        if (isBossBattle && attacker == PlayerType::User) Fight().SubscribePlayerTurnEndedEvent();
        strike(std::move(done));
    }
    game.playAttackAnimationDone = true;
}

// ---- Pins

void Manager::DoPinPlayer(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const PlayerType attacking = SideOf(fields), pinned = -attacking;
    const Ptr<PlayerState> attacker = LKGame_R50::InRing(attacking);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (fields.Count() != 1 || !attacker || !hud) return done();
    Fight().UpdateMechanimTurnIndex(int(pinned)); // who now has to break free
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->SetPlayer2Layer(pinned == PlayerType::Opponent);
    hud->ShowPinnedBannerTween(attacker, std::move(done));
}

void Manager::DoPlayPinKickoutAnimation(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    if (fields.Count() != 1 || !hud) return done();
    hud->BreakPinned(SideOf(fields), std::move(done));
}

void Manager::DoPlayPremove(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<PlayerState> player = LKGame_R50::InRing(SideOf(fields));
    if (fields.Count() != 1 || !player) return done();
    Fight().LoadPremoveArena(player, std::move(done));
}

// ---- Against a faction's boss

static Ptr<BossAbilityState> FindBossMove(const StepFields& fields)
{
    const Ptr<PlayerState> boss = LKGame_R50::InRing(PlayerType::Opponent);
    const int group = fields.Int(1), move = fields.Int(0);
    if (!boss || boss->BossAbilitySet.empty()) LogError("List<List<BossAbilityState>> Null");
    else if (group < 0 || group >= boss->BossAbilitySet.Count()) LogError("List<BossAbilityState> Null: " + std::to_string(group));
    else if (move < 0 || move >= boss->BossAbilitySet[size_t(group)].Count()) LogError("BossAbilityState Null: " + std::to_string(move));
    else return boss->BossAbilitySet[size_t(group)][size_t(move)];
    return nullptr;
}

// Who has been thrown out of the ring is not there to be hit, though his figure takes part in the boss's move.
static Completion<> LetLie(Completion<> done)
{
    const Ref<WrestlerModel> user = Fight().Wrestlers[0];
    const Ref<FighterFigure> figure = user ? user->GetComponent<FighterFigure>() : nullptr;
    if (!figure || !user->animator || !user->animator->IsInState("Outside")) return done;
    figure->SetComponentEnabled(false);
    return Callback<>([user, figure, done = std::move(done)] {
        if (user && figure) {
            user->animator->Play("Outside");
            figure->SetComponentEnabled(true);
        }
        done();
    });
}

void Manager::PlayBossAnimation(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 6) return done();
    NoteMove(fields.Int(2), fields.Flag(3), fields.Flag(4));
    const Ptr<BossAbilityState> move = FindBossMove(fields);
    const Ptr<BossAbilityData> row = move && move->bossAbilityItem ? move->bossAbilityItem->Form : nullptr;
    if (!row) return done();
    Fight().mAnimSequenceFinishCallback = MoveDone(LetLie(std::move(done)));
    FaceAttacker(PlayerType::Opponent);
    Fight().PlayWrestlerAnims(fields.Flag(5) ? row->NormalAnimation : row->FinisherAnimation, PlayerType::Opponent, 0, -1, nullptr);
    LKGame_R50::Instance()->playMoveAnimationDone = true;
}

void Manager::PlayBossBreakerAnimation(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() < 3) return done();
    NoteMove(fields.Int(0), fields.Flag(1), fields.Flag(2));
    const Ptr<PlayerState> player = LKGame_R50::Instance()->GetPlayer(0);
    const Ptr<BossBreakerItem> breaker = player && player->Wrestler ? player->Wrestler->equipedBossBreaker : nullptr;
    const std::string trigger = breaker && breaker->Form ? std::string(breaker->Form->animationName()) : std::string();
    if (trigger.empty()) return done();
    Fight().mAnimSequenceFinishCallback = MoveDone(std::move(done));
    FaceAttacker(PlayerType::User);
    if (SkipsAnimation()) Fight().OnAnimSequenceCompleted();
    else {
        Fight().SubscribePlayerTurnEndedEvent();
        if (breaker->Form->HasAnim3SS()) Fight().SetupBossBreakerAnim3SS(trigger);
        Fight().PlayWrestlerAnims(trigger, PlayerType::User, 0, -1, nullptr);
    }
    LKGame_R50::Instance()->playMoveAnimationDone = true;
}

void Manager::PlayBossEliminationAnimation(const std::string& data, Completion<> done)
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    const bool plays = !ZQXLODManager::IsLowEndDevice() && game && !game->listTeammateFB.empty() && !(hud && hud->isPlayingThrowAnim) &&
                       StepFields(data).Text(0) == "0";
    if (!plays) return done();
    const auto lock = std::make_shared<std::optional<InputLock::Hold>>(std::in_place, true);
    Fight().mAnimSequenceFinishCallback = Callback<>([lock, done = std::move(done)] {
        lock->reset();
        done();
    });
    FaceAttacker(PlayerType::User);
    Fight().PlayBossElimination();
}
