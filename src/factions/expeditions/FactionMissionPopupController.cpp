#include "factions/expeditions/FactionMissionPopupController.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionJoinMissonBORewardTierScript.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/OutingEvents.h"
#include "factions/expeditions/TierUpItems.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"

using OutingPopup = FactionMissionPopupController;
using enum FactionMissionState;

DESCRIBE(FactionMissionPopupController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_popup");
    FIELDS(popupTitle, MissionDescription, memberJoindedText, stateTitle, rewardIcon, rewardBgImageGlow, rewardFrameImage)
    FIELDS(rewardDescriptionBgImage, reward1, reward2, startAndEndStateObj, rushButton, joinButton, updateButton, tierUpRequirement, timer)
    FIELDS(lightBot, startsLight, endsLight)
    BUTTONS(OnClickMissionSlot, OnClickRush, OnClickClose, OpenMemberRequirements)
}

void OutingPopup::LeaveCompleted()
{
    FactionPROfficeData::ShowMissionCompletePopup();
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
}
void OutingPopup::TeachClaim()
{
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (!lessons) return;
    lessons->StopTutorial();
    lessons->AdvanceToState("FactionR23_PROffice_P2_State_12");
}

Routine OutingPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    missionResponeData = info ? info->TryGet<Ptr<FactionMissionResponseData>>("mission_data") : nullptr;
    missionData = missionResponeData ? missionResponeData->missionData() : nullptr;
    if (!missionData || missionResponeData->State == Returned) {
        co_await UIScreen::PushRoutine(info);
        StartRoutine(CloseWhenOnTop(this));
        co_return;
    }
    InitMissionInfo();
    OnUpdateData();
    tierUpRequirement->Populate(*missionData);
    timer->timed += Bind(this, &OutingPopup::OnTimeCountEnd);
    Follow(this, missionResponeData->OnChangeChangeData, &OutingPopup::OnUpdateData);
    Follow(this, missionResponeData->OnMissionComplete, &OutingPopup::OnMissionComplete);
    Follow(this, missionResponeData->OnChangeMission, &OutingPopup::OnMissionComplete);
    Follow(this, ICMultiplayerEvent::onGetFactionMissionJoinedMembers, &OutingPopup::HandleOnGetFactionMissionJoinedMembers);
    co_await UIScreen::PushRoutine(info);
}

bool OutingPopup::IsOnTop()
{
    const UIManager& stack = *UIManager::Instance();
    return stack.IsIdle() && stack.TopScreen() == Ref<UIScreen>(this);
}

// ---- The mission comes to an end, or makes room for another. A screen above this one notices by itself.

void OutingPopup::OnMissionComplete()
{
    if (UIManager::Instance()->TopScreen() == Ref<UIScreen>(this)) LeaveCompleted();
}
void OutingPopup::OnFocus()
{
    UIScreen::OnFocus();
    if (!missionData || !missionResponeData) return;
    if (missionResponeData->State == Returned || std::to_string(missionResponeData->ID) != missionData->ID) LeaveCompleted();
}

void OutingPopup::OnTimeCountEnd()
{
    missionResponeData->OnTimeCountEnd();
    if (!FactionPROfficeData::IsToBeTaught() || missionResponeData->State != Returned) return;
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
    TeachClaim();
}

// ---- What it shows

void OutingPopup::InitMissionInfo()
{
    popupTitle->SetText(ZQXLocalization::Get(missionData->MissionName()));
    MissionDescription->SetText(ZQXLocalization::Get(missionData->Description()));
    FactionManager::LoadMissionTypeImageInfo(missionData, rewardIcon, rewardBgImageGlow, rewardFrameImage, rewardDescriptionBgImage);
}

void OutingPopup::OnUpdateData()
{
    UpdateReward();
    UpdateButton();
    UpdateStates();
}

void OutingPopup::UpdateReward()
{
    const List<int>& objectives = missionResponeData->ListBO;
    for (size_t i = 0; i < 2; ++i)
        (i ? reward2 : reward1)
            ->Init(
                i < objectives.size() ? FactionBonusObjectivePoolDataManager::Instance().GetData(std::to_string(objectives[i])) : nullptr,
                missionResponeData);
}

void OutingPopup::UpdateStates()
{
    const FactionMissionState state = missionResponeData->State;
    const bool hasTime = state == Preparation || state == Journey;
    memberJoindedText->SetText(missionResponeData->GetMemberText());
    Switch(startAndEndStateObj, hasTime);
    stateTitle->SetText(ZQXLocalization::Get(state == Preparation ? "!!PROFFICE_MISSION_POPUP_STARTS_TITLE"
                                             : state == Journey   ? "!!PROFFICE_MISSION_POPUP_ENDS_TITLE"
                                                                  : "!!FACTION_OUTING_WAITS"));
    if (!hasTime) return;
    timer->SetEndTime(missionResponeData->TimeEnd);
    lightBot->SetSprite(state == Preparation ? startsLight : endsLight);
}

void OutingPopup::UpdateButton()
{
    const FactionMissionState state = missionResponeData->State;
    const bool isJoined = !missionResponeData->ListSS.empty(), isOpen = state != Locked && state != Returned;
    Switch(joinButton, isOpen && !isJoined);
    Switch(updateButton, isOpen && isJoined && state != Journey);
    Switch(rushButton, isJoined && state == Journey);
}

// ---- Ways on

void OutingPopup::OnClickMissionSlot()
{
    if (!IsOnTop()) return;
    UIManager& stack = *UIManager::Instance();
    stack.QueuePop();
    stack.QueuePush("frontEnd_roster_faction_loading_SS",
        New<ScreenInfo>(ScreenInfo{{"Mode", "FactionMission"}, {"MissionResponeData", missionResponeData}}));
}

void OutingPopup::OnClickRush()
{
    if (!IsOnTop()) return;
    const char* const hindrance = missionResponeData->ListSS.empty()     ? "!!PROFFICE_MISSION_CAN_NOT_RUSH_TOAST"
                                  : missionResponeData->State != Journey ? "!!PROFFICE_MISSION_CAN_NOT_RUSH_IF_NOT_JOURNEY_TOAST"
                                                                         : nullptr;
    if (hindrance) return Toast(hindrance);
    UIManager::Instance()->QueuePush(
        "frontEnd_faction_mission_rush_popup", New<ScreenInfo>(ScreenInfo{{"mission_data", missionResponeData}}));
}

void OutingPopup::OpenMemberRequirements()
{
    if (IsOnTop()) Multiplayer::ExecuteWithBlocking(Multiplayer::GetFactionMissionJoinedMembers(missionResponeData->slot - 1));
}
void OutingPopup::HandleOnGetFactionMissionJoinedMembers(const List<GetFactionMissionJoinedMemberResponse>& members)
{
    if (!IsOnTop()) return;
    UIManager::Instance()->QueuePush("frontEnd_faction_mission_requirements",
        New<ScreenInfo>(ScreenInfo{{"missionResponseData", missionResponeData}, {"missionData", missionData}, {"joinedMembers", members}}));
}
