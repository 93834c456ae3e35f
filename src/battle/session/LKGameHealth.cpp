#include "battle/BattleReports.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "data/MiscParams.h"
#include "engine/core/HoldFlag.h"
#include "factions/FactionEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static const StepPresenters s_steps({
    {Steps::SetHP, &LKGame_R50::UpdateHealthUI},
    {Steps::SetBossResurrectHP, &LKGame_R50::UpdateHealthUI},
    {Steps::RestoreSetHP, &LKGame_R50::SetHealthBarUI},
    {Steps::UpdateHP, &LKGame_R50::UpdateHp},
    {Steps::UpdatePlayerHP, &LKGame_R50::UpdateHp},
    {Steps::ShowHealthBarDamageText, &LKGame_R50::OnShowDamageTextEvent},
    {Steps::Sub_ShowHealthBarDamageText, &LKGame_R50::OnShowDamageTextEvent},
    {Steps::ShowBossHealthBarDamageText, &LKGame_R50::OnShowBossDamageText},
    {Steps::SetShield, &LKGame_R50::SetShield_R50},
    {Steps::GetPlayerStats, &LKGame_R50::OnUpdateWrestlerRealtimeInfo},
    {Steps::SubStep_GetPlayerStats, &LKGame_R50::OnUpdateWrestlerRealtimeInfo},
    {Steps::RestoreBossState, &LKGame_R50::OnUpdateWrestlerRealtimeInfo},
    {Steps::RestorePlayerState, &LKGame_R50::OnUpdateWrestlerRealtimeInfo},
});

// "side,health,maximum". None for a side that is none.
Ptr<PlayerState> LKGame_R50::ReadHealth(const StepFields& fields)
{
    const Ptr<PlayerState> combatant = fields.Count() >= 3 ? GetPlayerInRing(fields.Int(0)) : nullptr;
    if (!combatant) return nullptr;
    combatant->MaxHP = fields.Int(2);
    combatant->SetHP(fields.Int(1));
    return combatant;
}

void LKGame_R50::TellBossHealth()
{
    const Ptr<PlayerState> boss = GetPlayer(PlayerType::Opponent);
    if (boss && BattleConnectionManager_R50::IsBossBattleMode()) ICMultiplayerEvent::onBossHPChanged(boss->HP(), boss->MaxHP);
}

void LKGame_R50::UpdateHealthUI(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (!ReadHealth(fields)) return done();
    const int side = fields.Int(0);
    if (battleHudController) {
        battleHudController->UpdateHealthBar(side, -1, -1, /*showCritical=*/true, /*animate=*/!isInitBattleData);
        battleHudController->ShowGemCounter(1 - side, m_matchedGems);
        ShowQueuedDamage(side);
        battleHudController->UpdatePinnedIcon(); // a pin shows how much is left
    }
    if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
    TellBossHealth();
    done();
}

// The number of a blow waits until the health bar follows it.
void LKGame_R50::ShowQueuedDamage(int side)
{
    if (m_damageQueue.empty() || m_damageQueue.front().PlayerIndex != side) return;
    const DamageRecord blow = m_damageQueue.front();
    m_damageQueue.pop_front();
    if (blow.ActualDamage < 0) battleHudController->ShowHealText(-blow.ActualDamage, side);
    else if (blow.ActualDamage > 0) battleHudController->ShowDamageText(blow.ActualDamage, side, blow.IsCritical);
}

void LKGame_R50::SetHealthBarUI(const std::string& data, Completion<> done)
{
    const Ptr<PlayerState> combatant = ReadHealth(StepFields(data));
    if (combatant && battleHudController) {
        battleHudController->SetHealthBarValue(combatant->GetPlayerIndex(), combatant->HP(), combatant->MaxHP);
        const bool hasFallen = combatant->Type == PlayerType::User && combatant->HP() < 1;
        if (hasFallen && BattleConnectionManager_R50::IsBossBattleMode()) battleHudController->UpdateDeadPopupUI(/*allowRevive=*/false);
    }
    if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
    done();
}

void LKGame_R50::UpdateHp(const std::string& data, Completion<> done)
{
    const Ptr<PlayerState> combatant = ReadHealth(StepFields(data));
    if (combatant && battleHudController)
        battleHudController->UpdateHealthBar(combatant->GetPlayerIndex(), -1, -1, /*showCritical=*/true, /*animate=*/true);
    if (pinMeter) pinMeter->UpdateHPAndRelatedUI();
    done();
}

