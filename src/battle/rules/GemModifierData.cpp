/*
 * Decides which picture a gem modifier shows, which side it affects and how its description reads
 * for one gem on the board. A description goes from its localized text through ParseDescription or
 * the R50 form into FillTokens, which puts in names and the gem's own values and leaves the script
 * tokens for last. For each of those, ReadScriptParameter finds the script's id in the gem's
 * parameters and looks it up in the ordinary table or that of boss gems. GetTexturePath rests on
 * AffectsPlayer, so picture and effect agree about whom a gem is meant for.
 */
#include "battle/rules/GemModifierData.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static constexpr int kUser = int(PlayerType::User), kOpponent = int(PlayerType::Opponent);
static bool IsSide(int playerIndex) { return playerIndex == kUser || playerIndex == kOpponent; }

TABLE(GemModifierDataManager, "db_GemModifier.json", TableFormat::OldJson)
COLUMNS(GemModifierData)
{
    COLUMN("GemModifierID", ID)
    COLUMN("GemDisplayName", m_displayName)
    TexturePath1 = "UI/" + record.Text("Texture1");
    TexturePath2 = "UI/" + record.Text("Texture2");
    ShadowTexturePath = "UI/" + record.Text("ShadowTexture");
    ValidGemIDs = SplitAndTrim(record.Text("ValidGemIDs"), ',');
    std::ranges::sort(ValidGemIDs);
    affectedPlayer = record.Member("AffectedPlayer", AffectedPlayer::Both);
    COLUMN("AIPriority_AffectsSelf", AIPriority_AffectsSelf)
    COLUMN("AIPriority_AffectsOpponent", AIPriority_AffectsOpponent)
    COLUMN("Description_AffectsSelf", m_descriptionSelf)
    COLUMN("Description_AffectsOpponent", m_descriptionOpponent)
    COLUMN("TargetGemID", TargetGemID)
    gemModifier = Parse(ID, GemModifier::None);
}
std::string GemModifierData::DisplayName() const { return ZQXLocalization::Get(m_displayName); }
std::string GemModifierData::R26DisplayName() const { return GetShortGemName(m_displayName); }
std::string GemModifierData::Description_AffectsSelf() const { return ZQXLocalization::Get(m_descriptionSelf); }
std::string GemModifierData::Description_AffectsOpponent() const { return ZQXLocalization::Get(m_descriptionOpponent); }

std::string GemModifierData::GetTexturePath(int ownerPlayerIndex, int multiplier) const
{
    // This test stands before the one for the owner, because a gem that affects both sides needs
    // none to have a picture.
    if (affectedPlayer == AffectedPlayer::Both) return ParseTexturePath(TexturePath1, multiplier);
    if (!IsSide(ownerPlayerIndex)) return {};
    // Only the user's own gems of this kind show a picture.
    if (affectedPlayer == AffectedPlayer::Custom) return ownerPlayerIndex == kUser ? ParseTexturePath(TexturePath1, multiplier) : "";
    // The first picture is for gems that affect the user, the second for the others. An Owner
    // modifier on the opponent's gem does not affect the user, so it takes the second.
    return ParseTexturePath(AffectsPlayer(kUser, ownerPlayerIndex) ? TexturePath1 : TexturePath2, multiplier);
}

std::string GemModifierData::ParseTexturePath(std::string_view path, int multiplier)
{
    // With a multiplier of 3, "UI/Gem_<multiplier>" becomes "UI/Gem_3". A path without the token
    // stays as it is.
    return ReplaceAll(path, "<multiplier>", std::to_string(multiplier));
}
bool GemModifierData::IsValidGemType(GemType type) const
{
    // A type may have no row, and then it is not valid for any modifier.
    Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(type);
    return gem && IsValidGemID(gem->ID);
}
bool GemModifierData::AffectsPlayer(int playerIndex, int ownerPlayerIndex) const
{
    // The order of these tests matters: Both holds even for a gem without an owner, while Custom
    // affects either side but only once the gem belongs to one.
    if (!IsSide(playerIndex)) return false;
    if (affectedPlayer == AffectedPlayer::Both) return true;
    if (!IsSide(ownerPlayerIndex)) return false;
    if (affectedPlayer == AffectedPlayer::Custom) return true;
    const bool isOwner = playerIndex == ownerPlayerIndex;
    // For a gem of side 0, Owner affects side 0 and Opponent side 1.
    return affectedPlayer == AffectedPlayer::Owner ? isOwner : !isOwner;
}

std::string GemModifierData::ConvertToString(const ParamValue& value, bool negate)
{
    // Modifiers and gem types without a row fall through to their plain text below. Negation
    // leaves display names alone.
    if (const GemModifier* modifier = std::get_if<GemModifier>(&value)) {
        if (Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(*modifier))) return row->DisplayName();
    }
    if (const GemType* type = std::get_if<GemType>(&value)) {
        if (Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(*type)) return row->DisplayName();
    }
    if (!negate) return TextOf(value);
    // Widened before the sign changes, because the lowest int has no positive counterpart:
    // -2147483648 becomes "2147483648".
    if (const int* number = std::get_if<int>(&value)) return std::to_string(-int64_t(*number));
    if (const float* number = std::get_if<float>(&value)) return TextOf(-*number);
    // The negation of a flag is its opposite, not a sign.
    if (const bool* flag = std::get_if<bool>(&value)) return TextOf(!*flag);
    return TextOf(value);
}

