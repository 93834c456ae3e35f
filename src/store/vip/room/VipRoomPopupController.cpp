#include "store/vip/room/VipRoomPopupController.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/ProposalContext.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionPlayerProfileController.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "store/StoreEvents.h"
#include "store/vip/levels/VipInfoPopupController.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipRoomDoorController_r25.h"
#include "store/vip/room/VipRoomPopupTileController.h"
#include "store/vip/SubsScheduleRewardNotification.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipUltil_R25.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialEvent.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipRoomPopupController)
{
    TEMPLATE("Prefabs/frontEnd_vip_room");
    FIELDS(RoomRoot, PrbRoom_1, PrbRoom_2, PrbRoom_3, PrbRoom_4, VipProgressBar, IconVipLevel, LabelVipPoint, labelVipStatus,
        labelVipActiveTime, objectVipActiveTime, vipDoorController, mSubsSRWParent, mSubsRWNotNewParent, mSubsSRWNewParent, mSubsSRW_BG_Img,
        mClaimBGSprite, mViewBGSprite, mReadyToClaimTween, mNotReadyToClaimTween, mSubsSRWStatusLbl)
    OPTIONAL_FIELDS(rootVipRoomUpgrade, PrbVipRoomUpgrade, backgroupdVipStatus, playerLevel, VipActiveTweenHide, VipActivePointBar,
        VipActiveBackgroundStar, VipActiveTweenPoint)
    BUTTONS(OnClickScheduleRewardZone, OnClickVipInfo, OnClickAvatar)
}
static const ScreenFacts s_facts("frontEnd_vip_room", {.menus = {MenuType::Vip_Room}, .menusOnTop = {{MenuType::RBEEvent}}, .preload = 12});

static void SetInteractableHomeButton(bool interactable)
{
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->SetInteractableHomeButton(interactable);
}

// ---- The stack

// The tutorial that tells of a block goes on, unless another one runs.
static void Teach(const char* block, const char* state)
{
    const Ref<TutorialController>& tutorials = TutorialController::Instance();
    if (tutorials && !tutorials->IsBlockComplete(block) && !tutorials->IsAnyTutorialActive()) tutorials->StartTutorial(state);
}

void VipRoomPopupController::Setup()
{
    SetInteractableHomeButton(false);
    InitVipRoom();
    vipDoorController->Populate();
    UpdateVipState();
    if (PlayerInfoScript::Player().isVIPActive()) Teach("VipR25_VipActive", "VipR25_VipActive_State_2");
    else Teach("VipR25_VipInActive", "VipR25_VipInActive_State_2");
    if (TutorialController::IsTeaching()) {
        currentRoomController->SetEnableScrollRect(false);
        if (ToastController::HasInstance()) ToastController::Instance()->R25_HideMessage("ItemReceived");
    }
    LKAnalyticsManager::location = NameOf(ProposalLocationType::vip_room);
}

Routine VipRoomPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) mShowSubsSRWPopup = info->TryGet<bool>("show_schedule_reward_popup");
    return UIScreenUpToDown::PushRoutine(info);
}

void VipRoomPopupController::PostPush()
{
    UIScreenUpToDown::PostPush();
    InputLock::ForceUnlock();
}

void VipRoomPopupController::Back()
{
    UIScreenUpToDown::Back();
    SetInteractableHomeButton(true);
}

void VipRoomPopupController::OnFocus()
{
    CheckSubsSRWTimerUpdate();
    UIScreenUpToDown::OnFocus();
}

void VipRoomPopupController::OnLostFocus()
{
    if (mIsShowSubsSRWBag) mSubsSRWCoroutine.Stop();
    else if (currentRoomController) currentRoomController->OnLostFocus();
    UIScreenUpToDown::OnLostFocus();
}

void VipRoomPopupController::OnEnabled()
{
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance())
        vip->onStatusChanged += Bind(this, &VipRoomPopupController::UpdateVipState);
    Follow(this, ICMultiplayerEvent::didFinishSubVipAnimation, &VipRoomPopupController::HandleFinishSubVipAnimation);
    Follow(this, TutorialEvent::onShowVipPromotionBar, &VipRoomPopupController::HandleShowVipPromotionBar);
    Follow(this, TutorialEvent::onFinishVipR25Tutorial, &VipRoomPopupController::HandleFinishVipR25Tutorial);
}

