#include "battle/rules/panels/BossAttributeTapController_R46.h"
#include "battle/hud/Boost.h"
#include "battle/rules/BossAttributeData.h"
#include "battle/rules/panels/BossAttributeScalingController_R46.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "battle/rules/StatScalingData.h"
#include "campaign/QuestData.h"
#include "engine/ui/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

DESCRIBE(BossAttributeTapController_R46) { FIELDS(list, namePattern, attributePattern) }

void BossAttributeTapController_R46::Populate(const List<Ptr<WrestlerItem>>& opponents, const Ptr<QuestData>& quest)
{
    ClearLines(*list);
    int left = quest ? SpecialMatchTypeMethods::GetOpponentCount(quest->MatchType()) : opponents.Count();
    for (const Ptr<WrestlerItem>& foe : opponents) {
        if (left-- <= 0) break;
        if (!foe || (foe->GetListBossAttributeData().empty() && !foe->isPerk())) continue;
        AddLine(namePattern, list).SetText(foe->Form->Name());
        for (const Ptr<BossAttributeData>& attribute : foe->GetListBossAttributeData())
            AddLine(attributePattern, list).Populate(*attribute);
        for (const Ptr<Boost>& perk : foe->ActivePerks)
            AddLine(attributePattern, list).Populate({BossAttributeEnum::Perk, GemType::None, perk->BoostBenefit, perk->IconODLPath});
    }
}
