#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class CountdownController_R44;
class FactionJoinMissonBORewardTierScript;
class FactionMissionResponseData;
class FactionMissionsData;
class Image;
class Sprite;
class Text;
class TierUpItems;
struct GetFactionMissionJoinedMemberResponse;

// One outing, large: what it brings, who comes along, and when it leaves or is back. From here the player sends his superstars.
//
//     "mission_data": Ptr<FactionMissionResponseData>
class FactionMissionPopupController : public UIScreen {
    COMPONENT(FactionMissionPopupController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_mission_popup";

    // The mission is over: back to the faction's home, with a word about it.
    static void LeaveCompleted();
    static void TeachClaim(); // the lesson about outings goes on there

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;

    void OnClickMissionSlot(); // to the roster
    void OnClickRush();
    void OnClickClose() { Back(); }
    void OpenMemberRequirements();

private:
    bool IsOnTop();
    void InitMissionInfo();
    void OnUpdateData();
    void OnMissionComplete();
    void UpdateReward();
    void UpdateStates();
    void UpdateButton();
    void OnTimeCountEnd();
    void HandleOnGetFactionMissionJoinedMembers(const List<GetFactionMissionJoinedMemberResponse>& members);

    Ref<Text> popupTitle, MissionDescription, memberJoindedText, stateTitle;
    Ref<Image> rewardIcon, rewardBgImageGlow, rewardFrameImage, rewardDescriptionBgImage, lightBot;
    Ptr<Sprite> startsLight, endsLight; // beside the countdown
    Ref<FactionJoinMissonBORewardTierScript> reward1, reward2;
    Ref<SceneObject> startAndEndStateObj, rushButton, joinButton, updateButton;
    Ref<TierUpItems> tierUpRequirement;
    Ref<CountdownController_R44> timer;

    Ptr<FactionMissionsData> missionData;
    Ptr<FactionMissionResponseData> missionResponeData;
};
