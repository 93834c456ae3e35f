#include "gacha/boxes/SBGRewardTileScript.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "gacha/boxes/SBGHomeData.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGQuantity.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "superstars/posters/PosterManagementController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGRewardTileScript)
{
    FIELDS(image, background, remainingBarFill, remainingBarText, imgFillBar, sprRemainingBar, statusIcon, lockSprite, boostSprite,
        claimedSprite, unlockInfo, unlockInfoText, unlockEffect, stars, bgMutilplier, mutilplierValue, mutilplierValueBottom, iconItemType)
    OPTIONAL_FIELDS(replenishingEffect, rewardSpritePlural, shardSpritePlural, shardFrame, objGlowActive, sbgMain)
    BUTTONS(OnClick)
}

static SBGManager& Boxes() { return *SBGManager::Instance(); }

void SBGRewardTileScript::Populate(int index, const Ptr<SBGTierRewardData>& state)
{
    itemIndex = index;
    tierRewardData = state;
    if (!sbgMain) sbgMain = state->sbgMain ? state->sbgMain : UIManager::Instance()->GetScreen<SBGMainController>();
    const SBGWeightTableData& table = *Boxes().selectedWeightTable;
    item = New<InventoryItem>(table.Has(index) ? table.ItemsID[size_t(index)] : "");
    rewardEntry = New<RewardEntry>(item, table.Has(index) ? table.QuantityPerAmount[size_t(index)] : 1);
    isHiddenItem = Boxes().IsHidden(index);
    Switch(background, item->ItemType != InventoryItemType::Skin);
    Switch(shardFrame, item->ItemType == InventoryItemType::Shard && !isHiddenItem);
    if (sbgMain)
        sbgMain->homeScrollerController->LoadRewardSprite(
            item, image, Bind(this, &SBGRewardTileScript::HandleLoadTextureCallback), isHiddenItem);
    Switch(statusIcon, Boxes().selectedSBGEvent->listItemUnlockedByBoost.Contains(index));
    if (isHiddenItem) stars->Hide();
    else stars->Show(*item);
    // Only what is unlocked while the player looks on shows that.
    if (std::exchange(state->isTheFirstPopulate, false) && !state->IsLocked()) state->isUnlockEffectShown = true;
    PopulateSBG();
}

// The list may show another prize here by now.
void SBGRewardTileScript::HandleLoadTextureCallback()
{
    for (const Ref<Image>& copy : rewardSpritePlural)
        if (copy) copy->SetSprite(image->GetSprite());
    EnablePluralRewardSprite(tierRewardData->RemainingCount() > 1);
}

void SBGRewardTileScript::EnablePluralRewardSprite(bool several)
{
    const bool isShard = item->ItemType == InventoryItemType::Shard;
    for (const Ref<Image>& copy : rewardSpritePlural) Switch(copy, several && !isShard);
    for (const Ref<Image>& frame : shardSpritePlural) Switch(frame, several && isShard && !isHiddenItem);
}

