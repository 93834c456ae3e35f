#include "battle/hud/BattleBoostMessageController_R50.h"

#include "battle/hud/BattleBoostTileScript.h"
#include "battle/hud/BattleStrapBonusTileScript.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "engine/scene/Instantiate.h"
#include "ui/TemplateParts.h"

static const StepPresenters s_steps({
    {Steps::HideEffectExtraTurnBattleMessage, &BattleBoostMessageController_R50::HideEffectExtraTurnBattleMessage},
    {Steps::ShowEffectExtraTurnBattleMessage, &BattleBoostMessageController_R50::ShowEffectExtraTurnBattleMessage},
    {Steps::ShowBoostIconMessage_R41, &BattleBoostMessageController_R50::ShowBoostIconMessage_R41},
    {Steps::UpdateGemColorIcon, &BattleBoostMessageController_R50::UpdateCreateGemColorIcon},
    {Steps::UpdateAllCreateGemColorIcon, [](BattleBoostMessageController_R50& self, const std::string& data,
                                             Completion<> done) { self.UpdateAllCreateGemColorIcon(data, std::move(done)); }},
});

// ---- The rows

BuffList BattleBoostMessageController_R50::GetBuffList(const BoostController::BuffsByGroup& side)
{
    BuffList shown;
    if (side.empty()) return shown;
    for (const auto& [key, buff] : (*side.begin()).value) {
        using enum BuffEffectType;
        const bool isShown =
            buff->Effect == DamageCaping || buff->Effect == Thorns || buff->Effect == Suppression || buff->Effect == ChanceCreateGemColor;
        if (isShown || buff->ShouldShowBoostIconBattle_R41()) shown.Add(buff);
    }
    return shown;
}

void BattleBoostMessageController_R50::SetBuffData_R50(const List<BoostController::BuffsByGroup>& sides)
{
    for (Side& side : m_sides) {
        side.tiles.clear();
        side.boostTiles_R41.clear();
    }
    if (sides.empty()) return;
    for (const PlayerType type : {PlayerType::User, PlayerType::Opponent}) {
        Side& side = Of(type);
        const Ref<SceneObject>& group = GroupOf(type);
        side.buffs = size_t(type) < sides.size() ? GetBuffList(sides[size_t(type)]) : BuffList();
        Switch(group, true);
        Empty(group);
        for (const Ptr<BuffData>& buff : side.buffs) {
            if (buff->ShouldShowBoostIconBattle_R41()) {
                HandleBuffData_R41(type, *buff, /*forceInstantiate=*/true, /*checkAnimDescLbl=*/false);
            } else if (const Ref<BattleBoostTileScript> tile = MakeTile(type)) {
                tile->Populate(buff, type == PlayerType::User, /*isBuff=*/true);
                side.tiles.Add(tile);
            }
        }
    }
}

const Ref<SceneObject>& BattleBoostMessageController_R50::GroupOf(PlayerType side) const
{
    return side == PlayerType::User ? playerBoostIconGroup : opponentBoostIconGroup;
}

Ref<BattleBoostTileScript> BattleBoostMessageController_R50::MakeTile(PlayerType side)
{
    const Ref<BattleBoostTileScript>& pattern = side == PlayerType::User ? playerBoostTemplate : opponentBoostTemplate;
    if (!pattern || !GroupOf(side)) return nullptr;
    const Ref<BattleBoostTileScript> tile = Instantiate(pattern, GroupOf(side));
    tile->GetObject().SetActive(true);
    return tile;
}

Ref<BattleBoostTileScript> BattleBoostMessageController_R50::GetBoostTiles(PlayerType side, BuffEffectType effect) const
{
    return Of(side).tiles.Find([&](const Ref<BattleBoostTileScript>& tile) { return tile && tile->GetBuffEffectType() == effect; });
}

void BattleBoostMessageController_R50::HideUI()
{
    Switch(playerBoostIconGroup, false);
    Switch(opponentBoostIconGroup, false);
}

// ---- Extra turns

void BattleBoostMessageController_R50::AddExtraTurnTile(
    const Ptr<BuffData>& buff, PlayerType side, const Ref<BattleStrapBonusTileScript>& pattern, Ref<BattleStrapBonusTileScript>& tile)
{
    if (!pattern || !GroupOf(side)) return;
    tile = Instantiate(pattern, GroupOf(side));
    tile->GetObject().SetActive(true);
    tile->Populate(buff);
}

