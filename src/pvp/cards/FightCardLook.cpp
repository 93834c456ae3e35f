#include "pvp/cards/FightCardLook.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/ChapterManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "factions/feud/FactionFeudData.h"
#include "pvp/cards/FightCard.h"
#include "ui/HSVColorUtility.h"
#include "ui/TemplateParts.h"

DESCRIBE(FightCardLook)
{
    OPTIONAL_FIELDS(
        BGColor1Images, BGColor2Images, AccentColor1Images, AccentColor2Images, DarkFadeImages, OTALogo, tilingBorder, skylineImage)
}

FightCardTheme FightCardTheme::Of(const FightCard& card)
{
    const FightCardData& row = *card.Data;
    return {row.PrimaryColor_1(), row.PrimaryColor_2(), row.SecondaryColor_1(), row.SecondaryColor_2(), row.BattleHubImageOTA,
        row.FightCardHubImageOTA, ChapterManager::GetSkyline(*card.Chapter)};
}

FightCardTheme FightCardTheme::Of(const FactionFeudData& feud)
{
    return {feud.primaryColor1, feud.primaryColor2, feud.secondaryColor1, feud.secondaryColor2, feud.battleHubOTAArt, "",
        "UI/Skylines/Skyline_Generic"};
}

static void Tint(const List<Ref<Image>>& images, const Color& color)
{
    for (const Ref<Image>& image : images)
        if (image) image->SetColor(color);
}

static void LoadOrHide(const std::string& path, const Ref<Image>& image)
{
    Switch(image, !path.empty());
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

void FightCardLook::Show(const FightCardTheme& theme)
{
    constexpr float kDarker = -0.72f;
    Tint(BGColor1Images, theme.primary1);
    Tint(BGColor2Images, theme.primary2);
    Tint(AccentColor1Images, theme.secondary1);
    Tint(AccentColor2Images, theme.secondary2);
    for (const Ref<Image>& image : std::exchange(DarkFadeImages, {})) // once: a second showing would darken them again
        if (image) image->SetColor(HSVColorUtility::ModulateLuminanceByPercent(image->GetColor(), kDarker, /*alsoModSat=*/false));
    LoadOrHide(theme.BattleHubImageOTA, OTALogo);
    LoadOrHide(theme.CardHubImageOTA, tilingBorder);
    if (!theme.skyline.empty()) LoadOrHide(theme.skyline, skylineImage);
}
