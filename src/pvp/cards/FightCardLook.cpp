#include "pvp/cards/FightCardLook.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "factions/feud/FactionFeudData.h"
#include "pvp/cards/FightCard.h"
#include "ui/TemplateParts.h"

DESCRIBE(FightCardLook) { OPTIONAL_FIELDS(BGColor1Images, AccentColor1Images, OTALogo, OTAImage) }

FightCardTheme FightCardTheme::Of(const FightCard& card)
{
    const FightCardData& row = *card.Data;
    return {row.PrimaryColor_1(), row.SecondaryColor_1(), row.BattleHubImageOTA, row.BattleHubTileArt};
}

FightCardTheme FightCardTheme::Of(const FactionFeudData& feud)
{
    return {feud.primaryColor1, feud.secondaryColor1, feud.battleHubOTAArt, ""};
}

static void Tint(const List<Ref<Image>>& images, const Color& color)
{
    for (const Ref<Image>& image : images)
        if (image) image->SetColor(color);
}

void FightCardLook::Show(const FightCardTheme& theme)
{
    Tint(BGColor1Images, theme.primary);
    Tint(AccentColor1Images, theme.secondary);
    Switch(OTALogo, !theme.logo.empty());
    if (OTALogo && !theme.logo.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(theme.logo, OTALogo);
    const std::string picture = theme.picture.empty() ? "UI/FightCards/FrontEnd_Fight_Panel_FightCard_Background" : theme.picture;
    if (OTAImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, OTAImage);
}
