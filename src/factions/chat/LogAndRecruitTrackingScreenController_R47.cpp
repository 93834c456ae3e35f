#include "factions/chat/LogAndRecruitTrackingScreenController_R47.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(LogAndRecruitTrackingScreenController_R47)
{
    FIELDS(logRoot, recruitRoot, tabManager)
    BUTTONS(OnTapLogTab, OnTapRecruitmentTab)
}

using enum StackCountType;
using Screen_R47 = LogAndRecruitTrackingScreenController_R47;

Routine Screen_R47::PushRoutine(Ptr<ScreenInfo> info)
{
    OnTapLogTab();
    StackCountManager& counts = *StackCountManager::Instance();
    counts.SubscribeToChanged(Stack_ActivityLog, Bind(this, &Screen_R47::ShowLogCount));
    counts.SubscribeToChanged(Stack_RecruitmentLog, Bind(this, &Screen_R47::ShowRecruitmentCount));
    co_await UIScreen::PushRoutine(info);
}

Routine Screen_R47::PopRoutine()
{
    StackCountManager& counts = *StackCountManager::Instance();
    counts.UnsubscribeFromChanged(Stack_ActivityLog, Bind(this, &Screen_R47::ShowLogCount));
    counts.UnsubscribeFromChanged(Stack_RecruitmentLog, Bind(this, &Screen_R47::ShowRecruitmentCount));
    co_await UIScreen::PopRoutine();
}

// What comes below the player's eyes is no news.
void Screen_R47::ShowLogCount(int count)
{
    if (count > 0 && logRoot->IsActive()) return PlayerInfoScript::Player().ResetAllianceActivityLogStackCounter();
    tabManager->SetStackCount(0, count, /*showNumber=*/true);
}
void Screen_R47::ShowRecruitmentCount(int count)
{
    if (count > 0 && recruitRoot->IsActive()) return PlayerInfoScript::Player().ResetRecruitmentLogStackCounter();
    tabManager->SetStackCount(1, count, /*showNumber=*/true);
}

void Screen_R47::OnTapLogTab()
{
    Switch(recruitRoot, false);
    Switch(logRoot, true);
    PlayerInfoScript::Player().ResetAllianceActivityLogStackCounter();
}

void Screen_R47::OnTapRecruitmentTab()
{
    Switch(logRoot, false);
    Switch(recruitRoot, true);
    PlayerInfoScript::Player().ResetRecruitmentLogStackCounter();
}
