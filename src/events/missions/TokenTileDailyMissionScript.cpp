#include "events/missions/TokenTileDailyMissionScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "engine/ui/Image.h"
#include "superstars/rows/TokenData.h"

DESCRIBE(TokenTileDailyMissionScript)
{
    TEMPLATE("Prefabs/frontEnd_token_tile_daily_mission");
    BUTTONS(OnClickTokenTile)
}

void TokenTileDailyMissionScript::Populate(const Ptr<TokenData>& token, int count)
{
    Token = token;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(token->TokenTexture, Icon);
    ShowAmount(count);
}

void TokenTileDailyMissionScript::OnClickTokenTile()
{
    if (OnClickCallback) OnClickCallback(this);
}
void TokenTileDailyMissionScript::ShowItemPopup(Ref<TokenTileDailyMissionScript>)
{
    InventoryModalsScript::ShowToken(Token, amount, {.noButtons = true});
}