void VipRoomPopupController::OnDisabled()
{
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onStatusChanged -= Bind(this, &VipRoomPopupController::UpdateVipState);
    isInitVipRoom = false; // a change that was under way has ended with the routine
}

// ---- The room

void VipRoomPopupController::InitVipRoom()
{
    if (isInitVipRoom || currentVipRoomTier == PlayerInfoScript::Player().vipRoomTier()) return;
    isInitVipRoom = true;
    if (currentVipRoomTier == 0) InitVipRoomDone();
    else StartRoutine(InitVipRoomRoutine());
}

Routine VipRoomPopupController::InitVipRoomRoutine()
{
    constexpr float kEffectSeconds = 8;
    if (PrbVipRoomUpgrade) {
        const Ref<SceneObject> effect = Instantiate(PrbVipRoomUpgrade, rootVipRoomUpgrade);
        if (const Ref<Canvas> canvas = effect->GetComponent<Canvas>()) canvas->SetSortsItself(true);
        DestroySoon(effect, kEffectSeconds);
    }
    co_await Seconds(0.5);
    InitVipRoomDone();
}

void VipRoomPopupController::InitVipRoomDone()
{
    for (const Ref<SceneObject>& room : RoomRoot->Children()) DestroyNow(room);
    currentVipRoomTier = PlayerInfoScript::Player().vipRoomTier();
    const Ref<SceneObject> rooms[] = {PrbRoom_1, PrbRoom_2, PrbRoom_3, PrbRoom_4};
    currentRoomController = Instantiate(rooms[currentVipRoomTier - 1], RoomRoot)->GetComponent<VipRoomPopupTileController>();
    isInitVipRoom = false;
}

// ---- The player's standing

void VipRoomPopupController::UpdateVipState()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const bool isActive = player.isVIPActive();
    VipUltil_R25::SetVipStatusBackground(backgroupdVipStatus);
    VipUltil_R25::SetVipLevelNumber(IconVipLevel, player.vipLevel());
    VipUltil_R25::SetVipPointProcessBar(VipProgressBar);
    if (VipActivePointBar) VipUltil_R25::SetVipPointProcessBar(VipActivePointBar->GetComponent<Image>()); // the shine on it
    Write(playerLevel, player.GetRankLevelText());
    const int before = std::exchange(currentVipLevel, player.vipLevel()); // 0: the room opens
    if (before > 0 && before != currentVipLevel) PlayTween(VipActiveTweenPoint);
    UpdateVipInfoBar();
    if (currentRoomController) currentRoomController->UpdateButtonFunctionState();

    Write(labelVipStatus, ZQXLocalization::Get(isActive ? "!!VIPROOM_TOPBAR_STATUS_ACTIVE" : "!!VIPROOM_TOPBAR_STATUS_INACTIVE"));
    isShowVipUpTime = isActive && !PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber();
    Switch(objectVipActiveTime, isShowVipUpTime);
    if (isShowVipUpTime) UpdateVipActiveTime();
    Switch(VipActiveTweenHide, !isActive);
    for (const Ref<SceneObject>& part : {VipActivePointBar, VipActiveBackgroundStar}) Switch(part, isActive);
    StartRoutine(UpdateVipDoorState(isActive, 0));
}

void VipRoomPopupController::UpdateVipInfoBar()
{
    Write(LabelVipPoint, VipUltil_R25::PointsText(PlayerInfoScript::Player().currentVipLevelData()));
}

void VipRoomPopupController::OnFrame()
{
    if (!isShowVipUpTime) return;
    timeCounter += float(Clock::GameDelta());
    if (timeCounter <= COUNTER_INTERVAL) return;
    timeCounter = 0;
    UpdateVipActiveTime();
}

void VipRoomPopupController::UpdateVipActiveTime()
{
    const uint32_t end = PlayerInfoScript::Player().vipEndTime, now = TFUtils::EpochTimeUint();
    if (now >= end) UpdateVipState(); // which hides it
    else Write(labelVipActiveTime, PlayerInfoScript::BuildSeasonDaysString(end - now));
}

// ---- Door and bags

