#include "events/calendar/DailyRewardController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Instantiate.h"
#include "events/calendar/DailyRewardData.h"
#include "events/calendar/DailyRewardTileScript.h"
#include "events/calendar/GameNoticeNode.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static constexpr const char* kScreen = "frontEnd_daily_reward";
static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

static Routine OpenLoginRewards(DeepLink)
{
    co_await Jump::ToHome();
    co_await Jump::ToScreen(kScreen);
}
static const DeepLinkTarget s_link("loginrewards", &OpenLoginRewards);

DESCRIBE(DailyRewardControllerLoader) { SCENE("FrontEndScene"); }
DESCRIBE(DailyRewardController)
{
    TEMPLATE("Prefabs/frontEnd_daily_reward");
    FIELDS(mTileNodeRoot, dayTile)
    BUTTONS(OnClickClaim)
}

Routine DailyRewardController::PushRoutine(Ptr<ScreenInfo> info)
{
    mIsClaiming = false;
    mNoticeNode = info ? info->TryGet<Ptr<GameNoticeNode>>("notice") : nullptr;
    const Ptr<DailyRewardData> reward = info ? info->TryGet<Ptr<DailyRewardData>>("reward") : nullptr;
    int day = std::max(PlayerInfoScript::Player().DailyRewardNotificationProgress, 0);
    if (reward && !TryParseNumber(reward->ID, day)) day = 0;
    PopulatePanel(day);
    return UIScreen::PushRoutine(std::move(info));
}

void DailyRewardController::ShowReward(int day, Callback<> done)
{
    mIsClaiming = false;
    mCallback = std::move(done);
    PopulatePanel(day);
    PlayTween(IntroTween);
}

void DailyRewardController::PopulatePanel(int day)
{
    constexpr int kDays = 8;
    Empty(mTileNodeRoot);
    for (int i = 0; i < kDays; ++i, ++day)
        if (const Ptr<DailyRewardData> row = DailyRewardDataManager::Instance().FindDay(day))
            Instantiate(dayTile, mTileNodeRoot)->GetComponent<DailyRewardTileScript>()->Populate(*row, /*isToday=*/i == 0);
}

void DailyRewardController::OnClickClaim()
{
    if (std::exchange(mIsClaiming, true)) return;
    if (const Ptr<GameNoticeNode> notice = std::exchange(mNoticeNode, nullptr)) notice->GiveReward();
    if (UIManager::Instance()->TopScreen().get() == this) return CloseScreen();
    DailyRewardControllerLoader::Instance()->DestroyController();
    mCallback();
}
