#include "items/belts/BeltGroupDisplayController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltGroupDisplayController_R39) { FIELDS(objEraGroupIcon, imgEraGroupIcon, objWrestlerIcon, imgWrestlerIcon) }

void BeltGroupDisplayController_R39::Populate(const std::string& groupID, BeltRarity rarity)
{
    if (groupID == cachedGroupID) return;
    cachedGroupID = groupID;
    const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(groupID);
    const std::string logo(group ? group->LogoTexture() : "");
    const bool isOne = logo.find("UI/Wrestlers/") != logo.npos || logo.find("UI/WrestlersPortrait/") != logo.npos;
    if (isOne) SharedSpritesHolder::StartLoadODL(imgWrestlerIcon, ReplaceAll(logo, "UI/Wrestlers/", "UI/WrestlersPortrait/"));
    Switch(objWrestlerIcon, isOne);
    Switch(objEraGroupIcon, !isOne && ShowEmblem(groupID, rarity));
}

// False when it has none.
bool BeltGroupDisplayController_R39::ShowEmblem(const std::string& groupID, BeltRarity rarity)
{
    if (groupID == BeltItem_R39::DEFINE_MALE || groupID == BeltItem_R39::DEFINE_FEMALE) {
        const Ptr<Sprite> sprite = ZQXResourceManager::LoadResource<Sprite>("UI/R39/Belt/Conditions/condition_" + ToLower(groupID));
        if (sprite) imgEraGroupIcon->SetSprite(sprite);
        return bool(sprite);
    }
    const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(groupID);
    if (groupID == SharedSpritesHolder::RANDOM_KEY || (group && group->LinkCategory() == "Era"))
        SharedSpritesHolder::BeltCenterPlateLoader_R39(imgEraGroupIcon, groupID, int(rarity));
    else if (group) SharedSpritesHolder::BeltSidePlateEraGroupLoader_R39(imgEraGroupIcon, groupID);
    else return false;
    return true;
}