void SBGRewardTileScript::PopulateSBG()
{
    constexpr float kMuch = 0.7f, kSome = 0.3f, kShardSize = 0.9f;
    SBGTierRewardData& reward = *tierRewardData;
    const bool isLocked = reward.IsLocked(), isPending = !isLocked && !reward.isUnlockEffectShown, isGone = reward.IsOutOfStock();
    const float part = reward.OriginalCount() > 0 ? float(reward.RemainingCount()) / float(reward.OriginalCount()) : 0;
    EnablePluralRewardSprite(reward.RemainingCount() > 1);
    remainingBarFill->SetNormalizedValue(part);
    Write(remainingBarText, ZQXLocalization::Fill("!!R32_SBG_REWARDS_LEFT", reward.RemainingCount()));

    const bool isGrey = isLocked || isGone || isPending;
    const size_t face = isGrey ? 0 : part > kMuch ? 1 : part > kSome ? 2 : 3;
    if (face < sprRemainingBar.size()) imgFillBar->SetSprite(sprRemainingBar[face]);
    const Ptr<Material> grey = isGrey ? New<Material>() : nullptr;
    if (grey) grey->SetFloat("_Saturation", 0);
    for (const Ref<Image>& part : {image, shardFrame, iconItemType})
        if (part) part->SetMaterial(grey);
    for (const Ref<Image>& picture : rewardSpritePlural)
        if (picture) picture->SetMaterial(grey);
    for (const Ref<Image>& frame : shardSpritePlural)
        if (frame) frame->SetMaterial(grey);
    const float size = item->ItemType == InventoryItemType::Shard ? kShardSize : 1;
    for (const Ref<Image>& copy : rewardSpritePlural)
        if (copy) copy->GetObject().GetTransform().SetLocalScale({size, size, 1});

    if (isLocked || isPending) Switch(statusIcon, true);
    statusIcon->SetSprite(isLocked || isPending ? lockSprite : boostSprite);
    Switch(claimedSprite, isGone);
    Switch(unlockInfo, isLocked || isPending);
    Write(unlockInfoText, Boxes().IsLockedByBoost(itemIndex)
                              ? ZQXLocalization::Get("!!R32_SBG_LOCKED_BY_BOOST")
                              : ZQXLocalization::Fill("!!R32_SBG_UNLOCK_AT_BOX_LEVEL", reward.LevelUnlock()));
    Write(mutilplierValue, "");
    Write(mutilplierValueBottom, "");
    if (isPending) {
        reward.isShowingEffect = true;
        unlockEffect->PlayWithCallback(Bind(this, &SBGRewardTileScript::OnUnlockEffectShown));
        return;
    }
    if (isLocked) statusIcon->SetAlpha(1);
    Switch(objGlowActive, reward.isShowingEffect);
    Switch(bgMutilplier, false);
    Switch(iconItemType, false);
    if (!isGone && !isLocked && !isHiddenItem) ShowQuantity();
}

void SBGRewardTileScript::OnUnlockEffectShown()
{
    tierRewardData->isUnlockEffectShown = true;
    PopulateSBG();
}

void SBGRewardTileScript::ShowQuantity()
{
    const SBGQuantity quantity(*item, Boxes().selectedWeightTable->QuantityPerAmount[size_t(itemIndex)]);
    const InventoryItemType type = item->ItemType;
    Switch(iconItemType, type == InventoryItemType::Shard);
    Switch(bgMutilplier, quantity.hasGround);
    Switch(mutilplierValue, !quantity.isBelow && type != InventoryItemType::Poster);
    Switch(mutilplierValueBottom, quantity.isBelow);
    Write(quantity.isBelow ? mutilplierValueBottom : mutilplierValue, quantity.text);
}

// ---- Taps

// Whether there was something to say.
bool SBGRewardTileScript::TellWhyNot()
{
    const std::string name = ZQXLocalization::Get(item->GetItemName());
    const bool isLocked = tierRewardData->IsLocked();
    const int level = tierRewardData->LevelUnlock();
    if (!isHiddenItem && !isLocked) return false;
    Boxes().isShowingExceptionToast = true;
    if (isHiddenItem && !isLocked) Toast("!!R37_SBG_ON_CLICK_HIDDEN_REWARD");
    else if (isHiddenItem) Toast("!!R37_SBG_MYSTERY_CARD_LOCKED_TAP", level);
    else if (Boxes().IsLockedByBoost(itemIndex)) Toast("!!R32_SBG_ON_CLICK_LOCKED_BY_BOOST_REWARD", name);
    else Toast("!!R32_SBG_ON_CLICK_LOCKED_REWARD", name, level);
    return true;
}

void SBGRewardTileScript::OnClick()
{
    if (!item || TellWhyNot()) return;
    if (item->IsCurrencyCategory(CurrencyCategoryEnum::BagToken)) InventoryModalsScript::ShowDetailGrabBagPreview(item->Currency->ID);
    else if (item->GetRecruit()) PosterManagementController::ShowPosterDetailsPopup(item->Poster);
    else InventoryModalsScript::ShowReward(rewardEntry, {.noButtons = true});
}
