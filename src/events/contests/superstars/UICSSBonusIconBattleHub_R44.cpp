#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"

#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "engine/core/Sort.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/RBEEventData.h"

DESCRIBE(UICSSBonusIconBattleHub_R44) { OPTIONAL_FIELDS(mMax, mIconSize) }
DESCRIBE(UICSSBonusIconHolderPrematch_R44) { OPTIONAL_FIELDS(iconSize, highlight, mTarget, mOriginPos, mPosWhenTargetActive) }

bool UICSSBonusIconBattleHub_R44::ValidateTourToDisplayInBattleHub(ICSSTour_R44& tour)
{
    const Ptr<CSSTourDataBase_R48> data = tour.GetCSSTourData(/*insideCSSTab*/ false);
    return data && tour.IsActiveForCSS() && data->IsActive();
}

void UICSSBonusIconBattleHub_R44::Populate(const List<Ptr<QuestData>>& quests, bool locked)
{
    List<ICSSTour_R44*> tours;
    for (const Ptr<QuestData>& quest : quests)
        if (quest) tours.Add(quest.get());
    Populate(tours, locked);
}

void UICSSBonusIconBattleHub_R44::Populate(const List<ICSSTour_R44*>& tours, bool locked)
{
    List<Ptr<RBEEventData>> contests;
    for (ICSSTour_R44* tour : locked ? List<ICSSTour_R44*>() : tours) {
        if (!tour || !ValidateTourToDisplayInBattleHub(*tour)) continue;
        const Ptr<RBEEventData> event = tour->GetCSSTourData(/*insideCSSTab*/ false)->GetRBEEventData();
        if (event && !contests.Contains(event)) contests.Add(event);
    }
    StableSort(contests, [](const Ptr<RBEEventData>& a, const Ptr<RBEEventData>& b) { return a->StartTime < b->StartTime; });
    m_icons.Show(Ref(&GetObject()), contests, UICSSIconLocation::BattleHub, mIconSize, mMax);
}

void UICSSBonusIconHolderPrematch_R44::UpdatePosition()
{
    if (auto* rect = mTarget ? dynamic_cast<RectTransform*>(&GetObject().GetTransform()) : nullptr)
        rect->SetAnchoredPosition(mTarget->IsActiveItself() ? mPosWhenTargetActive : mOriginPos);
}
