#include "app/home/TopMenuTitleBarController.h"

#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/R34TopMenuManager.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryController.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/MapCylinderStackController.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "campaign/TourSelectController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/invasion/InvasionMapCylinderStackController_r28.h"
#include "factions/members/AllianceManager.h"
#include "gacha/loot/GachaDetailController_r7.h"
#include "gacha/SBGManager.h"
#include "pvp/FightCard.h"
#include "pvp/FightClubController.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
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
    OPTIONAL_FIELDS(bestChapterScoreTxt, bestMatchScoreTxt, ScrollText, ListGemIconInfo)
    BUTTONS(OnClickBack, OnClickHome, OnClickStipulationRulePopup, OnClickFightCardRewards)
}

static bool IsOneOf(std::string_view name, std::initializer_list<std::string_view> names)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

// ---- Screens over which the bar keeps its state

static bool Holds(TitleBarStays rule, std::string_view next)
{
    switch (rule) {
    case TitleBarStays::Never: return false;
    case TitleBarStays::Always: return true;
    case TitleBarStays::UnlessHomeComes: return next != TopMenuTitleBarController::HomeScreenName;
    case TitleBarStays::WhenScreenComes: return !next.empty();
    case TitleBarStays::WhenClosing: return next.empty();
    case TitleBarStays::UnlessHeadingHome: return !TopMenuController::IsHeadingHome();
    }
    return false;
}

static bool BarStays(std::string_view left, std::string_view next)
{
    return Holds(ScreenFacts::Of(left).barWhenLeft, next) || Holds(ScreenFacts::Of(next).barWhenItComes, next);
}

// ---- Leaving a screen

void TopMenuTitleBarController::HideTitleBar(bool goBackward, const std::string& next)
{
    mHidingScreen = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (!mHidingScreen) return;
    const std::string left = mHidingScreen->m_PrefabShortName;
    CheckCylinderFightCard();
    if (left == next) return;
    const bool keepGemInfo =
        (next.empty() && ScreenFacts::Of(left).keepsGemInfo) || (left == "frontEnd_event" && ScreenFacts::Of(next).keepsGemInfo);
    ShowDifficulty(false, /*showStars=*/false, /*showStarTally=*/false, "", keepGemInfo);
    ShowFightCardInfo(false);
    const std::string shown = mShowingScreen ? mShowingScreen->m_PrefabShortName : "";
    if (!goBackward && shown == "frontEnd_cylinder" && left == "frontEnd_cylinder") return;
    if (left == HomeScreenName || BarStays(left, next) || isClickOnAmbushButton ||
        (left == HideScreenName && !TopMenuController::IsHeadingHome()))
        return;

    HideScreenName = left;
    const Ref<UIScreen> below = UIManager::Instance()->UnderTopScreen();
    const bool enteringMain = next.empty() ? !below || below->m_PrefabShortName == HomeScreenName : next == HomeScreenName;
    if (ShowScreenName.empty() || enteringMain) StartHideTween(enteringMain);
    if (ShowScreenName == HideScreenName) HideScreenName.clear();
}

// ---- A screen comes up

