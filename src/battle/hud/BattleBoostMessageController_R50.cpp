#include "battle/hud/BattleBoostMessageController_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleBoostMessageController_R50) {}

void BattleBoostMessageController_R50::SetBuffData_R50(const List<BoostController::BuffsByGroup>&) { NOT_BUILT(); }
void BattleBoostMessageController_R50::AddEffetExtraTurnIsPlayer(bool, const Ptr<BuffData>&) { NOT_BUILT(); }
void BattleBoostMessageController_R50::AddEffetExtraTurnIsOpponent(bool, const Ptr<BuffData>&) { NOT_BUILT(); }
void BattleBoostMessageController_R50::ShowBoostIcon_R41(const BoostIcon&) { NOT_BUILT(); }
void BattleBoostMessageController_R50::UpdateSuppressionStatus(const PlayerState&) { NOT_BUILT(); }
void BattleBoostMessageController_R50::ShowKickoutDmgStatus(std::optional<PlayerType>) { NOT_BUILT(); }
void BattleBoostMessageController_R50::ClearKickoutDmgStatus() { NOT_BUILT(); }
void BattleBoostMessageController_R50::HideUI() { NOT_BUILT(); }
