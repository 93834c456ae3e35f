#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>
#include <string_view>

class GachaEventStatus;
class Image;

// A contest.
class RBEEventData {
public:
    static constexpr int kFaction = 1; // EventType

    void LoadRBECurrencyID(const Ref<Image>& image);
    bool IsActive() const;
    List<Ptr<GachaEventStatus>> GetListLinkedGacha();

    std::string ID, EventName, SidebarIcon, EventCarouselID;
    DateTime EndTime;
    bool Joined = false; // the player takes part
    int EventType = 0;
};

class RBEEventDataManager {
public:
    static RBEEventDataManager& Instance();
    Ptr<RBEEventData> GetDataR42(std::string_view id); // also for ids with a player's suffix
};

class RBEMilestoneEntry;

// How far the player is in a contest.
class RBEUser {
public:
    Ptr<RBEMilestoneEntry> GetMilestoneEntry(int score); // the highest one reached
    int GetPMAttemptCount(std::string_view pointMethodID) const; // how often that task has paid
    void AddClaimableMilestone(const Ptr<RBEMilestoneEntry>& entry);

    Ptr<RBEEventData> Event;
    List<Ptr<RBEMilestoneEntry>> ClaimableMilestones;
};
