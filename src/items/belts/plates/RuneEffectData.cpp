#include "items/belts/plates/RuneEffectData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffects.h"
#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/plates/RuneLevelData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "ui/text/Fraction.h"
#include "ui/text/Percent.h"

TABLE(BuffRuneEffectDataManager_R39, "db_BuffRuneEffects.json", TableFormat::Csv)
TABLE(NonBuffRuneEffectDataManager_R39, "db_NonBuffRuneEffects.json", TableFormat::Csv)

static std::string Hundredths(float value) { return Fraction(BuffData::GetTruncatedNumber(value)); }

// ---- Effects of buff runes

COLUMNS(BuffRuneEffectData)
{
    COLUMN("ID", ID)
    COLUMN("Name", mName)
    COLUMN("Description", mDesc)
    COLUMN("TextureBg", TextureBg)
    COLUMN("TextureIcon", TextureIcon)
    COLUMN("TextureFull", TextureFull, GameConstants::RUNE_ICON_DEFAULT)
    COLUMN("TriggerScript", TriggerScript)
    COLUMN("PMinVal1", PrimaryParam1Min)
    COLUMN("PMaxVal1", PrimaryParam1Max)
    COLUMN("SMinVal1", SecondaryParamMin)
    COLUMN("IncMin", SecondaryParamMinIncrease)
    COLUMN("IncMax", SecondaryParamMaxIncrease)
    COLUMN("MinVal2", Param2)
    COLUMN("MinVal3", Param3)
    COLUMN("MinVal4", Param4)
    maxStarLvl = std::max(maxStarLvl, PrimaryParam1Min.Count());
}

std::string BuffRuneEffectData::Name() const { return ZQXLocalization::Get(mName); }

// Each level adds a sixteenth of the range, and the last one the rest.
float BuffRuneEffectData::PrimaryEffectValue(int stars, int level) const
{
    if (stars < 1 || stars > PrimaryParam1Min.Count() || stars > PrimaryParam1Max.Count()) return 0;
    const float min = PrimaryParam1Min[size_t(stars - 1)], max = PrimaryParam1Max[size_t(stars - 1)];
    return level == RuneLevelData::MAX_LEVEL ? max : min + (float(level) - 1) / 16 * (max - min);
}

float BuffRuneEffectData::GetCurrentEffectValue(const WrestlerEffectDataHelper& effect) const
{
    if (effect.source == EffectSource::BuffRuneSecondary) return effect.value;
    return effect.source == EffectSource::BuffRunePrimary ? PrimaryEffectValue(effect.runeStar, effect.runeLevel) : 0;
}

std::string BuffRuneEffectData::GetDesc(float value, bool isPercent) const
{
    std::string text = ZQXLocalization::Get(mDesc);
    int place = 0;
    for (const std::string& filling : {Hundredths(isPercent ? value * 100 : value), Param2, Param3, Param4})
        text = ReplaceAll(text, "{" + std::to_string(place++) + "}", filling);
    return text;
}

const Ptr<BuffData>& BuffRuneEffectData::Sample() const
{
    if (!m_sample) m_sample = New<BuffData>(New<BuffRuneEffectData>(*this), 1.0f);
    return m_sample;
}
BuffParamType BuffRuneEffectData::ParamType() const { return Sample()->ParamType; }

std::string BuffRuneEffectData::GetPercentSymbol(BuffParamType type, bool include)
{
    return include && type != BuffParamType::Absolute ? PercentSign() : "";
}
std::string BuffRuneEffectData::ParseEffectValueToStr(float value, BuffParamType type, bool withPlus, bool withPercent)
{
    const std::string plus = GetPositiveSymbols(value, withPlus), percent = GetPercentSymbol(type, withPercent);
    if (type != BuffParamType::Percent) return plus + std::to_string(ToInt(std::ceil(value))) + percent;
    const float share = value * 100, whole = std::round(share);
    const bool isWhole = std::abs(share - whole) < 0.0001f * std::max(1.0f, std::abs(whole)); // a hundredth of a percent does not show
    return plus + Fraction(isWhole ? whole : share, isWhole ? "N0" : "F2") + percent;
}

