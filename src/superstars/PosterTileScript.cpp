#include "superstars/PosterTileScript.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Image.h"
#include "items/RewardEntry.h"

DESCRIBE(PosterTileScript)
{
    TEMPLATE("Prefabs/UI_All_Poster_Tile");
    FIELDS(TileMode, PosterIcon)
}

void PosterTileScript::Populate(const Ptr<RewardEntry>& reward)
{
    NOT_BUILT(); // all but the picture
    reward->LoadItemTextureToImage(PosterIcon);
}
void PosterTileScript::PopulateShard(const Ptr<RewardEntry>& reward, bool) { Populate(reward); }
void PosterTileScript::RefreshOverlay() { NOT_BUILT(); }
