#include "factions/boss/ScoutMissionInfo.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionData.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

ScoutMissionInfo::ScoutMissionInfo(int day, std::string_view id, int talent)
    : Form(ScoutMissionDataManager::Instance().GetData(id)), currentTalent(talent), missionIndex(day)
{
    mileStoneIdx = GetMilestoneIndex(talent);
    if (Form) scoutBoostItem = New<ScoutBoostItem>(Form->RewardID, mileStoneIdx);
}

int ScoutMissionInfo::GetMilestoneIndex(int ofTalent) const { return Form ? Form->GetMilestone(ofTalent) : -1; }

int ScoutMissionInfo::GetNewTalent(const WrestlerItem& superstar) const
{
    return currentTalent - (assignedWrestler ? assignedWrestler->Talent() : 0) + superstar.Talent();
}

bool ScoutMissionInfo::IsUsedForScoutMission(const WrestlerItem& superstar) const
{
    return assignedWrestler && assignedWrestler->Form->ID == superstar.Form->ID;
}

void ScoutMissionInfo::UpdateTalent(int newTalent)
{
    currentTalent = newTalent;
    if (Form) {
        mileStoneIdx = GetMilestoneIndex(newTalent);
        scoutBoostItem = New<ScoutBoostItem>(Form->RewardID, mileStoneIdx);
    }
    ScoutMissionManager::onMissionProgressUpdate(newTalent);
}

static Ptr<WrestlerItem> FindSent(const std::string& playerId, const std::string& superstarId)
{
    if (superstarId.empty()) return nullptr;
    if (playerId == PlayerInfoScript::Player().ID)
        return PlayerInfoScript::Resources().Wrestlers.Find([&](const Ptr<WrestlerItem>& one) { return one->Form->ID == superstarId; });
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(superstarId);
    return row ? New<WrestlerItem>(row, 0) : nullptr;
}

void ScoutMissionInfo::UpdateParticipantData(const Value& sent)
{
    List<ScoutMemberInfo>& members = Members.emplace();
    const AllianceManager& factions = *AllianceManager::Instance();
    for (const std::string& id : factions.PlayerAlliance->MemberIds) {
        const Ptr<AllianceUserData> member = factions.GetAllianceUserData(id);
        if (!member) continue; // the server knows him, the game does not yet
        const Value part = TFUtils::TryLoadDict(sent, id);
        if (part.IsNull()) members.Add({member, 0, nullptr});
        else members.Add({member, TFUtils::LoadInt(part, "talent", 0), FindSent(id, TFUtils::LoadString(part, "ss_id", ""))});
    }
    int64_t together = 0;
    for (const ScoutMemberInfo& member : members) together += member.talent;
    if (together > currentTalent) UpdateTalent(int(std::min<int64_t>(together, INT_MAX))); // some have gone since the mission was told
}
