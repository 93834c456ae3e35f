#include "store/vip/promotions/VipPromotionController_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/LimitedTimeEventItem.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/vip/levels/VipInfoPopupController.h"
#include "store/vip/promotions/VIPPromotionItem.h"
#include "store/vip/VIPPromotionData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VIPPromotionTileController_r25)
{
    FIELDS(group, background, title, tweenShow, tweenHide)
    BUTTONS(OnClickPromotionButton)
}
DESCRIBE(VipPromotionController_r25) { FIELDS(promotionTileTemplate, rootPromotionTile) }

static constexpr const char* kDefault = "D"; // the row for times when nothing runs: it tells of the VIP levels

// ---- A picture

void VIPPromotionTileController_r25::Populate(const Ptr<LimitedTimeEventItem>& entry)
{
    if (!entry) return;
    carouselData = entry;
    group->SetAlpha(0);
    SetTouchable(false);
    if (!entry->VipPromotion) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/Advertisements/" + entry->VipPromotion->ImageUrl, background);
    Write(title, ZQXLocalization::Get(entry->VipPromotion->Name));
}

void VIPPromotionTileController_r25::SetTouchable(bool touchable) { group->SetCatchesTouches(touchable); }
void VIPPromotionTileController_r25::ShowImage()
{
    tweenShow->PlayWithCallback(Bind(this, [](VIPPromotionTileController_r25& self) { self.SetTouchable(true); }));
}
void VIPPromotionTileController_r25::HideImage()
{
    tweenHide->PlayWithCallback(Bind(this, [](VIPPromotionTileController_r25& self) { self.SetTouchable(false); }));
}

void VIPPromotionTileController_r25::OnClickPromotionButton()
{
    if (!carouselData) return;
    if (carouselData->VipPromotion && carouselData->VipPromotion->ID == kDefault)
        return UIManager::Instance()->QueuePush(VipInfoPopupController::PREFAB_NAME);
    carouselData->JumpToEvent();
}

// ---- All of them

void VipPromotionController_r25::OnEnabled()
{
    if (!listPromotionTile.empty()) { // seen again
        if (listPromotionTile.Count() > 1) StartRoutine(PlayPromotionImageRoutine());
        return;
    }
    ListVIPPromotionItem = VIPPromotionItem::GetLimitedTimeEventList();
    VIPPromotionItem::SortVIPPromotionItem(ListVIPPromotionItem);
    if (ListVIPPromotionItem.empty()) {
        const Ptr<LimitedTimeEventItem> usual = New<LimitedTimeEventItem>();
        usual->VipPromotion = VIPPromotionDataManager::Instance().GetData(kDefault);
        ListVIPPromotionItem.Add(usual);
    }
    UpdatePromotionImage();
}

void VipPromotionController_r25::UpdatePromotionImage()
{
    for (const Ptr<LimitedTimeEventItem>& entry : ListVIPPromotionItem) {
        listPromotionTile.Add(Instantiate(promotionTileTemplate, rootPromotionTile));
        listPromotionTile.back()->Populate(entry);
    }
    currentPromotionImage = 0;
    if (listPromotionTile.Count() > 1) StartRoutine(PlayPromotionImageRoutine());
    else listPromotionTile[0]->ShowImage();
}

Routine VipPromotionController_r25::PlayPromotionImageRoutine()
{
    constexpr float delayPromotionTimer = 5;
    while (true) {
        listPromotionTile[size_t(currentPromotionImage)]->HideImage();
        currentPromotionImage = (currentPromotionImage + 1) % listPromotionTile.Count();
        listPromotionTile[size_t(currentPromotionImage)]->ShowImage();
        co_await Seconds(delayPromotionTimer);
    }
}
