#include "ui/stack/UITabManager.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/IUITabController.h"
#include "ui/stack/UITabScreen.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UITabManager::TabConfig)
{
    FIELDS(isOn, setActiveTween, resetTween, tabInstanceName, tabLocString, genericTabButtonScript, tabScreenTemplateName, showEvent,
        hideEvent, isEnable, isActive, isShowButton, isLocked, lockedInfoText, activeTabSprite, deactiveTabSprite)
}

DESCRIBE(UITabManager)
{
    FIELDS(tabSwitchingMethod, dynamicallyGenerateTabButtons, tabTemplateName, tabLayoutGroup, allowNoTabOn, dontFireEventsOnLoad,
        tabScreenParent, tabs)
    OPTIONAL_FIELDS(OverrideInitialFontSize, overlapTapSwitchTween, isColorized, bgColor, glowColor)
    // Of the overloads, templates bind the one that takes the tab's index.
    constexpr void (UITabManager::*kClickByIndex)(int) = &UITabManager::OnClickTab;
    about.Operation("OnClickTab", &CallOperation<kClickByIndex>, ArgumentOf(kClickByIndex));
}

int UITabManager::FindTab(const std::string& templateName) const
{
    return tabs.FindIndex([&](const TabConfig& tab) { return tab.tabScreenTemplateName == templateName; });
}

Ref<GenericTabButtonScript> UITabManager::ButtonOf(int index) const
{
    return index >= 0 && index < tabs.Count() ? tabs[size_t(index)].genericTabButtonScript : nullptr;
}

// ---- Beginning

void UITabManager::OnFirstFrame()
{
    m_hasBegun = true;
    shouldFireEvents = !dontFireEventsOnLoad;
    if (dynamicallyGenerateTabButtons) StartRoutine(GenerateButtons());
    if (lastKnownSelectedTabIndex >= 0) return; // whoever opened the screen has chosen
    for (int i = 0; i < tabs.Count(); ++i) {
        if (!tabs[size_t(i)].isOn) continue;
        if (m_onTab < 0) SetOnTab(i);
        else tabs[size_t(i)].isOn = false;
    }
    if (m_onTab < 0 && !allowNoTabOn && !tabs.empty()) SetOnTab(0);
}

// A strip in a list may leave it before its buttons are there.
void UITabManager::OnEnabled()
{
    if (m_hasBegun && dynamicallyGenerateTabButtons && listTabObjects.empty()) StartRoutine(GenerateButtons());
}

Routine UITabManager::GenerateButtons()
{
    co_await EndOfFrame();
    for (int i = 0; i < tabs.Count(); ++i) {
        const Ref<GenericTabButtonScript> button =
            UITemplates::CreateInstance<GenericTabButtonScript>(tabLayoutGroup, tabTemplateName, true);
        if (!button) {
            LogError("No template of a tab button is called '" + tabTemplateName + "'");
            co_return;
        }
        TabConfig& tab = tabs[size_t(i)];
        tab.genericTabButtonScript = button;
        button->PopulateTabButton(
            ZQXLocalization::Get(tab.tabLocString), tab.isOn, i, OverrideInitialFontSize, 0, "null", "null", tab.isActive, tab.isLocked);
        button->AddClickListener(this);
        button->SetLocked(tab.isLocked);
        SceneObject& object = button->GetObject();
        object.SetActive(tab.isShowButton);
        if (!tab.tabInstanceName.empty()) object.SetName(tab.tabInstanceName);
        listTabObjects.Add(&object);
        if (isColorized) button->Colorize(bgColor, glowColor);
        if (const int* count = InitialStacks.Find(i)) button->UpdateStackCount(*count, false);
        if (const bool* active = InitialStacks_R51.Find(i)) button->SetStackState_R51(*active);
    }
    onDynamicTabsGenerated();
}

// ---- Opening and closing

bool UITabManager::MayClick(int index, bool suppressEvent) const
{
    if (CanTabBeClicked) return CanTabBeClicked(index, suppressEvent);
    return !_DataProvider || _DataProvider->CanTabBeClicked(index, suppressEvent);
}

