#include "battle/hud/BattleBoostMessageController_R50.h"

#include "battle/rules/BuffData.h"
#include "engine/core/NotBuilt.h"
#include "tutorial/TutorialController.h"

DESCRIBE(BattleBoostMessageController_R50) { TEMPLATE("R50/UI_Battle_Boost_Message_R50"); }
DESCRIBE(BattleBoostMessageLoader_R50) { SCENE("BattleScene_R50"); }

Ref<BattleBoostMessageController_R50> BattleBoostMessageController_R50::Instance()
{
    return TutorialController::IsInFirstSteps() ? nullptr : BattleBoostMessageLoader_R50::Find();
}

void BattleBoostMessageController_R50::OnCreated() {}

void BattleBoostMessageController_R50::ShowReflectDamageStatus(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowShieldTriggered(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowGemDamageReductionStatus(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowMoveDamageReductionStatusMessage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowDamageCappingStatusMessage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowMPDeductStatusMessage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowStartBattleMessage()
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowStartTurnMessage(PlayerType side)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowKickoutDmgStatus(std::optional<PlayerType> pinned)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowShieldTriggered(int side, int change)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowReversalTriggered(int side)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowPlayerInvincibleMess(int side)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::QueueNormalMessage(int side, const std::string& title, const std::string& text, float seconds)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::UpdateSuppressionStatus(const PlayerState& combatant)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowSkillRuneEffectCreateGemColor(bool isPlayer, const std::string& message, bool isHide)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::SetBuffData_R50(const List<BoostController::BuffsByGroup>& sides)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::AddEffetExtraTurnIsPlayer(bool isActive, const Ptr<BuffData>& buff)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::AddEffetExtraTurnIsOpponent(bool isActive, const Ptr<BuffData>& buff)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowEffetExtraTurnBattleBoostMessage(bool isPlayerTurn)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::HideEffetExtraTurnBattleBoostMessage(bool isPlayerTurn)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowEffectExtraTurnBattleMessage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::HideEffectExtraTurnBattleMessage(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::ShowBoostIconMessage_R41(const List<std::string>& parts)
{
    NOT_BUILT();
}
Ptr<BuffData> BattleBoostMessageController_R50::GetBuffDataByConditionID_R41(int side, std::string_view conditionID) const
{
    NOT_BUILT();
    return nullptr;
}
void BattleBoostMessageController_R50::ShowBoostIcon_R41(const BoostIcon& icon)
{
    NOT_BUILT();
}
Ref<BattleBoostTileScript> BattleBoostMessageController_R50::GetBoostTile_R41(const BoostIcon& icon)
{
    NOT_BUILT();
    return nullptr;
}
void BattleBoostMessageController_R50::ShowStartTurnBattleBoostMessage(bool isPlayerTurn)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::UpdateCreateGemColorIcon(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::UpdateAllCreateGemColorIcon(const std::string& data, Completion<> done)
{
    NOT_BUILT();
}
void BattleBoostMessageController_R50::HideUI()
{
    NOT_BUILT();
}
