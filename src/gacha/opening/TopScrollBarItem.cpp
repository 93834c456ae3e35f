#include "gacha/opening/TopScrollBarItem.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/opening/CardPackController.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRuneFace.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr float kBeltScale = 0.42f;

DESCRIBE(TopScrollBarItem)
{
    TEMPLATE("Prefabs/Opening/BandTile");
    FIELDS(BackgroundImage, SuperStarAvatar, StarsContainer, RarityStars)
    OPTIONAL_FIELDS(DestroyEffect, shardFrame, shardBanner, shardAmountText)
    OPTIONAL_FIELDS(baseContainer, beltRuneContainer, runeTemplate, beltTemplate)
}

void TopScrollBarItem::Populate(const Ptr<RewardEntry>& entry)
{
    mRewardItemData = entry;
    const InventoryItemType type = entry->GetItemType();
    const bool isCard = type == InventoryItemType::Poster || type == InventoryItemType::Skin, isShard = entry->IsShard();
    BackgroundImage->SetKeepsAspect(!isCard);
    Switch(StarsContainer, isCard);
    if (entry->IsSSPoster()) {
        const PosterData& poster = *entry->ItemRewarded->Poster;
        WrestlerTileScript::SetPosterStars(poster, poster.Rarity(), RarityStars, nullptr, nullptr);
    } else {
        for (const Ref<SceneObject>& star : RarityStars) Switch(star, false);
    }
    Switch(shardBanner, isShard);
    Switch(shardFrame, isShard);
    if (isShard) Write(shardAmountText, "+" + Grouped(entry->Amount));
    if (entry->IsBeltRuneGenerator())
        BeltRuneFace{baseContainer, beltRuneContainer, runeTemplate, beltTemplate, runeTile, beltTile, kBeltScale}.Show(entry);
}

// The band waits for this, and the package for the band. So a picture that does not come counts as one after a while.
void TopScrollBarItem::LoadPicture(int attempts)
{
    if (runeTile || beltTile) { // they have a face of their own
        doneLoadingTexture = true;
        return;
    }
    const auto done = Bind(this, [attempts](TopScrollBarItem& self, const Ptr<Texture>& texture) {
        if (texture || attempts <= 1) self.doneLoadingTexture = true;
        else self.StartRoutine(self.LoadAgain(attempts - 1));
    });
    // The roster's portrait is smaller than the poster, and mostly there already.
    const Ptr<WrestlerData> recruit = mRewardItemData->GetRecruit();
    if (!recruit) return mRewardItemData->LoadItemTextureToImage(BackgroundImage, done);
    const std::string picture = SharedSpritesHolder::GetODLWrestlerPortraitSpriteName(recruit->PortraitTexture());
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, BackgroundImage, done);
}

Routine TopScrollBarItem::LoadAgain(int attempts)
{
    co_await Seconds(1);
    LoadPicture(attempts);
}

void TopScrollBarItem::ShowCard()
{
    Switch(DestroyEffect, false);
    Switch(SuperStarAvatar, true);
}

void TopScrollBarItem::DidChangeTheAmountOfActivedStars(CardPackController& package)
{
    const bool isBeaten = package.isRevealSuperStar && mRewardItemData && mRewardItemData->IsSSPoster() &&
                          mRewardItemData->ItemRewarded->Rarity == package.CurrentReavealStarAmount();
    if (isBeaten && GetObject().IsActive()) StartRoutine(Leave());
}

Routine TopScrollBarItem::Leave()
{
    Switch(SuperStarAvatar, false);
    Switch(DestroyEffect, true);
    co_await Seconds(1);
    GetObject().SetActive(false);
}