bool UITabManager::MayOpen(const std::string& templateName) const
{
    if (CanTabBeOpened) return CanTabBeOpened(templateName);
    return !_DataProvider || _DataProvider->CanTabBeOpened(templateName);
}

bool UITabManager::MayClose(const std::string& templateName) const
{
    if (CanTabBeClosed) return CanTabBeClosed(templateName);
    return !_DataProvider || _DataProvider->CanTabBeClosed(templateName);
}

void UITabManager::SetOnTab(int index)
{
    if (index == m_onTab) return;
    if (tabSwitchingMethod == TabSwitchingMethod::persistentEvent) {
        m_onTab = index;
        switchTabButtons(index, !shouldFireEvents, false);
        shouldFireEvents = true;
        return;
    }
    prevTabScreen = m_onTab >= 0 ? std::exchange(tabs[size_t(m_onTab)].tabScreen, nullptr) : nullptr;
    m_onTab = index;
    if (_DataProvider) _DataProvider->OnTabChangeStart();
    OnTabChangeStart();
    if (!prevTabScreen) return InstantiateOnTab();
    prevTabScreen->Outro(Bind(this, [thenOpen = !overlapTapSwitchTween](UITabManager& self) {
        self.prevTabScreen = nullptr;
        if (thenOpen) self.InstantiateOnTab();
    }));
    if (overlapTapSwitchTween) InstantiateOnTab();
}

void UITabManager::InstantiateOnTab()
{
    if (m_onTab >= 0 && !activeTabScreen()) {
        const std::string name = tabs[size_t(m_onTab)].tabScreenTemplateName;
        const Ref<UITabScreen> page =
            UITemplates::CreateInstance<UITabScreen>(tabScreenParent ? &tabScreenParent->GetObject() : &GetObject(), name, true);
        if (page) {
            tabs[size_t(m_onTab)].tabScreen = page;
            page->Setup();
            Ptr<ScreenInfo> info = std::exchange(tabScreenInfo, nullptr);
            if (!info && _DataProvider) info = _DataProvider->GetScreenInfo(name);
            page->Populate(info);
            page->Intro();
        } else {
            LogError("No template of a tab's page is called '" + name + "'");
        }
    }
    if (dontFireEventsOnLoad) return;
    if (_DataProvider) _DataProvider->OnTabChanged();
    OnTabChanged();
}

void UITabManager::OnClickTab(int index, bool suppressEvent)
{
    if (index < 0 || index >= tabs.Count()) return;
    if (!MayClick(index, suppressEvent)) return;
    const TabConfig& tab = tabs[size_t(index)];
    const Ref<GenericTabButtonScript> button = tab.genericTabButtonScript;
    if (!tab.isEnable) {
        if (button) button->ShowLockToast("!!R26_NESTED_TRAINER_DISABLE_TOOLTIP");
    } else if (tab.isLocked) {
        if (button) button->ShowLockedInfo(tab.lockedInfoText);
    } else if (tabSwitchingMethod == TabSwitchingMethod::persistentEvent) {
        switchTabButtons(index, suppressEvent, false);
    } else if (tab.tabScreenTemplateName != activeTabTemplateName()) {
        if (allowNoTabOn) ReadingPause::Begin(); // a quick second tap would close it again
        OpenTab(index);
    } else {
        CloseTab();
    }
}

void UITabManager::OpenTab(int index, Ptr<ScreenInfo> overrideInfo, bool forceOpen)
{
    if (index < 0 || index >= tabs.Count() || AnyTweenPlaying()) return;
    const std::string& name = tabs[size_t(index)].tabScreenTemplateName;
    if (!forceOpen && !MayOpen(name)) return;
    if (index == m_onTab) return;
    tabScreenInfo = std::move(overrideInfo);
    SetOnTab(index);
}

void UITabManager::OpenTab(const std::string& templateName, Ptr<ScreenInfo> overrideInfo, bool forceOpen)
{
    OpenTab(FindTab(templateName), std::move(overrideInfo), forceOpen);
}

