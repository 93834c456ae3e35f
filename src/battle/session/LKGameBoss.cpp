#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/ScoutBoss_Battle_Dead_Popup.h"
#include "battle/hud/TeammateDealDamageToBossScript_R53.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/PostMatchAccolade.h"
#include "factions/FactionEvents.h"
#include "superstars/model/AbilityItem.h"
#include "ui/popups/SimplePopupController.h"

// What only battles against a faction's boss know.
static const StepPresenters s_steps({
    {Steps::UpdateBossBattleHP, &LKGame_R50::UpdateHealthUIAfterTeammateTurnR53},
    {Steps::BossBattleTimeout, &LKGame_R50::BossBattleTimeout},
    {Steps::OnBossResurrect, &LKGame_R50::OnBossResurrect},
    {Steps::SetBossDebuffMP, &LKGame_R50::SetBossDebuffMP},
    {Steps::SetBossDebuffStats_MaxHp, &LKGame_R50::SetBossDebuffStats_MaxHp},
    {Steps::SetBossDebuffStats_MoveDmg, &LKGame_R50::SetBossDebuffStats_MoveAndGemDmg},
    {Steps::SetBossDebuffStats_GemDmg, &LKGame_R50::SetBossDebuffStats_MoveAndGemDmg},
    {Steps::SetBossBuffStats, &LKGame_R50::SetBossBuffStats},
    {Steps::Sub_SetBossBuffStats, &LKGame_R50::SetBossBuffStats},
    {Steps::UpdateRealtimeBossDamage, &LKGame_R50::SetRealtimeBossDamage},
    {Steps::Sub_UpdateRealtimeBossDamage, &LKGame_R50::SetRealtimeBossDamage},
    {Steps::SetPlayerDamageLimiter, &LKGame_R50::SetPlayerDamageLimiter},
    {Steps::SetBossConsumable, &LKGame_R50::SetBossConsumable},
});

static bool IsPlayer(const std::string& id) { return id == PlayerInfoScript::Player().ID; }

// ---- The way in

void LKGame_R50::PrepareBossBattle()
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    using Session = BattleConnectionManager_R50;
    if (session->IsLoadingStateFinished(Session::LoadingState::ReceivePrepareBossBattleStep))
        return session->SetBattleState(Session::BattleState::WaitingForStartBossMatch);
    if (battleHudController) battleHudController->ShowSetupBossBattlePopup();
    SendEventMessage(UserActions::UpdateSetupScreenInfo, std::string());
}

// ---- Health

// "player,damage,boss's maximum"
void LKGame_R50::UpdateHealthUIAfterTeammateTurnR53(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const Ptr<PlayerState> boss = GetPlayer(PlayerType::Opponent);
    if (boss && fields.Count() >= 3 && !IsPlayer(fields.Text(0))) {
        boss->MaxHP = fields.Int(2);
        boss->SetHP(std::max(boss->HP() - fields.Int(1), 0));
        if (battleHudController) {
            battleHudController->UpdateHealthBar(1, -1, -1, /*showCritical=*/true, /*animate=*/true);
            const bool isShielded = battleHudController->bossShieldDisplayed && fields.Int(1) == 0;
            if (!isShielded) ShowTeammateBlow(fields.Text(0), fields.Int(1));
        }
        if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
        TellBossHealth();
    }
    done();
}

void LKGame_R50::ShowTeammateBlow(const std::string& playerId, int damage)
{
    const Ptr<BossModePlayerInfo> teammate = BattleUIManager_R50::Instance()->listPlayersInfo.Find(
        [&](const Ptr<BossModePlayerInfo>& one) { return one && one->PlayerID == playerId; });
    std::string portrait;
    const Ref<TeammateDealDamageToBossScript_R53> card = teammate ? battleHudController->SpawnTeammateDamage(*teammate, portrait) : nullptr;
    if (card) card->InitHPDamageVFX(portrait, damage);
}

void LKGame_R50::OnShowBossDamageText(const std::string& data, Completion<> done) { OnShowDamageTextEvent(data, std::move(done)); }

// "player,script,damage"; a growing attack
void LKGame_R50::SetRealtimeBossDamage(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 3 && IsPlayer(fields.Text(0))) {
        m_bossDamage.Set(fields.Text(1), fields.Int(2));
        if (ScoutBoss_Battle_Dead_Popup::HasInstance()) ScoutBoss_Battle_Dead_Popup::Instance()->DisplayTotalBossDamage();
        else if (battleHudController) battleHudController->DisplayTotalBossDamage(-1);
    }
    done();
}

int LKGame_R50::GetRealtimeBossDamage(const std::string& scriptId) const { return m_bossDamage.Get(scriptId); }

// ---- What the boss does to the player, and to itself. An icon shows each for as long as it lasts.

void LKGame_R50::ShowBossEffect(const BossEffect& effect)
{
    const auto& messages = BattleBoostMessageController_R50::Instance();
    const Ptr<BossAbilityData> cause = BossAbilityDataManager::Instance().GetData(effect.bossMove, /*allowNull=*/true);
    if (!messages || !cause) return;
    const Ptr<BossTriggerScriptData> script = cause->bossScript();
    messages->ShowBoostIcon_R41({.id = effect.buff.empty() ? effect.bossMove : effect.buff,
        .side = effect.helpsBoss ? PlayerType::Opponent : PlayerType::User,
        .turnLeft = effect.turns,
        .iconName = cause->Icon,
        .desc = script ? script->BMKey : "",
        .descValue = std::to_string(effect.value),
        .forceInstantiate = true,
        .isBuff = effect.helpsBoss,
        .isBossBuff = true});
}

