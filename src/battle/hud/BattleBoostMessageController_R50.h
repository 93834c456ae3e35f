#pragma once
#include "battle/rules/BoostController.h"
#include "core/ControllerLoader.h"
#include "engine/core/Completion.h"

class BattleBoostMessageTweener;
class BattleBoostTileScript;
class BattleStrapBonusTileScript;
class PlayerState;

// A move that costs more for some turns.
struct MoveSuppressionInfo {
    std::string moveID;
    int turnLeft = 0;
    int value = 0;
};

// Tells which boosts act in a battle: a row of icons for each side, and a message at the moment when one does something.
// The battle server's steps say when; the messages play one after the other (BattleBoostMessageTweener). Sides are 0 and 1.
class BattleBoostMessageController_R50 : public Component {
    COMPONENT(BattleBoostMessageController_R50, Component)
public:
    static Ref<BattleBoostMessageController_R50> Instance(); // made on first use; none during the first steps of a new player
    static bool HasInstance() { return bool(Instance()); }

    // ---- BattleBoostMessages: steps of the server
    void ShowReflectDamageStatus(const std::string& data, Completion<> done);
    void ShowShieldTriggeredMessage(const std::string& data, Completion<> done);
    void ShowGemDamageReductionStatus(const std::string& data, Completion<> done);
    void ShowMoveDamageReductionStatusMessage(const std::string& data, Completion<> done);
    void ShowDamageCappingStatusMessage(const std::string& data, Completion<> done);
    void ShowMPDeductStatusMessage(const std::string& data, Completion<> done);
    void ChangeTurnBannerEvent(const std::string& data, Completion<> done); // these two come from no step yet
    void KickoutDamageStatusEvent(const std::string& data, Completion<> done);

    // ---- BattleBoostMessages: the same with values
    void ShowGemDamageReductionStatus(PlayerType side, int realDamage, int damageOrigin);
    void ShowGemDamageReductionStatus(PlayerType side); // of the last match on the board
    void ShowMoveDamageReductionStatus(PlayerType side, int realDamage, int damageOrigin);
    void ShowDamageCappingStatus(
        PlayerType side, int moveLeft, int cappedDamageGem, int damageOriginGem, int cappedDamageMove, int damageOriginMove);
    void OnShowReflectDamageStatus(PlayerType side, int reflectedDamage, int reflectedDamageGem, int damageOriginGem,
        int reflectedDamageMove, int damageOriginMove, int durationLeftInBattle);
    void ShowMPDeductStatus(PlayerType side, const Map<GemType, int>& points);

    // ---- BattleBoostMessages: called by others
    void ShowStartBattleMessage();                               // once, when the first turn is near
    void OnChangePlayerTurnBannerEvent(PlayerType side);         // what helps and hinders the side whose turn begins
    void ShowKickoutDmgStatus(std::optional<PlayerType> pinned); // without a side the panel goes
    void ShowShieldTriggered(int side, int change);
    void ShowReversalTriggered(int side);
    void ShowPlayerInvincibleMess(int side);
    void QueueNormalMessage(int side, const std::string& title, const std::string& text, float seconds);
    void UpdateSuppressionStatus(const PlayerState& combatant);
    void ShowMoveSuprresion(PlayerType side);
    void ResetSuppresion(PlayerType side) { Of(side).suppressions->clear(); }
    static bool HaveSuppresion(const PlayerState& combatant);
    void ShowGemGenerateStatus(PlayerType side, bool isStartBattle);  // the gems that its moves make, and what weakens them
    void ShowMoveGenerateStatus(PlayerType side, bool isStartBattle); // its holds last less long
    void ShowSCGMoveGenerateStatus_R49(PlayerType side, bool isReduction, bool isStartBattle); // so do its ticking gems
    void ShowSkillRuneEffectCreateGemColor(bool isPlayer, const std::string& message, bool isHide);
    Ptr<BuffData> GetPlayerBuff(PlayerType side, BuffEffectType effect) const; // the first one in the side's row
    BuffList GetAllPlayerBuff(PlayerType side, BuffEffectType effect) const;   // of all that act now

