#include "superstars/SkinTileScript.h"

#include "engine/core/NotBuilt.h"
#include "engine/ui/Image.h"
#include "items/RewardEntry.h"

DESCRIBE(SkinTileScript)
{
    TEMPLATE("Prefabs/UI_All_Skin_Tile");
    FIELDS(Icon)
}

void SkinTileScript::Populate(const Ptr<RewardEntry>& reward)
{
    NOT_BUILT(); // all but the picture
    reward->LoadItemTextureToImage(Icon);
}
void SkinTileScript::ShowItemPopup(Ref<SkinTileScript>) { NOT_BUILT(); }
