#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class FactionMissionResponseData;
class FactionMissionsData;
class Text;
class TierUpItems;
struct GetFactionMissionJoinedMemberResponse;

// Somebody who comes along on an outing.
class FactionMissionRequirementMemberEntry : public Component {
    COMPONENT(FactionMissionRequirementMemberEntry, Component)
public:
    void Populate(const GetFactionMissionJoinedMemberResponse& member, int rank);
    void OnclickMemberEntry(); // opens his profile

private:
    Ref<Text> playerNameText, rankText, levelText, lastOnlineText, ssPutInMissionText;
    std::string m_id;
};

// What an outing needs before it can leave, and who has joined it.
//
//     "joinedMembers": List<GetFactionMissionJoinedMemberResponse>; "missionResponseData", "missionData": the place and its mission
class FactionMissionRequirementsController : public UIScreen {
    COMPONENT(FactionMissionRequirementsController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    void OnClickClose() { Back(); }
    void OnClickStartTimeTooltip();
    void OnClickReturnTimeTooltip();

private:
    void Populate(const List<GetFactionMissionJoinedMemberResponse>& members);
    void ShowTimes();
    void OnMissionComplete();

    Ref<Text> participantText, noMemberJoinedText, startTimeText, returnTimeText;
    Ref<SceneObject> contentParent, startTooltipTarget, returnTooltipTarget;
    Ref<FactionMissionRequirementMemberEntry> requirementMemberEntryTemplate;
    Ref<TierUpItems> tierUpItems;

    Ptr<FactionMissionsData> _cachedMissionData;
    Ptr<FactionMissionResponseData> _cachedMissionResponseData;
};
