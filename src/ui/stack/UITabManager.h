#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/BoundCall.h"
#include "engine/scene/Component.h"
#include "ui/stack/ScreenInfo.h"

class GenericTabButtonScript;
class IUITabController;
class Sprite;
class UITabScreen;
class UITweenController;

// A strip of tabs. Each shows a page that is made from its template when it opens, or calls what its template has bound.
class UITabManager : public Component {
    COMPONENT(UITabManager, Component)
public:
    ENUM_IN_CLASS(TabSwitchingMethod, loadTabScreenTemplate = 0, persistentEvent)

    struct TabConfig {
        RECORD(TabConfig)
        bool isOn = false;                                 // open at first
        Ref<UITweenController> setActiveTween, resetTween; // without a button script
        std::string tabInstanceName;                       // of a generated button
        std::string tabLocString;                          // its key
        Ref<GenericTabButtonScript> genericTabButtonScript;
        std::string tabScreenTemplateName; // also names the tab
        Ref<UITabScreen> tabScreen;        // while it is open
        List<BoundCall> showEvent, hideEvent;
        bool isEnable = true;
        bool isActive = true, isShowButton = true; // of a generated button
        bool isLocked = false;
        std::string lockedInfoText;
        Ptr<Sprite> activeTabSprite, deactiveTabSprite;
    };

    void OnClickTab(int index) { OnClickTab(index, false); }
    void OnClickTab(int index, bool suppressEvent);
    void OnClickTab(const std::string& templateName) { OnClickTab(FindTab(templateName)); }
    void OpenTab(int index, Ptr<ScreenInfo> overrideInfo = nullptr, bool forceOpen = false);
    void OpenTab(const std::string& templateName, Ptr<ScreenInfo> overrideInfo = nullptr, bool forceOpen = false);
    void CloseTab(bool forceClose = false); // does nothing unless allowNoTabOn
    void ForceCloseTab() { CloseTab(true); }
    void RefreshActiveTab();
    // Shows which button is chosen. Strips whose pages come from templates call it when the tab has changed.
    void switchTabButtons(int index, bool suppressEvent = false, bool forceSwitch = false);

    Ref<UITabScreen> activeTabScreen() const;
    std::string activeTabTemplateName() const; // empty without an open tab
    Ref<UITabScreen> GetUITabScreen(const std::string& templateName) const;
    bool AnyTweenPlaying() const;
    const List<TabConfig>& GetTabConfigs() const { return tabs; }
    int GetOnTab() const { return m_onTab; }

    void SetDataProvider(const Ref<IUITabController>& provider) { _DataProvider = provider; }
    void SetDefaultOnTab(int index);
    void SetStackCount(int tabIndex, int newCount, bool showNumber);
    void SetStackState_R51(int tabIndex, bool active);
    void ChangeButtonText(
        int tabIndex, const std::string& text, const std::string& prependText = "null", const std::string& appendText = "null");
    void SetEnableTab(int index, bool enable) { tabs[size_t(index)].isEnable = enable; }
    void SetEnableTab(const std::string& templateName, bool enable);
    void SetActiveTab(int index, bool active);
    void SetActiveTabR49(int index, bool active); // waits for a generated button
    void SetLockedTab(int index, bool isLocked, const std::string& lockedText);
    void SetDefaultTabName(int index, const std::string& key) { tabs[size_t(index)].tabLocString = key; }
    void changeTemplateName(int index, const std::string& name) { tabs[size_t(index)].tabScreenTemplateName = name; }
    void SetActiveNewBadge(int tabIdx, bool active);
    void SetBossTabBadge(int tabIdx, const std::string& text, int colorEnum);
    void UpdateInvasionTeamInfoTabs(int tab, int count, const std::string& colorCount, bool isLock, Callback<int> showLockedToolTip);
    void UpdateInvasionBattleLogTabs(int tab, bool isLock);

    void OnFirstFrame() override;
    void OnEnabled() override;

    // In place of the provider's answers. Without either the answer is yes.
    Function<bool, const std::string&> CanTabBeOpened, CanTabBeClosed;
    Function<bool, int, bool> CanTabBeClicked;
    Event<> onDynamicTabsGenerated, OnTabChangeStart, OnTabChanged;
    Event<int> OnTabSwitched;

    TabSwitchingMethod tabSwitchingMethod = TabSwitchingMethod::loadTabScreenTemplate;
    bool dynamicallyGenerateTabButtons = false;
    std::string tabTemplateName = "frontEnd_generic_tab_button";
    Ref<SceneObject> tabLayoutGroup; // of generated buttons
    int OverrideInitialFontSize = -1;
    bool allowNoTabOn = false;
    bool overlapTapSwitchTween = false; // the new page comes while the old one goes
    bool dontFireEventsOnLoad = false;
    Ref<Transform> tabScreenParent;
    bool isColorized = false;
    Color bgColor, glowColor;
    List<TabConfig> tabs;
    List<Ref<SceneObject>> listTabObjects; // generated buttons

private:
    int FindTab(const std::string& templateName) const;
    Ref<GenericTabButtonScript> ButtonOf(int index) const; // none for an index outside the list
    bool MayClick(int index, bool suppressEvent) const;
    bool MayOpen(const std::string& templateName) const;
    bool MayClose(const std::string& templateName) const;
    Routine GenerateButtons();
    Routine SetActiveWhenThere(int index, bool active);
    void SetOnTab(int index);
    void InstantiateOnTab();

    Ref<IUITabController> _DataProvider;
    int m_onTab = -1;
    bool m_hasBegun = false;        // its first frame is over
    Ref<UITabScreen> prevTabScreen; // on its way out
    Ptr<ScreenInfo> tabScreenInfo;  // for the next page
    bool shouldFireEvents = false;
    int lastKnownSelectedTabIndex = -1;
    Map<int, int> InitialStacks; // asked for before the buttons were there
    Map<int, bool> InitialStacks_R51;
};
