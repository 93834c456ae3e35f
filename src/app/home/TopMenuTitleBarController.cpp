#include "app/home/TopMenuTitleBarController.h"

#include "app/home/MainMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/invasion/city/InvasionMapCylinderStackController_r28.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(TopMenuTitleBarController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/UI_FrontEnd_TitleBar");
    FIELDS(ShowTween, HideTween, ShowTitleTween, HideTitleTween, TitleBar, homeButton, ShowDifficultyTween, HideDifficultyTween,
        ShowLockedCircuitTween, HideLockedCircuitTween, ShowFightCardInfoTween, HideFightCardInfoTween, DifficultyLabel, StarTallyText,
        FightCardTimer, FightCardMatchesWon, MapStars, StarTallyObject, MatchStarsObject, FightCardDisplay, specialRulesInfoTrigger,
        FightCardBG, FightCardBGGradient, difficultDisplayCanvas, GemInfoRoot)
    OPTIONAL_FIELDS(bestChapterScoreTxt, bestMatchScoreTxt, preMatchScoreTxt, ScrollText, ListGemIconInfo)
    BUTTONS(OnClickBack, OnClickHome, OnClickStipulationRulePopup, OnClickFightCardRewards)
}

// ---- Whose title shows. `next`: empty when the screen below comes up.

static bool Holds(TitleBarStays rule, bool goesBack, std::string_view next)
{
    switch (rule) {
    case TitleBarStays::Never: return false;
    case TitleBarStays::Always: return true;
    case TitleBarStays::UnlessHomeComes: return next != TopMenuTitleBarController::HomeScreenName;
    case TitleBarStays::WhenScreenComes: return !goesBack;
    case TitleBarStays::WhenClosing: return next.empty();
    case TitleBarStays::UnlessHeadingHome: return !TopMenuController::IsHeadingHome();
    }
    return false;
}

void TopMenuTitleBarController::HideTitleBar(bool goBackward, const std::string& next)
{
    const std::string left = TopScreenName();
    if (left.empty() || left == next) return;
    ShowDifficulty(false, /*showStars=*/false, /*showStarTally=*/false, "", ScreenFacts::Of(next.empty() ? left : next).keepsGemInfo);
    ShowFightCardInfo(false);
    if (left == HomeScreenName || isClickOnAmbushButton || Holds(ScreenFacts::Of(left).barWhenLeft, goBackward, next) ||
        Holds(ScreenFacts::Of(next).barWhenItComes, goBackward, next))
        return;
    HideBestChapterScore();
    HideBestMatchScore();
    const Ref<UIScreen> below = UIManager::Instance()->UnderTopScreen();
    const bool goesHome = next.empty() ? !below || below->m_PrefabShortName == HomeScreenName : next == HomeScreenName;
    SetCurrentScreenName(goesHome ? std::string(HomeScreenName) : "");
    if (goesHome) ReadingPause::BeginAtFinger(); // the profile comes to where "Back" was, the menu to where "Home" was
}

void TopMenuTitleBarController::ShowTitleBar(const std::string& ShowingShortName)
{
    if (TopMenuController::IsHeadingHome() && ShowingShortName != HomeScreenName) return;
    const std::string shown = TopScreenName();
    if (shown == HomeScreenName) {
        if (TopMenuController::HasInstance()) TopMenuController::Instance()->isHeadingHome = false;
        return SetCurrentScreenNameToHome();
    }
    const auto ownTitle = ScreenFacts::Of(shown).title;
    const std::string title = ownTitle ? ownTitle() : UITemplates::GetTitle(shown);
    if (title.empty()) return;
    const std::string before = TitleBar->GetText();
    UpdateTitleBarText(title);
    if (IsVisible() && TitleBar->GetText() != before) SetCurrentScreenName(""); // the new one fades in
    SetCurrentScreenName(shown);
}

// Each tween ends the one that runs the other way, so what was asked for last holds.
void TopMenuTitleBarController::SetCurrentScreenName(const std::string& shortName)
{
    const bool wasVisible = IsVisible(), hadTitle = HasTitle();
    CurrentScreenName = shortName;
    if (IsVisible() != wasVisible) {
        (IsVisible() ? ShowTween : HideTween)->Play();
        if (const Ref<R34TopMenuManager> profile = R34TopMenuManager::Instance())
            IsVisible() ? profile->HideProfileBar() : profile->ShowProfileBar();
    }
    if (HasTitle() != hadTitle) (HasTitle() ? ShowTitleTween : HideTitleTween)->Play();
}

void TopMenuTitleBarController::ForceShowHomeButton()
{
    if (!IsVisible()) SetCurrentScreenName(TopScreenName());
}

void TopMenuTitleBarController::UpdateTitleBarText(const std::string& text) { TitleBar->SetText(ToUpper(ZQXLocalization::Get(text))); }

void TopMenuTitleBarController::ShowTopMenuPVE(const std::string& bookName)
{
    TitleBar->SetText(ZQXLocalization::Get(bookName));
    ShowDifficulty(false);
    ShowFightCardInfo(false);
    SetCurrentScreenName(TopScreenName());
}

void TopMenuTitleBarController::ShowTopMenuPVE()
{
    UpdateTitleBarText(ShowTour());
    SetCurrentScreenName(TopScreenName());
}

void TopMenuTitleBarController::SetInteractableHomeButton(bool interactable) { homeButton->SetInteractable(interactable); }

// ---- Back and home

bool TopMenuTitleBarController::IsHeldByTutorial() const
{
    const Ref<TutorialController> tutorial = TutorialController::Instance();
    const List<std::string> blocks{"FactionR47_Home", "FactionR23_PROffice_P2", "FactionHeal"};
    return tutorial && blocks.Contains(tutorial->LastEnteredBlock) && !tutorial->IsBlockComplete(tutorial->LastEnteredBlock);
}

void TopMenuTitleBarController::OnClickBack()
{
    const Ref<UIScreen> shown = UIManager::Instance()->TopScreen();
    if (IsHeldByTutorial() || !shown) return;
    const bool belongsToMap =
        shown->m_PrefabShortName == "frontEnd_invasion_slot_info_r28" || shown->m_PrefabShortName == "frontEnd_pve_sidebar";
    shown->Back();
    OnHideStipulation();
    if (belongsToMap)
        if (const Ref<InvasionMapCylinderStackController_r28> map = FindScreen<InvasionMapCylinderStackController_r28>()) map->Back();
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->IsbackHomeScreen = true;
}

void TopMenuTitleBarController::OnClickHome()
{
    constexpr int kStepWithoutHome = 34;
    if (IsHeldByTutorial()) return;
    if (NewbieModularFTUEController::HasInstance() &&
        NewbieModularFTUEController::Instance()->currentNewbieModularFTUEStep == kStepWithoutHome)
        return;
    if (const Ref<UIScreen> shown = UIManager::Instance()->TopScreen()) shown->Home();
    else TopMenuController::Instance()->OnClickHome();
}
