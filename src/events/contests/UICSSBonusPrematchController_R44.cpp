#include "events/contests/UICSSBonusPrematchController_R44.h"

#include "core/OptionalFields.h"
#include "events/contests/CSSTourDataSchedule_R44.h"
#include "events/contests/ICSSTour_R44.h"
#include "events/contests/UICSSBonusIconBattleHub_R44.h"
#include "ui/TemplateParts.h"

DESCRIBE(UICSSBonusPrematchController_R44) { OPTIONAL_FIELDS(mCSSBonusHolders, mCSSBonusGenericHolder) }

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

    const bool pays = window->IsGiveReward() && data->IsRBEMeetRequirement();
    const UICSSIconLocation location = m_isForCard ? UICSSIconLocation::BlitzOrFightCardLineSet : UICSSIconLocation::Pre_Match;
    const auto show = [&](const Ref<UICSSBonusIconHolderPrematch_R44>& holder, bool isBoosted) {
        Switch(holder, true);
        const Ref<UICSSBoostedIcon_R44> icon = IconOf(holder);
        if (!icon) return;
        icon->SetData(*mTour, /*showRBEIcon*/ isBoosted).SetFlagShowIconC(isBoosted).SetFlagCompleted(isBoosted && mIsTourCompleted);
        icon->SetFilledWrestlers(lineUp).Build(location, holder->iconSize);
        icon->UpdateGreyState(pays && isBoosted);
        Switch(holder->highlight, pays && isBoosted && !mIsTourCompleted);
        holder->UpdatePosition();
    };
    const bool isEmpty = !lineUp.Any([](const Ptr<WrestlerItem>& one) { return bool(one); });
    if (isEmpty && mCSSBonusGenericHolder) return show(mCSSBonusGenericHolder, pays);
    for (size_t i = 0; i < mCSSBonusHolders.size() && i < lineUp.size(); ++i)
        if (mCSSBonusHolders[i] && lineUp[i]) show(mCSSBonusHolders[i], pays && data->IsCSSAndActive(*lineUp[i]));
}

bool UICSSBonusPrematchController_R44::IsCSSIconActiveByIndex(int index) const
{
    return index >= 0 && index < mCSSBonusHolders.Count() && mCSSBonusHolders[size_t(index)] &&
           mCSSBonusHolders[size_t(index)]->GetObject().IsActiveItself();
}