std::string BuffRuneEffectData::AppendDescriptionForTooltip(const std::string& text, BuffParamType type)
{
    return text + " " + ZQXLocalization::Get(type == BuffParamType::Absolute ? "!!R39_RUNE_EFF_NAME_FLAT" : "!!R39_RUNE_EFF_NAME_PERC");
}

std::string BuffRuneEffectData::NameForTooltip() const
{
    return Sample()->ShouldAppendDescriptionForTooltip() ? AppendDescriptionForTooltip(Name(), ParamType()) : Name();
}

static List<std::string> ReadParts(std::string_view text, std::string& id)
{
    List<std::string> parts = Split(text, ':');
    id = parts[0];
    return parts;
}
template <class T>
static T NumberAt(const List<std::string>& parts, size_t place, T otherwise)
{
    if (place >= parts.size()) return otherwise;
    T number = 0;
    TryParseNumber(parts[place], number);
    return number;
}

void BuffRuneEffectData::ParseInputToValueAndID(std::string_view text, std::string& id, float& value)
{
    value = NumberAt(ReadParts(text, id), 1, 0.0f);
}

void BuffRuneEffectData::ParseInputToValueAndID(std::string_view text, std::string& id, int& star, int& level)
{
    const List<std::string> parts = ReadParts(text, id);
    star = NumberAt(parts, 1, 1);
    level = NumberAt(parts, 2, 1);
}

// ---- Effects of skill runes, sets and belts

COLUMNS(NonBuffRuneEffectData)
{
    List<std::string> values;
    COLUMN("ID", ID)
    COLUMN("Desc", mDesc)
    COLUMN("Condition", condition)
    COLUMN("CValues", conditionVars)
    COLUMN("TriggerScript", TriggerScript)
    COLUMN("Values", values)
    values.resize(4);
    TryParseNumber(values[0], Param1);
    Param2 = values[1];
    Param3 = values[2];
    Param4 = values[3];
    if (conditionVars.size() > 0) Param5 = conditionVars[0];
    if (conditionVars.size() > 1) Param6 = conditionVars[1];
    TryParseNumber(record.Text("TalentBoost"), TalentBoost);
    IsStacked = record.Text("TalentBoost") == "1"; // it has no column of its own
    const BuffMeaning meaning = MeaningOfRuneScript(TriggerScript);
    isPercentType = meaning.effect != BuffEffectType::None && meaning.paramType == BuffParamType::Percent;
}

std::string NonBuffRuneEffectData::Desc() const { return ZQXLocalization::Get(mDesc); }

std::string NonBuffRuneEffectData::GetDesc(int multiplier) const
{
    if (desc.empty() || multipleValue != float(multiplier)) desc = ParseDesc(multipleValue = float(multiplier));
    return desc;
}

std::string NonBuffRuneEffectData::ParseDesc(float multiplier) const
{
    float value = Param1 * multiplier;
    if (TriggerScript == "MultiEntourageEquip") value += 1; // the text counts the entourage that everybody may stand in, too
    std::string text = Desc();
    int place = 0;
    for (const std::string& filling : {NumberText(value), Param2, Param3, Param4, Param5, Param6})
        text = ReplaceDescValue(text, "{" + std::to_string(place++) + "}", filling);
    return text;
}

std::string NonBuffRuneEffectData::ReplaceDescValue(std::string_view text, std::string_view placeholder, std::string value)
{
    float number = 0;
    const auto isFollowedBy = [&](const char* sign) { return text.find(std::string(placeholder) + sign) != text.npos; };
    const bool isPercent = isFollowedBy("%") || isFollowedBy(" %"); // some languages set the sign apart
    if (TryParseNumber(value, number)) value = isPercent ? Hundredths(number * 100) : Language::WriteNumber(value);
    return ReplaceAll(text, placeholder, value);
}

Ptr<NonBuffRuneEffectData> NonBuffRuneEffectData::CopyWithTexture(std::string texture) const
{
    auto copy = New<NonBuffRuneEffectData>(*this);
    copy->OverideTexture(std::move(texture));
    copy->desc = {};
    copy->Param5 = copy->Param6 = {};
    copy->TalentBoost = 0;
    copy->IsStacked = false;
    return copy;
}

std::string NonBuffRuneEffectData::GetConditionID(std::string_view prefix, std::string_view ownerID) const
{
    return condition == EffectConditionType::None ? std::string() : std::string(prefix) + std::string(ownerID) + "_" + ID;
}
