#include "items/tiles/TokenTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "superstars/rows/TokenData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(TokenTileScript)
{
    TEMPLATE("Prefabs/UI_All_Token_Tile");
    FIELDS(ConsumeTween, TokenIcon, BackgroundFrame, StackParent, StackCount, NotEnoughGroup, NotEnoughImage, Amount)
    OPTIONAL_FIELDS(TileMode)
    BUTTONS(OnClickTokenTile)
}

void TokenTileScript::Populate(const Ptr<TokenData>& token)
{
    Token = token;
    for (const Ref<Image>& picture : {TokenIcon, NotEnoughImage})
        if (picture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(token->TokenTexture, picture);
    Switch(StackParent, TileMode == TokenTileMode::RosterEvoPanel);
    stackCount = 0;
}

void TokenTileScript::Populate(const Ptr<TokenData>& token, int count)
{
    Populate(token);
    stackCount = count;
    const bool showsStack = TileMode == TokenTileMode::RosterEvoPanel && count >= 2;
    Switch(StackParent, showsStack);
    const bool showsAmount = showsStack || (TileMode == TokenTileMode::DisplayOnly && count >= 1);
    Write(StackCount, Grouped(count));
    Write(Amount, showsAmount ? "x" + ZQXLocalization::GetFormattedNumber(count) : "");
    SetActiveAmountValue(TileMode == TokenTileMode::DisplayOnly);
}

void TokenTileScript::PlayConsumeTween() { ConsumeTween->Play(); }
void TokenTileScript::SetGrayoutImage(bool notEnough) { Switch(NotEnoughGroup, notEnough); }

void TokenTileScript::SetActiveAmountValue(bool shown) { Switch(Amount, shown); }

void TokenTileScript::OnClickTokenTile()
{
    if (OnClickCallback) OnClickCallback(this);
}

void TokenTileScript::ShowItemPopup(Ref<TokenTileScript> tile)
{
    if (tile) InventoryModalsScript::ShowToken(tile->Token, stackCount, {.noButtons = true});
}

void TokenTileScript::RefreshOverlayAll() { PosterTileScript::RefreshOverlaysBeside(*this); }
