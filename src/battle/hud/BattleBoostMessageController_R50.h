#pragma once
#include "core/Singleton.h"

class PlayerState;
enum class PlayerType : int;

// Icons and messages of the boosts of a battle.
class BattleBoostMessageController_R50 : public Singleton<BattleBoostMessageController_R50> {
    COMPONENT(BattleBoostMessageController_R50, Singleton<BattleBoostMessageController_R50>)
public:
    void SetBuffData_R50();
    void AddEffetExtraTurn(PlayerType side, bool active);
    void UpdateSuppressionStatus(const PlayerState& combatant);
};