void BattleBoostMessageController_R50::AddEffetExtraTurnIsPlayer(bool isActive, const Ptr<BuffData>& buff)
{
    if (isActive) AddExtraTurnTile(buff, PlayerType::User, playerExtraTurnTemplate, playerExtraturnTile);
}
void BattleBoostMessageController_R50::AddEffetExtraTurnIsOpponent(bool isActive, const Ptr<BuffData>& buff)
{
    if (isActive) AddExtraTurnTile(buff, PlayerType::Opponent, opponentExtraTurnTemplate, opponenExtraturnTile);
}

Ref<BattleStrapBonusTileScript> BattleBoostMessageController_R50::GetExtraTurnTiles(bool isOpponent, BuffEffectType effect) const
{
    const Ref<BattleStrapBonusTileScript>& tile = isOpponent ? opponenExtraturnTile : playerExtraturnTile;
    return tile && tile->buffData && tile->buffData->Effect == effect ? tile : nullptr;
}

void BattleBoostMessageController_R50::ShowEffetExtraTurnBattleBoostMessage(bool isPlayerTurn)
{
    if (const Ref<BattleStrapBonusTileScript> tile = GetExtraTurnTiles(!isPlayerTurn, BuffEffectType::ExtraTurn)) tile->SetActive();
}
void BattleBoostMessageController_R50::HideEffetExtraTurnBattleBoostMessage(bool isPlayerTurn)
{
    if (const Ref<BattleStrapBonusTileScript> tile = GetExtraTurnTiles(!isPlayerTurn, BuffEffectType::ExtraTurn)) tile->NotActive();
}

void BattleBoostMessageController_R50::ShowEffectExtraTurnBattleMessage(const std::string& data, Completion<> done)
{
    if (int side = 0; TryParseNumber(data, side)) ShowEffetExtraTurnBattleBoostMessage(side == 0);
    done();
}
void BattleBoostMessageController_R50::HideEffectExtraTurnBattleMessage(const std::string& data, Completion<> done)
{
    if (int side = 0; TryParseNumber(data, side)) HideEffetExtraTurnBattleBoostMessage(side == 0);
    done();
}

// ---- Conditions and bosses: one tile for each picture

Ref<BattleBoostTileScript> BattleBoostMessageController_R50::GetBoostTile_R41(const BoostIcon& icon)
{
    if (!icon.iconName.empty() && !iconDict_R55.Contains(icon.id)) iconDict_R55.Set(icon.id, icon.iconName);
    const std::string name = icon.iconName.empty() ? iconDict_R55.Get(icon.id) : icon.iconName;
    Side& side = Of(icon.side);
    if (const Ref<BattleBoostTileScript> known = side.boostTiles_R41.Get(name)) return known;
    const Ref<BattleBoostTileScript> tile = icon.forceInstantiate ? MakeTile(icon.side) : nullptr;
    if (!tile) return nullptr;
    tile->Populate_R41({.side = int(icon.side),
        .iconName = name,
        .desc = icon.desc,
        .retries = icon.retryODLCountR53,
        .isBuff = icon.isBuff,
        .isBossBuff = icon.isBossBuff});
    side.boostTiles_R41.Set(name, tile);
    return tile;
}

void BattleBoostMessageController_R50::ShowBoostIcon_R41(const BoostIcon& icon)
{
    const Ref<BattleBoostTileScript> tile = GetBoostTile_R41(icon);
    if (!tile) return;
    tile->UpdateBattleBoostData({.id = icon.id, .desc = icon.desc, .value = icon.descValue, .isBossBuff = icon.isBossBuff});
    tile->UpdateTurnLeft_R41(icon.turnLeft, icon.checkAnimDescLbl, icon.id, icon.isBossBuff);
}

void BattleBoostMessageController_R50::HandleBuffData_R41(PlayerType side, const BuffData& buff, bool force, bool animate)
{
    if (const int turns = buff.GetCurrentTurnLeft_R41(side); turns > 0) ShowCondition(buff, side, turns, force, animate);
}

