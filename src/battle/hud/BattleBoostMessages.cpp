#include "battle/hud/BattleBoostMessageController_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleBoostMessageTweener.h"
#include "battle/hud/BattleBoostTileScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Transform.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

using Messages = BattleBoostMessageController_R50;

static const StepPresenters s_steps({
    {Steps::ShowReflectDamageStatusMessage, &Messages::ShowReflectDamageStatus},
    {Steps::ShowShieldTriggeredMessage, &Messages::ShowShieldTriggeredMessage},
    {Steps::ShowGemDamageReductionStatus,
        [](Messages& self, const std::string& data, Completion<> done) { self.ShowGemDamageReductionStatus(data, std::move(done)); }},
    {Steps::ShowMoveDamageReduction, &Messages::ShowMoveDamageReductionStatusMessage},
    {Steps::ShowDamageCappingStatus, &Messages::ShowDamageCappingStatusMessage},
    {Steps::ShowMPDeductStatus, &Messages::ShowMPDeductStatusMessage},
});

static constexpr float kNormalSeconds = 2.8f;

// All of a step's fields as numbers, or none of them.
static std::optional<List<int>> Numbers(const std::string& data, int least, int most = INT_MAX)
{
    const StepFields fields(data);
    if (fields.Count() < least || fields.Count() > most) return {};
    List<int> numbers;
    for (int i = 0; i < least; ++i) {
        int number = 0;
        if (!TryParseNumber(fields.Text(i), number)) return {};
        numbers.Add(number);
    }
    return numbers;
}

// ---- Blows that do less, or come back

void Messages::QueueReduction(PlayerType side, int realDamage, int damageOrigin, bool isGemDamage)
{
    if (realDamage < damageOrigin && battleBoostMessageTweener)
        battleBoostMessageTweener->QueuReduction(side == PlayerType::User, realDamage, damageOrigin, isGemDamage);
}
void Messages::ShowGemDamageReductionStatus(PlayerType side, int realDamage, int damageOrigin)
{
    QueueReduction(side, realDamage, damageOrigin, /*isGemDamage=*/true);
}
void Messages::ShowMoveDamageReductionStatus(PlayerType side, int realDamage, int damageOrigin)
{
    QueueReduction(side, realDamage, damageOrigin, /*isGemDamage=*/false);
}
void Messages::ShowGemDamageReductionStatus(PlayerType side)
{
    if (const Ref<PZGameUI_R50>& game = PZGameUI_R50::Instance())
        ShowGemDamageReductionStatus(side, game->TotalGemDamageOriginal, game->TotalGemDamageOriginalNoDebuff);
}

// "side,real,before"
void Messages::ShowGemDamageReductionStatus(const std::string& data, Completion<> done)
{
    if (const std::optional<List<int>> n = Numbers(data, 3)) ShowGemDamageReductionStatus(ToPlayerType((*n)[0]), (*n)[1], (*n)[2]);
    done();
}
void Messages::ShowMoveDamageReductionStatusMessage(const std::string& data, Completion<> done)
{
    if (const std::optional<List<int>> n = Numbers(data, 3)) ShowMoveDamageReductionStatus(ToPlayerType((*n)[0]), (*n)[1], (*n)[2]);
    done();
}

Ptr<BuffData> Messages::GetPlayerBuff(PlayerType side, BuffEffectType effect) const
{
    return Of(side).buffs.Find([&](const Ptr<BuffData>& buff) { return buff->Effect == effect; });
}
BuffList Messages::GetAllPlayerBuff(PlayerType side, BuffEffectType effect) const
{
    if (!BoostController::HasInstance()) return {};
    BuffList buffs = BoostController::Instance()->GetCurrentBuffsInBattle(side).value_or(BuffList());
    buffs.RemoveIf([&](const Ptr<BuffData>& buff) { return buff->Effect != effect; });
    return buffs;
}