void TopMenuTitleBarController::ShowTitleBar(const std::string& ShowingShortName)
{
    if (TopMenuController::IsHeadingHome() && ShowingShortName != HomeScreenName) return;
    mShowingScreen = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (!mShowingScreen) return;
    const std::string shown = mShowingScreen->m_PrefabShortName;
    const bool hasFightCard = CheckCylinderFightCard();
    if (!shown.empty() && ShowScreenName == shown) return;
    if (shown == HomeScreenName) {
        if (TopMenuController::HasInstance()) TopMenuController::Instance()->isHeadingHome = false;
        return;
    }
    if (IsOneOf(shown, {"", "frontEnd_faction_perks", "frontEnd_more_menu", "frontEnd_blocked_user", "frontEnd_roster_move_upgrade"}))
        return;
    if (shown == "frontEnd_event_info" && IsOneOf(CurrentScreenName, {"frontEnd_event_info", "frontEnd_cylinder"})) {
        CurrentScreenName = shown;
        if (hasFightCard) ShowFightCardInfo(true);
        else ShowDifficultyWithTally();
        return;
    }
    if (shown == "frontEnd_cylinder" &&
        IsOneOf(CurrentScreenName, {"frontEnd_event_info", "frontEnd_fight_card_hub", "frontEnd_vip_premium_fight_card_hub_r25"})) {
        if (hasFightCard) ShowFightCardInfo(true);
        else {
            CurrentScreenName = shown;
            ShowDifficultyWithTally();
        }
        return;
    }

    HideBestChapterScore();
    HideBestMatchScore();
    if (CanShowChapterScore()) {
        if (IsOneOf(shown, {"frontEnd_pve_sidebar", "frontEnd_event_info"})) ShowBestChapterScore();
        if (shown == "frontEnd_event") ShowBestNodeScoreInPreMatch();
    }
    const std::string title = GetScreenTitle(shown);
    if (title.empty()) return;
    UpdateTitleBarText(title);
    if (CurrentScreenName == ShowingShortName || ShowScreenName == ShowingShortName) return;
    ShowScreenName = ShowingShortName;
    mLeavingHomeMenu = CurrentScreenName == HomeScreenName;
    if (HideScreenName.empty()) StartShowTween(mLeavingHomeMenu); // else when the running tween has ended
}

// ---- Titles that depend on what the screen shows. "": the bar stays as it is.

static std::string TitleOf(const Ptr<QuestData>& quest)
{
    if (!quest->LevelName().empty()) {
        const std::string number(quest->LevelNo());
        return (number.empty() ? "" : number + " - ") + ZQXLocalization::Get(quest->LevelName());
    }
    const List<Ptr<QuestLoadoutData>> foes = quest->SetLoadouts();
    const int count = std::min(quest->MatchType() == SpecialMatchType::TagTeam ? 2 : 1, foes.Count());
    std::string names;
    for (int i = 0; i < count; ++i) {
        const Ptr<WrestlerData> wrestler =
            foes[size_t(i)] ? WrestlerDataManager::Instance().GetData(foes[size_t(i)]->WrestlerID()) : nullptr;
        if (wrestler) names += (names.empty() ? "" : "/") + ZQXLocalization::Get(wrestler->Name());
    }
    return names;
}

static Ptr<ChapterData> FocusedTour()
{
    const Ref<MapCylinderStackController> map = FindOnStack<MapCylinderStackController>();
    if (map && map->leagueData) return map->leagueData; // a short tour's map opens without the list of tours
    const Ref<TourSelectController> tours = FindScreen<TourSelectController>();
    return tours && !tours->FocusTour.empty() ? ChapterDataManager::Instance().GetData(tours->FocusTour) : nullptr;
}
static std::string GetLastSelectedBook()
{
    const Ref<TourSelectController> tours = FindScreen<TourSelectController>();
    const Ptr<ChapterData> chapter = tours && tours->CircuitCell ? tours->CircuitCell->Chapter : nullptr;
    return chapter ? ZQXLocalization::Get(chapter->IsBook() ? chapter->BookName() : chapter->Name()) : "";
}
static std::string GetLastSelectedTour()
{
    const Ptr<ChapterData> tour = FocusedTour();
    if (!tour) return "";
    const std::string book = ZQXLocalization::Get(tour->BookName()), name = ZQXLocalization::Get(tour->Name());
    return book == name ? name : book + " - " + name;
}
static std::string GetRosterInventoryPanel()
{
    using Mode = RosterInventoryController::MenuMode;
    const Ref<RosterInventoryController> roster = FindScreen<RosterInventoryController>();
    if (!roster) return "";
    if (roster->mMode == Mode::WrestlerSelect || roster->mMode == Mode::Scout_MissionSelect) return "!!PVP_SELECT_SUPERSTAR";
    return roster->mMode == Mode::EnforcerSelect ? "!!R46_SELECT_ENFORCER" : "";
}
static std::string GetLastSelectedBattleMode()
{
    const Ref<PVECircuitSelectController> circuits = FindScreen<PVECircuitSelectController>();
    if (!circuits) return "";
    switch (circuits->currentMode) {
    case MenuType::PVPHub: return "!!MODE_PVP_R7";
    case MenuType::PVECircuitSelect: return "!!MODE_PVE";
    case MenuType::PVECircuitSelect_Missions: return "!!MODE_LIMITED_TIME";
    default: return "";
    }
}

