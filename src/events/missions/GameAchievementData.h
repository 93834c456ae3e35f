#pragma once
#include "data/DataManager.h"

class ChapterData;
class QuestData;
class ChatEntryInfo;

ENUM(AchievementConditionType, None = 0, Join_Alliance, Heal_Help, Login, Win_PVE, Win_PVP, AwakenWrestler, Currency, LeagueProgress,
    Daily_Win_PVE, Daily_Heal_Help, Roster_Size)
ENUM(AchievementCategoryType, OSAchievement = 0, GameAchievement, FactionMileStone)
ENUM(AchievementResetType, Never = 0, Daily)

// Something that the player achieves over time.
class GameAchievementData {
public:
    void Populate(const Record& record);

    std::string ID; // also the key under which the profile records it
    std::string Title, Description, AchievementTextureName, AchievementType;
    AchievementCategoryType Category = AchievementCategoryType::OSAchievement;
    AchievementResetType ResetType = AchievementResetType::Never;
    int Order = 0, Points = 0;
    bool Hidden = false, Achieved = false;
    List<std::string> RewardList;

    std::string ConditionString; // "Currency:SoftCurrency": the two that follow
    AchievementConditionType Condition = AchievementConditionType::None;
    List<std::string> ConditionArgs;
    int ConditionCount = 0; // the target
    bool Accumulate = false;

    // How the game services of the system call it.
    std::string AchievementID_iOS, AchievementID_Google, AchievementID_GoogleDev;
};

// The game counts by itself, in the profile, and reports the progress to the game services of the system.
class GameAchievementDataDataManager : public DataManager<GameAchievementData> {
    TABLE_MANAGER(GameAchievementDataDataManager)
public:
    // Keys under which the profile records milestones that the player has reached within a faction.
    static constexpr std::string_view sFactionBragPVEExpKey = "Faction-PVE-<league_id>";
    static constexpr std::string_view sFactionBragFCExpKey = "Faction-FC-<fc_id>";

    // What has happened.
    void SetAchievement(AchievementConditionType condition, int64_t count);
    void SetCurrencyAchievement(std::string_view currency, int64_t gained);
    void CheckLeagueProgressAchievement();
    void ClearDailyAchievements();

    // How far the player is now. Nothing is reported or recorded while nobody is signed in to the game services.
    void AchievementAchieved(AchievementConditionType condition, int64_t total);
    static void UpdateAchievement(const GameAchievementData& achievement, int64_t total);
    static void UpdatePlatformLeaderboardProgress();

    // Milestones within a faction are only recorded; nobody is told.
    static bool CheckFactionMileStone(std::string_view key); // true when it is reached just now
    static void CheckPVE_FactionMS(const Ptr<QuestData>& quest);
    static void CheckFC_FactionMS(const Ptr<ChapterData>& chapter, int points, std::string_view bossID) {}
    void CheckRosterSize_FactionMS(int size);

    // For messages about the last match.
    static List<std::string> PlayerWrestlerIDs();
    static List<std::string> OpponentWrestlerIDs();
    static std::string GetOpponentWrestlerID();        // of the first; may be empty
    static std::string OpponentWrestlersNameStrings(); // "Ann and Bob"
    static ChatEntryInfo CreateBaseChatEntry();

    List<Ptr<GameAchievementData>> CurrencyAchievementList, LeagueProgressAchievementList, RosterSizeAchievementList;

protected:
    void PostLoad() override;
    void Clear() override;
};
