#include "events/missions/GameAchievementData.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerName.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Services.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/SQSettings.h"
#include "sdk/AnalyticsPackage.h"
#include "social/ChatEntryInfo.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

constexpr std::string_view kDevelopmentMarker = ".dev"; // in the identifier of such a build
constexpr std::string_view kTalentLeaderboard = "total_talent";
constexpr std::string_view kUnregistered = "Need_Real_ID"; // the game services do not know the achievement yet

// ---- The table

BATCH_TABLE(42, GameAchievementDataDataManager, "db_Achievements.json", TableFormat::OldJson)
COLUMNS(GameAchievementData)
{
    COLUMN("ID", ID)
    COLUMN("Order", Order)
    COLUMN("Title", Title)
    COLUMN("Desc", Description)
    COLUMN("Condition", ConditionString)
    COLUMN("ConditionCount", ConditionCount, INT32_MAX)
    COLUMN("Accumulate", Accumulate, true)
    COLUMN("AchievementID_iOS", AchievementID_iOS)
    COLUMN("AchievementID_Google", AchievementID_Google)
    COLUMN("AchievementID_GoogleDev", AchievementID_GoogleDev)
    COLUMN("AchievementType", AchievementType)
    COLUMN("Texture", AchievementTextureName)
    COLUMN("Points", Points)
    COLUMN("Hidden", Hidden, true)
    COLUMN("ResetType", ResetType)
    COLUMN("AchievementCategory", Category)
    COLUMN("Rewards", RewardList)

    const List<std::string> parts = Split(ConditionString, ':');
    Condition = Parse(parts[0], AchievementConditionType::None);
    if (parts.size() > 1) ConditionArgs = Split(parts[1], ',');
}

void GameAchievementDataDataManager::PostLoad()
{
    for (const Ptr<GameAchievementData>& row : GetDatabase()) {
        if (row->Condition == AchievementConditionType::Currency) CurrencyAchievementList.Add(row);
        if (row->Condition == AchievementConditionType::LeagueProgress) LeagueProgressAchievementList.Add(row);
        if (row->Condition == AchievementConditionType::Roster_Size) RosterSizeAchievementList.Add(row);
    }
}

void GameAchievementDataDataManager::Clear()
{
    DataManager::Clear();
    CurrencyAchievementList.clear();
    LeagueProgressAchievementList.clear();
    RosterSizeAchievementList.clear();
}

// ---- Counting

static bool IsRecorded(const GameAchievementData& achievement) { return PlayerInfoScript::Player().IsExperienced(achievement.ID); }

void GameAchievementDataDataManager::SetAchievement(AchievementConditionType condition, int64_t count)
{
    if (condition == AchievementConditionType::None) return;
    AchievementAchieved(condition, PlayerInfoScript::Player().AccumulateExperience(NameOf(condition), count));
}

void GameAchievementDataDataManager::AchievementAchieved(AchievementConditionType condition, int64_t total)
{
    for (const Ptr<GameAchievementData>& row : GetDatabase())
        if (row->Condition == condition && !IsRecorded(*row)) UpdateAchievement(*row, total);
}

void GameAchievementDataDataManager::SetCurrencyAchievement(std::string_view currency, int64_t gained)
{
    for (const Ptr<GameAchievementData>& row : CurrencyAchievementList)
        if (!row->ConditionArgs.empty() && row->ConditionArgs[0] == currency)
            UpdateAchievement(*row, PlayerInfoScript::Player().AccumulateExperience(row->ConditionString, gained));
}

// The arguments are a difficulty and chapters; the answer is the mean of their shares of stars.
static int PercentOfStars(const List<std::string>& arguments)
{
    const int difficulty = TFUtils::GetIntValue(arguments[0]);
    float shares = 0;
    int chapters = 0;
    for (size_t i = 1; i < arguments.size(); ++i) {
        const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(arguments[i]);
        if (!chapter) continue;
        int possible = 0, earned = 0;
        shares += PlayerInfoScript::Progress().ChapterQuestCompRate(difficulty, chapter, possible, earned);
        ++chapters;
    }
    return chapters ? ToInt(shares / float(chapters) * 100) : 0;
}

void GameAchievementDataDataManager::CheckLeagueProgressAchievement()
{
    for (const Ptr<GameAchievementData>& row : LeagueProgressAchievementList)
        if (!IsRecorded(*row) && row->ConditionArgs.size() >= 2) UpdateAchievement(*row, PercentOfStars(row->ConditionArgs));
}

