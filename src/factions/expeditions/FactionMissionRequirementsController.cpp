#include "factions/expeditions/FactionMissionRequirementsController.h"

#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/OutingEvents.h"
#include "factions/expeditions/TierUpItems.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using OutingMember = FactionMissionRequirementMemberEntry;
using OutingNeeds = FactionMissionRequirementsController;
using enum FactionMissionState;

// ---- A member

DESCRIBE(FactionMissionRequirementMemberEntry)
{
    FIELDS(playerNameText, rankText, levelText, lastOnlineText, ssPutInMissionText)
    BUTTONS(OnclickMemberEntry)
}

void OutingMember::Populate(const GetFactionMissionJoinedMemberResponse& member, int rank)
{
    m_id = member.userID;
    const Ptr<FactionPermissionData> role = FactionPermissionsDataManager::Instance().GetData(member.role);
    playerNameText->SetText(Text::Literal(member.userName));
    rankText->SetText(Grouped(rank));
    levelText->SetText((role ? role->Name() : ZQXLocalization::Get("!!ALLIANCE_RANK_RECRUITS")) + " · " +
                       ZQXLocalization::Fill("!!FACTION_MEMBER_TILE_LEVEL", member.level));
    lastOnlineText->SetText(FactionR23Util::GetLastOnlineText(member.lastOnline));
    ssPutInMissionText->SetText(Grouped(member.joinedSSCount));
}
void OutingMember::OnclickMemberEntry()
{
    if (UIManager::Instance()->IsIdle())
        FactionPlayerProfileController::OpenPlayerProfile(
            m_id, AllianceManager::Instance()->PlayerAlliance, /*requested=*/false, &FactionPlayerProfileController::TellThatHeIsGone);
}

// ---- The screen

DESCRIBE(FactionMissionRequirementsController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_requirements");
    FIELDS(participantText, noMemberJoinedText, startTimeText, returnTimeText, contentParent, startTooltipTarget, returnTooltipTarget)
    FIELDS(requirementMemberEntryTemplate, tierUpItems)
    BUTTONS(OnClickClose, OnClickStartTimeTooltip, OnClickReturnTimeTooltip)
}

Routine OutingNeeds::PushRoutine(Ptr<ScreenInfo> info)
{
    _cachedMissionData = info->Get<Ptr<FactionMissionsData>>("missionData");
    _cachedMissionResponseData = info->Get<Ptr<FactionMissionResponseData>>("missionResponseData");
    Populate(info->Get<List<GetFactionMissionJoinedMemberResponse>>("joinedMembers"));
    EverySecond(this, &OutingNeeds::ShowTimes);
    Follow(this, _cachedMissionResponseData->OnMissionComplete, &OutingNeeds::OnMissionComplete);
    Follow(this, _cachedMissionResponseData->OnChangeMission, &OutingNeeds::OnMissionComplete);
    co_await UIScreen::PushRoutine(info);
}
void OutingNeeds::OnMissionComplete() { StartRoutine(CloseWhenOnTop(this)); }

void OutingNeeds::Populate(const List<GetFactionMissionJoinedMemberResponse>& members)
{
    const int joined = members.Count(), needed = _cachedMissionData->LaunchRequirement;
    participantText->SetText(FactionR23Util::ApplyColorToString(Grouped(joined), joined < needed ? "red" : "lime") + "/" + Grouped(needed));
    Switch(noMemberJoinedText, joined == 0);
    tierUpItems->Populate(*_cachedMissionData);
    Empty(contentParent);
    int rank = 0;
    for (const GetFactionMissionJoinedMemberResponse& member : members)
        Instantiate(requirementMemberEntryTemplate, contentParent)->Populate(member, ++rank);
}

void OutingNeeds::ShowTimes()
{
    FactionMissionResponseData& mission = *_cachedMissionResponseData;
    mission.OnTimeCountEnd(); // the tile below may notice it later
    const int left = std::max(mission.SecondsLeft(), 0);
    const bool isAway = mission.State == Journey || mission.State == Returned;
    const auto show = [](const Ref<Text>& label, int seconds) { label->SetText(FactionR23Util::BuildSeasonDaysString(uint32_t(seconds))); };
    show(startTimeText, isAway ? 0 : mission.State == Preparation ? left : _cachedMissionData->PreparationTime);
    show(returnTimeText, mission.State == Journey ? left : mission.State == Returned ? 0 : _cachedMissionData->JourneyTime);
}

static void Explain(const Ref<SceneObject>& target, const char* text)
{
    UIToolTipController::Instance()->Show(
        target, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = 420}, ZQXLocalization::Get(text));
}
void OutingNeeds::OnClickStartTimeTooltip() { Explain(startTooltipTarget, "!!FACTION_MISSION_REQUIREMENT_START_TIME_TOOLTIP"); }
void OutingNeeds::OnClickReturnTimeTooltip() { Explain(returnTooltipTarget, "!!FACTION_MISSION_REQUIREMENT_RETURN_TIME_TOOLTIP"); }