// "side,moves left,gem damage,gem damage before,move damage,move damage before"
void Messages::ShowDamageCappingStatusMessage(const std::string& data, Completion<> done)
{
    if (const std::optional<List<int>> n = Numbers(data, 6))
        ShowDamageCappingStatus(ToPlayerType((*n)[0]), (*n)[1], (*n)[2], (*n)[3], (*n)[4], (*n)[5]);
    done();
}
void Messages::ShowDamageCappingStatus(
    PlayerType side, int moveLeft, int cappedDamageGem, int damageOriginGem, int cappedDamageMove, int damageOriginMove)
{
    const Ptr<BuffData> buff = GetPlayerBuff(side, BuffEffectType::DamageCaping);
    if (buff && IsDefined(buff->buffTargetType) && battleBoostMessageTweener) {
        BattleBoostMessageTweener::Blow blow{buff->buffTargetType, cappedDamageGem, damageOriginGem, cappedDamageMove, damageOriginMove};
        if (blow.target == BuffTargetType::Move) blow.gemDamage = blow.gemOrigin = 0;
        if (blow.target == BuffTargetType::Gem) blow.moveDamage = blow.moveOrigin = 0;
        battleBoostMessageTweener->QueuDamCapped(side == PlayerType::User, moveLeft, buff->ParamType, buff->Value, blow);
    }
    if (const Ref<BattleBoostTileScript> tile = GetBoostTiles(side, BuffEffectType::DamageCaping)) tile->RefreshTurnLeft(moveLeft, "");
}

// "side,reflected,gem share,gem damage,move share,move damage,turns"
void Messages::ShowReflectDamageStatus(const std::string& data, Completion<> done)
{
    if (const std::optional<List<int>> n = Numbers(data, 7, 7))
        OnShowReflectDamageStatus(ToPlayerType((*n)[0]), (*n)[1], (*n)[2], (*n)[3], (*n)[4], (*n)[5], (*n)[6]);
    done();
}
void Messages::OnShowReflectDamageStatus(PlayerType side, int reflectedDamage, int reflectedDamageGem, int damageOriginGem,
    int reflectedDamageMove, int damageOriginMove, int durationLeftInBattle)
{
    const Ptr<BuffData> buff = GetPlayerBuff(side, BuffEffectType::Thorns);
    if (buff && battleBoostMessageTweener)
        battleBoostMessageTweener->QueueDamReflected(side == PlayerType::User, durationLeftInBattle, reflectedDamage, buff->Value,
            {buff->buffTargetType, reflectedDamageGem, damageOriginGem, reflectedDamageMove, damageOriginMove});
    if (const Ref<BattleBoostTileScript> tile = GetBoostTiles(side, BuffEffectType::Thorns))
        tile->RefreshTurnLeft(durationLeftInBattle, "");
}

// "side,colour|points,colour|points,..."
void Messages::ShowMPDeductStatusMessage(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    Map<GemType, int> points;
    for (int i = 1; i < fields.Count(); ++i) {
        const StepFields entry(fields.Text(i), '|');
        const GemType gem = Parse<GemType>(entry.Text(0), GemType::None, EnumText::OrDigits);
        if (entry.Count() > 1 && entry.Int(1) > 0 && !points.Contains(gem)) points.Set(gem, entry.Int(1));
    }
    if (int side = 0; TryParseNumber(fields.Text(0), side)) ShowMPDeductStatus(ToPlayerType(side), points);
    done();
}
// The buffs that take them are the other side's.
void Messages::ShowMPDeductStatus(PlayerType side, const Map<GemType, int>& points)
{
    if (!points.empty() && battleBoostMessageTweener && !GetAllPlayerBuff(-side, BuffEffectType::MPReduct).empty())
        battleBoostMessageTweener->QueueMPDeduct(side == PlayerType::User, points);
}

// ---- Short ones

void Messages::QueueNormalMessage(int side, const std::string& title, const std::string& text, float seconds)
{
    if (battleBoostMessageTweener) battleBoostMessageTweener->QueueNormalMessage(side, title, text, seconds);
}
void Messages::ShowShieldTriggered(int side, int change)
{
    if (change != 0) QueueNormalMessage(side, ZQXLocalization::Get("!!R41_BATTLE_MESSAGE_SHIELD_TRIGGER"), Grouped(change), kNormalSeconds);
}
void Messages::ShowShieldTriggeredMessage(const std::string& data, Completion<> done)
{
    if (const std::optional<List<int>> n = Numbers(data, 2)) ShowShieldTriggered((*n)[0], (*n)[1]);
    done();
}
void Messages::ShowReversalTriggered(int side)
{
    QueueNormalMessage(side, ZQXLocalization::Get("!!R41_BATTLE_MESSAGE_REVERSAL_TRIGGER"), "", kNormalSeconds);
}
void Messages::ShowPlayerInvincibleMess(int side)
{
    QueueNormalMessage(side, ZQXLocalization::Get("!!R55_INVINCIBLE_TEXT"), "", kNormalSeconds);
}

