/*
 * Shows perks as an icon with the texts of what they do. The list tooltip makes one tile for each
 * perk, collects the descriptions of its boosts and hands both to the tile. All three classes load
 * their icon through one helper, and a text that turns out empty has its object hidden.
 */
#include "superstars/tooltips/PerkTooltips.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagData.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

DESCRIBE(DetailsPerkTooltip) { FIELDS(TrainerTileGroup, flagPrefab) }
DESCRIBE(PerkBufflistTile) { OPTIONAL_FIELDS(Iconperk, bonusTiles) }
DESCRIBE(PerkBuffListToolTip) { OPTIONAL_FIELDS(Iconperk, ObjDec, TxtPerkDec) }

void DetailsPerkTooltip::Populate(Ptr<ScreenInfo> info)
{
    const auto perks = info->TryGet<List<Ptr<FlagData>>>("Perk");
    // Exactly three is asked first, or it would fall under more than one. So 2 perks give 5, 3
    // give 8, 4 give 5 and 6, and a single perk an empty list.
    Open(perks.size() == 3 ? List<int>{8} : perks.size() > 3 ? List<int>{5, 6} : perks.size() > 1 ? List<int>{5} : List<int>(), false);
    Empty(TrainerTileGroup);
    for (const Ptr<FlagData>& perk : perks) {
        List<std::string> descriptions;
        for (const Ptr<BoostItem>& boost : perk->GetFlagBoosts(std::string_view())) descriptions.Add(BuffData(*boost).DescColor);
        Instantiate(flagPrefab, &TrainerTileGroup->GetObject())
            ->GetComponent<PerkBufflistTile>()
            ->PopulateToolTip(perk->icon, descriptions);
    }
}

static void LoadIcon(const std::string& path, const Ref<Image>& image)
{
    // Without an image or a path nothing is loaded, and the image keeps the picture it had.
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

void PerkBufflistTile::Populate(const std::string& iconPath) { LoadIcon(iconPath, Iconperk); }

void PerkBufflistTile::PopulateToolTip(const std::string& iconPath, const List<std::string>& descriptions)
{
    LoadIcon(iconPath, Iconperk);
    std::string lines;
    for (const std::string& line : descriptions) lines += line + "\n";
    Write(bonusTiles, lines);
    // Every description adds a line break, so the text is empty only when the list itself is.
    Switch(bonusTiles, !lines.empty());
}

void PerkBuffListToolTip::Populate(const std::string& iconPath, const std::string& description)
{
    LoadIcon(iconPath, Iconperk);
    Write(TxtPerkDec, description);
    Switch(ObjDec, !description.empty());
}
