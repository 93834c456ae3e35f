#include "gacha/boxes/progress/SBGLevelUpBonusItemEntry.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGLevelUpBonusItemEntry)
{
    FIELDS(itemIcon, itemValue, itemDesc, itemName, showTween)
    OPTIONAL_FIELDS(showItemAudio)
    BUTTONS(ShowItemInfo)
    OPERATIONS(PlayShowItemSFX)
}

void SBGLevelUpBonusItemEntry::Populate(const std::string& itemID)
{
    const RewardEntry reward(itemID);
    item = reward.ItemRewarded;
    if (!item || item->ItemType == InventoryItemType::Empty) return DestroySoon(GetObject());
    const std::string description = item->GetItemDescription();
    item->LoadItemTextureToImage(itemIcon);
    Write(itemName, ZQXLocalization::Get(reward.DisplayName()));
    Write(itemDesc, description == "!!CURRENCY_HEALTHPACK_DESC" ? InventoryModalsScript::PopulateHealthPackDescription(description)
                                                                : ZQXLocalization::Get(description));
    const bool hasAmount = itemID.find(':') != std::string::npos;
    amount = hasAmount ? reward.Amount : 0;
    Write(itemValue, hasAmount ? "+" + Grouped(amount) : "");
    PlayTween(showTween);
}

void SBGLevelUpBonusItemEntry::ShowItemInfo()
{
    InventoryModalsScript::ShowGeneric(
        {.picture = itemIcon->GetSprite(), .title = itemName->GetText(), .description = itemDesc->GetText(), .amount = amount});
}

void SBGLevelUpBonusItemEntry::PlayShowItemSFX() { PlaySound(showItemAudio); }