// ---- Descriptions. "<GetTriggerScriptParam(GemModifierParam1, val2)>" is the second value of the script that the gem names.

std::string GemModifierData::GetParsedDescription_AffectsSelf(const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription(gem, Description_AffectsSelf(), levelGrowth);
}
std::string GemModifierData::GetParsedDescription_AffectsOpponent(const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription(gem, Description_AffectsOpponent(), levelGrowth);
}
std::string GemModifierData::GetParsedDescription_AffectsPlayer_R50(
    std::string_view description, const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription_R50(gem, description, levelGrowth);
}
std::string GemModifierData::ParseDescription(const PZGameBlockUI_R50& gem, std::string_view description, float levelGrowth) const
{
    // Even in a boss battle this form reads the ordinary script table.
    return FillTokens(gem, std::string(description), levelGrowth, /*isBossGem=*/false);
}
std::string GemModifierData::ParseDescription_R50(const PZGameBlockUI_R50& gem, std::string_view description, float levelGrowth) const
{
    // Both conditions are needed: the user's gems in a boss battle still name scripts of the
    // ordinary table.
    const bool isBossGem = gem.ownerPlayerIndex == kOpponent && BattleConnectionManager_R50::IsBossBattleMode();
    return FillTokens(gem, std::string(description), levelGrowth, isBossGem);
}

std::string GemModifierData::SCGGetParamString(std::string_view gemModifierParameter, const SuperCountdownParameter& countdown)
{
    if (gemModifierParameter == "GemModifierParam2") return countdown.endTurnTriggerScript;
    return gemModifierParameter == "GemModifierParam3" ? countdown.onTurnTriggerScript : std::string();
}

static bool IsGiven(const ParamValue& value) { return !std::holds_alternative<std::monostate>(value); }
static bool IsNumber(const ParamValue& value) { return std::holds_alternative<int>(value) || std::holds_alternative<float>(value); }

// NumberBehind("val", "val3") is 3. It is 0 for a name that is none of a script's six values.
static int NumberBehind(std::string_view beginning, std::string_view name)
{
    // Exactly one character may follow the beginning, so "val" and "val12" give 0. For "val3" it
    // is '3' - '0' = 3; a letter gives a number out of range, which the next line turns into 0.
    const int number = name.starts_with(beginning) && name.size() == beginning.size() + 1 ? name.back() - '0' : 0;
    return number >= 1 && number <= TriggerScriptData::kValues ? number : 0;
}
static bool IsPartOfScript(std::string_view name)
{
    return name == "Description" || NumberBehind("val", name) || NumberBehind("TriggerMinVal", name) || NumberBehind("TriggerMaxVal", name);
}

static std::string DescribeScript(const Ptr<TriggerScriptData>& script, const PZGameBlockUI_R50& gem)
{
    const Ptr<AbilityState>& state = gem.gemModifierAbilityState;
    // Without the move that made the gem there is nothing to work out the script's tokens from, so
    // its text comes back with them still in it.
    if (!state || !state->Item) return ZQXLocalization::Get(script->Description());
    const BuffList buffs = BoostController::Instance()->GetCurrentBuffsInBattle(ToPlayerType(gem.ownerPlayerIndex)).value_or(BuffList());
    AbilityPreviewState change;
    // The same buffs stand for now and next and both colours are white, so the text shows plain
    // values and no change between two levels. The preview state is only there because the call
    // wants one.
    return state->Item->ReplaceTokens(
        script->Description(), {.now = &buffs, .next = &buffs, .upColor = "@white", .downColor = "@white", .script = script}, change);
}

