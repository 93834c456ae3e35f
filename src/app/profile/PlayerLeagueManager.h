#pragma once
#include "app/profile/FeatureGating.h"
#include "app/profile/PlayerLeague.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "ui/popups/ToastController.h"

class ChapterData;
class PlayerLaurelRewardEventManager;

// A tour that the league has opened for this player alone.
struct LeagueTriggerLTT {
    std::string id; // a book
    int startTime = 0, endTime = 0;
};

// A contest that the league has opened for this player alone.
class LeagueTriggerRBE {
public:
    static constexpr std::string_view ID_KEY = "id", START_TIME_KEY = "st", END_TIME_KEY = "et";

    Value SerializeDataToDict() const;
    void UpdateDataFromCache(const Value& data);

    std::string id, startTime, endTime;
};

// The player's way through the leagues, and what opens on it. The server owns all of it; a copy for each player is kept on the
// device, so that the next start shows it at once and asks only for what is newer.
//
//     if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Faction)) ...
class PlayerLeagueManager : public Shared {
public:
    static constexpr int defaultLeagueLevel = 1;

    PlayerLeagueManager();

    int CurrentLeagueLevel() const;
    const Ptr<PlayerLaurelRewardEventManager>& LaurelRewardManager();
    const Ptr<PlayerDailyMissionManager>& GetDailyMissionManager() const { return currentPlayerLeague->playerDailyMission; }

    void GetLeagueData(bool isForce);
    void ForceUpdateData();
    void UpdateLeagueData(const Value& data, bool isDataChange); // a change, or the answer to GetLeagueData
    void UpdateDailyMission(const Value& data);
    int LocalLastUpdatedTime();
    bool IsOnItsWay(); // a new device learns the league some seconds after the start, and takes all for locked until then
    void SetLocalLastUpdatedTime(int time) { m_lastUpdate = time; }
    void ReadCacheOfPlayer(); // again, now that it is known who plays
    void ResetLocalCache();
    void SaveDataToLocalCache();
    void CheckBadgeLeagueObjective();
    void ShowObjectiveToast(); // those held back during a battle
    void OnDailyMissionClaimFailed() { ForceUpdateData(); }
    void OnObjectiveClaimFailed();

    bool IsFeatureUnlocked(FeatureGating feature) const;
    static int GetFeatureUnlockLevel(FeatureGating feature);
    static std::string WhenOpens(FeatureGating feature);                                       // "Opens in league 3", for what is locked
    bool IsFeatureUnlockedR52(int league) const { return league == CurrentLeagueLevel() + 1; } // opens with the next one
    static List<FeatureGating> GetUnlockedFeaturesByLeague(int level);
    List<Ptr<ChapterData>> GetUnlockedTheRoadsByLeague(int level);
    List<Ptr<ChapterData>> GetUnlockedLTTsByLeague(int level);
    static std::string GetLOCStringByFeature(FeatureGating feature); // a text key
    bool CanAccessEventMenu() const;

    Ptr<PlayerLeague> currentPlayerLeague;
    List<LeagueTriggerLTT> listTriggerLTT;
    List<LeagueTriggerRBE> listTriggerRBE;
    List<std::string> leagueTriggerLTTServer; // "book:start:end"
    bool isRetroactiveRewardClaimed = false;
    List<Ptr<ToastController::QueueItem>> queueObjectiveToast;
    Map<std::string, int64_t> leagueUpHistoryDict; // when each level was reached

private:
    using Chapters = Map<int, List<Ptr<ChapterData>>>; // by league level

    Routine UpdateLeagueWhenStarted(Value data, bool isDataChange);
    bool LoadDataFromCache();
    Value GenerateDictionaryFromData();
    void UpdateTriggerLTT();
    void PopulateGachaEventLeagueLevel();

    Ptr<PlayerLaurelRewardEventManager> m_laurelReward;
    Chapters m_theRoad, m_tours;
    int m_lastUpdate = -1;
    std::string m_cachePlayer; // whose cache was read
};