    // ---- BattleBoostIcons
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
    void SetBuffData_R50(const List<BoostController::BuffsByGroup>& sides); // makes both rows anew
    static BuffList GetBuffList(const BoostController::BuffsByGroup& side); // those of the superstar in the ring that the row shows
    void HandleBuffData_R41(PlayerType side, const BuffData& buff, bool forceInstantiate, bool checkAnimDescLbl);
    Ref<BattleBoostTileScript> GetBoostTiles(PlayerType side, BuffEffectType effect) const; // the first such tile
    void AddEffetExtraTurnIsPlayer(bool isActive, const Ptr<BuffData>& buff);
    void AddEffetExtraTurnIsOpponent(bool isActive, const Ptr<BuffData>& buff);
    bool SetActiveExtraturn() const { return playerExtraturnTile || opponenExtraturnTile; } // there is such a tile
    Ref<BattleStrapBonusTileScript> GetExtraTurnTiles(bool isOpponent, BuffEffectType effect) const;
    void ShowEffetExtraTurnBattleBoostMessage(bool isPlayerTurn);
    void HideEffetExtraTurnBattleBoostMessage(bool isPlayerTurn);
    void ShowEffectExtraTurnBattleMessage(const std::string& data, Completion<> done);
    void HideEffectExtraTurnBattleMessage(const std::string& data, Completion<> done);
    void ShowBoostIconMessage_R41(const std::string& data);
    Ptr<BuffData> GetBuffDataByConditionID_R41(int side, std::string_view conditionID) const;
    void ShowBoostIcon_R41(const BoostIcon& icon);
    Ref<BattleBoostTileScript> GetBoostTile_R41(const BoostIcon& icon);
    void ShowStartTurnBattleBoostMessage(bool isPlayerTurn); // lights what acts in that turn
    void UpdateCreateGemColorIcon(const std::string& data, Completion<> done);
    void UpdateCreateGemColorIcon_R50(PlayerType side, const std::string& buffID, int turnLeft);
    void UpdateAllCreateGemColorIcon(const std::string& data, Completion<> done);
    void UpdateAllCreateGemColorIcon(PlayerType side, int turnLeft);
    void HideUI();

    Ref<SceneObject> playerBoostIconGroup, opponentBoostIconGroup;
    Ref<BattleBoostTileScript> playerBoostTemplate, opponentBoostTemplate;
    Ref<BattleStrapBonusTileScript> playerExtraTurnTemplate, opponentExtraTurnTemplate;
    Ref<BattleBoostMessageTweener> battleBoostMessageTweener;
    Ref<BattleStrapBonusTileScript> playerExtraturnTile, opponenExtraturnTile;

private:
    struct Side {
        BuffList buffs; // that the row shows
        List<Ref<BattleBoostTileScript>> tiles;
        Map<std::string, Ref<BattleBoostTileScript>> boostTiles_R41;                    // of conditions and bosses, by icon
        Ptr<List<MoveSuppressionInfo>> suppressions = New<List<MoveSuppressionInfo>>(); // messages that wait show the latest
    };
    Side& Of(PlayerType side) { return m_sides[size_t(side)]; }
    const Side& Of(PlayerType side) const { return m_sides[size_t(side)]; }

    void QueueReduction(PlayerType side, int realDamage, int damageOrigin, bool isGemDamage);
    const Ref<SceneObject>& GroupOf(PlayerType side) const;
    Ref<BattleBoostTileScript> MakeTile(PlayerType side);
    void AddExtraTurnTile(
        const Ptr<BuffData>& buff, PlayerType side, const Ref<BattleStrapBonusTileScript>& pattern, Ref<BattleStrapBonusTileScript>& tile);
    void ShowCondition(const BuffData& buff, PlayerType side, int turns, bool force, bool animate);

    Side m_sides[2];
    Map<std::string, std::string> iconDict_R55; // by id of the effect
    // The first turn repeats nothing of what the battle's beginning has said.
    bool allowReduceModGemStrengtMessage = false, allowReduceSubmissionMoveTurnMessage = false, allowReduceSCGTurnMessage = false,
         allowIncreaseSCGTurnMessage = false;
    bool kickoutDmgStatusActive = false;
};

CONTROLLER_LOADER(
    BattleBoostMessageLoader_R50, BattleBoostMessageController_R50, "R50/UI_Battle_Boost_Message_R50", FirstUse::AfterFirstTimeFlow)
