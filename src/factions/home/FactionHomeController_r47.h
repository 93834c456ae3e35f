#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class FactionFeudController_R28;
class FactionFeudUIController_r47;
class FBLobbyUI_R53;
class FactionPROfficeController;
class FBScoutMissionProgressbarScript_R53;
class GroupFactionQuestController;
class Image;
class ScrollView;
class SoloFactionQuestController_r47;
class Text;
class TimerScript_R53;
class UITabManager;
enum class GroupFactionQuestType : int;

// The home of the player's faction: who it is, the doors to members, log, chat and shops, and a page each for outings and quests, for
// the arena, and for the boss while there is one. A source file for each topic: the headings are their names.
class FactionHomeController_r47 : public UIScreen {
    COMPONENT(FactionHomeController_r47, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_allianceMain";
    static constexpr int kMissionTab = 0, kArenaTab = 1, kBossTab = 2;

    // ---- FactionHomeController_r47: pages and doors
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnLostFocus() override;
    void Back() override;
    void Home() override;
    void OnClickMissionTab() { OnClickTab(kMissionTab); }
    void OnClickArenaTab();
    void OnClickMembers();
    void OnClickActivity();
    void OnClickChat();
    void OnClickShop();
    void OnClickEdit();
    void OnClickTier();
    void OnClickExpeditionInfo();
    void GetFactionState(); // asks the server what has changed

    // ---- FactionHomeBossTab
    void OnClickBossTab();
    void ShowBossTab();                      // as if it was pressed, if there is an event
    void PopulateBossTab(bool fromFindRoom); // true: the list of rooms asks, which is being shown already

    // ---- FactionHomeOutings
    void PopulateExpedition();
    void UpdateExpeditionBadgesOnChanged();    // an outing is back, or was claimed
    void PlayExpeditionRewardAnim(int slot);   // what it has brought goes to the shop
    void StartFactionR23TutorialPart2Ending(); // once the player is back here

    // ---- FactionHomeHeader
    void PopulateBaseFactionInfo();
    void UpdateFactionCreditUI(); // counts up to what has been earned
    void OnClickWebGL();          // the faction's page on the web

    // ---- FactionHomeWays: to a part of the first page
    void OnClickExpeditionNavigator(); // a button that hangs over the page as long as the outings are out of sight
    void UpdateExpeditionNavigator();
    void UpdateExpeditionNavigatorSoon(); // once the page has come to rest
    void FocusOnExpedition();
    void FocusOnSoloQuest();
    void FocusOnGroupQuest();
    void LetScroll(bool may);
    Routine ScrollTo(float height); // 1: the top

    // ---- FactionOldCoins
    bool ConvertOldCredit();

    // ---- FactionHomeQuests
    void PopulateFactionSoloQuest();
    void GoToWork(GroupFactionQuestType work); // to where it is done, if that is in the faction's home

    // ---- FactionHomeLessons
    void StartTutorialHealRequest(); // or that of the arena, if there is need for either
    bool CanStartExpeditionTutorial() const;
    void StartExpeditionTutorial();
    bool IsAnyTutorialActive() const { return _isStartHomeTut || _isStartHealRequestTut || _isStartArenaTut; }

    void OnEnabled() override;
    void OnDisabled() override;

    int currentTabIndex = kMissionTab;
    bool checkedTutorialInPopulate = false; // it is known whether a lesson begins
    float DelayUpdateFactionCreditVFX = 0;  // seconds; what was earned counts up only once something else has been seen
    Ref<FactionFeudUIController_r47> feudUIController;
    Ref<FactionFeudController_R28> factionFeudController_R28; // the feud without its screen; off unless somebody shows it
    Ref<FBLobbyUI_R53> m_FBLobby;
    Ref<FBScoutMissionProgressbarScript_R53> scoutMissionBar;

private:
    bool IsOnTop();
    void Enter(const std::string& shortName, Ptr<ScreenInfo> info = nullptr);
    void OnClickTab(int tab);
    void UpdateArenaBadge(); // a feud has ended that the player hasn't looked at
    void PopulateQuests();
    Routine ShowWhere(GroupFactionQuestType work);
    void PopulateBadges(bool);
    bool HasOutingNews() const;
    Routine FlyToShop(int slot);
    Routine KeepFresh();
    bool MayLeaveLobby() const;

    void FollowBossEvent();
    void UpdateBossTab();
    void SetBossTabBadge();
    void ShowWholeBossPage(bool isWhole);
    void LeaveBossTab();

    Routine FocusOn(std::string part);
    Routine GlideToExpedition();
    Routine UpdateNavigatorAtRest();
    void OnOldCreditConverted(int quantity);
    void OnOldCreditKept(int code);

    Routine ShowCreditAfter(float seconds);
    void ShowHeadline(const std::string& words);
    Routine ApplyInfinitiveLoopHeadline();
    void CheckFactionTierUpAnim();

    void Greet();
    bool TeachArena();
    void CheckingArenaFTUE();
    Routine StartFFTutorial();
    Routine TeachExpedition();

    Ref<Image> factionLogo;
    Ref<Text> factionName, factionTier, factionTalent, factionMemberCount, factionCurrency, factionHeadline, factionHeadlineClone;
    Ref<SceneObject> editButton, webGLButton, increaseCurrencyVFX, shopBadge, knockingBadge, expeditionBadge, expeditionTooltipTarget;
    Ref<SceneObject> expeditionLockPanel, expeditionNavigator, shopCoin;
    Ref<Text> expeditionLockText; // why there are no outings
    Ref<FactionPROfficeController> factionPROfficeController;
    bool _shouldFinishExpeditionTut = false; // its last words come when the player is back here
    List<Ref<SceneObject>> tabContents;
    Ref<ScrollView> ScrollRect;
    Ref<UITabManager> factionHubTabManager;
    List<Ref<SceneObject>> clubParts; // above the pages
    Ref<SceneObject> airAboveTabs;    // in their place
    Ref<SceneObject> scoutMissionSection, leaderboardSectionR55;
    Ref<SoloFactionQuestController_r47> soloFactionQuest;
    Ref<GroupFactionQuestController> groupFactionQuestController;
    Ref<Text> fbLockDesc; // why there is no boss
    Ref<TimerScript_R53> fbLockTimer;

    bool m_opensChat = false;
    bool m_isGreeted = false; // the first look around is over
    bool m_hasAskedForQuests = false;
    bool _isArenaPopulated = false; // the player has been there
    int lastFactionCredit = -1;     // as shown; -1: nothing yet
    std::string m_headline;
    RoutineHandle m_runningHeadline;
    bool expeditionTutStarted = false, _isStartHomeTut = false, _isStartHealRequestTut = false, _isStartArenaTut = false;
    bool shouldCheckingArenaFTUE = false; // the lesson about the arena waits for a feud
};
