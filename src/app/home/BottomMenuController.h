#pragma once
#include "app/profile/FeatureGating.h"
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

class CountdownController_R44;
class FightCard;
class Image;
class MenuBaseScript;
class PlayerLeagueManager;
class QuestData;
class ScreenInfo;
class UIScreen;
class UITweenController;
enum class MenuType : int;

ENUM(BottomMenuStatus, Show = 0, Hide, HideAll)

// A screen from which a menu opens on top, instead of going back to the home first.
class BottomMenuStackData {
public:
    std::string prefabName;
    bool (*validateFunc)() = nullptr;

    bool CanPush(std::string_view shortName) const { return shortName == prefabName && (!validateFunc || validateFunc()); }
};

// The tabs at the foot of the front end. Whatever takes the player to another section goes through here: tabs, buttons, links.
//
//     BottomMenuController::Instance()->OnClickButton(MenuType::Roster);
//
// One change runs at a time; while it does, clicks are refused. A source file for each topic: the headings are their names.
class BottomMenuController : public Singleton<BottomMenuController> {
    COMPONENT(BottomMenuController, Singleton<BottomMenuController>)
public:
    ENUM_IN_CLASS(ChatTab, Global = 0, Alliance)

    // ---- BottomMenuController: clicks. They answer whether a change has begun.
    bool OnClickButton(MenuType menu);
    bool OnClickButton(const std::string& menu); // as the tabs do
    void OnClickTab(const std::string& menu) { OnClickButton(menu); }
    // `screenToWaitFor`: the picture is darkened until that one is on top.
    bool OnClickButtonScreenInfo(
        MenuType menu, Ptr<ScreenInfo> info = nullptr, const std::string& screenToWaitFor = {}, bool ignoreBossLobby = false);
    bool OnClickButtonScreenInfo(
        const std::string& menu, Ptr<ScreenInfo> info = nullptr, const std::string& screenToWaitFor = {}, bool ignoreBossLobby = false);
    // What the game itself wants, after a reply or a question. Where a click is refused, this waits for its turn.
    void OpenOnceCalm(MenuType menu, Ptr<ScreenInfo> info = nullptr);
    void DoChangeMenuRout(MenuType menu, Ptr<ScreenInfo> info, const std::string& screenToWaitFor);
    void BackToHomeMenu();
    void OnClickRBEMenu();
    void OpenFightCard(const Ptr<FightCard>& card);
    void HandleOnClickLockedMenu(MenuType menu); // tells from which league on it opens
    bool IsFeatureUnlocked(MenuType menu) const;
    bool IsMenuUnlocked(MenuType menu) const { return IsFeatureUnlocked(menu); }
    bool IsMenuChanging() const { return bool(mChangeMenuRout); }
    static std::string GetTemplateID(MenuType menu); // short name of its screen; empty without one
    static bool IsBossTabOpen();                     // of the faction's home
    static bool IsHeldInBossLobby();                 // the player first has to leave a room there

    void HandleButtonNavigation(bool usingStackFlag, MenuType menu, Ptr<ScreenInfo> info);
    void HandleButtonNavigation_R45(MenuType menu, Ptr<ScreenInfo> info);
    bool CanPushMenuLogic_R45(MenuType menu) const;
    bool IsScreenUsedForNewLogic(MenuType menu, std::string_view shortName) const;
    void SetSortingOrderForNewRBEBottomLogic(const Ref<SceneObject>& canvas, int order);
    void HandleBackButtonTransition(); // closes the tooltip
    void HandleBackButtonStack();      // pops the top screen
    static Ptr<QuestData> FindNextQuest_R33();

    // ---- BottomMenuPanels: panels, and the buttons themselves
    void AddMenuBase(const Ref<MenuBaseScript>& panel);
    Ref<MenuBaseScript> GetMenuBase(MenuType menu) const { return m_panels.Get(menu); }
    bool IsTopLayerMenu(MenuType menu) const;
    void SetMenuActive(MenuType menu) { m_CurrentMenu = menu; }
    void ShowSingleMenu(MenuType menu, bool hideCurrent, bool ignoreInputLock);
    bool HideMenu(MenuType menu);
    bool IsMenuReady(const std::string& menu) const; // its intro is over
    bool IsAnimationActiveForCurrentFocusedMenu() const;
    void BackToAboveLayerMenu();