void Messages::ShowKickoutDmgStatus(std::optional<PlayerType> pinned)
{
    if (!battleBoostMessageTweener || !BoostController::HasInstance()) return;
    if (!pinned) {
        battleBoostMessageTweener->ActiveKickoutDmg(false);
        kickoutDmgStatusActive = false;
        return;
    }
    if (kickoutDmgStatusActive) return;
    const Ptr<BuffData> more = BoostController::Instance()->GetPlayerKickoutDmgIncBuff(*pinned);
    const Ptr<BuffData> less = BoostController::Instance()->GetOpponentKickoutDmgDecBuff(*pinned);
    const int value = ToInt((more ? more->Value : 0) - (less ? less->Value : 0));
    if (value == 0) return;
    battleBoostMessageTweener->QueueKickoutDmg(*pinned == PlayerType::User, value);
    kickoutDmgStatusActive = true;
}

// "side"; none when it is no number
void Messages::KickoutDamageStatusEvent(const std::string& data, Completion<> done)
{
    int side = 0;
    ShowKickoutDmgStatus(TryParseNumber(data, side) ? std::optional(ToPlayerType(side)) : std::nullopt);
    done();
}

void Messages::ShowSkillRuneEffectCreateGemColor(bool isPlayer, const std::string& message, bool isHide)
{
    if (!battleBoostMessageTweener) return;
    if (!isHide) return battleBoostMessageTweener->QueueCreateRandomGemColor(isPlayer, message);
    battleBoostMessageTweener->ActiveCreateGemColor(0, false);
    battleBoostMessageTweener->ActiveCreateGemColor(1, false);
}

// ---- Moves that cost more

void Messages::UpdateSuppressionStatus(const PlayerState& combatant)
{
    List<MoveSuppressionInfo>& moves = *Of(combatant.Type).suppressions;
    moves.clear();
    for (const auto& [move, suppressions] : combatant.suppressionList) {
        MoveSuppressionInfo sum{.moveID = move, .turnLeft = -1};
        for (const PlayerState::SuppressionInfo& one : suppressions) {
            sum.turnLeft = std::max(sum.turnLeft, one.turnsLeft);
            sum.value += one.value;
        }
        if (sum.turnLeft > 0) moves.Add(sum);
    }
}

void Messages::ShowMoveSuprresion(PlayerType side)
{
    if (battleBoostMessageTweener) battleBoostMessageTweener->QueueMoveSuppressed(side == PlayerType::User, Of(side).suppressions);
}

bool Messages::HaveSuppresion(const PlayerState& combatant)
{
    return std::ranges::any_of(combatant.suppressionList, [](const auto& entry) { return !entry.value.empty(); });
}

// ---- What the moves of a side will make, and what the other side's buffs take from that

static List<Ref<AbilityFillTileScript>> TilesOf(PlayerType side)
{
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    const Ref<AbilityTrayScript> tray = hud && int(side) < hud->AbilityTrays.Count() ? hud->AbilityTrays[size_t(side)] : nullptr;
    return tray ? tray->TileScripts : List<Ref<AbilityFillTileScript>>();
}

static Ptr<AbilityItem> MoveOf(const Ref<AbilityFillTileScript>& tile)
{
    const Ptr<AbilityItem> move = tile && tile->Ability ? tile->Ability->Item : nullptr;
    return move && move->Form && move->Form->triggerScriptData() ? move : nullptr;
}

template <class P>
static List<Ref<Transform>> TilesWhere(PlayerType side, P matches)
{
    List<Ref<Transform>> places;
    for (const Ref<AbilityFillTileScript>& tile : TilesOf(side))
        if (const Ptr<AbilityItem> move = MoveOf(tile); move && matches(*move->Form->triggerScriptData()))
            places.Add(&tile->GetTransform());
    return places;
}