void BattleBoostMessageController_R50::ShowCondition(const BuffData& buff, PlayerType side, int turns, bool force, bool animate)
{
    ShowBoostIcon_R41({.id = buff.condition->Id,
        .side = side,
        .turnLeft = turns,
        .iconName = buff.IconName,
        .desc = BuffData::BoostIconTitleBattle_R41(),
        .forceInstantiate = force,
        .checkAnimDescLbl = animate});
}

// "condition,side,turns,force?,animated?"
void BattleBoostMessageController_R50::ShowBoostIconMessage_R41(const std::string& data)
{
    const StepFields fields(data);
    if (fields.Count() < 5) return;
    if (const Ptr<BuffData> buff = GetBuffDataByConditionID_R41(fields.Int(1), fields.Text(0)))
        ShowCondition(*buff, ToPlayerType(fields.Int(1)), fields.Int(2), fields.Flag(3), fields.Flag(4));
}

Ptr<BuffData> BattleBoostMessageController_R50::GetBuffDataByConditionID_R41(int side, std::string_view conditionID) const
{
    if (!BoostController::HasInstance()) return nullptr;
    return BoostController::Instance()
        ->GetCurrentBuffsInBattle(ToPlayerType(side))
        .value_or(BuffList())
        .Find([&](const Ptr<BuffData>& buff) { return buff->condition && buff->condition->Id == conditionID; });
}

// ---- A turn begins: what will act in it is lit

void BattleBoostMessageController_R50::ShowStartTurnBattleBoostMessage(bool isPlayerTurn)
{
    const PlayerType playing = ToPlayerType(isPlayerTurn ? 0 : 1);
    for (const Side& side : m_sides)
        for (const Ref<BattleBoostTileScript>& tile : side.tiles)
            if (tile) tile->SetInActive();
    for (const BuffEffectType defence : {BuffEffectType::DamageCaping, BuffEffectType::Thorns})
        if (const Ref<BattleBoostTileScript> tile = GetBoostTiles(-playing, defence); tile && tile->turnLeft() > 0) tile->SetActive(false);
    const Ptr<PlayerState> other = LKGame_R50::InRing(-playing);
    if (const Ref<BattleBoostTileScript> tile = GetBoostTiles(playing, BuffEffectType::Suppression);
        tile && other && HaveSuppresion(*other))
        tile->SetActive(false);
    ShowMoveSuprresion(playing);
}

// ---- Gems that a rune makes

// Its tile comes with its first turns.
static void ShowGemColorTurns(BattleBoostTileScript& tile, int turns)
{
    if (tile.battleBoostDict.empty()) tile.SetTurnLeft("", turns);
    tile.UpdateTurnLeft_R41(turns, /*checkAnimDescLbl=*/false, "", /*isBossBuff=*/false);
}

void BattleBoostMessageController_R50::UpdateCreateGemColorIcon_R50(PlayerType side, const std::string& buffID, int turnLeft)
{
    for (const Ref<BattleBoostTileScript>& tile : Of(side).tiles)
        if (tile && tile->GetBuffData()->BuffID == buffID) ShowGemColorTurns(*tile, turnLeft);
}

void BattleBoostMessageController_R50::UpdateAllCreateGemColorIcon(PlayerType side, int turnLeft)
{
    for (const Ref<BattleBoostTileScript>& tile : Of(side).tiles)
        if (tile && tile->GetBuffEffectType() == BuffEffectType::ChanceCreateGemColor) ShowGemColorTurns(*tile, turnLeft);
}

// "side,buff,turns"
void BattleBoostMessageController_R50::UpdateCreateGemColorIcon(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    int side = 0, turns = 0;
    if (TryParseNumber(fields.Text(0), side) && TryParseNumber(fields.Text(2), turns))
        UpdateCreateGemColorIcon_R50(ToPlayerType(side), fields.Text(1), turns);
    done();
}

// "side,turns"
void BattleBoostMessageController_R50::UpdateAllCreateGemColorIcon(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    int side = 0, turns = 0;
    if (TryParseNumber(fields.Text(0), side) && TryParseNumber(fields.Text(1), turns))
        UpdateAllCreateGemColorIcon(ToPlayerType(side), turns);
    done();
}
