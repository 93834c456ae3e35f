#include "app/home/TopMenuController.h"

#include "analytics/PaymentFunnel.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/PointGains.h"
#include "app/home/ScreenQueries.h"
#include "app/home/SidebarRBEEventButton.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "events/calendar/DailyClaimRewardAnimationController_R52.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "net/ICMultiplayer.h"
#include "net/ICMultiplayerEvent.h"
#include "net/RequestBuilder.h"
#include "store/screen/StoreMain.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/SubsScheduleRewardNotification.h"
#include "store/vip/VipRequests.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(TopMenuController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/UI_FrontEnd_TopMenu");
    OPTIONAL_FIELDS(AnimationRoot, VipPointAnimation, XpPointAnimation, VipPointTween_Show, VipPointTween_Hide, VipActiveTween_Show,
        VipActiveTween_Hide, XpPointTween_Show, XpPointTween_Hide, PulseHardCurrencyTween, subsScheduleRWNotification,
        mTorvoClaimableQuestBadge, mTorvoQuestBadge, root, claimAnimation, rbeButton)
    BUTTONS(OnClickVip, OnClickSettings, OnClickHome, OnClickRBEMenu)
}

// ---- Life

void TopMenuController::OnEnabled()
{
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance()) {
        vip->onUpdateVipInfo += Bind(this, &TopMenuController::OnVipPointsGained);
        vip->onCheckVipAndSubscriptiveStatusOfPlayer += Bind(this, &TopMenuController::OnVipChecked);
    }
    Follow(this, ICMultiplayerEvent::onUpdateSubscriptionData, &TopMenuController::OnVipChecked);
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &TopMenuController::RefreshTorvoQuestUI);
    Follow(this, ICMultiplayerEvent::onUpdateNewbieTorvoQuestHelp, &TopMenuController::RefreshTorvoQuestUI);
}

void TopMenuController::OnDisabled()
{
    if (PlayerVipInfoManager::HasInstance()) {
        PlayerVipInfoManager::Instance()->onUpdateVipInfo -= Bind(this, &TopMenuController::OnVipPointsGained);
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer -= Bind(this, &TopMenuController::OnVipChecked);
    }
}

void TopMenuController::OnFirstFrame()
{
    PopulatePlayerVipInfo(false);
    RefreshTorvoQuestBadgesUI();
    if (MainMenuController::Instance()) UpdateRBE();
}

void TopMenuController::RefreshTorvoQuestBadgesUI()
{
    mTorvoClaimableQuestBadge.ShowBadgeWhenQuestClaimable();
    if (PlayerInfoScript::Instance()->HasTorvoQuest()) mTorvoQuestBadge.Populate(true);
}

// ---- VIP and experience

void TopMenuController::PopulatePlayerVipInfo(bool)
{
    if (PlayerInfoScript::Player().isVIPActive()) PlayOneOf(VipActiveTween_Show, VipActiveTween_Hide);
    else PlayOneOf(VipActiveTween_Hide, VipActiveTween_Show);
}

void TopMenuController::PopulatePlayerVipInfo()
{
    if (const Ref<SceneObject> gain = PlayGain(VipPointAnimation, AnimationRoot, "VIP_Point_Animation")) DestroySoon(gain, kVipGainSeconds);
    PlayOneOf(VipPointTween_Show, VipPointTween_Hide);
    StartRoutine(EndVipGain());
}

Routine TopMenuController::EndVipGain()
{
    co_await Seconds(kVipGainSeconds);
    ShowOneOf(VipPointTween_Hide, VipPointTween_Show);
    PopulatePlayerVipInfo(false);
    PlayerVipInfoManager::Instance()->CheckVipLevelUp();
}

void TopMenuController::ShowXPAnimation(int)
{
    const Ref<SceneObject> gain = PlayGain(XpPointAnimation, AnimationRoot, "Playerxp_anim");
    Switch(XpPointTween_Show, true);
    Switch(XpPointTween_Hide, false);
    StartRoutine(EndXpGain(gain));
}

Routine TopMenuController::EndXpGain(Ref<SceneObject> gain)
{
    co_await Seconds(kXpGainSeconds);
    DestroySoon(gain);
    Switch(XpPointAnimation, false);
    Switch(XpPointTween_Show, false);
    Switch(XpPointTween_Hide, true);
}

Routine TopMenuController::PulseHardCurrencySequence()
{
    if (PulseHardCurrencyTween) PulseHardCurrencyTween->Play();
    co_await Seconds(0.05);
    isAnimatingCurrency = false;
}

// ---- Contests

static List<Ptr<RBEEventData>> JoinedContests()
{
    List<Ptr<RBEEventData>> joined;
    for (const Ptr<RBEEventData>& event : RBEManager::Instance()->lastRBEEvents)
        if (event->Joined) joined.Add(event);
    return joined;
}

bool TopMenuController::IfActiveRBE() const { return RBEManager::IsRBEUnlocked() && !JoinedContests().empty(); }