void UITabManager::CloseTab(bool forceClose)
{
    if (!allowNoTabOn || AnyTweenPlaying()) return;
    const std::string name = activeTabTemplateName();
    if (!forceClose && !MayClose(name)) return;
    SetOnTab(-1);
}

void UITabManager::RefreshActiveTab()
{
    if (const Ref<UITabScreen> page = activeTabScreen(); page && _DataProvider)
        page->Populate(_DataProvider->GetScreenInfo(activeTabTemplateName()));
}

Ref<UITabScreen> UITabManager::activeTabScreen() const { return m_onTab >= 0 ? tabs[size_t(m_onTab)].tabScreen : nullptr; }
std::string UITabManager::activeTabTemplateName() const { return m_onTab >= 0 ? tabs[size_t(m_onTab)].tabScreenTemplateName : ""; }

Ref<UITabScreen> UITabManager::GetUITabScreen(const std::string& templateName) const
{
    return activeTabTemplateName() == templateName ? activeTabScreen() : nullptr;
}

bool UITabManager::AnyTweenPlaying() const
{
    const Ref<UITabScreen> page = activeTabScreen();
    return (prevTabScreen && prevTabScreen->AnyTweenPlaying()) || (page && page->AnyTweenPlaying());
}

// ---- Buttons

void UITabManager::switchTabButtons(int index, bool suppressEvent, bool forceSwitch)
{
    if (const Ref<GenericTabButtonScript> button = ButtonOf(index); button && button->isLocked() && button->onTappedLockedTab)
        return button->onTappedLockedTab(index);
    if (forceSwitch) lastKnownSelectedTabIndex = -1;
    const bool deselects = index == lastKnownSelectedTabIndex;
    if (deselects && !allowNoTabOn) return;
    const bool firesEvents = tabSwitchingMethod == TabSwitchingMethod::persistentEvent && !suppressEvent;

    for (int i = 0; i < tabs.Count(); ++i) {
        const TabConfig& tab = tabs[size_t(i)];
        const Ref<GenericTabButtonScript> button = tab.genericTabButtonScript;
        if (i == index && !deselects) {
            if (button) button->SetTextColor(true);
            PlayTween(button ? button->SelectTween : tab.setActiveTween);
            if (firesEvents) RunAll(tab.showEvent);
        } else if (i == lastKnownSelectedTabIndex) {
            PlayTween(button ? button->DeselectTween : tab.resetTween);
            if (button) button->SetTextColor(false);
            if (firesEvents) RunAll(tab.hideEvent);
        } else {
            PlayTween(button ? button->ResetTween : tab.resetTween);
        }
    }
    lastKnownSelectedTabIndex = deselects ? -1 : index;
    if (index >= 0) OnTabSwitched(index);
}

void UITabManager::SetDefaultOnTab(int index)
{
    if (index < 0 || index >= tabs.Count()) return;
    for (int i = 0; i < tabs.Count(); ++i) tabs[size_t(i)].isOn = i == index;
}

void UITabManager::SetStackCount(int tabIndex, int newCount, bool showNumber)
{
    if (tabIndex >= tabs.Count()) return;
    if (const Ref<GenericTabButtonScript> button = ButtonOf(tabIndex)) button->UpdateStackCount(newCount, showNumber);
    else InitialStacks.Set(tabIndex, newCount);
}

void UITabManager::SetStackState_R51(int tabIndex, bool active)
{
    if (tabIndex >= tabs.Count()) return;
    if (const Ref<GenericTabButtonScript> button = ButtonOf(tabIndex)) button->SetStackState_R51(active);
    else InitialStacks_R51.Set(tabIndex, active);
}

void UITabManager::ChangeButtonText(int tabIndex, const std::string& text, const std::string& prependText, const std::string& appendText)
{
    if (const Ref<GenericTabButtonScript> button = ButtonOf(tabIndex)) button->ChangeButtonText(text, prependText, appendText);
}

void UITabManager::SetEnableTab(const std::string& templateName, bool enable)
{
    const int index = FindTab(templateName);
    SetEnableTab(index, enable);
    if (const Ref<GenericTabButtonScript> button = ButtonOf(index)) button->SetEnableButton(enable);
}

