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
#include "gacha/GachaDetailController_r7.h"
#include "gacha/SBGManager.h"
#include "items/flags/FlagMainController.h"
#include "pvp/FightCard.h"
#include "pvp/FightClubController.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPOffensiveSSController.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/roster/RosterSuperstarHubController.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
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

namespace {
enum class Keeps { Never, Always, UnlessHomeComes, WhenScreenComes, WhenClosing, UnlessHeadingHome };
struct KeepRow {
    std::string_view shortName;
    Keeps whenLeft, whenNext; // when the player leaves this screen, and when it is the one that comes
};
}
static constexpr KeepRow kKeeps[] = {
    {"frontEnd_roster_move_default", Keeps::UnlessHomeComes, Keeps::Always},
    {"frontEnd_faction_perks", Keeps::Always, Keeps::Always},
    {"frontEnd_more_menu", Keeps::Always, Keeps::Always},
    {"frontEnd_roster_move_upgrade", Keeps::Always, Keeps::Always},
    {"frontEnd_credits", Keeps::Always, Keeps::Always},
    {"frontEnd_blocked_user", Keeps::Always, Keeps::Always},
    {"frontEnd_pvp_tournament_rules", Keeps::Always, Keeps::Always},
    {"frontEnd_gacha_table", Keeps::Always, Keeps::Always},
    {"frontEnd_inventory_modal", Keeps::Always, Keeps::Always},
    {"all_rps_popup", Keeps::Always, Keeps::Always},
    {"frontEnd_poster_detail", Keeps::Always, Keeps::Always},
    {"frontEnd_belt_rune_detail_popup", Keeps::Never, Keeps::Always},
    {"frontEnd_reward_reveal_r25", Keeps::Never, Keeps::Always},
    {"frontEnd_event_info", Keeps::Never, Keeps::Always},
    {"frontEnd_Rune_Inventory_Upgrade_Popup", Keeps::WhenScreenComes, Keeps::Always},
    {"frontEnd_grabBag", Keeps::Always, Keeps::Always},
    {"frontEnd_daily_reward", Keeps::Always, Keeps::Always},
    {"frontEnd_store_pack_popup", Keeps::Always, Keeps::Always},
    {"frontEnd_roster_move_equip", Keeps::Always, Keeps::Always},
    {"frontEnd_fight_card_modals", Keeps::UnlessHeadingHome, Keeps::UnlessHeadingHome},
    {"frontEnd_factionfeud_modals", Keeps::UnlessHeadingHome, Keeps::UnlessHeadingHome},
    {"frontEnd_fight_card_rules", Keeps::Always, Keeps::Always},
    {"frontEnd_fight_card_rewards", Keeps::Always, Keeps::Always},
    {"frontEnd_fight_card_lose_match", Keeps::Always, Keeps::Always},
    {"frontEnd_fight_card_results", Keeps::UnlessHomeComes, Keeps::Always},
    {"frontEnd_promo_code_popup", Keeps::Always, Keeps::Always},
    {"frontEnd_promo_code_reward", Keeps::Always, Keeps::Always},
    {"frontEnd_Rune_Sell_Popup", Keeps::Always, Keeps::Always},
    {"frontEnd_strap_reinforce_r48", Keeps::Always, Keeps::Always},
    {"frontEnd_equip_strap_r48", Keeps::Always, Keeps::Always},
    {"frontEnd_Unequip_Rune_Confirm_Popup", Keeps::Always, Keeps::Always},
    {"frontEnd_strap_mass_sell_r48", Keeps::Always, Keeps::Always},
    {"frontEnd_NotEnoughCurrency_Popup", Keeps::Always, Keeps::Always},
    {"frontEnd_Token_Upsell_Popup", Keeps::Always, Keeps::Always},
    {"frontEnd_ContextualUpsell_Popup_r45", Keeps::WhenClosing, Keeps::Always},
    {"frontEnd_rune_reinforce_popup", Keeps::WhenClosing, Keeps::Always},
    {"frontEnd_daily_mission_main", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_vip_subscription_offer_detail", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_monthly_calendar", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_vip_subscription_warning_popup", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_subs_offer_details_r32", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_player_profile_r34", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_vip_required_info_popup", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_rbe_broadcasting_r44", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_rbe_claimed_milestone_reward_r44", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_offers_home_screen_r53", Keeps::WhenScreenComes, Keeps::Never},
    {"momentPoster_Detail_Popup", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_vip_info_popup", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_rc_envelope_r55", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_daily_claim_rewards_r52", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_notification_prompt_r52", Keeps::WhenScreenComes, Keeps::Never},
    {"frontEnd_subs_schedule_reward_details", Keeps::WhenScreenComes, Keeps::Never},
};

static bool Holds(Keeps rule, std::string_view next)
{
    switch (rule) {
    case Keeps::Never: return false;
    case Keeps::Always: return true;
    case Keeps::UnlessHomeComes: return next != TopMenuTitleBarController::HomeScreenName;
    case Keeps::WhenScreenComes: return !next.empty();
    case Keeps::WhenClosing: return next.empty();
    case Keeps::UnlessHeadingHome: return !TopMenuController::IsHeadingHome();
    }
    return false;
}

static bool BarStays(std::string_view left, std::string_view next)
{
    return std::any_of(std::begin(kKeeps), std::end(kKeeps), [&](const KeepRow& row) {
        return (row.shortName == left && Holds(row.whenLeft, next)) || (row.shortName == next && Holds(row.whenNext, next));
    });
}

// ---- Leaving a screen

void TopMenuTitleBarController::HideTitleBar(bool goBackward, const std::string& next)
{
    const std::initializer_list<std::string_view> kShowRules = {"frontEnd_popup_stipulation_rules", "frontEnd_rules_popup_r46",
        "frontEnd_roster_ss", "frontEnd_consumables_slot", "all_rps_popup", "frontEnd_roster_default"};
    mHidingScreen = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
    if (!mHidingScreen) return;
    const std::string left = mHidingScreen->m_PrefabShortName;
    CheckCylinderFightCard();
    if (left == next) return;
    const bool keepGemInfo = (next.empty() && IsOneOf(left, kShowRules)) || (left == "frontEnd_event" && IsOneOf(next, kShowRules));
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
        else CurrentScreenName = shown;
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
    const Ref<TourSelectController> tours = FindScreen<TourSelectController>();
    return tours && !tours->FocusTour.empty() ? ChapterDataManager::Instance().GetData(tours->FocusTour) : nullptr;
}
static std::string GetLastSelectedBook() { return FocusedTour() ? ZQXLocalization::Get(FocusedTour()->BookName()) : ""; }
static std::string GetLastSelectedTour()
{
    const Ptr<ChapterData> tour = FocusedTour();
    return tour ? ZQXLocalization::Get(tour->BookName()) + " - " + ZQXLocalization::Get(tour->Name()) : "";
}
static std::string GetInventoryPanelState()
{
    const Ref<InventoryController> inventory = FindScreen<InventoryController>();
    return inventory ? inventory->InventoryTitle : "";
}
static std::string GetAlliancePanelState()
{
    return AllianceManager::IsInFaction() ? "!!ALLIANCE_YOURFACTION" : "!!ALLIANCE_JOINTHISFACTION";
}
static std::string GetLastSelectedPVPPrematch()
{
    const Ref<PVPOffensiveSSController> team = FindScreen<PVPOffensiveSSController>();
    if (!team) return "";
    if (team->IsRevenge) return "!!BUTTON_GET_REVENGE";
    return team->currentMode == PVPOffensiveSSController::SlotMode::DefensiveSS ? "!!PVP_DEFENSESET_SCREENNAME" : "!!OPPONENT_SELECT_TITLE";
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
static std::string GetLastSelectedGacha()
{
    const Ref<GachaDetailController_r7> gacha = FindScreen<GachaDetailController_r7>();
    return gacha ? gacha->EventName() : "";
}
static std::string GetPVPSeasonTitle()
{
    const std::string name = PVPHubController::Instance() ? PVPHubController::Instance()->TournamentName() : "";
    return ZQXLocalization::Get(name.empty() ? "!!NO_ACTIVE_TOURN_TITLE" : name);
}
static std::string GetFactionEditTitle()
{
    return ZQXLocalization::Get(AllianceManager::IsInFaction() ? "!!NAV_TITLE_ALLIANCE_EDIT" : "!!NAV_TITLE_ALLIANCE_CREATE");
}
static std::string GetSlotName() { return FindScreen<FlagMainController>() ? FindScreen<FlagMainController>()->GetSlotName() : ""; }
static std::string GetSBGName()
{
    const std::string name = SBGManager::Instance() ? SBGManager::Instance()->SelectedEventName() : "";
    return name.empty() ? "!!SBG_MAIN_TITLE" : name;
}

struct TitleRow {
    std::string_view shortName;
    std::string (*title)();
};
static constexpr TitleRow kTitles[] = {
    {"frontEnd_inventory_grid", &GetInventoryPanelState},
    {"frontEnd_allianceMain", &GetAlliancePanelState},
    {"frontEnd_versus_offensive_r36", &GetLastSelectedPVPPrematch},
    {"frontEnd_gacha_details", &GetLastSelectedGacha},
    {"frontEnd_versus_hub_r36", &GetPVPSeasonTitle},
    {"frontEnd_allianceCreate", &GetFactionEditTitle},
    {"frontEnd_flag_main", &GetSlotName},
    {"frontEnd_sbg_main", &GetSBGName},
};

std::string TopMenuTitleBarController::GetScreenTitle(const std::string& shown)
{
    for (const TitleRow& row : kTitles)
        if (row.shortName == shown) return row.title();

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
    if (shown == "frontEnd_pve_sidebar" && mHidingScreen && mHidingScreen->m_PrefabShortName == "frontEnd_roster_default")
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
    const Ptr<QuestData> quest = info ? info->GetLastSelectedQuest() : nullptr;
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
