#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "events/contests/ContestNews.h"
#include "events/contests/PresentedContests.h"
#include "net/TFServerOp.h"

#include <optional>

class CSSManager_R44;
class RBECarouselData;
class RBEEventData;
class RBELeaderboard;
class RBEPointMethodData;
class RBEPointMethodEntry;
class RBESegmentRange;
class RBESegmentRuleData_r34;
class RBEUser;
enum class RBE_STATUS : int;
struct RBEProgressBarData_UIBattle_R44;

// Contests: events with points, milestones and ranks. The server counts; this keeps what it has said, and answers what it means.
//
//     const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(contest->ID); // none: the player takes no part
class RBEManager : public ZQXSingleton<RBEManager> {
    COMPONENT(RBEManager, ZQXSingleton<RBEManager>)
public:
    // ---- The player's progress
    Ptr<RBEUser> GetRBEUser(std::string_view eventId) const;
    Ptr<RBEUser> GetRBEUserForCSS(std::string_view eventId) const; // also under the id with the player's suffix

    // ---- Contests
    Ptr<RBEEventData> GetRBEEventData(std::string_view id) const; // of those that are known to the player; may be none
    static RBE_STATUS GetRBEStatus(const RBEEventData& event);
    bool IsUpcomingRBE(std::string_view id) const { return listRBEUpcoming.Contains(id); }
    bool IsFactionRBENotJoined(const RBEEventData& event) const;
    bool isNewbieRBEAvailable() const;
    bool IsRBEAccessible() const; // the player takes part in one
    static bool IsRBEUnlocked();
    static bool IsVIPLock(const RBEEventData& event);                   // it is for VIPs, and the player is none
    int GetRBEMilestone(std::string_view eventId, int64_t score) const; // how many are reached; -1: it has none
    List<Ptr<RBEEventData>> GetListFeederRBE(const List<std::string>& ids, bool getUpcomingRBE) const;
    static List<Ptr<RBECarouselData>> GetListCarousel(std::string_view rbeId); // the cards that it shows now

    // ---- Who may join: each rule of a contest puts the player into one of its ranges, and there into a segment
    struct JoinableRange {
        int index = 0, segment = 0; // both from 0
    };
    struct Standing {
        int level = 0, talent = 0, factionTier = 0;
    };
    static List<std::string> CheckIfAnyRBEJoinable(); // ids
    static std::optional<List<JoinableRange>> getJoinableRangeIndex(
        const RBESegmentRuleData_r34& rules, const Standing& player); // none: not
    static bool CheckSegmentRequirement(const RBESegmentRange& range, const Standing& player);

    // ---- Tasks. One without an end of its own ends with its contest, which may be none.
    static List<Ptr<RBEPointMethodEntry>> GetRBEPointMethodList(const Ptr<RBEEventData>& event); // for the player's league
    Ptr<RBEPointMethodEntry> GetTaskData(const RBEEventData& event, std::string_view taskId) const;
    static int64_t SecondsUntilPMEnd(const Ptr<RBEPointMethodData>& task, const Ptr<RBEEventData>& event); // -1: never
    static bool PMIsRunning(const Ptr<RBEPointMethodData>& task, const Ptr<RBEEventData>& event);
    static bool TaskInSchedule(const RBEPointMethodData& task);
    static int GetScoreBySchedule(const RBEPointMethodData& task); // -1: none for now

    // ---- What the player does
    static void RefreshRBEProgress();                                           // behind the ring; then onRefreshRBEProgress
    void ClaimFreeSS(const Ptr<RBEEventData>& event, MessageCallback callback); // false also when no answer comes
    void ShowJoinFactionWarningPopup(Callback<> join = nullptr);                // a contest of factions, and the player is in none
    void CoJoinFaction();                                                       // as soon as no popup is in the way

    // ---- What the server says; the handlers of its messages call these
    void ParseRBEProgress(const Value& progresses);                                 // in place of all
    void ParseRBEProgress_Update(const Value& progresses);                          // in place of those that are named
    void ParseSingleRBEProgress(const std::string& eventId, const Value& progress); // null: the player has none any more
    void ParseRBEUpcoming(const Value& ids);
    void ParseFactionRBENotJoined(const Value& ids);
    void ParseRBEEvents(const Value& events);
    void UpdateLeagueTriggerRBE(const Value& events);
    void ParseRBELeaderboards(const Value& leaderboard);
    void ParseRBELeaderboardsFaction(const Value& members);
    void ParseRBEPointMethodAttemptProgress(std::string_view eventId, const Value& attempts);
    void RemoveDataRBEFromToastData(const RBEProgressBarData_UIBattle_R44& shown); // the results of a battle have shown it
    void TrackRBEMilestone(const Map<std::string, int64_t>& scores = {});          // for the reports; newer scores than the records have

    void CreateCssManagerInstance();
    void CheckRBEBroadcastingPopup() { news.Check(); }
    void OnEnabled() override;
    void OnDisabled() override;

    Ptr<CSSManager_R44> cssManager; // made at start-up
    PresentedContests presented;    // what the player has been told
    ContestNews news;               // starts and ends that the home tells of
    bool requestedGetActiveEvent = false;
    bool UseDebugLeaderboard = false;      // to look at full rankings
    bool isAvoidBroadcasting = false;      // the next home skips the check for such news
    bool ShouldShowClaimRewardAnim = true; // when all rewards of a contest are claimed

    List<Ptr<RBEUser>> lastRBEUserData;    // one for each contest of the player
    List<Ptr<RBEEventData>> lastRBEEvents; // joined or upcoming, or the faction has yet to join
    List<std::string> listRBEUpcoming, listFactionRBENotJoined;
    Ptr<RBELeaderboard> lastRBELeaderboard, lastRBELeaderboardFaction; // none before the first
    Ptr<RBEEventData> currentEvent;                                    // the one that was opened last
    Ptr<RBEEventData> rbeClaimFreeSS;                                  // whose free superstar is being claimed

    // Points that came while away from the front end, for its toasts.
    bool shouldShowRBEToast = false;
    ValueList dataForToast;
    std::string lastToastEventId;

private:
    void Apply(const RBEUser& progress);
    void AddKnown(const List<std::string>& ids);
    static void ShowChange();
    void OnShowHomeScreen(const Any& isShown);
    Routine GoToFactions();
    Routine TrackAtNextEnd(int64_t seconds);

    RoutineHandle m_nextEnd; // of a contest
};
