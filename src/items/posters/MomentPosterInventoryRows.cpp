#include "items/posters/MomentPosterInventoryRows.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "items/posters/BoostTileController_R57.h"
#include "items/posters/MomentPosterData.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "ui/TemplateParts.h"

DESCRIBE(CellViewMomentPosterInventoryScroller) {}
DESCRIBE(CellViewMomentPosterTitleSection_R57) { FIELDS(title) }
DESCRIBE(CellViewMomentPosterSubTitleSection_R57) { FIELDS(title) }
DESCRIBE(CellViewMomentPosterGroupInventory_R57) { FIELDS(tiles, about, aboutName, aboutWords) }

using Entry = Ptr<MomentPosterInventoryScrollerData>;
using Tab = Ref<MomentPosterInventoryController_R57>;

void CellViewMomentPosterTitleSection_R57::SetData(const Entry& entry, const Tab&)
{
    Write(title, As<MomentPosterTitleSectionData>(entry)->title);
}
void CellViewMomentPosterSubTitleSection_R57::SetData(const Entry& entry, const Tab&)
{
    Write(title, As<MomentPosterSubTitleSectionData>(entry)->title);
}
void CellViewMomentPosterGroupInventory_R57::SetData(const Entry& entry, const Tab& tab)
{
    const List<Ptr<MomentPosterItem>>& posters = As<MomentPosterItemsScrollerData>(entry)->posterItems;
    for (int place = 0; place < tiles.Count(); ++place) {
        const Ref<MomentPosterTileScript_R57>& tile = tiles[size_t(place)];
        Switch(tile, place < posters.Count());
        if (place < posters.Count()) tile->Populate(posters[size_t(place)], tab, MomentPosterTileMode::Inventory);
    }
    const bool isAlone = posters.Count() == 1;
    Switch(about, isAlone);
    if (!isAlone) return;
    Write(aboutName, posters[0]->DisplayName());
    List<std::string> words = {ZQXLocalization::Get(posters[0]->PosterData->Desc)};
    for (const Ptr<MomentPosterBoostItem>& boost : posters[0]->BoostItem()) words.Add(BoostTileController_R57::Describe(*boost));
    words.RemoveIf([](const std::string& text) { return text.empty(); });
    Write(aboutWords, JoinTexts(words, "\n\n"));
}
