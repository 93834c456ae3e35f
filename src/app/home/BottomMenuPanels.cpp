// BottomMenuController: its panels and the badges on its buttons.
#include "app/home/BottomMenuController.h"

#include "app/home/FightModeSelectController.h"
#include "app/home/MenuBaseScript.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "core/InputLock.h"
#include "engine/core/Log.h"
#include "social/ChatStackController.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// ---- Panels

void BottomMenuController::AddMenuBase(const Ref<MenuBaseScript>& panel)
{
    if (!panel) return;
    for (const Ref<MenuBaseScript>& one : panel->GetComponentsBelow<MenuBaseScript>(Inactive::Include)) {
        m_panels.Set(one->menuType, one);
        if (one->menuType == MenuType::Main) m_MainMenuBaseScript = one;
    }
}

bool BottomMenuController::IsTopLayerMenu(MenuType menu) const { return m_MainMenuBaseScript && m_MainMenuBaseScript->menuType == menu; }

void BottomMenuController::ShowSingleMenu(MenuType menu, bool hideCurrent, bool ignoreInputLock)
{
    if (MenuLocked || menu == m_CurrentMenu || (!ignoreInputLock && InputLock::IsLocked())) return;
    if (!IsFeatureUnlocked(menu)) return HandleOnClickLockedMenu(menu);
    if (const Ref<MenuBaseScript> now = hideCurrent ? GetMenuBase(m_CurrentMenu) : nullptr) now->Hide();
    if (const Ref<MenuBaseScript> panel = GetMenuBase(menu)) panel->Show();
    m_CurrentMenu = menu;
}

bool BottomMenuController::HideMenu(MenuType menu)
{
    if (menu == m_CurrentMenu) m_CurrentMenu = MenuType::Main; // or the same one could not open again
    const Ref<MenuBaseScript> panel = GetMenuBase(menu);
    if (panel) panel->Hide();
    return bool(panel);
}

bool BottomMenuController::IsMenuReady(const std::string& menu) const
{
    const Ref<MenuBaseScript> panel = GetMenuBase(Parse(menu, MenuType::None));
    return !panel || !panel->ShowTween || !panel->ShowTween->AnyTweenPlaying();
}

bool BottomMenuController::IsAnimationActiveForCurrentFocusedMenu() const
{
    const Ref<MenuBaseScript> panel = GetMenuBase(m_CurrentMenu);
    return panel && panel->IsAnimationActive();
}

void BottomMenuController::BackToAboveLayerMenu()
{
    if (const Ref<MenuBaseScript> panel = GetMenuBase(m_CurrentMenu)) panel->BackToAboveLayerMenu();
}

// ---- The buttons

void BottomMenuController::ShowBottomMenuButtons()
{
    if (isExpandLocked || mStatus == BottomMenuStatus::Show) return;
    mStatus = BottomMenuStatus::Show;
    ShowTween->Play();
    onBottomMenuTransition(true);
}

void BottomMenuController::HideBottomMenuButtons()
{
    if (mStatus != BottomMenuStatus::Show) return;
    mStatus = BottomMenuStatus::Hide;
    HideTween->Play();
    onBottomMenuTransition(false);
}

void BottomMenuController::SetMenuStatus(BottomMenuStatus status, Callback<> callback, bool playSound)
{
    if (status == BottomMenuStatus::HideAll) return;
    mStatus = status;
    onBottomMenuTransition(status == BottomMenuStatus::Show);
    (status == BottomMenuStatus::Show ? ShowTween : HideTween)->PlayWithCallback(callback, callback && playSound);
}

bool BottomMenuController::IsBottomMenuAnimationActive(BottomMenuStatus status) const
{
    return (status == BottomMenuStatus::Show ? ShowTween : HideTween)->AnyTweenPlaying();
}

void BottomMenuController::UpdateFightStackCount()
{
    if (!TutorialController::IsFTUEComplete()) return;
    const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    Switch(fightBadge, progress.HasNewPVEBook());
}

void BottomMenuController::OnContestButtonBadgeChanged(bool show)
{
    Switch(rbeBadgeIconR48, show);
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->ShowContestBadge(show);
}
void BottomMenuController::OnFactionButtonBadgeChanged(bool show) { Switch(factionBadge, show); }
void BottomMenuController::OnLootButtonBadgeChanged(bool show) { Switch(lootBadge, show); }
void BottomMenuController::OnRosterButtonBadgeChanged(bool show) { Switch(rosterBadge, show); }

void BottomMenuController::ShowChatMenu(ChatTab tab)
{
    UIManager::Instance()->QueuePush(ChatStackController::templateName,
        New<ScreenInfo>(ScreenInfo{{"hideBottomOnClose", mStatus != BottomMenuStatus::Show}, {"tab", tab}}));
}

// The gains of a map are shown by the bar above the screens.
void BottomMenuController::CreateMapExpPresentation(int amount)
{
    if (TopMenuController::HasInstance()) TopMenuController::Instance()->ShowXPAnimation(amount);
}

void BottomMenuController::CreateMapExpPresentationHardCurrency()
{
    if (TopMenuController::HasInstance())
        TopMenuController::Instance()->StartRoutine(TopMenuController::Instance()->PulseHardCurrencySequence());
}

void BottomMenuController::DelayBrightenGlobalBG()
{
    if (GlobalBGScreenFadeController::Instance()) GlobalBGScreenFadeController::Instance()->BrightenPanel(nullptr, 0.5f, false);
}

// ---- The next quest of the campaign: the Fight tab's search, with the first quest wherever that finds none

static Ptr<QuestData> FirstQuest() { return QuestDataManager::Instance().GetData(LKPVEProgressionData::kFirstQuest); }

Ptr<QuestData> BottomMenuController::FindNextQuest_R33()
{
    try {
        const FightModeSelectController::AtNextMatch there;
        const Ptr<QuestData> next = FightModeSelectController::FindNextQuest_R33();
        return next ? next : FirstQuest();
    } catch (const std::exception& error) {
        LogWarning(std::string("no next quest: ") + error.what());
        return FirstQuest();
    }
}
