#include "factions/members/FactionActivitiesBaseTile.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Value.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"

using Type = ActivitiesTrackType;

DESCRIBE(FactionActivitiesBaseTile)
{
    FIELDS(nameTile_txt, previousZoneTitle_txt, currentZoneTitle_txt, tooltipRoot, previousAvailable, previousUnavailable)
    FIELDS(currentAvailable, currentUnavailable, listPrevStatsLable_txt, listPrevStatsValue_txt, listCurrentStatsLable_txt)
    FIELDS(listCurrentStatsValue_txt, listStatsArrow)
    BUTTONS(OnTapTooltip)
}

// ---- The figures

static float GetRoundedValue(float value, Type type)
{
    const bool isWhole = type == Type::faction_feud || type == Type::faction_expeditions;
    return isWhole ? std::ceil(value) : float(RoundHalfAway(value, 2));
}

static FactionActivitiesTracked::Figures ReadFigures(const Value& figures, Type type)
{
    FactionActivitiesTracked::Figures read;
    if (figures.IsMap())
        for (const auto& [name, value] : figures.Map())
            read.Set(name, GetRoundedValue(TFUtils::GetFloatValue(value.To<std::string>()), type));
    return read;
}

FactionActivitiesTracked::FactionActivitiesTracked(const Value& activity, Type type)
    : actType(type),
      Previous(ReadFigures(TFUtils::TryLoadDict(activity, "previous"), type)),
      Current(ReadFigures(TFUtils::TryLoadDict(activity, "current"), type))
{
}

int FactionActivitiesTracked::GetChange(const std::string& figure) const
{
    if (actType == Type::faction_expeditions || actType == Type::faction_rushing_expedition) return 0;
    const float* now = Current.Find(figure);
    const float* before = Previous.Find(actType == Type::faction_solo_quests ? "average" : figure);
    if (!now || !before || *now == *before) return 0;
    const bool isLowerBetter = actType == Type::faction_rbe; // a place
    return (*now > *before) != isLowerBetter ? 1 : -1;
}

// ---- The row

static constexpr struct {
    const char *name, *tooltip, *previousZone, *currentZone, *previous, *current;
} kTexts[] = {
    {"!!R47_FACTION_FEUD_NAME_TILE", "!!R47_FACTION_FEUD_ROW_TOOLTIP", "!!R47_ACTIVITY_WEEK_AVERAGE", "!!R47_ACTIVITY_CURRENT",
        "!!R47_ACTIVITY_AVERAGE_POINT", "!!R47_ACTIVITY_AVERAGE_POINT"},
    {"!!R47_FACTION_RBE_NAME_TILE", "!!R47_FACTION_RBE_ROW_TOOLTIP", "!!R47_ACTIVITY_AVERAGE", "!!R47_ACTIVITY_CURRENT",
        "!!R47_ACTIVITY_PAST_POSITION", "!!R47_ACTIVITY_CURRENT_POSITION"},
    {"!!R47_FACTION_EXPEDITIONS_NAME_TILE", "!!R47_FACTION_EXPEDITIONS_ROW_TOOLTIP", "!!R47_ACTIVITY_AVERAGE", "!!R47_ACTIVITY_WEEK",
        "!!R47_ACTIVITY_AMOUNT_JOIN", "!!R47_ACTIVITY_AMOUNT_JOIN"},
    {"!!R47_FACTION_RUSHING_EXPEDITION_NAME_TILE", "!!R47_FACTION_RUSHING_EXPEDITION_ROW_TOOLTIP", "!!R47_ACTIVITY_AVERAGE",
        "!!R47_ACTIVITY_WEEK", "!!R47_ACTIVITY_RUSHED", "!!R47_ACTIVITY_TOTAL_RUSHED"},
    {"!!R47_FACTION_HEALS_NAME_TILE", "!!R47_FACTION_HEALS_ROW_TOOLTIP", "!!R47_ACTIVITY_AVERAGE", "!!R47_ACTIVITY_WEEK",
        "!!R47_ACTIVITY_AVERAGE_HEAL", "!!R47_ACTIVITY_AVERAGE_HEAL"},
    {"!!R47_FACTION_SOLO_QUESTS_NAME_TILE", "!!R47_FACTION_SOLO_QUESTS_ROW_TOOLTIP", "!!R47_ACTIVITY_AVERAGE", "!!R47_ACTIVITY_CURRENT",
        "!!R47_ACTIVITY_COMPLETE", "!!R47_ACTIVITY_COMPLETE"},
};
static const auto& TextsOf(Type type) { return kTexts[size_t(type)]; }

void FactionActivitiesBaseTile::Init(const Ptr<FactionActivitiesTracked>& activity)
{
    activitiesData = activity;
    const auto& texts = TextsOf(activity->actType);
    Write(nameTile_txt, ZQXLocalization::Get(texts.name));
    Write(previousZoneTitle_txt, ZQXLocalization::Get(texts.previousZone));
    Write(currentZoneTitle_txt, ZQXLocalization::Get(texts.currentZone));
    Fill({previousAvailable, previousUnavailable, listPrevStatsLable_txt, listPrevStatsValue_txt}, activity->Previous, /*isCurrent=*/false);
    Fill({currentAvailable, currentUnavailable, listCurrentStatsLable_txt, listCurrentStatsValue_txt}, activity->Current,
        /*isCurrent=*/true);
}

static std::string FigureText(float value)
{
    if (value == std::floor(value)) return ZQXLocalization::GetFormattedNumber(ToInt(value));
    return Fraction(value);
}

void FactionActivitiesBaseTile::Fill(const Zone& zone, const FactionActivitiesTracked::Figures& figures, bool isCurrent)
{
    static const Color kBetter = Color::FromBytes(111, 221, 152), kWorse = Color::FromBytes(255, 149, 153);
    Switch(zone.available, !figures.empty());
    Switch(zone.unavailable, figures.empty());
    size_t row = 0;
    for (const auto& [name, value] : figures) {
        if (row >= zone.values.size()) break;
        const auto& texts = TextsOf(activitiesData->actType);
        Write(zone.labels[row], ZQXLocalization::Get(name == "brawl_win" ? "!!R47_ACTIVITY_BRAWL"
                                                     : isCurrent         ? texts.current
                                                                         : texts.previous));
        Write(zone.values[row], FigureText(value));
        if (const int change = isCurrent ? activitiesData->GetChange(name) : 0) {
            zone.values[row]->SetColor(change > 0 ? kBetter : kWorse);
            listStatsArrow[row]->SetColor(change > 0 ? kBetter : kWorse);
            listStatsArrow[row]->GetObject().GetTransform().SetLocalScale({1, change > 0 ? 1.0f : -1.0f, 1});
        }
        if (isCurrent) Switch(listStatsArrow[row], activitiesData->GetChange(name) != 0);
        row++;
    }
    for (; row < zone.values.size(); ++row) Switch(zone.values[row]->GetObject().GetParent(), false);
}

void FactionActivitiesBaseTile::OnTapTooltip()
{
    UIToolTipController::Instance()->Show(tooltipRoot, tooltipConfig, ZQXLocalization::Get(TextsOf(activitiesData->actType).tooltip));
}
