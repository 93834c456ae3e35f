#include "events/calendar/GameNoticeManager.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRankupController.h"
#include "app/profile/PlayerRankupControllerLoader.h"
#include "app/profile/RankupRewardNoticeNode.h"
#include "app/startup/LoadingScreenController.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/NotBuilt.h"
#include "engine/net/WebRequest.h"
#include "engine/system/Device.h"
#include "social/DeepLinkManager.h"

DESCRIBE(GameNoticeManager) {}

void GameNoticeManager::ProcessMonthlyCalendarNotices() { NOT_BUILT(); }

void GameNoticeManager::JumpToSurvey(std::string_view key)
{
    const std::string address = ZQXLocalization::Get(key);
    if (address.empty() || ZQXLODManager::IsLowEndDevice()) return;
    Device::OpenUrl(address + "?user_id=" + EncodeUrlPart(PlayerInfoScript::Player().PlayerName));
}

void GameNoticeManager::ShowPlayerRankUpPopup()
{
    if (mShowingNotification) return;
    const Ptr<GameNoticeNode> notice =
        PlayerInfoScript::Player().Notices.Find([](const Ptr<GameNoticeNode>& node) { return bool(As<RankupRewardNoticeNode>(node)); });
    if (notice) mShowingNotification = StartRoutine(ShowNotification(notice));
}

static bool IsGoodMoment()
{
    const Ref<DeepLinkManager>& links = DeepLinkManager::Instance();
    return !LoadingScreenController::Instance() && !(links && links->JumpActive);
}

Routine GameNoticeManager::ShowNotification(Ptr<GameNoticeNode> notice)
{
    co_await Until(&IsGoodMoment);
    notice->PopulateAndStart();
    if (Ptr<RankupRewardNoticeNode> rank = As<RankupRewardNoticeNode>(notice)) {
        const Ptr<PlayerRankRewardsData> reward = PlayerRankRewardsDataManager::Instance().GetRewardData(rank->Rank);
        const Ref<PlayerRankupControllerLoader>& loader = PlayerRankupControllerLoader::Instance();
        const Ref<PlayerRankupController> panel = reward && loader ? loader->GetController() : nullptr;
        if (panel) panel->ShowReward(notice, reward);
        else notice->GiveReward(); // there is nothing to show
    }
    co_await Until([&] { return !notice->IsActive(); });
}
