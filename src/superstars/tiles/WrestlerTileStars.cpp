// WrestlerTileScript: the stars of the rarity.
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

namespace {
// How many stars a superstar's row shows, and how many of them are filled.
struct StarRow {
    // The initialiser list sets filled before the body runs, so the body can use it to work out
    // all.
    explicit StarRow(const WrestlerItem& wrestler) : filled(wrestler.StartedRarity)
    {
        // Without an original ID the row has no blank places. Otherwise it reaches to the form's
        // rarity: StartedRarity 3 with Rarity 5 gives 3 filled of 5. The max keeps all from
        // falling below filled when StartedRarity is the higher.
        all = wrestler.GetOriginalWrestlerID().empty() ? filled : std::max(filled, wrestler.Form->Rarity());
    }

    int filled = 0, all = 0;
};
} // namespace

// Works through star scripts that colour themselves, and returns how many stars are really
// visible. That is row.all, cut to the number of star objects the tile has.
int WrestlerTileScript::SetRarityStars(const WrestlerItem& wrestler, const List<Ref<RarityStarTileScript>>& stars)
{
    const StarRow row(wrestler);
    const WrestlerTier tier = wrestler.Form->Tier();
    for (int i = 0; i < stars.Count(); ++i) {
        const Ref<RarityStarTileScript>& star = stars[size_t(i)];
        // With 3 filled of 5, indexes 0 to 2 take the tier's colour and 3 to 4 the blank one.
        // Later ones get no colour, since they are hidden just below.
        if (i < row.filled) star->SetStarColor(tier);
        else if (i < row.all) star->SetBlankStarColor(tier);
        star->GetObject().SetActive(i < row.all);
    }
    return std::min(row.all, stars.Count());
}

void WrestlerTileScript::SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<Image>>& stars, const Ref<Image>& newStar,
    const Ref<Text>& newStarText, const Ref<SceneObject>& row)
{
    // A rarity too long for the row becomes one star with a number, but only if the tile has both
    // the star and its text. Otherwise the plain row is used, and shows as many stars as it has
    // images.
    if (wrestler && wrestler->Form->Rarity() > kLongestStarRow && newStar && newStarText) {
        const int rarity = wrestler->Form->Rarity();
        // The last argument is the count of stars still missing: rarity 7 with StartedRarity 5
        // passes 2, which selects the blank sprite.
        SetNewRarityStars(rarity, wrestler->Form->Tier(), newStar, newStarText, row, rarity - wrestler->StartedRarity);
        return;
    }
    // Undoes an earlier numbered star, because tiles are filled again with other superstars.
    if (row && newStar) {
        row->SetActive(true);
        newStar->GetObject().SetActive(false);
    }
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    // Without a superstar there are no places, so shown is false for each star and the whole row
    // goes dark.
    const std::optional<StarRow> places = wrestler ? std::optional(StarRow(*wrestler)) : std::nullopt;
    for (int i = 0; i < stars.Count(); ++i) {
        const Ref<Image>& star = stars[size_t(i)];
        if (!star) continue;
        const bool shown = places && i < places->all;
        star->GetObject().SetActive(shown);
        if (shown && sprites) {
            const WrestlerTier tier = wrestler->Form->Tier();
            star->SetSprite(i < places->filled ? sprites->GetRarityStarSprite(tier) : sprites->GetBlankRarityStarSprite(tier));
        }
    }
}

void WrestlerTileScript::SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar,
    const Ref<Text>& newStarText, const Ref<SceneObject>& row)
{
    List<Ref<Image>> images;
    // A missing object stays in the list as null, so the later stars keep their index. The image
    // overload skips the nulls.
    for (const Ref<SceneObject>& star : stars) images.Add(star ? star->GetComponent<Image>() : nullptr);
    // The overload called next hides newStar only when a row is given too, so it is hidden here
    // first. The numbered case turns it on again.
    Switch(newStar, false);
    SetRarityStars(wrestler, images, newStar, newStarText, row);
}

void WrestlerTileScript::SetNewRarityStars(
    int rarity, WrestlerTier tier, const Ref<Image>& newStar, const Ref<Text>& newStarText, const Ref<SceneObject>& row, int blankStars)
{
    newStar->GetObject().SetActive(true);
    Switch(row, false);
    newStarText->SetText(Grouped(rarity));
    newStarText->SetColor(SetColorForNewRarityStar(tier));
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance())
        newStar->SetSprite(blankStars > 0 ? sprites->GetNewBlankRarityStarSprite(tier) : sprites->GetNewRarityStarSprite(tier));
}

Color WrestlerTileScript::SetColorForNewRarityStar(WrestlerTier tier)
{
    switch (tier) {
    case WrestlerTier::Gold: return Color::FromBytes(245, 218, 108);
    case WrestlerTier::Silver: return Color::FromBytes(129, 174, 212);
    case WrestlerTier::Bronze: return Color::FromBytes(229, 118, 64);
    }
    // A tier outside the three falls back to opaque black.
    return {0, 0, 0, 1};
}

void WrestlerTileScript::SetPosterStars(
    const PosterData& poster, int rarity, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar, const Ref<Text>& newStarText)
{
    const Ptr<WrestlerData> superstar = poster.WrestlerToRecruit();
    // The tier comes from the superstar, so a poster without one keeps to the row even for a high
    // rarity.
    const bool asNumber = superstar && rarity > kLongestStarRow && newStar && newStarText;
    if (asNumber) SetNewRarityStars(rarity, superstar->Tier(), newStar, newStarText);
    else if (newStar) newStar->GetObject().SetActive(false);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int i = 0; i < stars.Count(); ++i) {
        const Ref<SceneObject>& star = stars[size_t(i)];
        if (!star) continue;
        // When the number is shown, each small star is hidden. Otherwise the first rarity stars
        // show, and all of them are filled, as a poster has no blank places.
        const bool shown = !asNumber && i < rarity;
        star->SetActive(shown);
        if (const Ref<Image> image = star->GetComponent<Image>(); shown && superstar && sprites && image)
            image->SetSprite(sprites->GetRarityStarSprite(superstar->Tier()));
    }
}
