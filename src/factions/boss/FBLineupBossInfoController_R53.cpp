#include "factions/boss/FBLineupBossInfoController_R53.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossBoostTiles.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBRoomSlide_R53.h"
#include "factions/boss/PlayerBoostData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/figures/FigurePicture.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(FBLineupBossInfoController_R53)
{
    FIELDS(figure, name, nickname, health)
    OPTIONAL_FIELDS(classIcon, level, attributes, attributePrefab, attributesTellLevel, isOfAllLevels, abilities)
}

void FBLineupBossInfoController_R53::Populate(const Ptr<BossItem>& boss)
{
    const Ptr<WrestlerItem> body = boss ? boss->BaseWrestlerItem() : nullptr;
    GetObject().SetActive(bool(body));
    if (!body) return;
    figure->SetLook(FighterLook::Of(*body));
    Write(name, ZQXLocalization::Get(body->Form->Name()));
    Write(nickname, ZQXLocalization::Get(body->Form->Title()));
    const bool isRange = isOfAllLevels && boss->Form->Diff > 1;
    Write(health, ZQXLocalization::Fill(
                      isRange ? "!!BOSS_HEALTH_UP_TO" : "!!BOSS_SETUP_HEALTH", ZQXLocalization::GetFormattedNumber(boss->Form->HP)));
    Write(level, ZQXLocalization::Fill(isRange ? "!!BOSS_LEVELS_UP_TO" : "!!R53_LINEUP_BOSS_LEVEL", boss->Form->Diff));
    const Ptr<SSGroupData> group = body->Form->SSGroup();
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance(); sprites && classIcon && group)
        classIcon->SetSprite(sprites->GetClassGemSprite(body->Form->GetWrestlerClass(), group->SuperstarStyle()));
    if (attributes) PopulateAttributes(*boss);
    if (abilities) abilities->Show(*boss);
}

void FBLineupBossInfoController_R53::PopulateAttributes(const BossItem& boss)
{
    using Tile = FBRoomSlidePlayerBoostTile_R53;
    Empty(attributes);
    for (const std::string& id : boss.Form->Attributes)
        if (const Ptr<PlayerBoostData> row = PlayerBoostDataManager::Instance().GetData(id))
            Instantiate(attributePrefab, attributes)
                ->GetComponent<Tile>()
                ->Populate(*row, attributesTellLevel ? Tile::Level::IsTold : Tile::Level::IsKnown);
}