    void ShowBottomMenuButtons();
    void HideBottomMenuButtons();
    void HideMenuIfShowing() { HideBottomMenuButtons(); }
    void SetMenuStatus(BottomMenuStatus status, Callback<> callback, bool playSound);
    bool IsBottomMenuAnimationActive(BottomMenuStatus status) const;
    void LockExpandButton(bool locked) { isExpandLocked = locked; }
    void UpdateFightStackCount();
    void OnContestButtonBadgeChanged(bool show);
    void OnFactionButtonBadgeChanged(bool show);
    void OnLootButtonBadgeChanged(bool show);
    void OnRosterButtonBadgeChanged(bool show);
    void ShowChatMenu(ChatTab tab = ChatTab::Global);
    void CreateMapExpPresentation(int amount);
    void CreateMapExpPresentationHardCurrency();
    void DelayBrightenGlobalBG();

    // ---- BottomMenuFactions: the way to the faction's screens
    void OnClickAllianceMenu();
    void GetPlayerFaction();
    void LoadIntoFactionScreen();
    bool IsFirstTimeOpenAlliance() const;
    void SetFirstTimeOpenAlliance(bool first);
    void UpdateFactionShopRefreshTimer();

    // ---- BottomMenuStart: what it starts by itself
    void CheckShowRBEToast();
    void CheckShowTierUpMissionMessage();
    Routine CR_ProcessBackToHome(); // once input is free

    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    MenuType m_CurrentMenu;
    bool MenuLocked = false; // while a navigation is worked out
    RoutineHandle mChangeMenuRout;
    BottomMenuStatus mStatus = BottomMenuStatus::Show;
    bool isExpandLocked = false; // the buttons stay away
    static inline bool USE_NEW_UI_BOTTOM_LOGIC_R45 = true;
    Map<MenuType, List<BottomMenuStackData>> m_NewBottomUIScreensAvailable;
    Ref<MenuBaseScript> m_MainMenuBaseScript;
    Ptr<PlayerLeagueManager> playerLeagueManager;
    bool isClickAlliance = false, isGetFactionDataCompleted = false; // the faction's data was asked for, and is there
    bool _showWelcomePromptThisSession = false;
    bool isPreloadScreensDone = false;
    bool isOpenFactionAfter = false; // the faction's screens open once the home is on top
    RoutineHandle mAllianceHelpRout;
    Event<bool> onBottomMenuTransition; // whether the buttons come

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween;
    Ref<Image> lockButtonBottom; // catches touches while the faction loads
    Ref<SceneObject> rbeBadgeIconR48, factionBadge, lootBadge, rosterBadge, fightBadge;
    Ref<CountdownController_R44> FactionShopRefreshTimer;

private:
    Routine DoMenuChange(MenuType menu, Ptr<ScreenInfo> info, std::string screenToWaitFor);
    Routine NavigateByWayOfHome(MenuType menu, Ptr<ScreenInfo> info);
    void OnLeft() { m_hasLeft = true; }
    void OnStoreClick();
    Routine ShowShardWelcome();
    void SwitchPanelInput(MenuType menu);
    void PushScreen(MenuType menu, const std::string& shortName, Ptr<ScreenInfo> info);
    void OnScreenPostPushed(Ref<UIScreen> screen);
    void FillNewNavigation();

    Routine EnterFaction();
    void OpenFactionOfPlayer();
    void OpenFactionSearch();
    void RequestFactionData();
    void FactionMenuCallback(bool success, const Value& data);
    Routine WaitForFactionData();
    void ReleaseFactionClick();
    void HideFactionRing();
    Routine OpenFactionHome();

    Routine UpdateFightBadgeOnceProgressIsThere();
    Routine CheckBadgeStatus();
    Routine PreloadUIScreens();
    Routine CheckToast();
    Routine IE_CheckShowRBEToast();
    Routine IE_CheckShowTierUpMissionMessage();
    Routine UpdateAllianceHelpRemaining();
    void OnLeagueUpHandler(int level);
    void RefreshBossBadge();

    Map<MenuType, Ref<MenuBaseScript>> m_panels;
    bool m_hidesAfterPush = false; // the buttons, once the next screen is there
    bool m_hasLeft = false;        // the screen or panel that the menu change waits for
    bool m_showsFactionRing = false;
};