std::string TopMenuTitleBarController::GetScreenTitle(const std::string& shown)
{
    if (const auto title = ScreenFacts::Of(shown).title) return title();

    const std::string standard = UITemplates::GetTitle(shown);
    auto withTally = [&](std::string title) {
        ShowDifficultyWithTally();
        return title;
    };
    auto withoutDisplays = [&](std::string title) {
        ShowDifficulty(false);
        ShowFightCardInfo(false);
        return title;
    };
    if (shown == "frontEnd_factionfeud_fightcard") {
        const Ref<FightClubController> club = FindScreen<FightClubController>();
        return club ? club->cardTitleString : standard;
    }
    if (shown == "frontEnd_roster_default") {
        const std::string task = GetRosterInventoryPanel();
        return task.empty() ? standard : task;
    }
    if (shown == "frontEnd_circuit") return withoutDisplays(GetLastSelectedBattleMode());
    if (IsOneOf(shown, {"frontEnd_tour_select", "frontEnd_tour_select_r42"})) return withoutDisplays(GetLastSelectedBook());
    if (IsOneOf(shown, {"frontEnd_cylinder", "frontEnd_event_info"})) {
        if (!CheckCylinderFightCard()) return withTally(GetLastSelectedTour());
        ShowFightCardInfo(true);
        return std::string(currentFightCard->Chapter->Name());
    }
    if (shown == "frontEnd_pve_sidebar" && mHidingScreen &&
        IsOneOf(mHidingScreen->m_PrefabShortName, {"frontEnd_roster_default", "frontEnd_event_info"}))
        return withTally(GetLastSelectedTour());
    if (shown == "frontEnd_event") return GetPrematchTitle();
    if (shown == "frontEnd_factionFeud") {
        const Ptr<FactionFeudData> feud = FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr;
        if (!feud || feud->Name.empty()) return standard;
        return FactionFeudManager::Instance()->IsBrawling() ? "!!FF_BRAWL2" : feud->Name;
    }
    if (shown == "frontEnd_ambush_popup") return withTally(standard);
    if (shown == "frontEnd_roster_ss") {
        CurrentScreenName = HomeScreenName; // its title always comes as from the home
        const Ref<RosterSuperstarHubController> hub = FindScreen<RosterSuperstarHubController>();
        return hub && hub->isSSTitlesActive ? "!!R39_ROSTER_SS_TITLES_TITLE" : standard;
    }
    return standard;
}

std::string TopMenuTitleBarController::GetPrematchTitle()
{
    if (PlayerInfoScript::State().IsFactionFeud) {
        ShowDifficulty(false);
        return ZQXLocalization::Get("!!NAV_TITLE_FACTION_FEUD");
    }
    const Ref<PVEQuestInfoTileScript> info = FindScreen<PVEQuestInfoTileScript>();
    const Ptr<QuestData> quest = info ? info->GetLastSelectedQuest() : PlayerInfoScript::State().CurrentActiveQuest;
    if (!CheckCylinderFightCard()) {
        ShowDifficulty(true, /*showStars=*/true);
        return quest ? TitleOf(quest) : "";
    }
    ShowFightCardInfo(false);
    const std::string chapter(currentFightCard->Chapter->Name());
    ShowDifficulty(true, /*showStars=*/false, /*showStarTally=*/false, ZQXLocalization::Get(chapter));
    return quest ? std::string(quest->LevelNo()) + " - " + ZQXLocalization::Get(quest->LevelName()) : chapter;
}

void TopMenuTitleBarController::UpdateTitleBarText(const std::string& text) { TitleBar->SetText(ToUpper(ZQXLocalization::Get(text))); }

