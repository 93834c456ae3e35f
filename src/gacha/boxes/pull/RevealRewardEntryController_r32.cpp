#include "gacha/boxes/pull/RevealRewardEntryController_r32.h"

#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kBeforeBanner = 0.7f; // seconds

DESCRIBE(RevealRewardEntryController_r32) { OPTIONAL_FIELDS(objectsToReset, colorTpQuantityText, normalItemQuantityText) }

void RevealRewardEntryController_r32::PopulateR32(const Ref<CardPackController>& cardPack, const RewardItem& rewardItem, int itemQuantity)
{
    Populate(cardPack, rewardItem);
    const RewardEntry& entry = *mMainRewardEntry;
    const InventoryItemType type = entry.GetItemType();
    const bool isColor = entry.IsTPPoster() && entry.ItemRewarded->PosterUsage == PosterUsageType::TP;
    const bool hasAmount = type != InventoryItemType::Skin && type != InventoryItemType::Shard;
    _cachedQuantity = itemQuantity;
    for (const Ref<Text>& label : {colorTpQuantityText, normalItemQuantityText}) Write(label, "x" + Grouped(itemQuantity));
    const bool isCounted = hasAmount && !isColor && !entry.IsSSPoster();
    Switch(normalItemQuantityText, isCounted);
    if (isCounted && entry.nameOverride.empty()) Write(itemName, entry.DisplayName(itemQuantity));
    Switch(colorTpQuantityText, hasAmount && isColor);
}

void RevealRewardEntryController_r32::UpdateRewardEntryUI(const RewardEntry& entry, const Ref<Image>& icon)
{
    Switch(shardFrame, entry.IsShard());
    Switch(icon, false); // the card before may have had one
    if (entry.IsSSPoster()) {
        Dress(icon, shardIcon);
    } else if (entry.GetItemType() == InventoryItemType::Skin) {
        Dress(icon, attireIcon);
    }
}

Routine RevealRewardEntryController_r32::PlayNewMainItemOnly(bool)
{
    if (mMainRewardEntry->IsSSPoster()) co_return co_await PlayStamp(MainItemNewItemStamp_Show);
    if (mMainRewardEntry->IsShard()) co_await CountShards(_cachedQuantity);
}

Routine RevealRewardEntryController_r32::PlayDuplicateMainItem(bool isSkipped)
{
    if (mMainRewardEntry->IsSSPoster()) co_await PlayDuplicateSuperStarR29(isSkipped);
}

Routine RevealRewardEntryController_r32::PlayDuplicateSuperStarR29(bool) { co_await CountShards(MainItemTrainingPoint); }

Routine RevealRewardEntryController_r32::CountShards(int points)
{
    co_await Seconds(kBeforeBanner);
    co_await PlayToEnd(shardDuplicateBannerTween);
    HideCardStars();
    co_await BG_StartCountingPoint(shardBannerAmountText, points);
}

void RevealRewardEntryController_r32::ResetState()
{
    Reset();
    Switch(&GetObject(), false);
    for (const Ref<SceneObject>& part : objectsToReset) part->GetTransform().SetLocalScale({});
    Write(shardBannerAmountText, "");
}
