#include "factions/boss/ScoutMissionData.h"

#include "data/FlatTable.h"
#include "data/tables/ScoutMission_generated.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"

FLAT_TABLE(0, ScoutMissionDataManager, "db_ScoutMission.bin", ScoutMissionFlatBuffer, ID)

static ScoutMissionSlotRequirement ReadRequirement(std::string_view text)
{
    ScoutMissionSlotRequirement needed;
    for (const std::string& part : Split(text, ',')) {
        const std::string value = part.substr(std::min(part.find(':'), part.size() - 1) + 1);
        if (part.find("group:") != std::string::npos) needed.EraGroupIDs.Add(value);
        else if (part.find("superstar:") != std::string::npos) needed.SuperStarID = value;
        else if (part.find("gender:") != std::string::npos) needed.Gender = value == "1" ? GenderType::Female : GenderType::Male;
    }
    return needed;
}

bool ScoutMissionSlotRequirement::DoesWrestlerMeetRequirements(const WrestlerItem& superstar) const
{
    const Ptr<SSGroupData> group = superstar.Form ? superstar.Form->SSGroup() : nullptr;
    if (!group || (Gender != GenderType::Universal && Gender != group->Gender())) return false;
    if (!SuperStarID.empty()) return superstar.CanHeFightThisMatch(SuperStarID, GenderType::Universal, /*exact=*/false);
    return superstar.CanHeFightThisMatch(EraGroupIDs, /*matchAll=*/true);
}

void ScoutMissionData::Populate(const ScoutMissionFlatBufferDataRaw& raw)
{
    TalentRequirement = ListOf(raw.A0());
    RewardID = View(raw.A1());
    if (const std::string_view needed = View(raw.A2()); !needed.empty()) SSRequirement = ReadRequirement(needed);
}

int ScoutMissionData::GetMilestone(int talent) const
{
    int reached = -1;
    for (int i = 0; i < TalentRequirement.Count(); ++i)
        if (talent >= TalentRequirement[size_t(i)]) reached = i;
    return reached;
}
