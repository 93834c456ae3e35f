#include "events/contests/superstars/UICSSBoostedIcon_R44.h"

#include "core/OptionalFields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "events/contests/superstars/UICSSTooltip_R44.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

DESCRIBE(UICSSBoostedIcon_R44)
{
    FIELDS(mRoot, mIcon, mIconC, mGenericIconC)
    OPTIONAL_FIELDS(mRectHolderCanvasGroup, mCSSFrame, mCompletedMarkIcon)
    BUTTONS(OnClick)
}

Ref<UICSSBoostedIcon_R44> UICSSBoostedIcon_R44::CreateInstance(const Ref<SceneObject>& parent)
{
    return UITemplates::CreateInstance<UICSSBoostedIcon_R44>(parent, "ufe_css_boosted_icon_r44", /*createNewInstance*/ true);
}

UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetData(const Ptr<RBEEventData>& event)
{
    rbeEvent = event;
    mShowRBEIcon = true;
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetData(ICSSTour_R44& tour, bool showRBEIcon)
{
    iTour = &tour;
    mShowRBEIcon = showRBEIcon;
    const Ptr<CSSTourDataBase_R48> data = showRBEIcon ? tour.GetCSSTourData(/*insideCSSTab*/ false) : nullptr;
    if (data) rbeEvent = data->GetRBEEventData();
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetData(const Ptr<ICSSIdentifierData_R44>& superstar, bool showIconC)
{
    cssIdentifierData = superstar;
    return SetFlagShowIconC(showIconC);
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetFlagShowIconC(bool shown)
{
    mShowIconC = shown;
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetFlagShowIconCGeneric(bool isForSeveral)
{
    mShowIconCGeneric = isForSeveral;
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetFlagCompleted(bool completed)
{
    mIsCompleted = completed;
    return *this;
}
UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetFilledWrestlers(const List<Ptr<WrestlerItem>>& lineUp)
{
    mFilledWrestlers = lineUp;
    return *this;
}

UICSSBoostedIcon_R44& UICSSBoostedIcon_R44::SetTooltipAnchorHelper(AnchorHelper anchor)
{
    mTooltipAnchorHelper = anchor;
    return *this;
}

void UICSSBoostedIcon_R44::Build(Location location, float size)
{
    constexpr float kDrawnSize = 100;
    mLocation = location;
    if (auto* rect = dynamic_cast<RectTransform*>(&GetObject().GetTransform())) rect->SetSize({size, size});
    mRoot->SetLocalScale({size / kDrawnSize, size / kDrawnSize, 1});
    Switch(mIconC, mShowIconC);
    Switch(mCompletedMarkIcon, mIsCompleted);
    ShowPicture();
}

void UICSSBoostedIcon_R44::ShowPicture()
{
    Ptr<ICSSIdentifierData_R44> superstar = cssIdentifierData;
    if (iTour && !mShowRBEIcon) {
        const Ptr<CSSTourDataBase_R48> data = iTour->GetCSSTourData(/*insideCSSTab*/ false);
        const List<std::string> active = data ? data->GetCSSListActive(data->GetCurrentSchedule()) : List<std::string>();
        superstar = active.size() == 1 ? CSSData_R44::GetCSSIdentifierData(active[0]) : nullptr;
    }
    const bool isGeneric = mShowIconCGeneric || (!mShowRBEIcon && !superstar);
    Switch(mGenericIconC, isGeneric);
    Switch(mIcon, !isGeneric);
    Switch(mCSSFrame, false);
    if (isGeneric) return;
    if (mShowRBEIcon && rbeEvent) ContestPictures::Load(rbeEvent->EventIcon, mIcon); // or the template's trophy
    else if (superstar) superstar->GetCSSTexture(mIcon, mCSSFrame);
}

void UICSSBoostedIcon_R44::UpdateGreyState(bool isNormal)
{
    if (mRectHolderCanvasGroup) mRectHolderCanvasGroup->SetAlpha(isNormal ? 1 : 0.4f);
}

void UICSSBoostedIcon_R44::OnClick()
{
    if (mLocation == Location::None) return;
    const auto open = [this](auto setData) {
        const Ref<UICSSTooltip_R44> bubble = UICSSTooltip_R44::CreateInstance();
        setData(*bubble);
        bubble->SetAnchorOverride(mTooltipAnchorHelper).Build(mLocation, &GetObject(), mFilledWrestlers);
    };
    if (!iTour) {
        if (mShowIconCGeneric) open([](UICSSTooltip_R44& bubble) { bubble.SetMultiRBE(); });
        else if (rbeEvent) open([this](UICSSTooltip_R44& bubble) { bubble.SetData(rbeEvent); });
        return;
    }
    const Ptr<CSSTourDataBase_R48> data = iTour->GetCSSTourData(/*insideCSSTab*/ false);
    if (data && !iTour->IsCSSCompletedForCurrentSchedule(data->GetCurrentSchedule()))
        open([this](UICSSTooltip_R44& bubble) { bubble.SetData(*iTour); });
}

void ContestIcons::Show(const Ref<SceneObject>& parent, const List<Ptr<RBEEventData>>& contests, UICSSIconLocation location, float size,
    int most, bool showIconC, bool isOneForAll)
{
    const bool isForSeveral = isOneForAll && contests.Count() > 1;
    const int count = isForSeveral ? 1 : std::min(contests.Count(), most);
    while (m_icons.Count() < count) m_icons.Add(UICSSBoostedIcon_R44::CreateInstance(parent));
    for (int i = 0; i < m_icons.Count(); ++i) {
        const Ref<UICSSBoostedIcon_R44>& icon = m_icons[size_t(i)];
        if (!icon) continue;
        Switch(icon, i < count);
        if (i >= count) continue;
        icon->SetData(contests[size_t(i)]).SetFlagShowIconC(showIconC).SetFlagShowIconCGeneric(isForSeveral).Build(location, size);
    }
}
