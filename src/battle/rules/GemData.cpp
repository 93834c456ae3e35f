#include "battle/rules/GemData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "data/LocalizationData.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/AbilityItem.h"
#include "superstars/BadgeItem.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"

TABLE(GemDataManager, "db_Gem.json", TableFormat::OldJson)
COLUMNS(GemData)
{
    COLUMN("GemID", ID)
    COLUMN("DisplayName", m_displayName)
    COLUMN("Description", m_description)
    TexturePath_Blank = "UI/" + record.Text("Texture");
    TexturePath_Icon = "UI/" + record.Text("Texture_Icon");
    TexturePath_Hardcore = "UI/" + record.Text("Texture_Hardcore");
    TexturePath_FXMask = "UI/" + record.Text("Texture_FXMask");
    COLUMN("NormalWeight", DefaultWeight)
    COLUMN("NormalValue", NormalValue)
    COLUMN("BlockColor", BlockColor)
    COLUMN("MultipliedChance", MultipliedChance)
    m_normalWeight = DefaultWeight;
}

// "!!GEM_RED" has a shorter form under "!!R26_GEM_RED". Tables may name a text by another key than that.
static std::string GetShortName(const std::string& key)
{
    Ptr<LocalizationData> text = LocalizationDataManager::Instance().GetData(key);
    std::string id(text ? text->ID : std::string_view(key));
    if (id.size() < 2) return ZQXLocalization::Get(key);
    id.insert(2, "R26_");
    std::string name = ZQXLocalization::Get(id);
    return name == id ? ZQXLocalization::Get(key) : name;
}
std::string GemData::DisplayName() const { return ZQXLocalization::Get(m_displayName); }
std::string GemData::R26DisplayName() const { return GetShortName(m_displayName); }
std::string GemData::Description() const { return ZQXLocalization::Get(m_description); }

std::string GemData::GetNormalIconTexturePath() const
{
    const bool isWeapon = LKGame_R50::HasInstance() && LKGame_R50::GetSpecialMatchType() == SpecialMatchType::Hardcore &&
                          (BlockColor == GemType::Black || BlockColor == LKGame_R50::Instance()->hardcoreWeaponGemType);
    return isWeapon && !TexturePath_Hardcore.empty() ? TexturePath_Hardcore : TexturePath_Icon;
}

float GemData::CalculateWeightBonus() const
{
    if (!LKGame_R50::HasInstance()) return 0;
    float bonus = 0;
    for (const Ptr<PlayerState>& player : LKGame_R50::Instance()->AllPlayers)
        for (const Ptr<BadgeItem>& badge : player->BadgeSet)
            if (badge) bonus += badge->GetGemBonus(BadgeItem::ScriptType::GemWeight, BlockColor);
    return bonus + GemDataManager::Instance().GetWeightBonusPercentage(BlockColor) * float(m_normalWeight) * 0.01f;
}
int GemData::GetWeight(int base) const { return std::max(0, ToInt(float(base) + CalculateWeightBonus())); }

Ptr<GemData> GemDataManager::GetDataByGemType(GemType type)
{
    return Find([&](const GemData& row) { return row.BlockColor == type; });
}

// --- Modifiers

TABLE(GemModifierDataManager, "db_GemModifier.json", TableFormat::OldJson)
COLUMNS(GemModifierData)
{
    COLUMN("GemModifierID", ID)
    COLUMN("GemDisplayName", m_displayName)
    TexturePath1 = "UI/" + record.Text("Texture1");
    TexturePath2 = "UI/" + record.Text("Texture2");
    ShadowTexturePath = "UI/" + record.Text("ShadowTexture");
    for (const std::string& gem : Split(record.Text("ValidGemIDs"), ','))
        if (std::string_view id = Trim(gem); !id.empty()) ValidGemIDs.Add(std::string(id));
    COLUMN("AffectedPlayer", affectedPlayer)
    COLUMN("AIPriority_AffectsSelf", AIPriority_AffectsSelf)
    COLUMN("AIPriority_AffectsOpponent", AIPriority_AffectsOpponent)
    COLUMN("Description_AffectsSelf", m_descriptionSelf)
    COLUMN("Description_AffectsOpponent", m_descriptionOpponent)
    COLUMN("TargetGemID", TargetGemID)
    gemModifier = Parse(ID, GemModifier::None);
}
std::string GemModifierData::DisplayName() const { return ZQXLocalization::Get(m_displayName); }
std::string GemModifierData::R26DisplayName() const { return GetShortName(m_displayName); }
std::string GemModifierData::Description_AffectsSelf() const { return ZQXLocalization::Get(m_descriptionSelf); }
std::string GemModifierData::Description_AffectsOpponent() const { return ZQXLocalization::Get(m_descriptionOpponent); }

