#include "events/contests/UICSSTooltip_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "events/contests/CSSData_R44.h"
#include "events/contests/CSSTourDataSchedule_R44.h"
#include "events/contests/ICSSIdentifierData_R44.h"
#include "events/contests/ICSSTour_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/UICSSBoostedIcon_R44.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

using Bonuses = CSSTourDataBase_R48;
using Type = Bonuses::BoostedType;
using State = CSSTourDataSchedule_R44::ActiveState;

DESCRIBE(UICSSTooltip_R44)
{
    FIELDS(mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl, mTimerLbl, mTimerParent, mCSSListParent, mBonusSingleParent,
        mBonusMultipleParent, mUICSSBonusMultipleLineTemplate, mBonusSingle)
}
DESCRIBE(UICSSBonusMultipleTile_R44) { FIELDS(mIconHolder, mMarkGo, mAmountLbl, m_AttemptedLbl, mReward) }

static constexpr UIToolTipController::Config kBubble{.tailDirection = UIToolTipController::TailDirection::Auto};

// ---- Contests

static std::string Describe(const RBEEventData& contest, UICSSIconLocation location)
{
    switch (location) {
    case UICSSIconLocation::LootStore: return ZQXLocalization::Get("!!R44_TOOLTIP_CSSPAGE");
    case UICSSIconLocation::ContextualUpsell: return ZQXLocalization::Get("!!R44_OFFER_SINGLERBE");
    default: return ZQXLocalization::Fill("!!R44_TOOLTIP_GENERIC", contest.EventName());
    }
}
void UICSSTooltip_R44::Show(const Ref<SceneObject>& icon, const RBEEventData& contest, UICSSIconLocation location)
{
    UIToolTipController::Instance()->Show(icon, kBubble, Describe(contest, location));
}
void UICSSTooltip_R44::ShowSeveral(const Ref<SceneObject>& icon)
{
    UIToolTipController::Instance()->Show(icon, kBubble, ZQXLocalization::Get("!!R44_OFFER_MULTIRBE"));
}

// ---- Tours

void UICSSTooltip_R44::Show(const Ref<SceneObject>& icon, ICSSTour_R44& tour, UICSSIconLocation location, const LineUp& lineUp)
{
    const Ptr<Bonuses> data = tour.GetCSSTourData(/*insideCSSTab*/ false);
    if (!data) return;
    if (const Ptr<RBEEventData> contest = data->GetRBEEventData(); contest && location == UICSSIconLocation::BattleHub)
        return Show(icon, *contest, location);
    UIToolTipController::Instance()->Show(
        icon, kBubble, TEMPLATE_NAME, New<ScreenInfo>(ScreenInfo{{"tour", &tour}, {"location", location}, {"lineUp", lineUp}}));
}

