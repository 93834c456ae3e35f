#include "gacha/boxes/SBGMainUnlockedItemAnimController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/InventoryItem.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGMainUnlockedItemAnimController)
{
    FIELDS(textures, shardImages, tweenUnlocked, lockIcon, effect, progress, grayProgressBar, blueProgressBar, unlockInfoText,
        progressValue, sbgHomeScroller, stars)
}

static Ref<SceneObject> Above(const Ref<ZQXText>& label) { return label ? label->GetObject().GetParent() : nullptr; }

void SBGMainUnlockedItemAnimController::Populate(int itemIndex)
{
    const SBGManager& boxes = *SBGManager::Instance();
    const SBGWeightTableData& table = *boxes.selectedWeightTable;
    if (!table.Has(itemIndex)) return;
    m_unlock.Stop();
    const auto item = New<InventoryItem>(table.ItemsID[size_t(itemIndex)]);
    Switch(Above(unlockInfoText), true);
    Write(unlockInfoText, ZQXLocalization::Fill("!!R32_SBG_UNLOCK_AT_BOX_LEVEL", table.LevelUnlock[size_t(itemIndex)]));
    if (item->ItemType == InventoryItemType::Empty) return;

    const bool isHidden = boxes.IsHidden(itemIndex);
    const int left = boxes.selectedSBGEvent->ItemsAndRemainingAmount.Get(itemIndex, table.Amount[size_t(itemIndex)]);
    Write(progressValue, ZQXLocalization::Fill("!!R32_SBG_REWARDS_LEFT", left));
    progress->SetSprite(grayProgressBar);
    Switch(lockIcon, true);
    SetGrey(true);
    for (const Ref<Image>& picture : textures) sbgHomeScroller->LoadRewardSprite(item, picture, nullptr, isHidden);
    for (const Ref<Image>& frame : shardImages) Switch(frame, item->ItemType == InventoryItemType::Shard && !isHidden);
    if (isHidden) stars->Hide();
    else stars->Show(*item);
    m_unlock = StartRoutine(Unlock());
}

void SBGMainUnlockedItemAnimController::SetGrey(bool isGrey)
{
    Ptr<Material> material;
    if (isGrey) {
        material = New<Material>();
        material->SetFloat("_Saturation", 0);
    }
    for (const Ref<Image>& picture : textures)
        if (picture) picture->SetMaterial(material);
    for (const Ref<Image>& frame : shardImages)
        if (frame) frame->SetMaterial(material);
}

Routine SBGMainUnlockedItemAnimController::Unlock()
{
    Switch(effect, false);
    PlayTween(tweenUnlocked);
    co_await Seconds(1.2);
    Switch(effect, true);
    SetGrey(false);
    progress->SetSprite(blueProgressBar);
    Switch(lockIcon, false);
    Switch(Above(unlockInfoText), false);
    co_await Seconds(0.2);
    Switch(effect, false);
}
