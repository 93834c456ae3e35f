#include "pvp/cards/FightCardLook.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/ChapterManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "factions/feud/FactionFeudData.h"
#include "pvp/cards/FightCard.h"
#include "ui/TemplateParts.h"

DESCRIBE(FightCardLook)
{
    OPTIONAL_FIELDS(BGColor1Images, BGColor2Images, AccentColor1Images, AccentColor2Images, OTALogo, OTAEdge, OTAImage, skylineImage)
}

FightCardTheme FightCardTheme::Of(const FightCard& card)
{
    const FightCardData& row = *card.Data;
    return {.primary = row.PrimaryColor_1(),
        .primary2 = row.PrimaryColor_2(),
        .secondary = row.SecondaryColor_1(),
        .secondary2 = row.SecondaryColor_2(),
        .logo = row.BattleHubImageOTA,
        .edge = row.FightCardHubImageOTA,
        .picture = row.BattleHubTileArt,
        .skyline = card.Chapter ? ChapterManager::GetSkyline(*card.Chapter) : ""};
}

FightCardTheme FightCardTheme::Of(const FactionFeudData& feud)
{
    return {.primary = feud.primaryColor1,
        .primary2 = feud.primaryColor2,
        .secondary = feud.secondaryColor1,
        .secondary2 = feud.secondaryColor2,
        .logo = feud.battleHubOTAArt,
        .edge = feud.backgroundOTAArt};
}

static void Tint(const List<Ref<Graphic>>& parts, const Color& color)
{
    for (const Ref<Graphic>& part : parts)
        if (part) part->SetColor(color);
}

static void ShowIfNamed(const Ref<Image>& image, const std::string& path)
{
    Switch(image, !path.empty());
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

void FightCardLook::Show(const FightCardTheme& theme)
{
    Tint(BGColor1Images, theme.primary);
    Tint(BGColor2Images, theme.primary2);
    Tint(AccentColor1Images, theme.secondary);
    Tint(AccentColor2Images, theme.secondary2);
    ShowIfNamed(OTALogo, theme.logo);
    ShowIfNamed(OTAEdge, theme.edge);
    ShowIfNamed(skylineImage, theme.skyline);
    const std::string picture = theme.picture.empty() ? "UI/FightCards/FrontEnd_Fight_Panel_FightCard_Background" : theme.picture;
    if (OTAImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, OTAImage);
}