// "value,turns,boss's move,buff"
static LKGame_R50::BossEffect ReadEffect(const std::string& data, bool helpsBoss)
{
    const StepFields fields(data);
    return {.value = fields.Int(0), .turns = fields.Int(1), .bossMove = fields.Text(2), .buff = fields.Text(3), .helpsBoss = helpsBoss};
}

void LKGame_R50::SetBossDebuffMP(const std::string& data, Completion<> done)
{
    const List<std::string> parts = Split(data, ',');
    const Ptr<PlayerState> user = GetPlayer(PlayerType::User);
    if (const Ptr<AbilityState> move = user && parts.Count() > 1 ? user->GetAbilityState(parts[1]) : nullptr) {
        move->SetupBossDebuffMP(parts);
        if (const Ref<AbilityFillTileScript> tile = battleHudController ? battleHudController->GetAbilityTile(move) : nullptr)
            tile->UpdateFillImage(); // a full meter may be no longer full
    }
    done();
}

void LKGame_R50::SetBossDebuffStats_MaxHp(const std::string& data, Completion<> done)
{
    ShowBossEffect(ReadEffect(data, /*helpsBoss=*/false));
    done();
}
void LKGame_R50::SetBossDebuffStats_MoveAndGemDmg(const std::string& data, Completion<> done)
{
    ShowBossEffect(ReadEffect(data, /*helpsBoss=*/false));
    done();
}
void LKGame_R50::SetPlayerDamageLimiter(const std::string& data, Completion<> done)
{
    ShowBossEffect(ReadEffect(data, /*helpsBoss=*/false));
    done();
}
// It is told anew with each turn, and with none when it is over.
static void SetBossDamage(PlayerState& boss, int percent, int turns)
{
    const auto isIt = [percent](const PlayerState::DamageBoostInfo& boost) { return boost.damageBoostPercent == percent; };
    const auto known = std::ranges::find_if(boss.damageBoostList, isIt);
    if (turns <= 0) boss.damageBoostList.RemoveIf(isIt);
    else if (known != boss.damageBoostList.end()) known->turnsLeft = turns;
    else boss.damageBoostList.Add({.color = GemType::Rainbow, .damageBoostPercent = percent, .turnsLeft = turns}); // its icon tells it
}
void LKGame_R50::SetBossBuffStats(const std::string& data, Completion<> done)
{
    const BossEffect effect = ReadEffect(data, /*helpsBoss=*/true);
    if (const Ptr<PlayerState> boss = GetPlayer(PlayerType::Opponent)) SetBossDamage(*boss, effect.value, effect.turns);
    ShowBossEffect(effect);
    done();
}

// The boss puts gems of its own on the board; their move stands among its consumables.
void LKGame_R50::SetBossConsumable(const std::string& data, Completion<> done)
{
    const Ptr<ConsumableData> row = BossModGemsDataManager::Instance().GetData(data, /*allowNull=*/true);
    if (row && Teams.Count() > 1) {
        row->OverrideConsumableAbility();
        if (const Ptr<ConsumableAbilityData> ability = row->ConsumableAbility())
            Teams[1].Consumables.Add(New<ConsumableInfo>(
                data, 1, New<AbilityState>(New<AbilityItem>(ability, /*passive=*/false, /*consumable=*/true), Players[1], false)));
    }
    done();
}

// ---- The end

void LKGame_R50::SetBattleStateWinLose(const std::string& data) { isWinBossBattle = StepFields(data).Text(0) == "0"; }
void LKGame_R50::SetBattleStateEnded() { isMatchOver = true; }

// From the sixth field on, groups of three: "mvp", player, nothing; or player, title, score.
void LKGame_R50::UpdateAccoladePostMatch(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    for (int i = 5; i + 1 < fields.Count(); i += 3) {
        int title = 0, score = 0;
        const std::string& id = fields.Text(i);
        if (id == "mvp") postMatchAccolade->mvpId = fields.Text(i + 1);
        else if (TryParseNumber(fields.Text(i + 1), title) && TryParseNumber(fields.Text(i + 2), score))
            postMatchAccolade->dictPlayer.Set(id, {id, title, score});
    }
    done();
}

void LKGame_R50::BossBattleTimeout(const std::string& data, Completion<> done)
{
    if (!isMatchOver && outcomeTrigger != OutcomeTrigger::finisher) outcomeTrigger = OutcomeTrigger::timeout;
    if (battleHudController && battleHudController->isPlayingThrowAnim) { // who lies sees how it has ended
        battleHudController->ForceEndThrowAnim();
        PlayPostMatchSequence(data, /*setMatchEnd=*/false);
    } else if (battleHudController)
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R53_BOSS_BATTLE_TIMEOUT_TITLE"),
            ZQXLocalization::Get("!!R53_BOSS_BATTLE_TIMEOUT_BODY"),
            Bind(this, [data](LKGame_R50& self) { self.PlayPostMatchSequence(data, /*setMatchEnd=*/false); }),
            ZQXLocalization::Get("!!BUTTON_OK"));
    done();
}

// "side,player"
void LKGame_R50::OnBossResurrect(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() > 1 && !IsPlayer(fields.Text(1))) return done();
    matchOverPauseLock = false;
    OnResurrect(data, done);
    if (battleHudController && BattleConnectionManager_R50::IsBossBattleMode())
        battleHudController->BreakPinned(PlayerType::User, Callback<>([] {
            if (const auto& messages = BattleBoostMessageController_R50::Instance()) messages->ShowPlayerInvincibleMess(0);
        }));
}
