#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "net/TFServerOp.h"
#include "store/offers/OfferConfirmCallback.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class Button;
class CashContractData;
class ChapterData;
class CircuitTileCell;
class ContractOffer;
class LimitedTimeEventItem;
class NewbieTorvoQuestHomeScreenController_R33;
class OffersData;
class ScrollLoopController;
class ScrollView;
class SidebarButton;
class SidebarContractButton;
class SidebarLinkButton;
class UITweenController;
enum class MenuType : int;
enum class NotificationCategory : int;

// Runs the home screen: what happens when the player arrives there, from the start or from a battle, and comes back to it.
//
// Whatever comes by itself on the home waits its turn: HomePrompts.cpp has the list.
// A source file for each topic: the headings below are their names.
class MainMenuController : public Singleton<MainMenuController> {
    COMPONENT(MainMenuController, Singleton<MainMenuController>)
public:
    // ---- MainMenuController: arriving and returning
    Routine GoToMapDirectlyAfterBattle(std::string quickNavQuestId, bool openPreparation);
    void StartUnlockSequenceFromMap(MenuType menu, const Ptr<ChapterData>& chapter);
    void RefreshTorvoQuestUI();
    void RefreshTorvoQuestBadgesUI();
    void SetSSPreviewLightObject(bool active);
    void LoadBattleScene();
    void MenuShowFunc();
    void FocusHome(); // the root screen gets its focus call
    bool CanButtonClick() const;
    bool IsHomeReady() const; // nothing moves or loads any more
    static bool IsOnTop();    // no screen covers the home
    void OnGetRBEEventProgress(bool success, const Value& data);

    void OnClickReward();
    void OnClickInventory();
    void OnClickMissions();
    void OnClickDailyMissions();
    void OnClickAlliance();
    void OnClickRBE();
    void OnClickSidebarLink();
    void OnClickSocialBlog();
    void OnClickMailbox();
    void OnClickMail() {}
    void OnClickAdButton() {}
    void OnClickReviries() {}
    void ResetStatusAfterSleepMode() {}
    void UpdateOffers(); // those of bags that come every day

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override { StartRoutine(Begin()); }
    void OnFrame() override;
    void OnDisabled() override;

    // ---- HomeCarousel: the strip of events that goes round
    void PopulateEventAdvertisement() {}
    void RefreshEventCarouselPosition(const List<Ref<SceneObject>>& tiles);
    void PopulateAdDots();
    void UpdateDots();
    void RestartScrollCoroutine();
    void StopScrollCoroutine();
    void OnBeginDrag() { StopScrollCoroutine(); }
    void OnEndDrag();
    float GetAdPosition(int index) const; // of the strip when it shows that tile
    void RefreshEventAdvertisement();
    void RemoveEventAdvertisement(const std::string& id);
    void StartAdvertLoadRetryCoroutine(Callback<> callback);
    void LoadRewardedVideoDoneForEventCarousel();
    void CheckEventAvailability();
    void RefreshEventCarousel() { CheckEventCarouselLoadingStates(); }
    bool CheckEventCarouselLoadingStates();
    void ResetAdvertisementPopulated();
    bool IsAdvertisementPopulated() const { return mAdvertisementPopulated; }

    // ---- HomePrompts: what comes by itself
    void LetSpeak(); // whoever is due, as soon as the home is calm
    void StartMonthlyCalendarSequence();
    void CheckVIPTimeEnd(bool);
    void UpdateTriggerPointOffers();
    void CheckToShowResurfaceTriggerPoint();
    void ShowNotificationPromptAtTriggerPoint(NotificationCategory category);
    void SetUpResurfaceTime();
    void OpenNotificationSettingOfThePhone();