std::string GemModifierData::GetTexturePath(int ownerPlayerIndex, int multiplier) const
{
    if (affectedPlayer == AffectedPlayer::Both) return ParseTexturePath(TexturePath1, multiplier);
    if (ownerPlayerIndex != 0 && (ownerPlayerIndex != 1 || affectedPlayer == AffectedPlayer::Custom)) return {};
    const bool affectsOpponent = (ownerPlayerIndex == 1) != (affectedPlayer == AffectedPlayer::Opponent);
    return ParseTexturePath(affectsOpponent ? TexturePath2 : TexturePath1, multiplier);
}
std::string GemModifierData::ParseTexturePath(std::string_view path, int multiplier)
{
    return ReplaceAll(path, "<multiplier>", std::to_string(multiplier));
}
bool GemModifierData::IsValidGemType(GemType type) const
{
    Ptr<GemData> gem = GemDataManager::Instance().GetDataByGemType(type);
    return gem && IsValidGemID(gem->ID);
}
bool GemModifierData::AffectsPlayer(int playerIndex, int ownerPlayerIndex) const
{
    if (playerIndex != 0 && playerIndex != 1) return false;
    if (affectedPlayer == AffectedPlayer::Both) return true;
    if (ownerPlayerIndex != 0 && ownerPlayerIndex != 1) return false;
    return affectedPlayer == AffectedPlayer::Custom || (playerIndex == ownerPlayerIndex) == (affectedPlayer == AffectedPlayer::Owner);
}

std::string GemModifierData::ConvertToString(const ParamValue& value, bool negate)
{
    if (const GemModifier* modifier = std::get_if<GemModifier>(&value)) {
        if (Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(*modifier))) return row->DisplayName();
    }
    if (const GemType* type = std::get_if<GemType>(&value)) {
        if (Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(*type)) return row->DisplayName();
    }
    if (!negate) return TextOf(value);
    if (const int* number = std::get_if<int>(&value)) return std::to_string(-int64_t(*number));
    if (const float* number = std::get_if<float>(&value)) return TextOf(-*number);
    if (const bool* flag = std::get_if<bool>(&value)) return TextOf(!*flag);
    return TextOf(value);
}

// --- Descriptions. "<GetTriggerScriptParam(GemModifierParam1, val2)>" is the second value of the script that the gem names.

std::string GemModifierData::GetParsedDescription_AffectsSelf(const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription(gem, Description_AffectsSelf(), levelGrowth, false);
}
std::string GemModifierData::GetParsedDescription_AffectsOpponent(const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription(gem, Description_AffectsOpponent(), levelGrowth, false);
}
std::string GemModifierData::GetParsedDescription_AffectsPlayer_R50(
    std::string_view description, const PZGameBlockUI_R50& gem, float levelGrowth) const
{
    return ParseDescription(gem, std::string(description), levelGrowth, true);
}

static bool IsNumber(const ParamValue& value) { return std::holds_alternative<int>(value) || std::holds_alternative<float>(value); }

// The script that a parameter of the gem names. Where it is a super-countdown gem, those of its turns and of its end.
static std::string FindScriptID(const PZGameBlockUI_R50& gem, std::string_view parameter, std::string& error)
{
    if (const auto* countdown = std::get_if<SuperCountdownParameter>(&gem.gemModifierParam2))
        return parameter == "GemModifierParam2"   ? countdown->endTurnTriggerScript
               : parameter == "GemModifierParam3" ? countdown->onTurnTriggerScript
                                                  : "";
    if (parameter == "GemModifierParam1") return GemModifierData::ConvertToString(gem.gemModifierParam1, false);
    if (parameter == "GemModifierParam2") return GemModifierData::ConvertToString(gem.gemModifierParam2, false);
    error = "[GetTriggerScriptParam error - invalid parameter 1: " + std::string(parameter) + "]";
    return {};
}

static std::string DescribeScript(const Ptr<TriggerScriptData>& script, const PZGameBlockUI_R50& gem)
{
    const Ptr<AbilityState>& state = gem.gemModifierAbilityState;
    if (!state || !state->Item) return ZQXLocalization::Get(script->Description());
    const BuffList buffs = BoostController::Instance()->GetCurrentBuffsInBattle(ToPlayerType(gem.ownerPlayerIndex)).value_or(BuffList());
    AbilityPreviewState change;
    return state->Item->ReplaceTokens(
        script->Description(), {.now = &buffs, .next = &buffs, .upColor = "#FFFFFFFF", .downColor = "#FFFFFFFF", .script = script}, change);
}

