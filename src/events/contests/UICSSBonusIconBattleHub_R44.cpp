#include "events/contests/UICSSBonusIconBattleHub_R44.h"
#include "campaign/QuestData.h"
#include "engine/core/NotBuilt.h"
#include "events/contests/UICSSBoostedIcon_R44.h"

DESCRIBE(UICSSBonusIconBattleHub_R44) {}
DESCRIBE(UICSSBonusIconHolderPrematch_R44) {}

void UICSSBonusIconBattleHub_R44::Populate(const List<Ptr<QuestData>>&, bool) { NOT_BUILT(); }
void UICSSBonusIconBattleHub_R44::OnFocusScreen() { NOT_BUILT(); }
bool UICSSBonusIconBattleHub_R44::HasIcons() const
{
    return iconList.Any([](const Ref<UICSSBoostedIcon_R44>& icon) { return icon && icon->GetObject().IsActiveItself(); });
}
void UICSSBonusIconHolderPrematch_R44::UpdatePosition() { NOT_BUILT(); }
