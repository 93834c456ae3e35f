#include "items/posters/PosterSuperstars.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "items/posters/MomentPosterItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/tiles/WrestlerTileScript.h"

List<Ptr<WrestlerItem>> PosterSuperstars::Of(const MomentPosterItem& poster)
{
    List<Ptr<WrestlerItem>> superstars;
    for (const std::string& group : poster.WrestlerIDs()) {
        Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(group);
        if (!superstar && poster.RarityData) {
            const Ptr<WrestlerData> row = SSGroupData::GetWrestlerDataWithSSGroupTierRarity(
                group, poster.RarityData->WresterStarRequirement, poster.RarityData->WrestlerTierRequirement);
            if (row) superstar = New<WrestlerItem>(row, /*aiLevel*/ 0);
        }
        if (superstar) superstars.Add(superstar);
    }
    return superstars;
}

Ref<WrestlerTileScript> PosterSuperstars::AddTile(
    const Ref<SceneObject>& source, const Ref<SceneObject>& parent, const Ptr<WrestlerItem>& superstar, WrestlerTileMode mode)
{
    const Ref<WrestlerTileScript> tile = Instantiate(source, parent)->GetComponentBelow<WrestlerTileScript>(Inactive::Include);
    tile->TileMode = mode;
    tile->Populate(superstar);
    return tile;
}
