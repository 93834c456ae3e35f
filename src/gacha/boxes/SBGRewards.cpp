#include "gacha/boxes/SBGRewards.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "items/InventoryItem.h"
#include "superstars/posters/PosterManagementController.h"
#include "ui/popups/Tell.h"

void SBGRewards::LoadPicture(const Ptr<InventoryItem>& item, const Ref<Image>& image, bool isHidden, Callback<> done)
{
    const Ref<SBGMainController> box = FindOnStack<SBGMainController>();
    if (box && box->sBGHomeScroller) return box->sBGHomeScroller->LoadRewardSprite(item, image, std::move(done), isHidden);
    if (!isHidden) return item->LoadItemTextureToImage(image, [done](const Ptr<Texture>&) { done(); });
    done();
}

void SBGRewards::Explain(const InventoryItem& item, const Ref<Image>& picture, bool isHidden)
{
    if (isHidden) {
        if (const Ref<SBGManager>& boxes = SBGManager::Instance()) boxes->isShowingExceptionToast = true;
        return Toast("!!R37_SBG_ON_CLICK_HIDDEN_REWARD");
    }
    if (item.GetRecruit()) return PosterManagementController::ShowPosterDetailsPopup(item.Poster);
    InventoryModalsScript::ShowGeneric({.picture = picture ? picture->GetSprite() : nullptr,
        .title = item.GetItemName(),
        .description = item.GetItemDescription(),
        .isShard = item.ItemType == InventoryItemType::Shard});
}