static std::string ReadScriptParameter(const PZGameBlockUI_R50& gem, std::string_view inner, float levelGrowth, bool knowsBossGems)
{
    const List<std::string> parts = Split(inner, ',');
    if (parts.Count() != 2)
        return std::string("[GetTriggerScriptParam error - too ") + (parts.Count() < 2 ? "few" : "many") + " parameters (requires 2)]";
    const std::string_view name = Trim(parts[1]);
    const int number = name.size() == 4 && name.starts_with("val") ? name[3] - '0' : 0;
    const bool isValue = number >= 1 && number <= TriggerScriptData::kValues;

    std::string error;
    const std::string id = FindScriptID(gem, Trim(parts[0]), error);
    if (!error.empty()) return error;
    const bool isBossGem = knowsBossGems && gem.ownerPlayerIndex == 1 && PlayerInfoScript::State().IsFactionBoss;
    Ptr<TriggerScriptData> script =
        isBossGem ? BossModGemAbilityTSDataManager::Instance().GetData(id) : TriggerScriptDataManager::Instance().GetData(id);
    if (name == "Description") return script ? DescribeScript(script, gem) : std::string();
    if (isValue) return script ? std::to_string(script->TriggerVal(number).At(levelGrowth)) : std::string();
    if (script)
        if (const ParamValue* value = script->FindParameter(name)) return GemModifierData::ConvertToString(*value, false);
    const bool isKnown = name.size() == 14 && (name.starts_with("TriggerMinVal") || name.starts_with("TriggerMaxVal"));
    return isKnown || std::holds_alternative<SuperCountdownParameter>(gem.gemModifierParam2)
               ? std::string()
               : "[GetTriggerScriptParam error - invalid parameter 2: " + std::string(name) + "]";
}

std::string GemModifierData::ParseDescription(const PZGameBlockUI_R50& gem, std::string text, float levelGrowth, bool knowsBossGems) const
{
    if (!LKGame_R50::HasInstance()) return text;
    const List<Ptr<PlayerState>>& players = LKGame_R50::Instance()->Players;
    const int owner = gem.ownerPlayerIndex;
    if (owner < 0 || owner >= players.Count() || players.Count() < 2) return text;

    auto replace = [&](std::string_view token, const std::string& with) {
        if (text.find(token) != std::string::npos) text = ReplaceAll(text, token, with);
    };
    auto nameOf = [&](int player) {
        const Ptr<WrestlerItem>& wrestler = players[size_t(player)]->Wrestler;
        return wrestler && wrestler->Form ? wrestler->Form->Name() : std::string();
    };
    replace("<YourWrestlerName>", nameOf(0));
    replace("<TheirWrestlerName>", nameOf(1));
    replace("<OwnerWrestlerName>", nameOf(owner));
    replace("<OpponentWrestlerName>", nameOf(owner == 0 ? 1 : 0));
    const ParamValue &first = gem.gemModifierParam1, &second = gem.gemModifierParam2;
    if (first.index()) replace("<GemModifierParam1>", ConvertToString(first, false));
    if (second.index()) replace("<GemModifierParam2>", ConvertToString(second, false));
    if (IsNumber(first) && IsNumber(second)) replace("<InterpolatedParams>", std::to_string(ToInt(gem.GetInterpolatedParamsValue())));
    if (IsSnowfallGem(gemModifier) || IsSmokeGem(gemModifier)) replace("<GemModifierParam3>", GetTargetGemName(TargetGemID));
    const int strength = gem.originalModGemStrength;
    replace("<Counter>", std::to_string(gem.counter) + (strength == -1 ? "" : "(" + std::to_string(strength) + ")"));

    constexpr std::string_view kToken = "<GetTriggerScriptParam(", kEnd = ")>";
    // What is filled in is not read again: a text that names itself would never end.
    for (size_t start = text.find(kToken); start != text.npos;) {
        const size_t inner = start + kToken.size(), end = text.find(kEnd, inner);
        if (end == text.npos) break;
        const std::string value = ReadScriptParameter(gem, std::string_view(text).substr(inner, end - inner), levelGrowth, knowsBossGems);
        text.replace(start, end + kEnd.size() - start, value);
        start = text.find(kToken, start + value.size());
    }
    return text;
}