void UICSSTooltip_R44::Populate(Ptr<ScreenInfo> info)
{
    m_tour = info->TryGet<ICSSTour_R44*>("tour");
    m_location = info->TryGet<UICSSIconLocation>("location");
    mFilledWrestler = info->TryGet<LineUp>("lineUp");
    Build();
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

void UICSSTooltip_R44::Build()
{
    for (const Ref<SceneObject>& part : {mTimerParent, mCSSListParent, mBonusSingleParent, mBonusMultipleParent}) Switch(part, false);
    for (const Ref<Text>& label : {mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl}) Switch(label, false);
    m_countdown = {};
    mTourData = m_tour ? m_tour->GetCSSTourData(/*insideCSSTab*/ false) : nullptr;
    mCurrentSchedule = mTourData ? mTourData->GetCurrentSchedule() : nullptr;
    const bool pays = mCurrentSchedule && mCurrentSchedule->IsGiveReward() && mTourData->IsRBEMeetRequirement();
    if (!pays) {
        Switch(mDescLbl, true);
        return Write(mDescLbl, ZQXLocalization::Get("!!R44_TOOLTIP_NOREWARDS"));
    }
    const List<std::string> active = mTourData->GetCSSListActive(mCurrentSchedule);
    m_type = mTourData->GetBoostedType(mCurrentSchedule);
    const bool isForEach = m_type == Type::BaseOnScheduleAndBaseOnCSSSelected, isOnMap = m_location == UICSSIconLocation::Cylinder;
    const Ref<Text>& label = isForEach ? mDescBoldLbl : mDescLbl;
    Switch(label, true);
    Write(label, Condition(*mTourData, m_type, m_tour->GetTourModeForCss(), active.size() == 1 ? active[0] : std::string()));
    ShowAttempts(active);
    ShowTimes();
    if (isForEach || !isOnMap) ShowBonuses();
    if (!isForEach && (active.size() > 1 || !isOnMap)) ShowSuperstars(active);
}

// Where each has attempts of his own, they stand beside his bonus.
void UICSSTooltip_R44::ShowAttempts(const List<std::string>& active)
{
    if (active.empty() || (active.size() > 1 && m_type == Type::BaseOnScheduleAndBaseOnCSSSelected)) return;
    const int all = mTourData->GetAttemptNumber(active[0]);
    if (all < 1) return;
    Switch(mProgressionDes, true);
    Write(mProgressionDes,
        Format("{0} {1}/{2}", ZQXLocalization::Get("!!R44_WRAPPER_CSSTAB_ATTEMPTS"), mTourData->GetAttemptedNumber(active[0]), all));
}

// Until when there is the highest bonus, and how long that is once it has begun; but no longer than its contest.
void UICSSTooltip_R44::ShowTimes()
{
    const Ptr<CSSTourDataSchedule_R44> best = mTourData->GetScheduleHasHighestRBECurrencyBonus();
    if (!best || best->GetCurrentActiveState() == State::After) return;
    Switch(mHighestBonusDescLbl, true);
    Write(mHighestBonusDescLbl, ZQXLocalization::Fill("!!R48_TOOLTIP_MULTIPLE_SCHEDULE", mTourData->EndTextOf(*best)));
    if (best->GetCurrentActiveState() != State::Active) return;
    m_countdown = Countdown::Until(mTourData->GetEndOf(*best), Countdown::Source::ServerClock);
    Switch(mTimerParent, true);
    OnFrame();
}

void UICSSTooltip_R44::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (!m_countdown.IsOver()) return Write(mTimerLbl, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    if (mTourData->IsActive()) Build(); // another window has begun
    else UIToolTipController::CloseIfOpen();
}

void UICSSTooltip_R44::ShowBonuses()
{
    const bool isForEach = m_type == Type::BaseOnScheduleAndBaseOnCSSSelected;
    Empty(mBonusMultipleParent);
    Switch(mBonusMultipleParent, isForEach);
    Switch(mBonusSingleParent, !isForEach);
    for (const CSSTourDataBonus_R44& bonus : mCurrentSchedule->bonuses) {
        if (bonus.quantity <= 0) continue;
        if (!isForEach) return mBonusSingle->Populate(New<RewardEntry>(bonus.id, bonus.quantity));
        const auto line = Instantiate(mUICSSBonusMultipleLineTemplate, mBonusMultipleParent)->GetComponent<UICSSBonusMultipleTile_R44>();
        line->Populate(
            *mTourData, bonus.cssIdentifier, bonus.id, bonus.quantity, Bonuses::IsFilledCSS(mFilledWrestler, bonus.cssIdentifier));
    }
}

static void AddSuperstar(const Ref<SceneObject>& parent, const std::string& id, float size, bool showIconC)
{
    const Ptr<ICSSIdentifierData_R44> superstar = CSSData_R44::GetCSSIdentifierData(id);
    if (!superstar) return;
    const Ref<UICSSBoostedIcon_R44> icon = UICSSBoostedIcon_R44::CreateInstance(parent);
    icon->SetData(superstar, showIconC).Build(UICSSIconLocation::None, size);
    LayoutElement& room = icon->GetObject().GetOrAddComponent<LayoutElement>();
    room.SetMinWidth(size);
    room.SetMinHeight(size);
}

void UICSSTooltip_R44::ShowSuperstars(const List<std::string>& active)
{
    constexpr float kSize = 76;
    Switch(mCSSListParent, true);
    Empty(mCSSListParent);
    for (const std::string& id : active) AddSuperstar(mCSSListParent, id, kSize, /*showIconC*/ false);
}

void UICSSBonusMultipleTile_R44::Populate(
    const CSSTourDataBase_R48& tour, const std::string& cssID, const std::string& item, int quantity, bool cssFilled)
{
    constexpr float kSize = 60;
    AddSuperstar(mIconHolder, cssID, kSize, /*showIconC*/ true);
    Write(mAmountLbl, "+" + std::to_string(quantity));
    Switch(mMarkGo, cssFilled);
    const RewardEntry reward(item, quantity);
    if (reward.ItemRewarded) ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward.ItemRewarded->GetItemTexturePath(), mReward);
    const int attempts = tour.GetAttemptNumber(cssID);
    Switch(m_AttemptedLbl, attempts > 0);
    if (attempts > 0) Write(m_AttemptedLbl, Format("({0}/{1})", tour.GetAttemptedNumber(cssID), attempts));
}
