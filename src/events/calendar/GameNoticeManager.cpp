#include "events/calendar/GameNoticeManager.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/RankupRewardNoticeNode.h"
#include "app/startup/LoadingScreenController.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/net/WebRequest.h"
#include "events/calendar/MonthlyCalendarNoticeNode.h"
#include "events/missions/GameAchievementData.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/WebPage.h"

DESCRIBE(GameNoticeManager) {}

static Ptr<GameNoticeNode> FindNotice(std::string_view type)
{
    return PlayerInfoScript::Player().Notices.Find([type](const Ptr<GameNoticeNode>& node) { return node->Type() == type; });
}

void GameNoticeManager::SaveNoticeNode(Ptr<GameNoticeNode> notice) { PlayerInfoScript::Player().AddNotice(std::move(notice)); }

Ptr<GameNoticeNode> GameNoticeManager::ShowNoticeIfSameType(std::string_view type)
{
    if (!PlayerInfoScript::IsReady() || TutorialController::IsInFirstSteps()) return nullptr;
    const Ptr<GameNoticeNode> notice = FindNotice(type);
    if (!notice) return nullptr;
    notice->PopulateAndStart();
    PlayerInfoScript::Player().RemoveNotice(notice);
    return notice;
}

// Once in each day of the server: a notice may come twice, or find no good moment to show.
static void CountLogin()
{
    constexpr const char* kLastDay = "Last_Login_Day";
    const int64_t today = TFUtils::EpochTimeUint() / 86400;
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.GetAccumulatedExperience(kLastDay) == today) return;
    player.SetExperience(kLastDay, today);
    PlayerInfoScript::Progress().ClearLimitedTimeChapterProgress();
    GameAchievementDataDataManager::Instance().ClearDailyAchievements();
    GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::Login, 1);
}

bool GameNoticeManager::ProcessMonthlyCalendarNotices()
{
    const Ptr<GameNoticeNode> notice = mShowingNotification ? nullptr : FindNotice(MonthlyCalendarNoticeNode::kType);
    if (!notice) return false;
    mShowingNotification = StartRoutine(ShowNotification(notice));
    CountLogin();
    return true;
}

void GameNoticeManager::InviteToSurvey(int survey)
{
    const std::string number = std::to_string(survey);
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.IsExperienced("Survey" + number) || !JumpToSurvey("!!Survey_Url" + number)) return;
    player.SetExperience("Survey" + number);
    PlayerInfoScript::Instance()->SaveLK();
}

bool GameNoticeManager::JumpToSurvey(std::string_view key)
{
    const std::string address = ZQXLocalization::Get(key);
    if (address.empty() || ZQXLODManager::IsLowEndDevice()) return false;
    ShowWebPage(address + "?user_id=" + EncodeUrlPart(PlayerInfoScript::Player().PlayerName));
    return true;
}

void GameNoticeManager::ShowPlayerRankUpPopup()
{
    const Ptr<GameNoticeNode> notice = mShowingNotification ? nullptr : FindNotice(RankupRewardNoticeNode::kType);
    if (notice) mShowingNotification = StartRoutine(ShowNotification(notice));
}

bool GameNoticeManager::HasUnseenRank() { return bool(FindNotice(RankupRewardNoticeNode::kType)); }

static bool IsGoodMoment()
{
    const Ref<DeepLinkManager>& links = DeepLinkManager::Instance();
    return !LoadingScreenController::Instance() && !(links && links->JumpActive);
}

Routine GameNoticeManager::ShowNotification(Ptr<GameNoticeNode> notice)
{
    co_await Until(&IsGoodMoment);
    notice->PopulateAndStart();
    co_await Until([&] { return !notice->IsActive(); });
}