static std::string ReadScriptParameter(const PZGameBlockUI_R50& gem, std::string_view names, float levelGrowth, bool isBossGem)
{
    // Errors come back as text and end up in the description, where a wrong entry in the table can
    // be seen.
    const std::string error = "[GetTriggerScriptParam error - ";
    const List<std::string> parts = Split(names, ',');
    if (parts.size() < 2) return error + "too few parameters (requires 2)]";
    if (parts.size() > 2) return error + "too many parameters (requires 2)]";
    const std::string parameter(Trim(parts[0])), wanted(Trim(parts[1]));

    std::string id;
    // A super-countdown gem keeps its scripts inside its second parameter, so the name picks one
    // of those. Names are not checked on this path: an unknown one leaves the id empty, and the
    // token vanishes without an error.
    if (const auto* countdown = std::get_if<SuperCountdownParameter>(&gem.gemModifierParam2)) {
        id = GemModifierData::SCGGetParamString(parameter, *countdown);
    } else {
        const bool isFirst = parameter == "GemModifierParam1";
        if (!isFirst && parameter != "GemModifierParam2") return error + "invalid parameter 1: " + parameter + "]";
        if (!IsPartOfScript(wanted)) return error + "invalid parameter 2: " + wanted + "]";
        // The parameter's value, as text, is the script's id.
        id = GemModifierData::ConvertToString(isFirst ? gem.gemModifierParam1 : gem.gemModifierParam2, false);
    }
    if (id.empty()) return {};
    // The id alone does not tell which table it belongs to; the caller has to know.
    const Ptr<TriggerScriptData> script =
        isBossGem ? BossModGemAbilityTSDataManager::Instance().GetData(id) : TriggerScriptDataManager::Instance().GetData(id);
    if (!script) return {};
    if (wanted == "Description") return DescribeScript(script, gem);
    // The six values grow with the move's level, so they are worked out here. The minimum and
    // maximum values are read below as they stand.
    if (const int number = NumberBehind("val", wanted)) return std::to_string(script->TriggerVal(number).At(levelGrowth));
    const ParamValue* value = script->FindParameter(wanted);
    return value ? GemModifierData::ConvertToString(*value, false) : std::string();
}

// What is filled in is read again, so a script whose text names itself would never end: after so many, tokens just go.
static void FillScriptTokens(std::string& text, const PZGameBlockUI_R50& gem, float levelGrowth, bool isBossGem)
{
    constexpr std::string_view kOpening = "<GetTriggerScriptParam(", kClosing = ")>";
    constexpr int kMostTokens = 32;
    for (int filled = 0;; ++filled) {
        // Searched from the beginning each time, since the text just put in may hold tokens, too.
        const size_t start = text.find(kOpening), end = text.find(kClosing);
        // An opening without a closing, or a closing that comes first, ends the work and leaves
        // the rest of the text untouched.
        if (start == text.npos || end == text.npos || end < start) return;
        const std::string names = text.substr(start + kOpening.size(), end - start - kOpening.size());
        // The first 32 tokens are filled, later ones replaced by nothing. Each of those makes the
        // text shorter, so the loop must end.
        text.replace(
            start, end + kClosing.size() - start, filled < kMostTokens ? ReadScriptParameter(gem, names, levelGrowth, isBossGem) : "");
    }
}

std::string GemModifierData::FillTokens(const PZGameBlockUI_R50& gem, std::string text, float levelGrowth, bool isBossGem) const
{
    // Names and buffs come from the running battle; without one, all tokens stay in the text.
    if (!LKGame_R50::HasInstance()) return text;
    const List<Ptr<PlayerState>>& players = LKGame_R50::Instance()->Players;
    const int owner = gem.ownerPlayerIndex;
    // Two players are asked for because the names below read both places, whoever owns the gem.
    const bool hasOwner = owner >= 0 && owner < players.Count() && players.Count() >= 2;

    auto replace = [&](std::string_view token, const std::string& with) {
        if (text.find(token) != std::string::npos) text = ReplaceAll(text, token, with);
    };
    auto nameOf = [&](int player) {
        const Ptr<WrestlerItem>& wrestler = players[size_t(player)]->Wrestler;
        return wrestler && wrestler->Form ? wrestler->Form->Name() : std::string();
    };
    if (hasOwner) {
        // Your and Their always mean user and opponent, while Owner and Opponent turn with the
        // gem: on one of side 1, Owner is the opponent's superstar.
        replace("<YourWrestlerName>", nameOf(kUser));
        replace("<TheirWrestlerName>", nameOf(kOpponent));
        replace("<OwnerWrestlerName>", nameOf(owner));
        replace("<OpponentWrestlerName>", nameOf(owner == kUser ? kOpponent : kUser));
    }
    const ParamValue &first = gem.gemModifierParam1, &second = gem.gemModifierParam2;
    // The bracket right before the name keeps this apart from script tokens, where the same name
    // follows a parenthesis and must survive until FillScriptTokens reads it.
    if (IsGiven(first)) replace("<GemModifierParam1>", ConvertToString(first, false));
    if (IsGiven(second)) replace("<GemModifierParam2>", ConvertToString(second, false));
    // Only two numbers have something between them to work out.
    if (IsNumber(first) && IsNumber(second)) replace("<InterpolatedParams>", std::to_string(ToInt(gem.GetInterpolatedParamsValue())));
    if (IsSnowfallGem(gemModifier) || IsSmokeGem(gemModifier)) replace("<GemModifierParam3>", GetTargetGemName(TargetGemID));
    const int strength = gem.originalModGemStrength;
    // A counter of 3 on a gem with strength 5 reads "3(5)"; a strength of -1 means none was given,
    // and it reads "3".
    replace("<Counter>", std::to_string(gem.counter) + (strength == -1 ? "" : "(" + std::to_string(strength) + ")"));
    // Comes last, so simple tokens inside a script's own text are not filled here.
    FillScriptTokens(text, gem, levelGrowth, isBossGem);
    return text;
}
