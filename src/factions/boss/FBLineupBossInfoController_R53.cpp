#include "factions/boss/FBLineupBossInfoController_R53.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/BossItem.h"
#include "factions/headquarters/PlayerBoostData.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBLineupBossInfoController_R53) { FIELDS(figure, name, nickname, health, attributes, attributePrefab) }

void FBLineupBossInfoController_R53::Populate(const Ptr<BossItem>& boss)
{
    const Ptr<WrestlerItem> body = boss ? boss->BaseWrestlerItem() : nullptr;
    GetObject().SetActive(bool(body));
    if (!body) return;
    figure->SetLook(FighterLook::Of(*body));
    Write(name, ZQXLocalization::Get(body->Form->Name()));
    Write(nickname, ZQXLocalization::Get(body->Form->Title()));
    Write(health, ZQXLocalization::Fill("!!BOSS_SETUP_HEALTH", ZQXLocalization::GetFormattedNumber(boss->Form->HP)));
    Empty(attributes);
    for (const std::string& id : boss->Form->Attributes)
        if (const Ptr<PlayerBoostData> row = PlayerBoostDataManager::Instance().GetData(id))
            Instantiate(attributePrefab, attributes)->GetComponent<FBRoomSlidePlayerBoostTile_R53>()->Populate(*row);
}
