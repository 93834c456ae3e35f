#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

class SBGBoostActive;
class SBGSegmentData;

// All that the server says of the social box that the player looks at.
class SBGEventDetailsDataResponse {
public:
    // Both throw ValueError and leave everything as it was when a record lacks what it must have, or the tables lack its segment.
    void Read(const Value& box);
    void LoadFromDict(const Value& box); // also tells the player what is new, and remembers that he has seen it

    bool isNeedCheckBlueprint() const; // its tables are newer than ours
    bool isSBGUpgrading() const;       // the server is changing them just now

    int RemainingOf(int itemIndex) const { return ItemsAndRemainingAmount.Get(itemIndex); }

    std::string SbgShortID; // for players
    std::string SegmentID;
    Ptr<SBGSegmentData> segmentData;
    int LTCCost = 0, HCCost = 0;           // of one pull
    int refreshCount = 0;                  // how often it was filled up again
    Map<int, int> ItemsAndRemainingAmount; // by item index
    int CurrentLevel = 0, CurrentPoint = 0;
    uint32_t StartTimestamp = 0, EndTimestamp = 0; // Unix seconds
    int LastModified = 0;
    std::string pubnubChannel; // the first part of its channels' names
    static constexpr std::string_view pubnubChannelFormat = "sbg:{0}:ts:{1}:segment:{2}:box:{3}";
    std::string progressID; // of the level that the player shares with others

    int totalBoostActive = 0;
    List<Ptr<SBGBoostActive>> SharedBoosts, PersonalBoosts;
    List<int> sharedBoostsOutOfTime, personalBoostsOutOfTime; // places in those lists
    List<int> listItemUnlockedByBoost, listItemLockedByBoost;

    int BoxNumber = 0;
    int activeNumber = 0, totalPlayersinBox = 0;
    int boxContentVersion = -1, progressVersion = -1; // of the server's tables
    int blueprintVersion = -1;                        // of ours
    int lastLevelBonusClaimed = 0;
    List<int> listItemsPulled; // which somebody has drawn: these are hidden no more

private:
    void LoadContent(const Value& content, const Value& box);
    void LoadProgress(const Value& progress);
    void LoadPlayer(const Value& player);
    List<Ptr<SBGBoostActive>> LoadBoosts(const Value& records, bool isShared);
    static void TellNews(const Value& box, const SBGEventDetailsDataResponse& now);
};
