#include "factions/expeditions/FactionPROfficeMissionSlotController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/ScreenQueries.h"
#include "app/moments/Sparks.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionMissionClaimRewardController.h"
#include "factions/expeditions/FactionMissionPopupController.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionHomeController_r47.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"

using OutingPlace = FactionPROfficeMissionSlotController;
using enum FactionMissionState;

DESCRIBE(FactionPROfficeMissionSlotController)
{
    FIELDS(missionStateText, MissionTimeLeft, memberText, MissionIcon, BotBG, missionFrame, timeObj, joinedObj, stuffsObject, states)
    FIELDS(timer, MissionButton, changeStateEffects)
    OPTIONAL_FIELDS(missionGlow, rewardGlow, newMark)
    BUTTONS(OnClickMissionPopup)
}

static bool IsHomeOnTop()
{
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    return home && UIManager::Instance()->TopScreen() == Ref<UIScreen>(home);
}

// ---- The mission there

void OutingPlace::Forget()
{
    if (!missionResponeData) return;
    missionResponeData->OnChangeChangeData -= Bind(this, &OutingPlace::OnChangeData);
    missionResponeData->OnChangeMission -= Bind(this, &OutingPlace::UpdateMissionIcon);
}

void OutingPlace::Populate(const Ptr<FactionMissionResponseData>& mission, int slot)
{
    Forget();
    missionResponeData = mission;
    slotId = slot;
    timer->timed -= Bind(this, &OutingPlace::OnTimeCountEnd);
    timer->timed += Bind(this, &OutingPlace::OnTimeCountEnd);
    UpdateMissionIcon();
    UpdateUI(/*isInit=*/true);
    missionResponeData->OnChangeChangeData += Bind(this, &OutingPlace::OnChangeData);
    missionResponeData->OnChangeMission += Bind(this, &OutingPlace::UpdateMissionIcon);
}

void OutingPlace::UpdateMissionIcon()
{
    const Ptr<FactionMissionsData> row = missionResponeData->missionData();
    if (row && missionResponeData->State != Returned) FactionManager::LoadMissionTypeImageInfo(row, MissionIcon, missionGlow, missionFrame);
}

// ---- Its state

void OutingPlace::ShowState(SlotStateType look, std::string_view text, const std::string& members)
{
    for (int i = 0; i < states.Count(); ++i) Switch(states[size_t(i)], i == look);
    currentStateObject = states[size_t(look)];
    missionStateText->SetText(ZQXLocalization::Get(text));
    memberText->SetText(members);
}

void OutingPlace::UpdateUI(bool isInit)
{
    const FactionMissionResponseData& mission = *missionResponeData;
    const FactionMissionState state = mission.State;
    const bool isChange = std::exchange(currentState, state) != state && !isInit,
               isSeen = isChange && GetObject().IsActive() && IsHomeOnTop();
    EndChange();
    if (isSeen) {
        m_oldStuff = Instantiate(stuffsObject, stuffsObject->GetParent());
        m_oldStuff->SetSiblingIndex(stuffsObject->GetSiblingIndex());
    }

    const bool isJoined = !mission.ListSS.empty(), hasTime = state == Preparation || state == Journey;
    const auto members = [](const std::string& count) { return ZQXLocalization::Fill("!!PROFFICE_MISSION_SLOT_MEMBERS", count); };
    Switch(timeObj, hasTime);
    Switch(newMark, false);
    if (hasTime) timer->SetEndTime(mission.TimeEnd);
    Switch(joinedObj, isJoined && state != Returned);
    Switch(MissionIcon, state != Locked && state != Returned);
    BotBG->SetColor(state == Journey ? Color::FromBytes(0x1F, 0x3D, 0x73) : Color::FromBytes(0x14, 0x1D, 0x33));
    switch (state) {
    case Locked: ShowState(Lock, "!!PROFFICE_MISSION_LOCKED"); break;
    case Idle:
    case Interrupted:
        ShowState(NewMissionAndWaiting,
            isJoined                ? "!!PROFFICE_MISSION_WAITING"
            : mission.missionData() ? mission.missionData()->MissionName()
                                    : "!!PROFFICE_MISSION_MISSION_POPUP_TITLE_NEW_MISSION",
            members(mission.GetMemberText()));
        Switch(newMark, !isJoined);
        break;
    case Preparation: ShowState(Starts, "!!PROFFICE_MISSION_STARTING", members(mission.GetMemberText())); break;
    case Journey: ShowState(Ends, "!!PROFFICE_MISSION_RETURNING", members(std::to_string(mission.TotalPaticipants))); break;
    case Returned:
        ShowState(Rewards, "!!PROFFICE_MISSION_REWARD");
        if (rewardGlow) rewardGlow->SetColor(FactionManager::GetColor(mission.missionData()).WithAlpha(0.7f));
        break;
    }

    if (isSeen) StartRoutine(ShowChangeStateAnim());
    if (const Ref<FactionHomeController_r47> home = isChange ? FindOnStack<FactionHomeController_r47>() : nullptr)
        home->UpdateExpeditionBadgesOnChanged();
}

