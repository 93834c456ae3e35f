#pragma once
#include "battle/rules/BoostController.h"
#include "core/Singleton.h"

// Icons and messages of the boosts of a battle.
class BattleBoostMessageController_R50 : public Singleton<BattleBoostMessageController_R50> {
    COMPONENT(BattleBoostMessageController_R50, Singleton<BattleBoostMessageController_R50>)
public:
    // An effect that lasts some turns.
    struct BoostIcon {
        std::string id;
        PlayerType side = PlayerType::User;
        int turnLeft = 0;
        std::string iconName;        // empty: the one that the id had
        std::string desc, descValue; // a text key, and its values with ":" between
        bool forceInstantiate = false;
        bool checkAnimDescLbl = true;
        int retryODLCountR53 = 0;
        bool isBuff = true, isBossBuff = false;
    };

    void SetBuffData_R50(const List<BoostController::BuffsByGroup>& sides);
    void AddEffetExtraTurnIsPlayer(bool isActive, const Ptr<BuffData>& buff);
    void AddEffetExtraTurnIsOpponent(bool isActive, const Ptr<BuffData>& buff);
    void ShowBoostIcon_R41(const BoostIcon& icon);
    void UpdateSuppressionStatus(const PlayerState& combatant);
    void ShowKickoutDmgStatus(std::optional<PlayerType> pinned); // what makes it harder for that side to kick out
    void ClearKickoutDmgStatus();
    void HideUI(); // at the end of the match
};
