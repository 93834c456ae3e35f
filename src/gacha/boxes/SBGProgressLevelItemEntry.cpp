#include "gacha/boxes/SBGProgressLevelItemEntry.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGQuantity.h"
#include "gacha/boxes/SBGRewards.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/InventoryItem.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kScaleOfShard = 0.95f, kScaleOfBonusShard = 0.9f;

DESCRIBE(SBGProgressLevelItemEntry)
{
    FIELDS(itemIcon, itemObject)
    OPTIONAL_FIELDS(
        boostIcon, boostObject, boostValue, itemValue, stars, iconItemType, bgMutilplier, mutilplierValue, mutilplierValueBottom)
    OPTIONAL_FIELDS(listTweenLiveUpdateEntry, shardObject, claimedObject, btnOnClickAudioSource, cardFlyAudio)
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
    ShowItem(kScaleOfShard);

    const SBGWeightTableData& table = *boxes.selectedWeightTable;
    const bool isOfBox = table.Has(itemIndex);
    Write(itemValue, isOfBox ? "x" + Grouped(table.Amount[size_t(itemIndex)]) : "");
    if (isOfBox && !isHiddenItem) ShowMultiplier(table.QuantityPerAmount[size_t(itemIndex)]);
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
    ShowItem(kScaleOfBonusShard);
    const bool isSingle = item->ItemType == InventoryItemType::Poster || item->ItemType == InventoryItemType::Skin;
    Write(itemValue, isSingle && multiplier > 0 ? "x" + Grouped(multiplier) : "");
    if (multiplier >= 0) ShowMultiplier(multiplier);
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
    Switch(iconItemType, item->ItemType == InventoryItemType::Shard && !isHiddenItem);
    Switch(bgMutilplier, false);
    Write(mutilplierValue, "");
    Write(mutilplierValueBottom, "");
}

void SBGProgressLevelItemEntry::ShowMultiplier(int amount)
{
    const SBGQuantity quantity(*item, amount);
    Switch(bgMutilplier, quantity.hasGround);
    Write(quantity.isBelow ? mutilplierValueBottom : mutilplierValue, quantity.text);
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
