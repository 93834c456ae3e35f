#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class ScreenInfo;
class DailyClaimRewardAnimationController_R52;
class RewardEntry;
class SidebarRBEEventButton;
class SubsScheduleRewardNotification;
class UITweenController;
class Value;

// What stays above all screens of the front end: the VIP emblem, the contests of the player, and flags that many screens share.
class TopMenuController : public Singleton<TopMenuController> {
    COMPONENT(TopMenuController, Singleton<TopMenuController>)
public:
    void RefreshTorvoQuestUI() { RefreshTorvoQuestBadgesUI(); }
    void RefreshTorvoQuestBadgesUI();
    void PopulatePlayerVipInfo(bool);
    void PopulatePlayerVipInfo(); // points were gained
    void ShowXPAnimation(int deltaXP);

    void UpdateRBE();
    bool IfActiveRBE() const;
    void SetActiveRBEButtonState(bool active);
    void ShowContestBadge(bool show);

    void OnClickVip();
    void DoClickVip() { OpenVipRoom(nullptr); }
    void OpenVipRoom(const Ptr<ScreenInfo>& info); // once the server has told about the tickets there
    void OnClickSettings();
    void OnClickHome();
    void OnClickRBEMenu();
    void ShowStore(const std::string& storeTab, bool ignoreFBLobbyReadyCheck);
    void OnEnteringHome();
    void OnLeavingHome();
    static bool IsHeadingHome() { return HasInstance() && Instance()->isHeadingHome; }

    void StopUpdatingCurrenciesForAnimation() { isAnimatingCurrency = true; }
    Routine PulseHardCurrencySequence();
    void ShowClaimDailyReward(const List<Ptr<RewardEntry>>& rewards);
    void ToggleXPBarContainer() {}

    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnDisabled() override;

    bool isHeadingHome = false; // no other screen gets a title on the way
    bool isAnimatingCurrency = false;
    bool IgnoreScroll = false;          // the store opens at its top
    bool isClaimingDailyReward = false; // screens wait meanwhile
    bool isLockCurrency = false;

private:
    void OnVipPointsGained() { PopulatePlayerVipInfo(); }
    void OnVipChecked(bool check) { PopulatePlayerVipInfo(check); }
    void OnVipRoomLost(bool wasSent);
    void EndVipRoomRequest();
    Routine EndVipGain();
    Routine EndXpGain(Ref<SceneObject> gain);

    Ref<SceneObject> AnimationRoot, VipPointAnimation, XpPointAnimation;
    Ref<UITweenController> VipPointTween_Show, VipPointTween_Hide, VipActiveTween_Show, VipActiveTween_Hide;
    Ref<SceneObject> XpPointTween_Show, XpPointTween_Hide;
    Ref<UITweenController> PulseHardCurrencyTween;
    Ref<SubsScheduleRewardNotification> subsScheduleRWNotification;
    TorvoBadgeData mTorvoClaimableQuestBadge, mTorvoQuestBadge;
    Ref<SceneObject> root; // of the daily claim
    Ref<DailyClaimRewardAnimationController_R52> claimAnimation;
    Ref<SidebarRBEEventButton> rbeButton;
    RoutineHandle clcleCo; // shows one contest after the other
};