void UITabManager::SetActiveTab(int index, bool active)
{
    SetEnableTab(index, active);
    if (const Ref<GenericTabButtonScript> button = ButtonOf(index)) button->GetObject().SetActive(active);
}

void UITabManager::SetActiveTabR49(int index, bool active) { StartRoutine(SetActiveWhenThere(index, active)); }

Routine UITabManager::SetActiveWhenThere(int index, bool active)
{
    constexpr int kMostFrames = 10;
    for (int i = 0; i < kMostFrames && !ButtonOf(index); ++i) co_await NextFrame();
    if (ButtonOf(index)) SetActiveTab(index, active);
}

void UITabManager::SetLockedTab(int index, bool isLocked, const std::string& lockedText)
{
    tabs[size_t(index)].isLocked = isLocked;
    tabs[size_t(index)].lockedInfoText = lockedText;
    if (const Ref<GenericTabButtonScript> button = ButtonOf(index)) button->SetLocked(isLocked);
}

void UITabManager::SetActiveNewBadge(int tabIdx, bool active)
{
    if (const Ref<GenericTabButtonScript> button = ButtonOf(tabIdx)) button->SetActiveNewBadge(active);
}

void UITabManager::SetBossTabBadge(int tabIdx, const std::string& text, int colorEnum)
{
    if (const Ref<GenericTabButtonScript> button = ButtonOf(tabIdx)) button->SetBossBadge(text, colorEnum);
}

// ---- The strips of invasions: four teams and those who wait

static constexpr int kWaitingTab = 4;                   // after those of the teams
static constexpr std::string_view kTeamGreen = "@mint"; // with a count in this colour the name is coloured too

static std::string NameOfTeamTab(int tab)
{
    return tab == kWaitingTab ? ZQXLocalization::Get("!!INVASION_GUEST_TEAM")
                              : ZQXLocalization::Fill("!!INVASION_TEAM_INFO_LOCKED_TAB", tab + 1);
}

void UITabManager::UpdateInvasionTeamInfoTabs(
    int tab, int count, const std::string& colorCount, bool isLock, Callback<int> showLockedToolTip)
{
    const Ref<GenericTabButtonScript> button = ButtonOf(tab);
    if (!button) return;
    Write(button->Val_ButtonName, "");
    if (tab > kWaitingTab) return;
    const bool isTeam = tab < kWaitingTab;
    const bool searches = !isTeam && count == 0;
    const std::string name = NameOfTeamTab(tab);
    Switch(button->objSearch, searches);
    Switch(button->objUnlock, isTeam ? !isLock : !searches);
    Switch(button->objLocked, isTeam && isLock);
    if (searches) {
        for (const Ref<ZQXText>& label : {button->txtUnlockTeam, button->txtUnlockCount, button->txtLockedTeam}) Write(label, "");
        return;
    }
    if (isTeam) {
        button->SetLocked(isLock);
        button->onTappedLockedTab = std::move(showLockedToolTip);
        Write(button->txtLockedTeam, name);
    }
    Write(button->txtUnlockTeam,
        isTeam && colorCount == kTeamGreen ? ZQXLocalization::Fill("!!INVASION_TEAM_INFO_UNLOCKED_TAB", colorCount, tab + 1) : name);
    Write(button->txtUnlockCount, ZQXLocalization::Fill("!!INVASION_TEAM_INFO_UNLOCKED_COUNT_TAB", colorCount, count,
                                      MiscParams::Instance().MaxMemberOfInvasionTeam));
}

void UITabManager::UpdateInvasionBattleLogTabs(int tab, bool isLock)
{
    const Ref<GenericTabButtonScript> button = ButtonOf(tab);
    if (!button) return;
    Switch(button->objSearch, false);
    Switch(button->objUnlock, false);
    Switch(button->objLocked, isLock);
    button->SetLocked(isLock);
    Write(button->txtLockedTeam, "");
    Write(button->Val_ButtonName, NameOfTeamTab(tab));
    if (isLock) button->onTappedLockedTab = [](int) {};
}
