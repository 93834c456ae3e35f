#include "superstars/tiles/EraAndStableTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/TemplateParts.h"

DESCRIBE(EraAndStableTileScript)
{
    FIELDS(Icon)
    OPTIONAL_FIELDS(label)
}

void EraAndStableTileScript::Populate(const EraAndStableData& group)
{
    Write(label, ZQXLocalization::Get(group.Name()));
    const std::string path(group.LogoTexture());
    if (const Ptr<Sprite> logo = ZQXResourceManager::LoadResource<Sprite>(path)) Icon->SetSprite(logo);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, Icon);
}