void GameAchievementDataDataManager::ClearDailyAchievements()
{
    for (const Ptr<GameAchievementData>& row : GetDatabase()) {
        if (row->ResetType != AchievementResetType::Daily) continue;
        PlayerInfoScript::Player().ClearExperience(row->ID);
        PlayerInfoScript::Player().ClearExperience(NameOf(row->Condition));
    }
}

// ---- Reporting. A report that fails is made good by the next one.

void GameAchievementDataDataManager::UpdateAchievement(const GameAchievementData& achievement, int64_t total)
{
    PlatformGames& games = Services::Get().games;
    if (!games.IsAuthenticated()) return;
    const bool isDevelopment = SQSettings::BundleIdentifier().find(kDevelopmentMarker) != std::string::npos;
    const std::string& platformID = isDevelopment ? achievement.AchievementID_GoogleDev : achievement.AchievementID_Google;
    const bool isReached = total >= achievement.ConditionCount;
    if (!platformID.empty() && platformID != kUnregistered)
        games.ReportProgress(platformID, isReached ? 100 : 100.0 * double(total) / std::max(1, achievement.ConditionCount), nullptr);

    if (!isReached || IsRecorded(achievement)) return;
    PlayerInfoScript::Player().SetExperience(achievement.ID);
    if (!platformID.empty()) AnalyticsPackage::Events().TrackAchievement({platformID, achievement.Title, achievement.AchievementType});
}

void GameAchievementDataDataManager::UpdatePlatformLeaderboardProgress()
{
    PlatformGames& games = Services::Get().games;
    if (games.IsAuthenticated())
        games.ReportScore(kTalentLeaderboard, PlayerInfoScript::Resources().GetTotalTalentOfAllWrestlers(), nullptr);
}

// ---- Milestones within a faction

bool GameAchievementDataDataManager::CheckFactionMileStone(std::string_view key)
{
    if (!AllianceManager::IsInFaction() || PlayerInfoScript::Player().IsExperienced(key)) return false;
    PlayerInfoScript::Player().SetExperience(key);
    return true;
}

void GameAchievementDataDataManager::CheckPVE_FactionMS(const Ptr<QuestData>& quest)
{
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (chapter && !chapter->LimitedTimeChapter()) CheckFactionMileStone(ReplaceAll(sFactionBragPVEExpKey, "<league_id>", chapter->ID));
}

void GameAchievementDataDataManager::CheckRosterSize_FactionMS(int size)
{
    for (const Ptr<GameAchievementData>& row : RosterSizeAchievementList)
        if (row->ConditionCount <= size) CheckFactionMileStone(row->ID);
}

// ---- For messages about the last match

static List<Ptr<WrestlerData>> FormsOf(const List<Ptr<WrestlerItem>>& lineup)
{
    List<Ptr<WrestlerData>> forms;
    for (const Ptr<WrestlerItem>& wrestler : lineup)
        if (wrestler && wrestler->Form) forms.Add(wrestler->Form);
    return forms;
}

static List<std::string> IDsOf(const List<Ptr<WrestlerItem>>& lineup)
{
    List<std::string> ids;
    for (const Ptr<WrestlerData>& form : FormsOf(lineup)) ids.emplace_back(form->ID);
    return ids;
}

List<std::string> GameAchievementDataDataManager::PlayerWrestlerIDs() { return IDsOf(PlayerInfoScript::State().PlayerWrestlers); }
List<std::string> GameAchievementDataDataManager::OpponentWrestlerIDs() { return IDsOf(PlayerInfoScript::State().OpponentWrestlers); }

std::string GameAchievementDataDataManager::GetOpponentWrestlerID()
{
    const List<std::string> ids = OpponentWrestlerIDs();
    return ids.empty() ? "" : ids[0];
}

std::string GameAchievementDataDataManager::OpponentWrestlersNameStrings()
{
    List<std::string> names;
    for (const Ptr<WrestlerData>& form : FormsOf(PlayerInfoScript::State().OpponentWrestlers)) names.Add(form->Name());
    return JoinTexts(names, " and ");
}

ChatEntryInfo GameAchievementDataDataManager::CreateBaseChatEntry()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    ChatEntryInfo entry;
    entry.UDID = player.ID;
    entry.UserName = NameAmongOthers(player);
    if (AllianceManager::IsInFaction()) entry.TargetAlliance = AllianceManager::Instance()->PlayerAlliance->Name;
    return entry;
}
