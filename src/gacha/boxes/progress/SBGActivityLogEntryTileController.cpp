#include "gacha/boxes/progress/SBGActivityLogEntryTileController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Random.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGActivityChannels.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGRewards.h"
#include "gacha/boxes/SBGStarRow.h"
#include "items/InventoryItem.h"
#include "ui/TemplateParts.h"

static constexpr double COUNTER_INTERVAL = 1; // seconds
static constexpr const char* listLocKeyChazePrize[] = {
    "!!SBG_NOTI_CHASE_PRIZE_PULLED", "!!SBG_NOTI_CHASE_PRIZE_PULLED_2", "!!SBG_NOTI_CHASE_PRIZE_PULLED_3"};
static constexpr const char* listLocKeyChazePrizeYOU[] = {
    "!!SBG_NOTI_YOU_PULLED_CHASE_PRIZE", "!!SBG_NOTI_YOU_PULLED_CHASE_PRIZE_2", "!!SBG_NOTI_YOU_PULLED_CHASE_PRIZE_3"};

DESCRIBE(SBGActivityLogEntryTileController)
{
    FIELDS(activityLogWithoutSpr, activityLogWithSpr, imgItemWithSpr, lbMessageWithoutSpr, lbMessageWithSpr, lbLastOnlineWithoutSpr,
        lbLastOnlineWithSpr)
    OPTIONAL_FIELDS(imgBubbleWithoutSpr, imgBubbleWithSpr, sprBubbleDefault, sprBubbleOwn, shardIcon, stars)
    BUTTONS(OnClickShowInfo)
}

void SBGActivityLogEntryTileController::Populate(const Ptr<ChatEntryInfo>& entry)
{
    storedData = As<SBGActivityEntryInfo>(entry);
    if (!storedData) return;
    const bool isOwn = SBGManager::IsPlayer(storedData->UserName),
               hasPrize = storedData->activityType != SBGActivityLogDataType::SBGLevelUp && storedData->item;
    Switch(activityLogWithoutSpr, !hasPrize);
    Switch(activityLogWithSpr, hasPrize);
    const Ref<Text>& message = hasPrize ? lbMessageWithSpr : lbMessageWithoutSpr;
    Write(message, hasPrize ? ShowPrize() : storedData->Message);
    if (const Ref<Image>& bubble = hasPrize ? imgBubbleWithSpr : imgBubbleWithoutSpr)
        bubble->SetSprite(isOwn ? sprBubbleOwn : sprBubbleDefault);
    timeAgo = hasPrize ? lbLastOnlineWithSpr : lbLastOnlineWithoutSpr;
    timeCounter = COUNTER_INTERVAL;
}

// Answers what is said of it.
std::string SBGActivityLogEntryTileController::ShowPrize()
{
    const SBGActivityEntryInfo& entry = *storedData;
    const Ref<SBGManager>& boxes = SBGManager::Instance(); // none while a battle runs
    isHiddenItem = boxes && entry.itemIndex >= 0 && boxes->IsHidden(entry.itemIndex);
    Switch(shardIcon, !isHiddenItem && entry.item->ItemType == InventoryItemType::Shard);
    Switch(imgItemWithSpr, false);
    SBGRewards::LoadPicture(entry.item, imgItemWithSpr, isHiddenItem,
        Bind(this, [](SBGActivityLogEntryTileController& self) { Switch(self.imgItemWithSpr, true); }));
    if (stars) {
        if (isHiddenItem) stars->Hide();
        else stars->Show(*entry.item);
    }
    const std::string player = Text::Literal(entry.UserName), item = ZQXLocalization::Get(entry.item->GetItemName());
    if (isHiddenItem) return ZQXLocalization::Fill("!!R37_SBG_TOAST_HIDDEN_ITEM_PULLED", player);
    const int way = Random::Below(3);
    return SBGManager::IsPlayer(entry.UserName) ? ZQXLocalization::Fill(listLocKeyChazePrizeYOU[way], item)
                                                : ZQXLocalization::Fill(listLocKeyChazePrize[way], player, item);
}

void SBGActivityLogEntryTileController::OnFrame()
{
    timeCounter += Clock::GameDelta();
    if (timeCounter <= COUNTER_INTERVAL || !storedData) return;
    timeCounter = 0;
    Write(timeAgo, storedData->GetTimeAgo());
}

void SBGActivityLogEntryTileController::OnClickShowInfo()
{
    if (storedData && storedData->item) SBGRewards::Explain(*storedData->item, imgItemWithSpr, isHiddenItem);
}