Routine VipRoomPopupController::UpdateVipDoorState(bool isOpen, float timer)
{
    co_await Seconds(timer);
    SetInteractableHomeButton(true);
    if (std::exchange(isVipRoomDoorOpen, isOpen) != isOpen) {
        if (isOpen) vipDoorController->OpenTheDoor();
        else vipDoorController->CloseTheDoor();
        if (isOpen && mShowSubsSRWPopup) currentRoomController->OnClickScheduleRewardZone();
    }
    if (mIsShowSubsSRWBag == isOpen) {
        mIsShowSubsSRWBag = !isOpen;
        Switch(mSubsSRWParent, mIsShowSubsSRWBag);
        CheckSubsSRWTimerUpdate();
    }
    mShowSubsSRWPopup = false;
}

void VipRoomPopupController::CheckSubsSRWTimerUpdate()
{
    using State = SubsScheduleRewardNotification::State;
    int next = 0;
    const State state = SubsScheduleRewardNotification::GetScheduleRewardState(next);
    mSubsSRWCoroutine.Stop();
    if (!mIsShowSubsSRWBag) return currentRoomController->UpdateSubsSRWBubble(state, next);
    if (state == State::RewardAvaiable) OnRewardAvaiable();
    else OnRewardUnAvaiable();
    if (state == State::NoRewardAvaiable) mSubsSRWCoroutine = StartRoutine(DoSubsSRWTimerUpdate(PlayerSubsData::RemainTimeDelta(next)));
    currentRoomController->OnLostFocus();
}

Routine VipRoomPopupController::DoSubsSRWTimerUpdate(int seconds)
{
    co_await Seconds(seconds);
    CheckSubsSRWTimerUpdate();
}

void VipRoomPopupController::OnRewardAvaiable()
{
    if (!mIsShowSubsSRWBag) return;
    Switch(mSubsRWNotNewParent, true);
    Switch(mSubsSRWNewParent, false);
    mSubsSRW_BG_Img->SetSprite(mClaimBGSprite);
    Write(mSubsSRWStatusLbl, ZQXLocalization::Get("!!BUTTON_CLAIM"));
    mReadyToClaimTween->Play();
}

void VipRoomPopupController::OnRewardUnAvaiable()
{
    if (!mIsShowSubsSRWBag) return;
    const bool isNew = VipRoomPopupTileController::IsShowNewForBubbleSubsSRW();
    Switch(mSubsSRWNewParent, isNew);
    Switch(mSubsRWNotNewParent, !isNew);
    if (isNew) return;
    mSubsSRW_BG_Img->SetSprite(mViewBGSprite);
    Write(mSubsSRWStatusLbl, ZQXLocalization::Get("!!BUTTON_VIEW"));
    mReadyToClaimTween->StopAndReset();
    mNotReadyToClaimTween->Play();
}

// ---- Taps

void VipRoomPopupController::OnClickScheduleRewardZone() { currentRoomController->OnClickScheduleRewardZone(); }
void VipRoomPopupController::OnClickVipInfo() { UIManager::Instance()->QueuePush(VipInfoPopupController::PREFAB_NAME); }

void VipRoomPopupController::OnClickAvatar()
{
    if (ICMultiplayer::LastTournamentPlayerData()) return GetPVPDataCallback(true, {});
    Multiplayer::ExecuteBlockingGetPVPData(Bind(this, &VipRoomPopupController::GetPVPDataCallback));
}

void VipRoomPopupController::GetPVPDataCallback(bool, const Value&)
{
    FactionPlayerProfileController::OpenPlayerProfile(PlayerInfoScript::Player().ID, AllianceManager::Instance()->PlayerAlliance);
}

// ---- Tutorials

void VipRoomPopupController::HandleShowVipPromotionBar(bool shows) { vipDoorController->ShowVipPromotionBar(shows); }

void VipRoomPopupController::HandleFinishSubVipAnimation()
{
    const Ref<TutorialController>& tutorials = TutorialController::Instance();
    if (!tutorials || tutorials->IsBlockComplete("VipR25_VipActive") || !PlayerInfoScript::Player().isVIPActive()) return;
    if (tutorials->StartTutorial("VipR25_VipActive_State_2")) currentRoomController->SetEnableScrollRect(false); // until its end
}

void VipRoomPopupController::HandleFinishVipR25Tutorial() { currentRoomController->SetEnableScrollRect(true); }
