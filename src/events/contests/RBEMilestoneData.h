#pragma once
#include "events/contests/RBEBoardEntry.h"
#include "events/contests/RBEGroupedDataManager.h"

class Image;

// A number of points at which a contest pays.
class RBEMilestoneEntry : public RBEBoardEntry {
public:
    RBEMilestoneEntry() : RBEBoardEntry(RBEBoardType::Milestone) {}

    bool IsMilestoneHasMultipleReward() const { return RewardEntries().size() > 1; }
    bool IsChaseMileStone() const { return ChaseMilestoneLeagueReq > 0; } // for one league alone
    bool IsForLeague(int league) const;
    void LoadMilestoneHighlightBackgroundToImage(const Ref<Image>& image) const;

    int MilestoneIndex = 0; // in its ladder, from 1
    int MilestonePoint = 0;
    int MilestoneNumID = 0; // how the server calls it
    int MinLeague = 0, ChaseMilestoneLeagueReq = 0;
    std::string MilestoneODL, HighlightType; // names of pictures
    std::string ChaseReward;
};

// A ladder of milestones.
class RBEMilestoneData {
public:
    using Step = Ptr<RBEMilestoneEntry>;

    void AddMilestoneEntry(Step step) { m_steps.Add(std::move(step)); }
    List<Step> GetMileStoneEntriesByLeague(int league) const;
    Step GetLastMilestoneEntry() const { return m_steps.empty() ? nullptr : m_steps.back(); }

    // Among the steps of a league; none when there is no such step.
    Step GetNextMilestoneEntry(int64_t points, int league) const; // the first above the points
    Step GetNextNextMilestoneEntry(int64_t points, int league) const;
    Step GetPreviousMilestoneEntry(int64_t points, int league) const;     // the last below them
    Step GetPreviousMilestoneEntry_R45(int64_t points, int league) const; // the last that they reach
    Step GetLastMilestoneEntry(int64_t points, int league) const;         // unless they reach it

    std::string ID;

private:
    friend class RBEMilestoneDataManager;
    List<Step> m_steps;
};

class RBEMilestoneDataManager : public RBEGroupedDataManager<RBEMilestoneData> {
    BINARY_TABLE_MANAGER(RBEMilestoneDataManager)
public:
    Ptr<RBEMilestoneEntry> GetMilestoneEntryOfNumberID(int number, int league); // the first in any ladder, or none
    void ReadRecord(const Record& record) override;                             // a step as JSON

private:
    RBEMilestoneEntry& AddStep(std::string_view ladderID);
};