void TopMenuTitleBarController::ShowTopMenuPVE(const std::string& bookName)
{
    TitleBar->SetText(ZQXLocalization::Get(bookName));
    ShowDifficulty(false);
    ShowFightCardInfo(false);
    StartShowTween(/*leavingMain=*/true);
}

void TopMenuTitleBarController::ShowTopMenuPVE()
{
    UpdateTitleBarText(GetLastSelectedTour());
    ShowTitleTween->Play();
    ShowDifficultyWithTally();
}

// ---- Movement: one tween at a time; what comes meanwhile waits in ShowScreenName and HideScreenName

void TopMenuTitleBarController::StartHideTween(bool enteringMain)
{
    HideScreenName.clear();
    if (!enteringMain) return HideTitleTween->PlayWithCallback(Bind(this, &TopMenuTitleBarController::OnTitleHidden), true);
    isHomeButtonShow = false;
    ShowScreenName.clear(); // or the bar would come back at the end
    if (R34TopMenuManager::HasInstance()) R34TopMenuManager::Instance()->ShowProfileBar();
    HideTween->PlayWithCallback(Bind(this, &TopMenuTitleBarController::OnBarHidden), true);
    HideTitleTween->Play();
    m_isVisible = false;
}

void TopMenuTitleBarController::OnTitleHidden()
{
    CurrentScreenName.clear();
    if (!ShowScreenName.empty()) StartShowTween(mLeavingHomeMenu);
}

void TopMenuTitleBarController::OnBarHidden()
{
    CurrentScreenName = HomeScreenName;
    if (!ShowScreenName.empty()) StartShowTween(/*leavingMain=*/true);
}

void TopMenuTitleBarController::StartShowTween(bool leavingMain)
{
    m_isVisible = true; // who goes back before the tween has ended hides the bar again
    if (HideTitleTween->AnyTweenPlaying()) HideTitleTween->ForceEnd();
    if (HideTween->AnyTweenPlaying()) {
        HideTween->ForceEnd();
        leavingMain = true; // the bar has gone, too
    }
    if (!leavingMain) return ShowTitleTween->PlayWithCallback(Bind(this, &TopMenuTitleBarController::OnShown), true);
    if (R34TopMenuManager::HasInstance()) R34TopMenuManager::Instance()->HideProfileBar();
    ShowTween->PlayWithCallback(Bind(this, &TopMenuTitleBarController::OnShown), true);
    ShowTitleTween->Play();
}

void TopMenuTitleBarController::OnShown()
{
    CurrentScreenName = std::exchange(ShowScreenName, "");
    m_isVisible = isHomeButtonShow = true;
    if (!HideScreenName.empty()) StartHideTween(/*enteringMain=*/true);
}

void TopMenuTitleBarController::ForceShowHomeButton()
{
    if (isHomeButtonShow) return;
    for (const Ref<UITweenController>& tween : {HideTitleTween, HideTween})
        if (tween->AnyTweenPlaying()) tween->End();
    ShowTitleTween->Play();
    ShowTween->Play();
}

void TopMenuTitleBarController::SetInteractableHomeButton(bool interactable) { homeButton->SetInteractable(interactable); }

// ---- Back and home

bool TopMenuTitleBarController::IsHeldByTutorial() const
{
    const Ref<TutorialController> tutorial = TutorialController::Instance();
    return tutorial && IsOneOf(tutorial->LastEnteredBlock, {"FactionR47_Home", "FactionR23_PROffice_P2", "FactionHeal"}) &&
           !tutorial->IsBlockComplete(tutorial->LastEnteredBlock);
}

void TopMenuTitleBarController::OnClickBack()
{
    if (IsHeldByTutorial() || !mShowingScreen) return;
    const std::string shown = mShowingScreen->m_PrefabShortName;
    mShowingScreen->Back();
    OnHideStipulation();
    if (IsOneOf(shown, {"frontEnd_invasion_slot_info_r28", "frontEnd_pve_sidebar"}))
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
    if (mShowingScreen) mShowingScreen->Home();
    else TopMenuController::Instance()->OnClickHome();
}
