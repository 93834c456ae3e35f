#include "items/belts/RuneEffectData.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/BuffEffects.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/RuneLevelData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"

TABLE(BuffRuneEffectDataManager_R39, "db_BuffRuneEffects.json", TableFormat::Csv)
TABLE(NonBuffRuneEffectDataManager_R39, "db_NonBuffRuneEffects.json", TableFormat::Csv)

static std::string Hundredths(float value) { return NumberText(BuffData::GetTruncatedNumber(value)); }

// ---- Effects of buff runes

COLUMNS(BuffRuneEffectData)
{
    COLUMN("ID", ID)
    COLUMN("Name", m_name)
    COLUMN("Description", m_desc)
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

std::string BuffRuneEffectData::Name() const { return ZQXLocalization::Get(m_name); }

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
    std::string text = ZQXLocalization::Get(m_desc);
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

std::string BuffRuneEffectData::ParseEffectValueToStr(float value, BuffParamType type, bool withPlus)
{
    std::string text = withPlus && value >= 0 ? "+" : "";
    if (type != BuffParamType::Percent) return text + std::to_string(ToInt(std::ceil(value)));
    const float share = value * 100, whole = std::round(share);
    const bool isWhole = std::abs(share - whole) < 0.0001f * std::max(1.0f, std::abs(whole)); // a hundredth of a percent does not show
    return text + NumberText(isWhole ? whole : share, isWhole ? "N0" : "F2") + "%";
}

std::string BuffRuneEffectData::NameForTooltip() const
{
    if (!Sample()->ShouldAppendDescriptionForTooltip()) return Name();
    return Name() + " " +
           ZQXLocalization::Get(ParamType() == BuffParamType::Absolute ? "!!R39_RUNE_EFF_NAME_FLAT" : "!!R39_RUNE_EFF_NAME_PERC");
}

// ---- Effects of skill runes, sets and belts

COLUMNS(NonBuffRuneEffectData)
{
    List<std::string> values;
    COLUMN("ID", ID)
    COLUMN("Desc", m_desc)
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

std::string NonBuffRuneEffectData::Desc() const { return ZQXLocalization::Get(m_desc); }

std::string NonBuffRuneEffectData::GetDesc(int multiplier) const
{
    float value = Param1 * float(multiplier);
    if (TriggerScript == "MultiEntourageEquip") value += 1; // the text counts the entourage that everybody may stand in, too
    std::string text = Desc();
    int place = 0;
    for (const std::string& filling : {NumberText(value), Param2, Param3, Param4, Param5, Param6})
        text = ReplaceDescValue(text, "{" + std::to_string(place++) + "}", filling);
    return text;
}

std::string NonBuffRuneEffectData::ReplaceDescValue(std::string_view text, std::string_view placeholder, std::string value)
{
    float fraction = 0;
    if (text.find(std::string(placeholder) + "%") != text.npos && TryParseNumber(value, fraction)) value = Hundredths(fraction * 100);
    return ReplaceAll(text, placeholder, value);
}

Ptr<NonBuffRuneEffectData> NonBuffRuneEffectData::CopyWithTexture(std::string texture) const
{
    auto copy = New<NonBuffRuneEffectData>(*this);
    copy->Texture = std::move(texture);
    copy->Param5 = copy->Param6 = {};
    copy->TalentBoost = 0;
    copy->IsStacked = false;
    return copy;
}

std::string NonBuffRuneEffectData::GetConditionID(std::string_view prefix, std::string_view ownerID) const
{
    return condition == EffectConditionType::None ? std::string() : std::string(prefix) + std::string(ownerID) + "_" + ID;
}
