#include "items/belts/BeltGroupDisplayController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Resources.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltGroupDisplayController_R39) { FIELDS(imgEraGroupIcon, imgWrestlerIcon) }

void BeltGroupDisplayController_R39::Populate(const std::string& groupID)
{
    if (groupID == cachedGroupID) return;
    cachedGroupID = groupID;
    Switch(imgEraGroupIcon, false);
    Switch(imgWrestlerIcon, false);
    const bool isGender = groupID == "Male" || groupID == "Female";
    const Ptr<EraAndStableData> group = isGender ? nullptr : EraAndStableDataManager::Instance().GetData(groupID);
    const std::string logo(group ? group->LogoTexture() : "");
    const bool isOne = logo.find("UI/Wrestlers/") != logo.npos || logo.find("UI/WrestlersPortrait/") != logo.npos;
    const Ref<Image>& image = isOne ? imgWrestlerIcon : imgEraGroupIcon;
    if (isGender)
        image->SetSprite(
            Resources::Load<Sprite>(groupID == "Male" ? "Shapes/Ball#2F6FDE+Person#FFFFFF" : "Shapes/Ball#B5489A+Person#FFFFFF"));
    else if (logo.empty()) return;
    else if (const Ptr<Sprite> sprite = isOne ? nullptr : ZQXResourceManager::LoadResource<Sprite>(logo)) image->SetSprite(sprite);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(ReplaceAll(logo, "UI/Wrestlers/", "UI/WrestlersPortrait/"), image);
    Switch(image, true);
}