Routine OutingPlace::ShowChangeStateAnim()
{
    constexpr float kSeconds = 0.25f;
    MissionButton->SetInteractable(false);
    PlaySound("Sounds/Swap");
    changeStateEffects->colors = {FactionManager::GetColor(missionResponeData->missionData()), Color()};
    Switch(changeStateEffects, false);
    Switch(changeStateEffects, true);
    Tween::Scale(m_oldStuff, {0, 0, 1}, kSeconds);
    for (const Ref<SceneObject>& part : {stuffsObject, currentStateObject}) {
        part->GetTransform().SetLocalScale({0.4f, 0.4f, 1});
        Tween::Scale(part, {1, 1, 1}, kSeconds);
    }
    co_await RealSeconds(kSeconds + 0.05f);
    EndChange();
}

// Also when the page goes meanwhile.
void OutingPlace::EndChange()
{
    if (m_oldStuff) DestroySoon(std::exchange(m_oldStuff, nullptr));
    MissionButton->SetInteractable(true);
    for (const Ref<SceneObject>& part : {stuffsObject, currentStateObject}) {
        if (!part) continue;
        Tween::Stop(Ref<Object>(part));
        part->GetTransform().SetLocalScale({1, 1, 1});
    }
}
void OutingPlace::OnDisabled() { EndChange(); }

void OutingPlace::OnTimeCountEnd()
{
    missionResponeData->OnTimeCountEnd();
    if (FactionPROfficeData::IsToBeTaught() && missionResponeData->State == Returned && !FindOnStack<FactionMissionPopupController>())
        FactionMissionPopupController::TeachClaim();
}

// ---- A tap

void OutingPlace::OnClickMissionPopup()
{
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    const Ref<TutorialController>& lessons = TutorialController::Instance();
    if (home && lessons && !TutorialController::IsTeaching() && !lessons->IsBlockComplete("FactionR23_PROffice_P1"))
        return home->StartExpeditionTutorial();
    if (!UIManager::Instance()->IsIdle()) return; // a hasty second tap
    if (missionResponeData->State == Locked) return ShowLock();

    // Seen by the clock that the server dates its missions with.
    Preferences::SetText("LAST_SEEN_EXPEDITION", std::to_string(TFUtils::EpochTime()));
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::Faction, NameOf(FactionBadgeType::NewExpeditionAvailable), false);
    if (missionResponeData->State == Returned) return OpenClaim();
    AskAboutFullStore();
}

void OutingPlace::ShowLock()
{
    PlaySound("Sounds/Disabled");
    Tween::Shake(GetObject(), {6, 0, 0}, 0.3f);
    UIToolTipController::Instance()->Show(GetObject(), {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = 360},
        ZQXLocalization::Fill("!!PROFFICE_MISSION_TOOL_TIP_MISSION_SLOT_UNLOCK_AT", missionResponeData->UnlockAtLevel));
}

void OutingPlace::OpenClaim()
{
    MissionButton->SetInteractable(false); // until the next mission is there, or the screen closes
    UIManager::Instance()->QueuePush(FactionMissionClaimRewardController::templateName,
        New<ScreenInfo>(ScreenInfo{{"slot_index", slotId}, {"mission_info", missionResponeData}}));
}

void OutingPlace::AskAboutFullStore()
{
    static constexpr size_t kWarning = size_t(LKPlayerData::DisableWarningType::FullMerchItem);
    constexpr int kRoom = 50;
    const auto& stock = FactionManager::Instance()->PlayerFaction->PlayerFactionMerchStoreData.listMerchStorePersonalItemData;
    const bool isSilenced = PlayerInfoScript::Player().DisableWarnings[kWarning] || FactionPROfficeData::IsToBeTaught();
    if (isSilenced || stock.Count() < kRoom) return DoShowMissionInfo();
    SimplePopupController::Instance()->ShowFactionMissionConfirm(ZQXLocalization::Get("!!PROFFICE_MISSION_FULL_MERCH_ITEM_WARNING_TITLE"),
        ZQXLocalization::Get("!!PROFFICE_MISSION_FULL_MERCH_ITEM_WARNING_CONTENT"), Bind(this, &OutingPlace::DoShowMissionInfo),
        [](bool isSilent) { PlayerInfoScript::Player().DisableWarnings[kWarning] = isSilent; });
}
void OutingPlace::DoShowMissionInfo()
{
    UIManager::Instance()->QueuePush(
        FactionMissionPopupController::templateName, New<ScreenInfo>(ScreenInfo{{"mission_data", missionResponeData}}));
}
