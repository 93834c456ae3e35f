#include "superstars/tiles/EraAndStableTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(EraAndStableTileScript)
{
    FIELDS(Icon)
    OPTIONAL_FIELDS(label)
}

static void ShowLogo(const EraAndStableData& group, const Ref<Image>& image)
{
    if (!image) return;
    const std::string path(group.LogoTexture());
    if (const Ptr<Sprite> logo = ZQXResourceManager::LoadResource<Sprite>(path)) image->SetSprite(logo);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

void EraAndStableTileScript::Populate(const EraAndStableData& group)
{
    Write(label, ZQXLocalization::Get(group.Name()));
    ShowLogo(group, Icon);
}

void EraAndStableTileScript::FillGrid(const WrestlerData& superstar, const Ref<SceneObject>& grid, const Ref<SceneObject>& prefab)
{
    Empty(grid);
    for (const Ptr<EraAndStableData>& group : superstar.Stables())
        if (group && !group->ID.starts_with("Rarity_"))
            if (const auto tile = Instantiate(prefab, grid)->GetComponent<EraAndStableTileScript>()) tile->Populate(*group);
}

void EraAndStableTileScript::ShowGroups(
    const WrestlerData& superstar, std::string_view kind, const Ref<Text>& names, const Ref<Image>& logo)
{
    List<std::string> all;
    for (const Ptr<EraAndStableData>& group : superstar.Stables()) {
        if (!group || !group->ID.starts_with(kind)) continue;
        all.Add(ZQXLocalization::Get(group->Name()));
        ShowLogo(*group, logo);
    }
    Write(names, JoinTexts(all, " / "));
}
