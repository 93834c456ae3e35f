#include "events/contests/UICSSTooltip_R44.h"

#include "core/ZQXLocalization.h"
#include "events/contests/CSSData_R44.h"
#include "events/contests/CSSTourData_R48.h"
#include "events/contests/CSSTourDataSchedule_R44.h"
#include "events/contests/ICSSIdentifierData_R44.h"
#include "events/contests/ICSSTour_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/UICSSBoostedIcon_R44.h"

using Bonuses = CSSTourDataBase_R48;
using Type = Bonuses::BoostedType;

static std::string NameOfCSS(std::string_view cssID)
{
    const Ptr<ICSSIdentifierData_R44> superstar = CSSData_R44::GetCSSIdentifierData(cssID);
    return superstar ? superstar->GetCSSName() : "";
}

// What the player has to do for it.
static std::string Condition(const Bonuses& data, Type type, Bonuses::TourMode mode, const std::string& cssID)
{
    const std::string first = data.GetConditionParam_1(cssID), second = data.GetConditionParam_2(cssID);
    const auto text = [](const char* key) { return ZQXLocalization::Get(key); };
    switch (type) {
    case Type::BaseOnScheduleAndBaseOnCSSSelected: return text("!!R44_TOOLTIP_MULTIPLE_TITLE");
    case Type::BaseOnScheduleButMultiCSS:
        if (mode == Bonuses::TourMode::PvE || mode == Bonuses::TourMode::FC) return text("!!R44_TOOLTIP_SINGLE_DEFAULT");
        if (first.empty()) return text("!!R45_TOOLTIP_SINGLE_DEFAULT_WIN_NORARITY");
        if (first == "complete") return text("!!R44_TOOLTIP_SINGLE_DEFAULT_COMPLETE");
        if (second.empty() || second.find("none") != second.npos) return text("!!R45_TOOLTIP_SINGLE_DEFAULT_WIN_NORARITY");
        return ZQXLocalization::Fill("!!R44_TOOLTIP_SINGLE_DEFAULT_WIN", Bonuses::GetWinConditionLocString(second));
    case Type::BaseOnScheduleButSingleCSS:
        if (const Ptr<ICSSIdentifierData_R44> only = data.CSSList.empty() ? nullptr : CSSData_R44::GetCSSIdentifierData(data.CSSList[0]))
            return only->GetTooltipSingleDescriptionForCSS(first, second, mode);
        return "";
    case Type::None: return "";
    }
    return "";
}

// "+50 Trampolina", in gold for those of the line-up.
static std::string Lines(const Bonuses& data, const CSSTourDataSchedule_R44& window, const List<Ptr<WrestlerItem>>& lineUp)
{
    std::string lines;
    for (const CSSTourDataBonus_R44& bonus : window.bonuses) {
        if (bonus.quantity <= 0) continue;
        const std::string line = "+" + std::to_string(bonus.quantity) + "  " + NameOfCSS(bonus.cssIdentifier);
        const bool isChosen = !bonus.cssIdentifier.empty() && Bonuses::IsFilledCSS(lineUp, bonus.cssIdentifier);
        lines += isChosen ? "\n<color=#FFB746>" + line + "</color>" : "\n" + line;
        if (const int attempts = data.GetAttemptNumber(bonus.cssIdentifier); attempts > 0)
            lines += " (" + std::to_string(data.GetAttemptedNumber(bonus.cssIdentifier)) + "/" + std::to_string(attempts) + ")";
    }
    return lines;
}

std::string UICSSTooltip_R44::Describe(ICSSTour_R44& tour, UICSSIconLocation location, const List<Ptr<WrestlerItem>>& lineUp)
{
    const Ptr<Bonuses> data = tour.GetCSSTourData(/*insideCSSTab*/ false);
    if (!data) return "";
    if (const Ptr<RBEEventData> event = data->GetRBEEventData(); event && location == UICSSIconLocation::BattleHub)
        return Describe(*event, location);
    const Ptr<CSSTourDataSchedule_R44> window = data->GetCurrentSchedule();
    if (!window || !window->IsGiveReward() || !data->IsRBEMeetRequirement()) return ZQXLocalization::Get("!!R44_TOOLTIP_NOREWARDS");
    const List<std::string> active = data->GetCSSListActive(window);
    const std::string text =
        Condition(*data, data->GetBoostedType(window), tour.GetTourModeForCss(), active.size() == 1 ? active[0] : std::string());
    const Ptr<CSSTourDataSchedule_R44> best = data->GetScheduleHasHighestRBECurrencyBonus();
    const bool isBetterLater = best && best->GetCurrentActiveState() == CSSTourDataSchedule_R44::ActiveState::Before;
    return text + Lines(*data, *window, lineUp) +
           (isBetterLater ? "\n" + ZQXLocalization::Fill("!!R48_TOOLTIP_MULTIPLE_SCHEDULE", best->EndText()) : "");
}

std::string UICSSTooltip_R44::Describe(const RBEEventData& event, UICSSIconLocation location)
{
    switch (location) {
    case UICSSIconLocation::LootStore: return ZQXLocalization::Get("!!R44_TOOLTIP_CSSPAGE");
    case UICSSIconLocation::ContextualUpsell: return ZQXLocalization::Get("!!R44_OFFER_SINGLERBE");
    default: return ZQXLocalization::Fill("!!R44_TOOLTIP_GENERIC", event.EventName());
    }
}