// "Red" in red, or the name of a modifier.
static std::string NameOfTarget(const AbilityItem& move)
{
    const Map<std::string, ParamValue> values = move.BuildParameterDict(*move.Form->triggerScriptData());
    for (const char* const key : {"TriggerMaxVal2", "TriggerMinVal2"}) {
        const ParamValue value = values.Get(key);
        if (const GemType* const gem = std::get_if<GemType>(&value))
            if (const Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(*gem))
                return TFUtils::GetGemTextColor(*gem, row->DisplayName());
        if (const GemModifier* const modifier = std::get_if<GemModifier>(&value))
            if (const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(*modifier))) return row->DisplayName();
    }
    return {};
}

static std::string LinesOfPerks(PlayerType side)
{
    std::string lines;
    for (const Ref<AbilityFillTileScript>& tile : TilesOf(side)) {
        const Ptr<AbilityItem> move = MoveOf(tile);
        if (!move) continue;
        const GeneratePerkDetail& perk = move->DetailGeneratePerkValue;
        const std::string key =
            ZQXLocalization::Get(perk.self ? "!!R29_BATTLE_MESSAGE_TRAINER_GEM_CREATION" : "!!R29_BATTLE_MESSAGE_TOTAL_GEM_CREATION");
        if (perk.selfValue > 0)
            lines += Format(key, NameOfTarget(*move), "+" + std::to_string(ToInt(RoundHalfAway(perk.selfValue)))) + "\n";
        if (perk.opponentValue > 0)
            lines += Format(key, NameOfTarget(*move), std::to_string(-ToInt(RoundHalfAway(perk.opponentValue)))) + "\n";
    }
    return lines;
}

constexpr GemModifier kWeakened[] = {GemModifier::Multiplier, GemModifier::Block, GemModifier::Strike};
static Ptr<BuffData> WeakeningBuff(const PlayerState& combatant, GemModifier modifier)
{
    return BoostController::Instance()->GetOpponentReduceModifiedGemStrengthBuff(combatant, modifier, /*findAll=*/false);
}

static std::string GetReduceModGemStrengthMessage(const PlayerState& combatant)
{
    std::string lines;
    for (const GemModifier modifier : kWeakened)
        if (const Ptr<BuffData> buff = WeakeningBuff(combatant, modifier); buff && buff->durationLeftInBattle > 0)
            lines += ZQXLocalization::Fill("!!NOTIFICATION_DEBUFF_STATUS_MODIFIEDGEMS", GetModGemName(modifier),
                         Fraction(buff->Value3 * 100) + PercentSign(), buff->durationLeftInBattle) +
                     "\n";
    return lines;
}

// The moves that make such gems and, once the battle runs, the gems themselves.
static List<Ref<Transform>> GetListTransFormAffectByReduceModGemStrength(const PlayerState& combatant, bool isStartBattle)
{
    List<GemModifier> weakened(std::begin(kWeakened), std::end(kWeakened));
    weakened.RemoveIf([&](GemModifier modifier) { return !WeakeningBuff(combatant, modifier); });
    List<Ref<Transform>> places = TilesWhere(combatant.Type, [&](const TriggerScriptData& script) {
        return weakened.Any([&](GemModifier modifier) { return script.IsAffectByReduceModGemStrengBuff(modifier); });
    });
    if (const Ref<PZGameBoardUI_R50>& board = PZGameBoardUI_R50::Instance(); board && !isStartBattle)
        for (const GemModifier modifier : weakened)
            for (const Ref<PZGameBlockUI_R50>& gem : board->GetModifiedGems(modifier, int(combatant.Type)))
                places.Add(&gem->GetTransform());
    return places;
}

// Whoever reads these lines for the first time in a turn has read them when the battle began.
void Messages::ShowGemGenerateStatus(PlayerType side, bool isStartBattle)
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant || !BoostController::HasInstance() || !battleBoostMessageTweener) return;
    const bool repeats = std::exchange(allowReduceModGemStrengtMessage, allowReduceModGemStrengtMessage || !isStartBattle);
    std::string text = isStartBattle ? LinesOfPerks(side) : "";
    if (isStartBattle || repeats) text += GetReduceModGemStrengthMessage(*combatant);
    if (!text.empty())
        battleBoostMessageTweener->QueueGemGenerate(
            side == PlayerType::User, text, GetListTransFormAffectByReduceModGemStrength(*combatant, isStartBattle));
}

