#include "factions/boss/UITooltipBoss_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossItem.h"
#include "superstars/model/WrestlerItem.h"

DESCRIBE(UITooltipBoss_R53) { FIELDS(bossIcon) }

void UITooltipBoss_R53::Popualte()
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    const Ptr<BossItem> boss = events ? events->GetHighestLevelBoss() : nullptr;
    if (const Ptr<WrestlerItem> body = boss ? boss->BaseWrestlerItem() : nullptr)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(body->PortraitTextureODL(), bossIcon);
}
