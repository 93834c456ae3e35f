#include "campaign/LeaderboardControllerR46.h"

#include "app/assets/ZQXResourceManager.h"
#include "campaign/CampaignEvents.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/LeaderboardTabController.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/RewardsTabController.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeaderboardControllerR46)
{
    TEMPLATE("Prefabs/frontEnd_leaderboard_r46");
    FIELDS(leaderboardTabController, rewardsTabController, leaderboardTab, rewardsTab, headerSection, mutualSection, BossFightImage)
    FIELDS(tabManager, eventsTimer, wrestlerImage, titleLbl)
    OPERATIONS(OnClickLeaderboardTab, OnClickRewardsTab)
}

Routine LeaderboardControllerR46::PushRoutine(Ptr<ScreenInfo> info)
{
    currentChapterID = info->TryGet<std::string>("currentChapterID");
    currentDiff = info->TryGet<int>("currentDiff");
    portraitTextureBig = info->TryGet<std::string>("PortraitTextureBig");
    rawEndTime = info->TryGet<int>("RawEndTime");
    isRewardTab = info->TryGet<bool>("isRewardTab");
    leaderboardData = ValueMap();
    currentRank = -1;
    // The record is exchanged by each reply of the server, so it is looked up again whenever it is shown.
    chapterData = PVEUtils_R46::GetChapterById(currentChapterID, currentDiff);
    Switch(BossFightImage, chapterData && chapterData->HasBoss);
    if (chapterData) {
        portraitTextureBig = chapterData->BossImageLinks;
        Write(titleLbl, ZQXLocalization::Fill("!!R46_LEADERBOARD_TITLE",
                            ZQXLocalization::Get(ChapterDataManager::Instance().GetChapterNameByID(chapterData->ChapterID))));
    }
    Populate();
    return UIScreen::PushRoutine(std::move(info));
}

void LeaderboardControllerR46::Populate()
{
    if (const Ptr<Chapter_R46> newest = PVEUtils_R46::GetChapterById(currentChapterID, currentDiff)) chapterData = newest;
    if (chapterData && chapterData->LeaderboardData.IsMap() && chapterData->LeaderboardData.Count() > 0) {
        leaderboardData = chapterData->LeaderboardData;
        if (const Value* player = leaderboardData.Find("current_player_data")) currentRank = TFUtils::LoadInt(*player, "rank", currentRank);
    }
    Switch(wrestlerImage, !portraitTextureBig.empty());
    if (!portraitTextureBig.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(portraitTextureBig, wrestlerImage);
    const int left = rawEndTime - TFUtils::EpochTime();
    Switch(eventsTimer, left >= 1);
    if (eventsTimer && left >= 1) eventsTimer->UpdateTimer(uint32_t(left), Bind(this, &LeaderboardControllerR46::HideTimer));
    Switch(mutualSection, true);
    PopulateActiveTab(isRewardTab);
}

void LeaderboardControllerR46::PopulateActiveTab(bool showsRewards)
{
    isRewardTab = showsRewards;
    Switch(headerSection, !showsRewards);
    Switch(leaderboardTab, !showsRewards);
    Switch(rewardsTab, showsRewards);
    if (tabManager) tabManager->SetDefaultOnTab(showsRewards ? 1 : 0);
    if (showsRewards && chapterData) rewardsTabController->Populate(chapterData->GetLeaderBoardReward(), currentRank);
    else if (!showsRewards) leaderboardTabController->Populate(leaderboardData);
}

void LeaderboardControllerR46::HideTimer() { Switch(eventsTimer, false); }

void LeaderboardControllerR46::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetLeaderboardR46Success, &LeaderboardControllerR46::Populate);
}
