#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "events/contests/AnchorHelper.h"
#include "superstars/Forward.h"

class ICSSTour_R44;
class UICSSBonusIconHolderPrematch_R44;
class UICSSBoostedIcon_R44;

// Marks those of a line-up who earn a bonus in a contest, on the screens before a match: a holder for each place, and one for an empty
// line-up.
class UICSSBonusPrematchController_R44 : public Component {
    COMPONENT(UICSSBonusPrematchController_R44, Component)
public:
    using Team = List<Ptr<WrestlerItem>>;
    using Holders = List<Ref<UICSSBonusIconHolderPrematch_R44>>;

    void Setup(ICSSTour_R44& tour, const Team& lineUp); // an entry for each place, none for a free one
    void SetupForFightCardOrFactionFeud(ICSSTour_R44& tour, const Team& lineUp, const Holders& holders);
    void OnFocusScreen(const Team& lineUp); // it may have changed
    bool IsCSSIconActiveByIndex(int index) const;

    Holders mCSSBonusHolders;
    Ref<UICSSBonusIconHolderPrematch_R44> mCSSBonusGenericHolder; // tells whom to choose
    bool mShowIconCAsGeneric = false;                             // without the face of the only one
    bool mShowIconGenericPersistent = false;                      // also once somebody was chosen
    AnchorHelper mCSSTooltipAnchorHelper = AnchorHelper::None, mGenericCSSTooltipAnchorHelper = AnchorHelper::None; // of their bubbles

private:
    Ref<UICSSBoostedIcon_R44> IconOf(const Ref<UICSSBonusIconHolderPrematch_R44>& holder) const;

    ICSSTour_R44* mTour = nullptr; // none while it pays nothing
    bool mIsTourCompleted = false, m_isForCard = false;
};
