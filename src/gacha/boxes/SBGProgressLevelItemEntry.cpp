#include "gacha/boxes/SBGProgressLevelItemEntry.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Material.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGQuantity.h"
#include "gacha/boxes/SBGRewards.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "superstars/rows/PosterData.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kScaleOfShard = 0.95f, kScaleOfBonusShard = 0.9f;
static constexpr float kRoomForAmount = 15; // below the icon

DESCRIBE(SBGProgressLevelItemEntry)
{
    FIELDS(itemIcon, itemObject)
    OPTIONAL_FIELDS(
        boostIcon, boostObject, boostValue, itemValue, stars, bgMutilplier, iconItemType, mutilplierValue, mutilplierValueBottom)
    OPTIONAL_FIELDS(listTweenLiveUpdateEntry, shardObject, claimedObject, shardIcon, greyColor, btnOnClickAudioSource, cardFlyAudio)
    BUTTONS(OnClickShowInfo)
    OPERATIONS(PlayCardFlySFX)
}

// ---- A prize of the box, or a boost

void SBGProgressLevelItemEntry::Populate(const std::string& itemID, bool isClaimed, int itemIndex)
{
    const SBGManager& boxes = *SBGManager::Instance();
    isHiddenItem = itemIndex != -1 && boxes.IsHidden(itemIndex);
    item = New<InventoryItem>(itemID);
    boost = nullptr;
    if (item->ItemType == InventoryItemType::Empty) return ShowBoost(itemID);

    Switch(boostObject, false);
    Switch(claimedObject, isClaimed);
    for (const Ref<Image>& picture : {itemIcon, shardIcon})
        if (picture) picture->SetMaterial(isClaimed ? greyColor : nullptr);
    ShowItem(kScaleOfShard);

    const SBGWeightTableData& table = *boxes.selectedWeightTable;
    const bool isOfBox = table.Has(itemIndex);
    Write(itemValue, isOfBox ? "x" + std::to_string(table.Amount[size_t(itemIndex)]) : "");
    if (!itemValue || isHiddenItem) return;
    ShowMultiplier(isOfBox ? "x" + std::to_string(table.QuantityPerAmount[size_t(itemIndex)]) : "", /*isBonus=*/false);
}

void SBGProgressLevelItemEntry::ShowBoost(const std::string& boostID)
{
    boost = SBGBoostDataManager::Instance().GetData(boostID);
    if (!boost || !boostObject) return;
    Switch(boostObject, true);
    Switch(itemObject, false);
    boost->LoadBoostIcon(boostIcon, boostValue);
}

// ---- A bonus of a level

void SBGProgressLevelItemEntry::Populate(const std::string& itemID, int multiplier)
{
    item = New<InventoryItem>(itemID);
    if (item->ItemType == InventoryItemType::Empty) return;
    isHiddenItem = false;
    boost = nullptr;
    Switch(boostObject, false);
    Switch(claimedObject, false);
    for (const Ref<Image>& picture : {itemIcon, shardIcon})
        if (picture) picture->SetMaterial(nullptr);
    ShowItem(kScaleOfBonusShard);
    if (!itemValue) return;
    const std::string amount = multiplier < 0 ? "" : "x" + std::to_string(multiplier);
    Write(itemValue, amount);
    ShowMultiplier(amount, /*isBonus=*/true);
}

// ---- Both

void SBGProgressLevelItemEntry::ShowItem(float scaleOfShards)
{
    const bool isShard = item->ItemType == InventoryItemType::Shard && !isHiddenItem;
    Switch(itemObject, true);
    Switch(shardObject, isShard);
    const float scale = isShard && shardObject ? scaleOfShards : 1;
    itemIcon->GetTransform().SetLocalScale({scale, scale, scale});
    SBGRewards::LoadPicture(item, itemIcon, isHiddenItem);
    if (stars) {
        if (isHiddenItem) stars->Hide();
        else stars->Show(*item);
    }
    Switch(iconItemType, false);
    Switch(bgMutilplier, false);
    for (const Ref<Text>& label : {mutilplierValue, mutilplierValueBottom}) {
        Switch(label, true);
        Write(label, "");
    }
}

void SBGProgressLevelItemEntry::PlaceIcon(bool isAboveAmount)
{
    itemIcon->GetRectTransform().SetOffsetMax({0, isAboveAmount ? kRoomForAmount : 0});
}

// What one draw of it gives. A bonus says that in its value already, so only shards and posters repeat it.
void SBGProgressLevelItemEntry::ShowMultiplier(const std::string& amount, bool isBonus)
{
    const bool isShard = item->ItemType == InventoryItemType::Shard;
    Switch(iconItemType, isShard);
    if (!isBonus) PlaceIcon(false);
    switch (item->ItemType) {
    case InventoryItemType::Poster:
        Write(mutilplierValue, item->GetRecruit() ? "" : "     x" + std::to_string(item->Poster->TrainingPoint()));
        break;
    case InventoryItemType::Badge:
    case InventoryItemType::Shard:
        Switch(bgMutilplier, true);
        if (!isBonus) Switch(mutilplierValue, isShard);
        Write(mutilplierValue, amount);
        break;
    case InventoryItemType::Token:
    case InventoryItemType::Currency: {
        const bool isConsumable = SBGQuantity::IsConsumable(*item);
        Switch(bgMutilplier, isConsumable);
        Switch(mutilplierValue, isConsumable);
        Switch(mutilplierValueBottom, !isConsumable);
        PlaceIcon(!isConsumable);
        if (isBonus) break;
        Write(mutilplierValue, amount);
        Write(mutilplierValueBottom, amount);
        break;
    }
    case InventoryItemType::Skin: break;
    default:
        Switch(bgMutilplier, true);
        if (!isBonus) Write(mutilplierValue, amount);
    }
}

void SBGProgressLevelItemEntry::PlayTween(int index)
{
    if (index >= 0 && index < listTweenLiveUpdateEntry.Count()) ::PlayTween(listTweenLiveUpdateEntry[size_t(index)]);
}

void SBGProgressLevelItemEntry::PlayCardFlySFX() { PlaySound(cardFlyAudio); }

void SBGProgressLevelItemEntry::OnClickShowInfo()
{
    PlaySound(btnOnClickAudioSource);
    if (!item) return;
    if (isHiddenItem || item->ItemType != InventoryItemType::Empty) return SBGRewards::Explain(*item, itemIcon, isHiddenItem);
    if (const Ref<UIToolTipController> bubble = UIToolTipController::Instance(); bubble && boost)
        bubble->Show(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = 300}, boost->GetDesc());
}
