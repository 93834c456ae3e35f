#include "events/contests/superstars/UICSSBonusPrematchController_R44.h"

#include "core/OptionalFields.h"
#include "events/contests/superstars/CSSTourDataSchedule_R44.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "ui/TemplateParts.h"

DESCRIBE(UICSSBonusPrematchController_R44)
{
    OPTIONAL_FIELDS(mCSSBonusHolders, mCSSBonusGenericHolder, mShowIconCAsGeneric, mShowIconGenericPersistent, mCSSTooltipAnchorHelper,
        mGenericCSSTooltipAnchorHelper)
}

void UICSSBonusPrematchController_R44::Setup(ICSSTour_R44& tour, const Team& lineUp)
{
    const bool pays = UICSSBonusIconBattleHub_R44::ValidateTourToDisplayInBattleHub(tour);
    mTour = pays ? &tour : nullptr;
    mIsTourCompleted = pays && tour.IsCSSCompleted();
    OnFocusScreen(lineUp);
}

void UICSSBonusPrematchController_R44::SetupForFightCardOrFactionFeud(ICSSTour_R44& tour, const Team& lineUp, const Holders& holders)
{
    if (holders.empty()) return;
    mCSSBonusHolders = holders;
    m_isForCard = true;
    Setup(tour, lineUp);
}

Ref<UICSSBoostedIcon_R44> UICSSBonusPrematchController_R44::IconOf(const Ref<UICSSBonusIconHolderPrematch_R44>& holder) const
{
    const Ref<UICSSBoostedIcon_R44> known = holder->GetComponentBelow<UICSSBoostedIcon_R44>(Inactive::Include);
    return known ? known : UICSSBoostedIcon_R44::CreateInstance(&holder->GetObject());
}

void UICSSBonusPrematchController_R44::OnFocusScreen(const Team& lineUp)
{
    for (const Ref<UICSSBonusIconHolderPrematch_R44>& holder : mCSSBonusHolders) Switch(holder, false);
    Switch(mCSSBonusGenericHolder, false);
    const Ptr<CSSTourDataBase_R48> data = mTour ? mTour->GetCSSTourData(/*insideCSSTab*/ false) : nullptr;
    const Ptr<CSSTourDataSchedule_R44> window = data && data->IsActive() ? data->GetCurrentSchedule() : nullptr;
    if (!window) return;

    const bool gives = window->IsGiveReward(), mayEarn = data->IsRBEMeetRequirement();
    const auto show = [&](const Ref<UICSSBonusIconHolderPrematch_R44>& holder, bool isBoosted, bool isGeneric) {
        Switch(holder, true);
        holder->UpdatePosition();
        const Ref<UICSSBoostedIcon_R44> icon = IconOf(holder);
        icon->SetData(*mTour, /*showRBEIcon*/ isBoosted).SetFlagShowIconCGeneric(isGeneric).SetFilledWrestlers(lineUp);
        return icon;
    };
    const bool isEmpty = !lineUp.Any([](const Ptr<WrestlerItem>& one) { return bool(one); });
    if (mCSSBonusGenericHolder && (isEmpty || mShowIconGenericPersistent)) { // whom to choose
        const bool isForSeveral = mShowIconCAsGeneric || data->GetCSSListActive(window).size() > 1;
        const Ref<UICSSBoostedIcon_R44> icon = show(mCSSBonusGenericHolder, false, isForSeveral);
        icon->SetFlagShowIconC(!isForSeveral).SetFlagCompleted(mIsTourCompleted).SetTooltipAnchorHelper(mGenericCSSTooltipAnchorHelper);
        icon->Build(UICSSIconLocation::Pre_Match, mCSSBonusGenericHolder->iconSize);
        icon->UpdateGreyState(gives && mayEarn);
    }
    for (size_t i = 0; i < mCSSBonusHolders.size() && i < lineUp.size(); ++i) {
        const Ref<UICSSBonusIconHolderPrematch_R44>& holder = mCSSBonusHolders[i];
        if (!holder || !lineUp[i]) continue;
        const bool isBoosted = gives && data->IsCSSAndActive(*lineUp[i]);
        const Ref<UICSSBoostedIcon_R44> icon = show(holder, isBoosted, /*isGeneric*/ !isBoosted);
        icon->SetFlagShowIconC(isBoosted).SetFlagCompleted(isBoosted && mIsTourCompleted).SetTooltipAnchorHelper(mCSSTooltipAnchorHelper);
        icon->Build(m_isForCard ? UICSSIconLocation::BlitzOrFightCardLineSet : UICSSIconLocation::Pre_Match, holder->iconSize);
        icon->UpdateGreyState(isBoosted && mayEarn);
        Switch(holder->highlight, isBoosted && mayEarn && !mIsTourCompleted);
    }
}

bool UICSSBonusPrematchController_R44::IsCSSIconActiveByIndex(int index) const
{
    return index >= 0 && index < mCSSBonusHolders.Count() && mCSSBonusHolders[size_t(index)] &&
           mCSSBonusHolders[size_t(index)]->GetObject().IsActiveItself();
}
