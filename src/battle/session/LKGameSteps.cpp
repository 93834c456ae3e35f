#include "battle/session/LKGame_R50.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/NotBuilt.h"

// A step that is not built lets go of `done`, which acknowledges it.

void LKGame_R50::SetGameState(GameState state)
{
    NOT_BUILT();
}
void LKGame_R50::SwitchPlayerTurn_Rmk(int playerIndex, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::ForceEndTurn(int playerIndex, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnSkipTurn(int playerIndex, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::FlipGemBoard(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::UpdateSurvivalTurnCounter(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::Show5MatchExtraTurnEffect()
{
    NOT_BUILT();
}
void LKGame_R50::ShowActiveEffectExtraTurnR39Event(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnUndoSwap(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnResetTurn(const Ptr<PlayerState>& combatant)
{
    NOT_BUILT();
}
void LKGame_R50::OnPlayerTurn(PlayerType side)
{
    NOT_BUILT();
}
void LKGame_R50::OnIdleState()
{
    NOT_BUILT();
}
void LKGame_R50::IncrementTurnCount(int playerIndex)
{
    NOT_BUILT();
}
void LKGame_R50::DecrementExtraTurnCount()
{
    NOT_BUILT();
}
void LKGame_R50::ScheduleClearPinGemCount()
{
    NOT_BUILT();
}
void LKGame_R50::TriggerPlayerPlayingMove(PlayerType side)
{
    NOT_BUILT();
}
void LKGame_R50::OnStartAbilitySequence(const Ptr<AbilityState>& move)
{
    NOT_BUILT();
}
int LKGame_R50::OnAttackAnimationEvent(const Ptr<PlayerState>& receiver, int percent)
{
    NOT_BUILT();
    return 0;
}
void LKGame_R50::SetupFreezeMove(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::TriggerProcbaseEffect(const std::string& data)
{
    NOT_BUILT();
}
void LKGame_R50::UpdateHealthUI(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetHealthBarUI(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::UpdateHp(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnShowDamageTextEvent(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetShield_R50(const List<std::string>& parts)
{
    NOT_BUILT();
}
void LKGame_R50::OnUpdateWrestlerRealtimeInfo(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
int LKGame_R50::GetHealthCountdownNotchesPerHealthBar()
{
    NOT_BUILT();
    return 0;
}
int LKGame_R50::GetHealthCountdownMaxLootGemCount()
{
    NOT_BUILT();
    return 0;
}
int LKGame_R50::GetHealthCountdownMaxLootGemCountVip()
{
    NOT_BUILT();
    return 0;
}
bool LKGame_R50::ShouldUpdateStatusDisplay() const
{
    NOT_BUILT();
    return false;
}
void LKGame_R50::DoTagSwitch(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::DoForceTag(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::DoPinSave(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::CheckMiscGenderTagAnimation(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::UpdateTagCounter(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnPlayerTagSwitch(PlayerType side)
{
    NOT_BUILT();
}
void LKGame_R50::SwitchPlayers(int tagType)
{
    NOT_BUILT();
}
void LKGame_R50::SwitchOpponents(int tagType)
{
    NOT_BUILT();
}
void LKGame_R50::ForceTagOpponents(int tagType)
{
    NOT_BUILT();
}
void LKGame_R50::PlayerSwitchCallback()
{
    NOT_BUILT();
}
void LKGame_R50::OpponentSwitchCallback2()
{
    NOT_BUILT();
}
void LKGame_R50::TriggerPinSaveAnimationSequence(bool isUser)
{
    NOT_BUILT();
}
float LKGame_R50::GetTagOvercharge(int playerIndex) const
{
    NOT_BUILT();
    return 0;
}
void LKGame_R50::StartPinEvent_R50(int playerIndex, int gemCount)
{
    NOT_BUILT();
}
void LKGame_R50::BreakPin(const Ptr<PlayerState>& combatant)
{
    NOT_BUILT();
}
int LKGame_R50::GetNotchCount() const
{
    NOT_BUILT();
    return 0;
}
void LKGame_R50::SetNotchCount(int count)
{
    NOT_BUILT();
}
void LKGame_R50::OnUpdatePinCounter(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::StartSubmission_R50(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::TriggerScoringMatchWin_R50(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::ScoringMatchWinCoundown_R50(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
bool LKGame_R50::UpdateDropRate(bool initial)
{
    NOT_BUILT();
    return false;
}
void LKGame_R50::OnDestroyBlock(const PZGameBlockUI_R50& gem, const GemMatchLogic_R50* match, int matchIndex)
{
    NOT_BUILT();
}
void LKGame_R50::AddUserLootGemCount(const PZGameBlockUI_R50& gem)
{
    NOT_BUILT();
}
void LKGame_R50::ShowNoMatchPopup(bool isInvalid)
{
    NOT_BUILT();
}
void LKGame_R50::SpawnMatchDirectionFX(std::string_view direction, int column, int row, GemType gemType)
{
    NOT_BUILT();
}
void LKGame_R50::InitBattle(bool skipIntroAnim, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnWrestlerEntrance(bool skip)
{
    NOT_BUILT();
}
void LKGame_R50::WrestlerEntranceDoneCallback()
{
    NOT_BUILT();
}
void LKGame_R50::UnloadWrestlers()
{
    NOT_BUILT();
}
Ref<WrestlerModel> LKGame_R50::LoadWrestler(const Ptr<WrestlerItem>& wrestler, int team, int playerIndex)
{
    NOT_BUILT();
    return nullptr;
}
Ref<WrestlerModel> LKGame_R50::LoadWrestlerFB(const Ptr<WrestlerItem>& wrestler)
{
    NOT_BUILT();
    return nullptr;
}
void LKGame_R50::EnableWrestlerRenderers(const Ref<WrestlerModel>& model, bool enable)
{
    NOT_BUILT();
}
bool LKGame_R50::IsOneOfWrestlersLaying()
{
    NOT_BUILT();
    return false;
}
void LKGame_R50::OnMatchEnd(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnPlayerEndedMatch(PlayerType winner, const std::string& data)
{
    NOT_BUILT();
}
void LKGame_R50::OnEndMatchBanner(PlayerType winner)
{
    NOT_BUILT();
}
void LKGame_R50::PlayPostMatchSequence(const std::string& data, bool setMatchEnd)
{
    NOT_BUILT();
}
void LKGame_R50::DontResurrect(OutcomeTrigger trigger, bool resetHP)
{
    NOT_BUILT();
}
void LKGame_R50::Resurrect()
{
    NOT_BUILT();
}
void LKGame_R50::ShowResurrectionPopup()
{
    NOT_BUILT();
}
void LKGame_R50::OnResurrect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::ShowLootBoxAnim(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
int LKGame_R50::GetRealtimeBossDamage(const std::string& scriptId) const
{
    NOT_BUILT();
    return 0;
}
void LKGame_R50::SetBattleStateWinLose(const std::string& data)
{
    NOT_BUILT();
}
void LKGame_R50::UpdateAccoladePostMatch(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBattleStateEnded()
{
    NOT_BUILT();
}
void LKGame_R50::UpdateHealthUIAfterTeammateTurnR53(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::BossBattleTimeout(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnBossResurrect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::OnShowBossDamageText(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBossDebuffMP(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBossDebuffStats_MaxHp(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBossDebuffStats_MoveAndGemDmg(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBossBuffStats(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetRealtimeBossDamage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetPlayerDamageLimiter(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void LKGame_R50::SetBossConsumable(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
