#include "events/contests/superstars/UICSSTooltip_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Bonuses = CSSTourDataBase_R48;
using Type = Bonuses::BoostedType;
using State = CSSTourDataSchedule_R44::ActiveState;

DESCRIBE(UICSSTooltip_R44)
{
    FIELDS(mCanvas, mAnchor, mRoot, mArrows, mOffsets, mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl, mTimerLbl,
        mTimerParent, mCSSListParent, mBonusSingleParent, mBonusMultipleParent, mUICSSBonusMultipleLineTemplate, mBonusSingle)
    BUTTONS(Close)
}
DESCRIBE(UICSSBonusMultipleTile_R44) { FIELDS(mIconHolder, mMarkGo, mAmountLbl, m_AttemptedLbl, mReward, mCSSSelectedColor) }

Ref<UICSSTooltip_R44> UICSSTooltip_R44::CreateInstance()
{
    return Instantiate(UITemplates::GetPrefab(TEMPLATE_NAME))->GetComponent<UICSSTooltip_R44>();
}
UICSSTooltip_R44& UICSSTooltip_R44::SetData(ICSSTour_R44& tour)
{
    m_tour = &tour;
    return *this;
}
UICSSTooltip_R44& UICSSTooltip_R44::SetData(const Ptr<RBEEventData>& contest)
{
    rbeEvent = contest;
    return *this;
}
UICSSTooltip_R44& UICSSTooltip_R44::SetMultiRBE()
{
    isMultiRBE = true;
    return *this;
}
UICSSTooltip_R44& UICSSTooltip_R44::SetAnchorOverride(AnchorHelper anchor)
{
    mAnchorOverride = anchor;
    return *this;
}

void UICSSTooltip_R44::Build(UICSSIconLocation location, const Ref<SceneObject>& target, const LineUp& lineUp)
{
    mLocation = location;
    m_target = target;
    mFilledWrestler = lineUp;
    m_screen = UIManager::Instance()->TopScreen();
    mCanvas->SetSortingOrder(std::max(mCanvas->GetSortingOrder(), UIManager::Instance()->GetMaxLayer() + 1));
    BackButtonManager::Listen(Bind(this, &UICSSTooltip_R44::Close));
    Switch(mRoot, false);
    StartRoutine(Place());
    ShowTour();
}

void UICSSTooltip_R44::Close() { DestroySoon(&GetObject()); }
void UICSSTooltip_R44::OnDestroyed() { BackButtonManager::StopListening(Bind(this, &UICSSTooltip_R44::Close)); }

// ---- Its place

AnchorHelper UICSSTooltip_R44::ChooseAnchor(Vector2 place) const
{
    if (mAnchorOverride != AnchorHelper::None) return mAnchorOverride;
    if (place.x > 0) return place.y > 0 ? AnchorHelper::TopRight : AnchorHelper::BottomRight;
    return place.y > 0 ? AnchorHelper::TopLeft : AnchorHelper::BottomLeft;
}

// Hidden until its contents have their sizes.
Routine UICSSTooltip_R44::Place()
{
    constexpr float kSettling = 0.1f;
    co_await Seconds(kSettling);
    if (!m_target) co_return;
    const Rect target = UISpaceHelper::SeenFrom(GetObject(), *m_target);
    const AnchorHelper anchor = ChooseAnchor(target.Center());
    for (const Ref<SceneObject>& arrow : mArrows) Switch(arrow, false);
    if (size_t(anchor) < mArrows.size()) Switch(mArrows[size_t(anchor)], true);
    const Vector2 offset = size_t(anchor) < mOffsets.size() ? mOffsets[size_t(anchor)] : Vector2();
    mAnchor->SetLocalPosition(target.Center() + AnchorHelperExtension::GetDivideFactor(anchor) * target.Size() + offset);
    AnchorHelperExtension::UpdateAnchor(anchor, *mRoot, /*setPositionToZero*/ true);
    Switch(mRoot, true);
}

// ---- What it tells