void LKGame_R50::OnShowDamageTextEvent(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    if (fields.Count() >= 2) {
        m_damageQueue.push_back(
            {.ActualDamage = fields.Int(1), .DamageRemaining = fields.Int(3), .PlayerIndex = fields.Int(0), .IsCritical = fields.Flag(2)});
        if (const Ptr<PlayerState> own = GetPlayer(PlayerType::User); own && own->Wrestler && own->Wrestler->Form)
            LKAnalyticsManager::AddTakenDamageToWrestler(currentPlayer == own, own->Wrestler->Form->Name(), fields.Int(1));
    }
    done();
}

void LKGame_R50::SetShield_R50(const std::string& data)
{
    const StepFields fields(data);
    const Ptr<PlayerState> combatant = fields.Count() >= 3 ? GetPlayerInRing(fields.Int(0)) : nullptr;
    if (!combatant) return;
    combatant->ShieldVal = fields.Int(1);
    combatant->MaxShield = fields.Int(2);
    combatant->ShieldProgress =
        combatant->MaxShield > 0 ? std::clamp(float(combatant->ShieldVal) / float(combatant->MaxShield), 0.0f, 1.0f) : 0;
}

// The side, twelve figures, then for each colour four defences: against gems and against moves in percent, and both flat.
void LKGame_R50::OnUpdateWrestlerRealtimeInfo(const std::string& data, Completion<> done)
{
    static constexpr int PlayerState::* kFigures[] = {&PlayerState::realtimeAtkVal, &PlayerState::realtimePowVal,
        &PlayerState::realtimeAgiVal, &PlayerState::realtimeTecVal, &PlayerState::realtimeResVal, &PlayerState::realtimeChtVal,
        &PlayerState::realtimeCritGemVal, &PlayerState::realtimeCritMoveVal, &PlayerState::realtimeCritDmgGemVal,
        &PlayerState::realtimeCritDmgMoveVal, &PlayerState::realtimeDodgeGemVal, &PlayerState::realtimeDodgeMoveVal};
    const StepFields fields(data);
    if (const Ptr<PlayerState> combatant = GetPlayerInRing(fields.Int(0))) {
        int place = 1;
        for (int PlayerState::* const figure : kFigures) (*combatant).*figure = fields.Int(place++);
        for (const GemType color : kColors) {
            combatant->bonusDefGem[color] = float(fields.Int(place++)) * 0.01f;
            combatant->bonusDefMove[color] = float(fields.Int(place++)) * 0.01f;
            combatant->bonusDefGemFlat[color] = float(fields.Int(place++));
            combatant->bonusDefMoveFlat[color] = float(fields.Int(place++));
        }
    }
    done();
}

// ---- The loot after a win depends on the health that is left

int LKGame_R50::GetHealthCountdownNotchesPerHealthBar()
{
    const int percent = MiscParams::Instance().HealthCountdownPercentage;
    const int bars = HasInstance() ? std::max(Instance()->UserPlayers.Count(), 1) : 1;
    return percent > 0 ? 100 / percent / bars : 0;
}
int LKGame_R50::GetHealthCountdownMaxLootGemCount() { return MiscParams::Instance().HealthCountdownMaxLootGems; }
int LKGame_R50::GetHealthCountdownMaxLootGemCountVip() { return MiscParams::Instance().HealthCountdownMaxLootGemsVip; }

bool LKGame_R50::ShouldUpdateStatusDisplay() const
{
    const Ptr<PlayerState> other = OpponentPlayer();
    if (!currentPlayer) return false;
    if (!currentPlayer->damageBoostList.empty() || !currentPlayer->bleedList.empty() || !currentPlayer->recurringEffectList.empty())
        return true;
    return other && !other->recurringEffectList.empty() && !currentPlayer->pinned && !currentPlayer->inSubmission;
}

Routine LKGame_R50::UpdateStatusDisplayRoutine(Callback<> done)
{
    const HoldFlag updating(updatingStatusDisplay);
    const Ref<StatusDisplayController>& status = StatusDisplayController::Instance();
    if (status && ShouldUpdateStatusDisplay()) co_await status->ShowStatusStack();
    done();
}
