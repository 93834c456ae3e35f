#include "gacha/boxes/progress/SBGProgressRuleSetController.h"

#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPointRuleData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(SBGProgressRuleSetController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_rule_set");
    FIELDS(pfbSBGRuleSetItem, sbgRuleSetParent)
}
DESCRIBE(SBGProgressRuleSetItemController) { FIELDS(requirement, receive) }

Routine SBGProgressRuleSetController::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(sbgRuleSetParent);
    for (const std::string& id : info ? info->TryGet<List<std::string>>("SBGEventRules") : List<std::string>())
        if (const Ptr<SBGPointRuleData> rule = SBGPointRuleDataManager::Instance().GetData(id))
            Instantiate(pfbSBGRuleSetItem, sbgRuleSetParent)->Populate(*rule);
    co_await UIScreen::PushRoutine(info);
}

void SBGProgressRuleSetItemController::Populate(const SBGPointRuleData& rule)
{
    Write(requirement, rule.GetText(SBGManager::Instance()->GetSelectedEventData()));
    Write(receive, Grouped(rule.Point));
}