std::string UICSSTooltip_R44::DescribeContest() const
{
    if (isMultiRBE) return ZQXLocalization::Get("!!R44_OFFER_MULTIRBE");
    const Ptr<RBEEventData> contest = mTourData ? mTourData->GetRBEEventData() : rbeEvent;
    switch (mLocation) {
    case UICSSIconLocation::LootStore: return ZQXLocalization::Get("!!R44_TOOLTIP_CSSPAGE");
    case UICSSIconLocation::ContextualUpsell: return ZQXLocalization::Get("!!R44_OFFER_SINGLERBE");
    case UICSSIconLocation::BattleHub: break;
    default:
        if (mTourData) return "";
    }
    return contest ? ZQXLocalization::Fill("!!R44_TOOLTIP_GENERIC", contest->EventName()) : "";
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

void UICSSTooltip_R44::ShowTour()
{
    for (const Ref<SceneObject>& part : {mTimerParent, mCSSListParent, mBonusSingleParent, mBonusMultipleParent}) Switch(part, false);
    for (const Ref<Text>& label : {mDescBoldLbl, mDescLbl, mProgressionDes, mHighestBonusDescLbl}) Switch(label, false);
    m_countdown = {};
    mTourData = m_tour ? m_tour->GetCSSTourData(/*insideCSSTab*/ false) : nullptr;
    const std::string about = DescribeContest();
    if (!mTourData || !about.empty()) {
        Switch(mDescLbl, true);
        return Write(mDescLbl, about);
    }
    mCurrentSchedule = mTourData->GetCurrentSchedule();
    const bool pays = mCurrentSchedule && mCurrentSchedule->IsGiveReward() && mTourData->IsRBEMeetRequirement();
    m_type = mTourData->GetBoostedType(mCurrentSchedule);
    ShowTimes(pays);
    if (!pays) {
        Switch(mDescLbl, true);
        return Write(mDescLbl, ZQXLocalization::Get("!!R44_TOOLTIP_NOREWARDS"));
    }
    const List<std::string> active = mTourData->GetCSSListActive(mCurrentSchedule);
    const bool isForEach = m_type == Type::BaseOnScheduleAndBaseOnCSSSelected, isOnMap = mLocation == UICSSIconLocation::Cylinder;
    const Ref<Text>& label = isForEach ? mDescBoldLbl : mDescLbl;
    Switch(label, true);
    Write(label, Condition(*mTourData, m_type, m_tour->GetTourModeForCss(), active.size() == 1 ? active[0] : std::string()));
    ShowAttempts(active);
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
void UICSSTooltip_R44::ShowTimes(bool pays)
{
    const Ptr<CSSTourDataSchedule_R44> best = mTourData->GetScheduleHasHighestRBECurrencyBonus();
    if (!best || best->GetCurrentActiveState() == State::After) return;
    Switch(mHighestBonusDescLbl, pays);
    Write(mHighestBonusDescLbl, ZQXLocalization::Fill("!!R48_TOOLTIP_MULTIPLE_SCHEDULE", mTourData->EndTextOf(*best)));
    const bool hasOwnClock = mLocation == UICSSIconLocation::Cylinder && m_type != Type::BaseOnScheduleAndBaseOnCSSSelected;
    if (best->GetCurrentActiveState() != State::Active || hasOwnClock) return;
    const Countdown left = Countdown::Until(mTourData->GetEndOf(*best), Countdown::Source::ServerClock);
    if (left.IsOver()) return; // the contest has ended, and the server has not told yet
    m_countdown = left;
    Switch(mTimerParent, true);
    OnFrame();
}

void UICSSTooltip_R44::OnFrame()
{
    if (!m_target || !m_target->IsActive() || UIManager::Instance()->TopScreen() != m_screen) return Close();
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (!m_countdown.IsOver()) return Write(mTimerLbl, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    if (mTourData->IsActive()) ShowTour(); // another window has begun
    else Close();
}

void UICSSTooltip_R44::ShowBonuses()
{
    const bool isForEach = m_type == Type::BaseOnScheduleAndBaseOnCSSSelected;
    Empty(mBonusMultipleParent);
    Switch(mBonusMultipleParent, isForEach);
    Switch(mBonusSingleParent, !isForEach);
    for (const CSSTourDataBonus_R44& bonus : mCurrentSchedule->CountedBonuses()) {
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
    Write(mAmountLbl, "+" + Grouped(quantity));
    Switch(mMarkGo, cssFilled);
    if (cssFilled && mAmountLbl) mAmountLbl->SetColor(mCSSSelectedColor);
    const RewardEntry reward(item, quantity);
    if (reward.ItemRewarded) ZQXResourceManager::LoadOnDemandLooseTextureToImage(reward.ItemRewarded->GetItemTexturePath(), mReward);
    const int attempts = tour.GetAttemptNumber(cssID);
    Switch(m_AttemptedLbl, attempts > 0);
    if (attempts > 0) Write(m_AttemptedLbl, Format("({0}/{1})", tour.GetAttemptedNumber(cssID), attempts));
}