void TopMenuController::SetActiveRBEButtonState(bool active)
{
    if (rbeButton) Switch(rbeButton->ButtonParent, active);
}

void TopMenuController::ShowContestBadge(bool show)
{
    if (rbeButton) Switch(rbeButton->badge, show);
}

void TopMenuController::UpdateRBE()
{
    if (!rbeButton) return;
    rbeButton->FixPrefab();
    const bool active = IfActiveRBE();
    SetActiveRBEButtonState(active);
    if (!active) return;
    clcleCo.Stop();
    clcleCo = StartRoutine(rbeButton->CycleEventButton(JoinedContests()));
}

void TopMenuController::OnClickRBEMenu() { BottomMenuController::Instance()->OnClickRBEMenu(); }

// ---- The VIP room

void TopMenuController::OnClickVip()
{
    const std::string top = TopScreenName();
    if (top == "frontEnd_vip_room" || BottomMenuController::IsHeldInBossLobby()) return;
    const Ref<RosterSuperstarHubController> hub = top == "frontEnd_roster_ss" ? FindScreen<RosterSuperstarHubController>() : nullptr;
    const Ref<RosterSuperstarTrainersController> trainers =
        hub && hub->TabRoot ? hub->TabRoot->GetComponentBelow<RosterSuperstarTrainersController>() : nullptr;
    if (!trainers || !trainers->AnyTrainerUnset()) return DoClickVip();
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!TRAINERS_NOT_SET_TITLE"),
        ZQXLocalization::Get("!!TRAINERS_NOT_SET_CONFIRM"), Bind(this, &TopMenuController::DoClickVip), nullptr,
        ZQXLocalization::Get("!!BUTTON_LEAVE"), ZQXLocalization::Get("!!BUTTON_CANCEL"));
}

static bool KnowsAmbushes() { return TutorialController::Instance() && TutorialController::Instance()->IsBlockComplete("VipR25_Ambush"); }

void TopMenuController::OpenVipRoom(const Ptr<ScreenInfo>& info)
{
    if (KnowsAmbushes()) UIManager::Instance()->isScreenBusy = true;
    const Ptr<TFServerOp> request = Multiplayer::GetVipRoomInfo(Bind(this, [info](TopMenuController& self, bool, const Value&) {
        self.EndVipRoomRequest();
        if (!UIManager::Instance()->IsIdle()) return;
        BottomMenuController::Instance()->HideMenuIfShowing();
        InputLock::ForceUnlock();
        BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Vip_Room, info);
    }));
    request->IfLost(Bind(this, &TopMenuController::OnVipRoomLost));
    Multiplayer::ExecuteWithBlocking(request);
}

void TopMenuController::OnVipRoomLost(bool) { EndVipRoomRequest(); }

void TopMenuController::EndVipRoomRequest()
{
    if (KnowsAmbushes()) UIManager::Instance()->isScreenBusy = false;
}

// ---- Settings, home, store

void TopMenuController::OnClickSettings()
{
    if (!TutorialController::IsFTUEComplete() || PlayerInfoScript::State().ActiveTutorialState || !UIManager::Instance()->IsIdle() ||
        BottomMenuController::Instance()->IsMenuChanging())
        return;
    UIManager::Instance()->QueuePush("frontEnd_more_menu", New<ScreenInfo>(ScreenInfo{{"MenuType", MenuType::More}}));
}

void TopMenuController::OnClickHome()
{
    PlayerInfoScript::Instance()->isInInvasionArena = false;
    BottomMenuController::Instance()->OnClickButton(MenuType::Main);
}

void TopMenuController::ShowStore(const std::string& storeTab, bool ignoreFBLobbyReadyCheck)
{
    if (!UIManager::Instance()->IsIdle()) return;
    const bool isCash = storeTab == "Cash_Button", wasShown = StoreMain::IsShown();
    const Ptr<ScreenInfo> offers = New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}});
    if (!wasShown && !BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, offers, "", ignoreFBLobbyReadyCheck))
        return;
    PaymentFunnel::SetCategory(PaymentFunnel::Category::TopBarCashCoinTap);
    if (!IgnoreScroll && StoreMain::Instance()) StartRoutine(StoreMain::Instance()->ScrollToCashOrCoinSection(isCash));
    if (wasShown) StoreMain::Instance()->OnClickTab("Offers");
}

void TopMenuController::OnEnteringHome()
{
    if (subsScheduleRWNotification) subsScheduleRWNotification->OnEnterHome(/*addListener=*/true);
}

void TopMenuController::OnLeavingHome()
{
    if (subsScheduleRWNotification) subsScheduleRWNotification->OnLeavingHome();
}

void TopMenuController::ShowClaimDailyReward(const List<Ptr<RewardEntry>>& rewards)
{
    if (!claimAnimation || rewards.empty()) return;
    isClaimingDailyReward = true;
    Instantiate(claimAnimation, root)->Populate(rewards);
}
