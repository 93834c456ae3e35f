#include "events/calendar/MonthlyCalendarClaimDialogController.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "events/calendar/MonthlyCalendarData.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MonthlyCalendarClaimDialogController)
{
    TEMPLATE("Prefabs/frontEnd_monthly_calendar_claim_dialog");
    FIELDS(popupTitle, dialogText, rewardVal, currencyImage, posterImage, rewardLight, shardFrame, glowNormalSprite, glowFeaturedSprite)
}

Routine MonthlyCalendarClaimDialogController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("Reward")) rewardData = info->Get<Ptr<MonthlyCalendarData>>("Reward");
    if (rewardData) Populate();
    return UIScreen::PushRoutine(std::move(info));
}

void MonthlyCalendarClaimDialogController::Populate()
{
    const bool isFeatured = rewardData->Featured;
    const RewardEntry& reward = *rewardData->RewardEntry();
    const bool isShard = reward.IsShard(), isPoster = isShard || reward.GetItemType() == InventoryItemType::Poster;
    Write(popupTitle, ZQXLocalization::Get(isFeatured ? "!!R34_DLR_TOMORROWREWARDS_HEADER" : "!!R34_DLR_COMEBACKHEADER"));
    Write(dialogText, ZQXLocalization::Get(isFeatured ? "!!R34_DLR_TOMORROWREWARDS" : "!!R34_DLR_COMEBACKBODY"));
    Write(rewardVal, "x" + ZQXLocalization::GetFormattedNumber(rewardData->Amount));
    Switch(currencyImage, !isPoster);
    Switch(posterImage, isPoster);
    Switch(shardFrame, isShard);
    ItemManager::Instance()->LoadRewardIcon(isPoster ? posterImage : currencyImage, reward);
    rewardLight->SetSprite(isFeatured ? glowFeaturedSprite : glowNormalSprite);
}