static std::string GetReduceSubmissionMoveDurationMessage(const PlayerState& combatant)
{
    const Ptr<BuffData> buff = BoostController::Instance()->GetOpponentReduceSubmissionMoveDurationhBuff(combatant);
    return buff ? ZQXLocalization::Fill("!!NOTIFICATION_DEBUFF_STATUS_SUBMISSION", buff->Value3) + "\n" : "";
}

static List<Ref<Transform>> GetListSubmissionMoveTransForm(PlayerType side)
{
    return TilesWhere(side, [](const TriggerScriptData& script) { return script.IsSubmissionTriggerScript(); });
}

void Messages::ShowMoveGenerateStatus(PlayerType side, bool isStartBattle)
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant || !BoostController::HasInstance() || !battleBoostMessageTweener) return;
    const bool repeats = std::exchange(allowReduceSubmissionMoveTurnMessage, allowReduceSubmissionMoveTurnMessage || !isStartBattle);
    const std::string text = isStartBattle || repeats ? GetReduceSubmissionMoveDurationMessage(*combatant) : "";
    if (text.empty()) return;
    battleBoostMessageTweener->QueueMoveGenerate(side == PlayerType::User, text, GetListSubmissionMoveTransForm(side), /*isSCGMove=*/false);
}

static std::string GetSCGMoveGenerateMessage(const PlayerState& combatant, bool isReduction)
{
    const Ptr<BuffData> buff = BoostController::Instance()->GetSCGTurnChangeAfterOpponentBuff(
        combatant, isReduction ? BuffEffectType::ReduceMoveSCGTurn_Opp : BuffEffectType::IncMoveSCGTurn_Opp);
    if (!buff) return {};
    return ZQXLocalization::Fill("!!R49_NOTIFICATION_DEBUFF_STATUS_SCG", isReduction ? "-" : "+", buff->Value) + "\n";
}

static List<Ref<Transform>> GetListSCGMoveTransform_R49(PlayerType side)
{
    return TilesWhere(side, [](const TriggerScriptData& script) { return script.IsSCGAbilityScript(); });
}

void Messages::ShowSCGMoveGenerateStatus_R49(PlayerType side, bool isReduction, bool isStartBattle)
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant || !BoostController::HasInstance() || !battleBoostMessageTweener) return;
    bool& flag = isReduction ? allowReduceSCGTurnMessage : allowIncreaseSCGTurnMessage;
    const bool repeats = std::exchange(flag, flag || !isStartBattle);
    const std::string text = isStartBattle || repeats ? GetSCGMoveGenerateMessage(*combatant, isReduction) : "";
    if (text.empty()) return;
    battleBoostMessageTweener->QueueMoveGenerate(side == PlayerType::User, text, GetListSCGMoveTransform_R49(side), /*isSCGMove=*/true);
}

void Messages::ShowStartBattleMessage()
{
    constexpr PlayerType kSides[] = {PlayerType::User, PlayerType::Opponent};
    for (const PlayerType side : kSides) ShowGemGenerateStatus(side, true);
    for (const PlayerType side : kSides) ShowMoveGenerateStatus(side, true);
    for (const PlayerType side : kSides)
        for (const bool isReduction : {false, true}) ShowSCGMoveGenerateStatus_R49(side, isReduction, true);
}

void Messages::OnChangePlayerTurnBannerEvent(PlayerType side)
{
    ShowStartTurnBattleBoostMessage(side == PlayerType::User);
    ShowGemGenerateStatus(side, false);
    ShowMoveGenerateStatus(side, false);
    for (const bool isReduction : {false, true}) ShowSCGMoveGenerateStatus_R49(side, isReduction, false);
}

// "side"
void Messages::ChangeTurnBannerEvent(const std::string& data, Completion<> done)
{
    if (int side = 0; TryParseNumber(data, side)) OnChangePlayerTurnBannerEvent(ToPlayerType(side));
    done();
}