    // ---- HomeCashContract: bags that were bought in advance
    UnsentRequest CashContractCheck(Callback<> checked); // for the caller to send
    void FollowCashContracts(bool follows);              // one begins as soon as its token is there
    void CashContractTryAutoConsumeToken();
    void ConsumeCashContractToken(const std::string& currency);
    void TriggerCashContractCheckFinishedCallback();
    void OnClickContractBag();
    void OpenContractBuyScreen(const Ptr<ContractOffer>& offer, OfferConfirmCallback confirmed);
    void OpenContractBuyScreen(const Ptr<OffersData>& offer, OfferConfirmCallback confirmed);
    void OpenContractBuyScreen(const Ptr<OffersData>& offer, const Ptr<CashContractData>& contract, OfferConfirmCallback confirmed);

    // ---- CircuitStars
    void GetStarProgress(CircuitTileCell& tile) const;

    bool isPopulated = false;
    bool IsbackHomeScreen = false;     // a way back leads here: offers may come
    bool isShowVipLevelUpDone = false; // nothing to celebrate is left
    bool isDisplayingWarningJQVSPopup = false;
    bool isUponLogin = false; // an offer of the arrival waits
    Ref<SidebarLinkButton> sidebarLinkButton;
    List<Ptr<LimitedTimeEventItem>> mEventList; // in the strip
    bool TestRevealContract = false;
    Ref<UITweenController> HideTween, ShowTween;

private:
    enum class EventCarouselLoadState { Uninitialized, Loading, Loaded };

    Routine Begin();
    void ShowBattleTimeout();
    void ProcessMenuJump();
    void PopulateIfReady();
    void CheckOnFocus();
    void OnFocusGained();
    void LookAgain();
    void Restart(RoutineHandle& handle, Routine routine); // in place of the one that runs
    Routine UnlockSequence(MenuType menu);

    void Populate(const List<Ptr<LimitedTimeEventItem>>& events);
    void StartAutoScroll(float wait);
    Routine AdScrollSequence(float wait);
    Routine AdRecoverySequence();
    Routine SlideStrip(float from, float to);
    Routine RetryAdvert();
    void OnGrabBagsLoaded(bool success);

    struct Speaker;
    static std::span<const Speaker> Speakers();
    bool IsCalm() const;
    Routine SpeakInTurn();
    bool TellOfInvasion();
    bool TellOfLastMatch();
    bool WarnOfEndedTicket();
    bool CelebrateVipLevel();
    bool OpenCalendar();
    bool CelebrateRank();
    bool MakeOffer();
    bool AskAboutNotifications();

    void CashContractCheckMessageCallback(bool success, const Value& data);
    void ConsumeCashContractTokenMessageCallback(bool success, const Value& data);

    // Parts of the template
    Ref<SidebarButton> mailButton, inventoryButton, missionButton, rewardsButton, contractSaleButton;
    Ref<SidebarContractButton> contractBagButton;
    Ref<NewbieTorvoQuestHomeScreenController_R33> torvoQuest;
    TorvoBadgeData mTorvoQuestBadge;
    List<Ref<SceneObject>> featureSSObjects, torvoQuestObjects; // without and with a quest line for new players
    Ref<ScrollLoopController> ScrollLoopHandler;
    Vector2 CarouselCellSize{560, 180}, CarouselSpacing{16, 0};
    Ref<SceneObject> mAdvertisementNodeRoot;
    Ref<RectTransform> mScrollRectTransform;
    Ref<ScrollView> mScrollRect;
    Ref<SceneObject> DotRoot, DotTemplateObject;

    bool mIsInitTorvoQuest = false, mMenuJumpProcessed = false, mFocused = false, m_hasArrived = false;
    RoutineHandle m_speaking;
    std::optional<NotificationCategory> m_asksFor; // a lesson has just explained it

    float mAdScrollSec = 1, mAdRecoveryMinVelocity = 10;
    float elapsedTime = 0; // of the wait for the next tile
    int mCurrentAd = 0;
    RoutineHandle mAutoScroll, mAdvertRetry;
    List<Ref<Button>> mDotList;
    List<Ref<SceneObject>> mAdTileObjects;
    List<Ptr<LimitedTimeEventItem>> mAdvertEventList;
    bool mAdvertisementPopulated = false;
    EventCarouselLoadState mEventCarouselGrabBagState = EventCarouselLoadState::Uninitialized;

    Callback<> CashContractCheckCallback;
};
