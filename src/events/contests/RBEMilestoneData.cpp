/*
 * Keeps the milestones of contests as ladders and finds steps in them by points and league. Both
 * readers, for the binary table and for JSON, send each row through AddStep, which appends a step
 * to the ladder that the row names. Steps are not sorted here, so the searches by points rely on
 * table rows whose points rise within a ladder.
 */
#include "events/contests/RBEMilestoneData.h"

#include "app/assets/ZQXResourceManager.h"
#include "data/ProtoTable.h"
#include "data/tables/RBEMilestonesProtobuf.pb.h"
#include "engine/ui/Image.h"

BATCH_TABLE(58, RBEMilestoneDataManager, "db_RBEMilestones.data", TableFormat::Protobuf)

using Step = RBEMilestoneData::Step;

// ---- A step

bool RBEMilestoneEntry::IsForLeague(int league) const
{
    if (league == kAnyLeague) return true;
    // A chase milestone must pass both checks. With MinLeague 3 and no chase league, leagues from
    // 3 up get it; with chase league 5 as well, only 5 does.
    return league >= MinLeague && (!IsChaseMileStone() || league == ChaseMilestoneLeagueReq);
}

void RBEMilestoneEntry::LoadMilestoneHighlightBackgroundToImage(const Ref<Image>& image) const
{
    if (image && !HighlightType.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/RBE/" + HighlightType, image);
}

// ---- A ladder

List<Step> RBEMilestoneData::GetMileStoneEntriesByLeague(int league) const
{
    // MilestoneIndex still counts the whole ladder, so the steps of one league may have gaps in
    // it, such as 1, 2, 4.
    List<Step> steps;
    for (const Step& step : m_steps)
        if (step->IsForLeague(league)) steps.Add(step);
    return steps;
}

Step RBEMilestoneData::GetNextMilestoneEntry(int64_t points, int league) const
{
    // Strictly above: on a ladder of 100, 200, 300, a player with 100 points gets 200, and one
    // with 300 gets none.
    return m_steps.Find([&](const Step& step) { return step->IsForLeague(league) && step->MilestonePoint > points; });
}

Step RBEMilestoneData::GetNextNextMilestoneEntry(int64_t points, int league) const
{
    const Step next = GetNextMilestoneEntry(points, league);
    // Goes on from the points of the next step, so 150 leads to 200 and then 300. A step with the
    // same points as the next one is passed over.
    return next ? GetNextMilestoneEntry(next->MilestonePoint, league) : nullptr;
}

template <class Predicate>
static Step FindLast(const List<Step>& steps, int league, Predicate matches)
{
    // Searches from the back, so the first hit is the last match in the ladder.
    const auto found =
        std::find_if(steps.rbegin(), steps.rend(), [&](const Step& step) { return step->IsForLeague(league) && matches(*step); });
    return found == steps.rend() ? nullptr : *found;
}

Step RBEMilestoneData::GetPreviousMilestoneEntry(int64_t points, int league) const
{
    return FindLast(m_steps, league, [&](const RBEMilestoneEntry& step) { return step.MilestonePoint < points; });
}

Step RBEMilestoneData::GetPreviousMilestoneEntry_R45(int64_t points, int league) const
{
    // Differs from the one above only at an exact hit: with 200 points on 100, 200, 300 this gives
    // 200, the other 100.
    return FindLast(m_steps, league, [&](const RBEMilestoneEntry& step) { return step.MilestonePoint <= points; });
}

Step RBEMilestoneData::GetLastMilestoneEntry(int64_t points, int league) const
{
    const Step last = FindLast(m_steps, league, [](const RBEMilestoneEntry&) { return true; });
    return last && last->MilestonePoint > points ? last : nullptr;
}

// ---- The table

RBEMilestoneEntry& RBEMilestoneDataManager::AddStep(std::string_view ladderID)
{
    RBEMilestoneData& ladder = RowFor(ladderID);
    const Step step = New<RBEMilestoneEntry>();
    ladder.AddMilestoneEntry(step);
    // Set after the step is added, so the first one gets 1. The ladder's pointer keeps the step
    // alive for the returned reference.
    step->MilestoneIndex = ladder.m_steps.Count();
    return *step;
}

void RBEMilestoneDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    const auto list = ReadProto<RBEMilestonesProto>(*bytes);
    for (const RBEMilestonesDataRaw& raw : list.items()) {
        RBEMilestoneEntry& step = AddStep(raw.rbemilestoneid());
        step.MilestoneNumID = raw.id();
        step.MilestonePoint = raw.milestonepoints();
        step.MinLeague = raw.minleaguereq();
        step.ChaseMilestoneLeagueReq = raw.chasemilestoneleaguereq();
        step.HighlightType = raw.highlighttype();
        step.ChaseReward = raw.chasereward();
        step.MilestoneODL = raw.milestoneodl();
        step.AddRewardEntry(raw.milestonerewards());
    }
}

void RBEMilestoneDataManager::ReadRecord(const Record& record)
{
    RBEMilestoneEntry& step = AddStep(record.Text("RBEMilestoneID"));
    COLUMN("ID", step.MilestoneNumID)
    COLUMN("MilestonePoints", step.MilestonePoint)
    COLUMN("MinLeagueReq", step.MinLeague)
    COLUMN("ChaseMilestoneLeagueReq", step.ChaseMilestoneLeagueReq)
    COLUMN("HighlightType", step.HighlightType)
    COLUMN("ChaseReward", step.ChaseReward)
    step.AddRewardEntry(record.Text("MilestoneRewards"));
}

Step RBEMilestoneDataManager::GetMilestoneEntryOfNumberID(int number, int league)
{
    // Ladders are not indexed by number, so this walks through them until a step fits both number
    // and league; kAnyLeague leaves the league out.
    for (const Ptr<RBEMilestoneData>& ladder : GetDatabase())
        for (const Step& step : ladder->m_steps)
            if (step->MilestoneNumID == number && step->IsForLeague(league)) return step;
    return nullptr;
}
