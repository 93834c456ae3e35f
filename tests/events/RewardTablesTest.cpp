#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/system/Services.h"
#include "events/calendar/MonthlyCalendarData.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/GameAchievementData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "social/ChatEntryInfo.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

TEST(DailyMissions, LinksGetTheirSchemeAndProgressSurvivesASave)
{
    TestRun run;
    const TableRows rows(
        "DailyMissionDataManager", R"([{"ID": "a", "Deeplink": "store"}, {"ID": "b", "Deeplink": "larkspur://store"}, {"ID": "c"}])");
    for (const auto& [id, link] : {std::pair("a", "larkspur://store"), {"b", "larkspur://store"}, {"c", ""}})
        EXPECT_EQ(DailyMissionDataManager::Instance().GetData(id)->Deeplink, link);

    for (const std::string_view id : {"b", "unknown"}) {
        DailyMission mission(id, 10, 0, MissionState::Progress, 0), read;
        mission.UpdateData(3, MissionState::Claimed, 2);
        read.UpdateDataFromLocal(mission.SerializeDataToDict());
        EXPECT_EQ(bool(read.Form), id == "b");
        EXPECT_EQ(std::tuple(read.missionPoint, read.progress, read.state, read.claimedBy), std::tuple(10, 3, MissionState::Claimed, 2));
    }
}

TEST(MonthlyCalendarTables, ADayTakesTheFirstAlternativeOfTheServersMonth)
{
    TestRun run;
    TFUtils::UpdateServerTime(DateTime(2024, 3, 6, 12, 0, 0, Zone::Utc));
    const TableRows alternatives("MonthlyCalendarAlternativeDataManager",
        "Date,RewardID,Amount,Featured\n2024-03-01,gem,7,true\n2024-03-01,cup,8,\n2024-04-02,cup,9,\n2023-03-02,cup,1,\nsoon,cup,1,\n");
    const TableRows days("MonthlyCalendarDataManager", "ID,RewardID,Amount,Featured\n1,coin,100,\n2,coin,200,\n");
    MonthlyCalendarDataManager& calendar = MonthlyCalendarDataManager::Instance();
    EXPECT_EQ(calendar.GetData("1")->RewardEntry()->itemID, "gem");
    EXPECT_TRUE(calendar.GetData("1")->Featured);
    EXPECT_EQ(calendar.GetData("2")->RewardEntry()->Amount, 200);
    EXPECT_TRUE(MonthlyCalendarAlternativeDataManager::Instance().GetData(1)->UsedForUpdate);

    TFUtils::UpdateServerTime(DateTime(2024, 4, 1, 12, 0, 0, Zone::Utc));
    calendar.UpdateMonthlyRewardListByAlternativeCalendar();
    EXPECT_EQ(calendar.GetData("2")->RewardEntry()->Amount, 9);
    EXPECT_EQ(calendar.GetData("1")->RewardEntry()->Amount, 100); // its own again
    EXPECT_EQ(calendar.cachedAlternativeMonth, 4);

    const TableRows bonuses("MonthlyCalendarBonusDataManager", "ClaimTarget,RewardID,Amount\n7,gem,50\n");
    EXPECT_EQ(MonthlyCalendarBonusDataManager::Instance().GetData("7")->ClaimTarget, 7);
}

TEST(Achievements, AreAlwaysCountedButReportedOnlyWhenSignedIn)
{
    using enum AchievementConditionType;
    Game game("front end");
    const TableRows rows("GameAchievementDataDataManager", R"([
        {"ID": "wins", "Condition": "Daily_Win_PVE", "ConditionCount": 4, "ResetType": "Daily", "AchievementID_Google": "w"},
        {"ID": "rich", "Condition": "Currency:coin", "ConditionCount": 10, "AchievementID_Google": "Need_Real_ID"},
        {"ID": "road", "Condition": "LeagueProgress:0,Nowhere", "ConditionCount": 0, "AchievementID_Google": "r"},
        {"ID": "crowd", "Condition": "Roster_Size", "ConditionCount": 3}])");
    GameAchievementDataDataManager& achievements = GameAchievementDataDataManager::Instance();
    const LKPlayerData& player = PlayerInfoScript::Player();
    PlatformGames& services = Services::Get().games;
    achievements.SetAchievement(Daily_Win_PVE, 1);
    achievements.SetCurrencyAchievement("coin", 10);
    EXPECT_FALSE(player.IsExperienced("rich"));

    services.userId = "somebody";
    services.Authenticate(nullptr);
    achievements.SetAchievement(Daily_Win_PVE, 1);
    EXPECT_EQ(services.progress["w"], 50);
    achievements.SetAchievement(Daily_Win_PVE, 5);
    achievements.SetCurrencyAchievement("coin", 1);
    achievements.CheckLeagueProgressAchievement();
    EXPECT_EQ(services.progress["w"], 100);
    EXPECT_EQ(services.progress["r"], 100) << "a target of 0 is reached";
    EXPECT_FALSE(services.progress.Contains("Need_Real_ID"));
    EXPECT_TRUE(player.IsExperienced("wins"));

    achievements.ClearDailyAchievements();
    EXPECT_FALSE(player.IsExperienced("wins") || player.IsExperienced("Daily_Win_PVE"));
    EXPECT_TRUE(player.IsExperienced("rich"));

    AllianceManager::Instance()->PlayerAlliance = nullptr;
    achievements.CheckRosterSize_FactionMS(3);
    EXPECT_FALSE(player.IsExperienced("crowd"));
    AllianceManager::Instance()->PlayerAlliance = New<AllianceData>(AllianceData{.Name = "Teapots"});
    achievements.CheckRosterSize_FactionMS(3);
    EXPECT_TRUE(player.IsExperienced("crowd"));
    EXPECT_EQ(achievements.CreateBaseChatEntry().TargetAlliance, "Teapots");

    achievements.Load();
    EXPECT_EQ(achievements.CurrencyAchievementList.Count(), 1);
}
