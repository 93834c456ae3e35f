#include "events/mail/MailReports.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "analytics/TrackUIData_R49.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "events/mail/MailData.h"
#include "items/RewardEntry.h"
#include "net/LKNotification.h"
#include "ui/ScreenReports.h"
#include "ui/stack/ScreenInfo.h"

static TrackUIData_R49 OfLetter(const char* interaction, const char* object, const std::string& content)
{
    return {.screenId = "Pop_Mail",
        .screenName = "PopupInGameMail",
        .screenType = "pop-up",
        .category = "profile",
        .subCategory = "message",
        .interactionType = interaction,
        .interactionObject = object,
        .screenContent = content,
        .flowName = "in_game_message"};
}

void MailReports::Loaded(const std::string& picture, const Ptr<ScreenInfo>& from)
{
    TrackUIData_R49 report = OfLetter("load", "", picture);
    report.ComesFrom(from);
    LKAnalyticsManager::TrackUI(report, true);
}

void MailReports::Tapped(const char* button, const std::string& what) { LKAnalyticsManager::TrackUI(OfLetter("tap", button, what), true); }

void MailReports::Claimed(const MailData& mail)
{
    const std::string campaign = mail.CustomText("campaign_name");
    const Ptr<LKNotificationGeneralReward> notice = campaign.empty() ? nullptr : mail.Rewards();
    if (!notice || !notice->rewards) return;
    for (const std::string& text : *notice->rewards) {
        const RewardEntry reward(text);
        if (!reward.ItemRewarded) continue;
        const std::string id = reward.ItemRewarded->GetItemID();
        LKAnalyticsManager::TrackItemTransaction(id, reward.Amount, PlayerInfoScript::Resources().GetCurrencyAmount(id), campaign,
            LKAnalyticsTransaction::Make("admin", "Admin"));
    }
}
