#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "net/HubEvent.h"

class RCData;
class RCSegmentData;
class Value;

// A task of the challenge, and how far the player is with it.
class RCEntry {
public:
    bool isUnlocked() const;
    bool IsClaimable() const;
    int ShownProgress() const; // never more than is asked for

    int progress = 0;
    int64_t unlockTime = 0; // Unix seconds, as all times here
    bool isClaimed = false;
    Ptr<RCData> Form;
};

// The challenge for players who come back after a long time: tasks that open day by day. The profile's `rcManager` names this one
// while a challenge runs. It remembers on the device which tasks the player has seen.
class RCManager_R55 : public DetachedSingleton<RCManager_R55> {
public:
    static RCManager_R55& OfPlayer(); // begins to run if it did not
    static void End();                // the profile has none any more

    // False when there is no challenge that still runs; then nothing changes.
    bool Populate(const Value& data);
    bool PopulateInRCTutorial(); // before the server has told of it: by the player's league, from now on

    bool IsActive() const;
    bool IsNewTaskUnlocked() const; // since the player last looked
    bool HaveClaimableReward() const;
    int64_t GetLatestTaskUnlockedTime() const; // 0 without any
    Ptr<RCEntry> GetLatestTaskUnlockedEntry() const;

    void SaveDataToLocal(); // the player has looked
    void LoadDataFromLocal();

    void DoUpdate(); // in each frame
    void UpdateRcProgress(const std::string& taskId, int progress, bool isFromServer);
    void OnClaimedReward(const std::string& taskId);
    void DebugUnlockNextRcTask(const std::string& taskId, int64_t unlockMilliseconds);
    void DebugCompleteTask(const std::string& taskId);

    Ptr<RCSegmentData> currentRcSegment;
    int64_t startTime = 0, endTime = 0;
    List<Ptr<RCEntry>> entries; // in the order in which they open
    Ptr<RCEntry> nextTaskUnlock;
    HubEvent<const Ptr<RCEntry>&> onNewTaskUnlocked, onNewTaskClaimable, onTaskClaimed;
    HubEvent<> onChallengeEnded;

private:
    void Begin(Ptr<RCSegmentData> segment, int64_t start, List<Ptr<RCEntry>> tasks);
    Ptr<RCEntry> FindTask(const std::string& id) const;
    Ptr<RCEntry> FindNextToUnlock() const;

    int64_t lastTaskUnlockedTime = 0, lastStartTime = -1; // what the player has seen
    int updateCount = 0;
};
