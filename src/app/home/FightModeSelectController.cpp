#include "app/home/FightModeSelectController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "campaign/TourSelectController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "net/ICMultiplayerEvent.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardSelectTile.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieTorvoQuestDialogManager_R33.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static const ScreenFacts s_facts("frontEnd_battle", {.menus = {MenuType::FightModal}, .preload = 7});

DESCRIBE(FightModeSelectController)
{
    TEMPLATE("Prefabs/frontEnd_battle");
    FIELD(StackText).Size(4);
    FIELD(StackRootNode).Size(4);
    FIELD(Buttons).Size(4);
    FIELDS(NotorietyAmountText, NotorietyDisplayObject, PvPTournamentArt, PvPTournamentName, PvPTournamentTimer, TimerBlade,
        CompRateRoadStarsText, QuickNavParent, QuestName, NextOpponent, Scroller)
    OPTIONAL_FIELDS(NextHeading, NextSkylineImage, NextPortrait, PVEMaintenanceSection, LTEMaintenanceSection, PVPMaintenanceSection,
        mTorvoQuestBadges, fightCardRoot, fightCardTemplate)
    BUTTONS(OnClickQuickNav, ClickCircuitSelect, ClickCircuitSelectMissions, ClickVersus, ClickBoss)
    OPERATIONS(MenuShowFunc)
}

const char* const FightModeSelectController::DefaultQuestID = LKPVEProgressionData::kFirstQuest;

static bool AreShowdownsOpen() { return PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::DailyShowdown); }
static Ptr<VersusTourneyItemData> CurrentTournament()
{
    return PVPHubController::Instance() ? PVPHubController::Instance()->CurrentTournament : nullptr;
}

static std::string NameOfShowdown(const Ptr<VersusTourneyItemData>& tournament)
{
    if (PlayerInfoScript::League().IsOnItsWay()) return "";
    if (!AreShowdownsOpen()) return PlayerLeagueManager::WhenOpens(FeatureGating::DailyShowdown);
    return tournament ? ToUpper(ZQXLocalization::Get(tournament->DisplayName)) : ZQXLocalization::Get("!!NO_ACTIVE_TOURN_TITLE");
}

// ---- Coming and going

void FightModeSelectController::Setup() { Switch(fightCardTemplate, false); }

Routine FightModeSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    // The one that was visited last may have ended while others go on.
    if (PVPHubController::Instance() && (!CurrentTournament() || !CurrentTournament()->IsActive())) {
        const List<Ptr<VersusTourneyItemData>> active = VersusTourneyDataManager_R36::Instance().GetActiveTournaments();
        if (!active.empty()) PVPHubController::Instance()->CurrentTournament = active[0];
    }
    SelectActivated = mIsBusyShown = false;
    Populate();
    PopulateFightCards();
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->UpdateFightStackCount();
    RefreshTorvoQuestUI();
    if (!DeepLinkManager::HasInstance() || !DeepLinkManager::Instance()->IsDeepLinkOpeningPVE())
        NewbieTorvoQuestDialogManager_R33::CheckAndShowActiveTorvoQuestDialog("Dialog_Tq_Win_Road");
    return UIScreen::PushRoutine(std::move(info));
}

Routine FightModeSelectController::PopRoutine()
{
    HideBusy();
    return UIScreen::PopRoutine();
}

void FightModeSelectController::OnFocus()
{
    const bool hadNoTweens = PreventTweens;
    UIScreen::OnFocus();
    RefreshTorvoQuestUI();
    if (hadNoTweens) OnFocusCallback();
    PVPRefresh();
    SelectActivated = false;
    PopulateQuickNavInfo();
    if (std::exchange(fightCardRefreshOnFocus, false)) PopulateFightCards();
    UpdateStackCountForPVE();
}

void FightModeSelectController::OnFocusAfterClickBack()
{
    if (m_PrefabShortName == "frontEnd_battle" && NewbieModularFTUEController::IsModularFTUECompleted()) StartRoutine(BackWhenIdle());
}

Routine FightModeSelectController::BackWhenIdle()
{
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    Back();
}

void FightModeSelectController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &FightModeSelectController::RefreshTorvoQuestUI);
}
void FightModeSelectController::OnDestroyed() { HideBusy(); }

void FightModeSelectController::RefreshTorvoQuestUI()
{
    if (!PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(true);
}

bool FightModeSelectController::IsActiveLTToursTorvoQuest() const
{
    return PlayerInfoScript::Instance()->HasActivatedTorvoQuest("TQ_WIN_LT_TOUR");
}

// ---- What it shows

void FightModeSelectController::Populate()
{
    const Ptr<VersusTourneyItemData> tournament = CurrentTournament();
    PvPTournamentName->SetText(NameOfShowdown(tournament));
    ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/PVPOTA/FrontEnd_Fight_Panel_NoTournament_PVP", PvPTournamentArt);
    for (StackIndex entry : {StackIndex::PVE, StackIndex::PVP, StackIndex::WARS, StackIndex::LTE}) SetStackCount(entry, 0);
    UpdateStackCountForPVE();
    if (const Ref<Button>& wars = Buttons[size_t(StackIndex::WARS)]) wars->SetInteractable(false);
    const bool hasTitle = TopMenuTitleBarController::Instance() && TopMenuTitleBarController::Instance()->IsTitlebarEnabled();
    QuickNavParent->SetActive(hasTitle);
    if (hasTitle) PopulateQuickNavInfo();
    CompRateRoadStarsText->SetText(GetTotalPVEStarProgression());
    Switch(PVEMaintenanceSection, !UIManager::enablePVE);
    Switch(LTEMaintenanceSection, !UIManager::enableLTE);
    Switch(PVPMaintenanceSection, !UIManager::enablePVP);
}

void FightModeSelectController::SetStackCount(StackIndex entry, int count)
{
    const bool isNumber = entry == StackIndex::PVP || entry == StackIndex::WARS;
    if (const Ref<Text>& label = StackText[size_t(entry)])
        label->SetText(isNumber ? Grouped(count) : ZQXLocalization::Get("!!PERK_STATUS_NEW"));
    Switch(StackRootNode[size_t(entry)], count > 0);
}

void FightModeSelectController::UpdateStackCountForPVE()
{
    const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const bool isFree = TutorialController::IsFTUEComplete();
    SetStackCount(StackIndex::PVE, isFree && progress.HasNewTheRoadBook() ? 1 : 0);
    SetStackCount(StackIndex::LTE, isFree && progress.HasNewLTEBook() ? 1 : 0);
}

void FightModeSelectController::OnFrame()
{
    totalElapsedSecond += Clock::GameDelta();
    if (totalElapsedSecond < timeToCheck) return;
    totalElapsedSecond = 0;
    const Ptr<VersusTourneyItemData> tournament = CurrentTournament();
    PvPTournamentName->SetText(NameOfShowdown(tournament));
    if (tournament) Write(PvPTournamentTimer, tournament->GetTimeText());
    const bool showsTimer =
        AreShowdownsOpen() && TutorialController::IsFTUEComplete() && (tournament || !PVPHubController::HasInstance() || !TimerBlade);
    Switch(TimerBlade, showsTimer);
    const int elo = PVPHubController::HasInstance() ? PVPHubController::Instance()->LastElo() : 0;
    Switch(NotorietyDisplayObject, showsTimer && elo > 0);
    NotorietyAmountText->SetText(Grouped(elo));
    const bool scrolls = !TutorialController::IsTeaching();
    if (Scroller->IsComponentEnabled() != scrolls) Scroller->SetComponentEnabled(scrolls);
}

void FightModeSelectController::PVPRefresh()
{
    if (ICMultiplayer::IsBlocked()) StartRoutine(RefreshWhenUnblocked());
    else if (TutorialController::IsFTUEComplete()) DoPVPRefresh();
}

Routine FightModeSelectController::RefreshWhenUnblocked()
{
    co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    DoPVPRefresh();
}

void FightModeSelectController::DoPVPRefresh()
{
    if (TutorialController::IsFTUEComplete() && CurrentTournament()) Populate();
}

// ---- The next quest

static void ShowSkyline(const ChapterData& chapter, const Ref<Image>& image)
{
    const std::string skyline = ChapterManager::GetSkyline(chapter);
    if (!skyline.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(skyline, image);
}

void FightModeSelectController::PopulateQuickNavInfo()
{
    const AtNextMatch there;
    mQuickNavDifficulty = there.difficulty;
    mQuickNavQuest = FindNextQuest_R33();
    if (TutorialController::IsFTUEComplete() && mQuickNavQuest && mQuickNavQuest->Chapter() &&
        ChapterDataManager::IsFTUEChapter(*mQuickNavQuest->Chapter())) {
        PlayerInfoScript::Progress().LastActiveQuest = DefaultQuestID;
        mQuickNavQuest = QuestDataManager::Instance().GetData(DefaultQuestID);
    }
    if (!mQuickNavQuest) {
        NextOpponent->SetText(ZQXLocalization::Get("!!HOME_ROAD_CALLS"));
        QuestName->SetText("");
        return;
    }
    Write(NextHeading, ZQXLocalization::Get(IsRoadDone(mQuickNavQuest) ? "!!CAREER_ALL_WON" : "!!HOME_NEXT_MATCH"));
    const Ptr<ChapterData> chapter = mQuickNavQuest->Chapter();
    auto upper = [](std::string_view key) { return ToUpper(ZQXLocalization::Get(key)); };
    constexpr const char* kNames[] = {"!!MODE_NORMAL", "!!MODE_HARD", "!!MODE_HELL"};
    const char* difficultyName = kNames[there.difficulty >= 0 && there.difficulty < 3 ? there.difficulty : 0];
    QuestName->SetText(
        upper(chapter ? chapter->BookName() : "") + " - " + upper(chapter ? chapter->Name() : "") + " (" + upper(difficultyName) + ")");
    NextOpponent->SetText(upper("!!LV") + " " + std::string(mQuickNavQuest->LevelNo()) + " - " + upper(mQuickNavQuest->LevelName()));
    if (NextSkylineImage && chapter) ShowSkyline(*chapter, NextSkylineImage);
    const Ptr<QuestLoadoutData> foe = mQuickNavQuest->SetLoadout();
    const Ptr<WrestlerData> superstar = foe ? WrestlerDataManager::Instance().GetData(foe->WrestlerID()) : nullptr;
    if (NextPortrait && superstar) ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->PortraitTextureODL(), NextPortrait);
}

void FightModeSelectController::OnClickQuickNav()
{
    if (!mQuickNavQuest || !ChapterDataManager::IsChapterActive(mQuickNavQuest->Chapter())) return;
    PlayerInfoScript::Progress().ClearAllUnlockFeatures();
    LKPlayerData& player = PlayerInfoScript::Player();
    player.SetGameDifficulty(player.SelectedDifficulty = mQuickNavDifficulty);
    StartRoutine(MainMenuController::Instance()->GoToMapDirectlyAfterBattle(std::string(mQuickNavQuest->ID), false));
}

// ---- Campaign and events

static void TellMaintenance(const char* title)
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get(title), ZQXLocalization::Get("!!THIS_FUTURE_IS_UNDER_MAINTENANCE"), true);
}

void FightModeSelectController::OpenCircuits(bool enabled, const char* maintenance, MenuType mode)
{
    if (!enabled) return TellMaintenance(maintenance);
    if (std::exchange(SelectActivated, true)) return;
    if (TutorialController::IsFTUEComplete() && mode == MenuType::PVECircuitSelect &&
        TourSelectController::OpenOnlyBook(PVECircuitSelectController::ChaptersToShow(mode), {}))
        return;
    UIManager::Instance()->QueuePush("frontEnd_circuit", New<ScreenInfo>(ScreenInfo{{"mode", mode}}));
}

void FightModeSelectController::ClickCircuitSelect()
{
    OpenCircuits(UIManager::enablePVE, "!!PVE_MAINTENANCE", MenuType::PVECircuitSelect);
}

static Routine PressOnceLeagueIsKnown(Callback<> press)
{
    {
        constexpr double kLongestWait = 15; // s
        const ICWaitIndicator::Hold ring;
        const double end = Clock::Real() + kLongestWait;
        co_await Until([end] { return !PlayerInfoScript::League().IsOnItsWay() || Clock::Real() > end; });
        co_await NextFrame(); // in which the league is read
    }
    if (!PlayerInfoScript::League().IsOnItsWay()) press();
}

bool FightModeSelectController::WaitsForLeague(Component& pressed, Callback<> press)
{
    const bool waits = PlayerInfoScript::League().IsOnItsWay();
    if (waits) pressed.StartRoutine(PressOnceLeagueIsKnown(std::move(press)));
    return waits;
}

void FightModeSelectController::ClickCircuitSelectMissions()
{
    if (WaitsForLeague(*this, Bind(this, &FightModeSelectController::ClickCircuitSelectMissions))) return;
    const MenuType mode = MenuType::PVECircuitSelect_Missions;
    if (UIManager::enableLTE && !BottomMenuController::Instance()->IsMenuUnlocked(mode))
        return BottomMenuController::Instance()->HandleOnClickLockedMenu(mode);
    OpenCircuits(UIManager::enableLTE, "!!LTE_MAINTENANCE", mode);
}

// The boss is fought together, from the lobby in the faction's home.
void FightModeSelectController::ClickBoss()
{
    DeepLinkManager::Instance()->SetFactionBossDeeplinkData("", "");
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
}

void FightModeSelectController::ClickVersus()
{
    if (!UIManager::enablePVP) return TellMaintenance("!!HOME_VERSUS");
    if (WaitsForLeague(*this, Bind(this, &FightModeSelectController::ClickVersus))) return;
    if (!AreShowdownsOpen()) return BottomMenuController::Instance()->HandleOnClickLockedMenu(MenuType::PVPHub);
    UIManager::Instance()->QueuePush("frontEnd_versus_hub_r36");
}

// ---- Fight cards

Ref<FightCardSelectTile> FightModeSelectController::GenerateFightCard(int position)
{
    if (position >= mFightCardTiles.Count())
        mFightCardTiles.Add(Instantiate(fightCardTemplate, fightCardRoot)->GetComponent<FightCardSelectTile>());
    const Ref<FightCardSelectTile>& tile = mFightCardTiles[size_t(position)];
    tile->GetObject().SetActive(true);
    return tile;
}

void FightModeSelectController::PopulateFightCards()
{
    if (!fightCardRoot || !fightCardTemplate || !FightCardManager::Instance()) return;
    int shown = 0;
    for (const Ptr<FightCard>& card : FightCardManager::Instance()->GetCurrentFightCards()) {
        const Ref<FightCardSelectTile> tile = GenerateFightCard(shown++);
        FightCardManager::RestoreRun(*card);
        tile->endCallback = Bind(this, &FightModeSelectController::OnFightCardEnd);
        tile->Populate(card);
    }
    for (int i = shown; i < mFightCardTiles.Count(); ++i) mFightCardTiles[size_t(i)]->GetObject().SetActive(false);
}

// Whoever took part is led to what came of it.
void FightModeSelectController::OnFightCardEnd(const Ref<FightCardSelectTile>& tile)
{
    tile->GetObject().SetActive(false);
    const Ptr<FightCard>& card = tile->currentFightCard;
    if (card->Joined) FightCardManager::Instance()->DisplayResultsScreen(card, /*isQuit=*/false);
}

bool FightModeSelectController::EnterFightCard(std::string_view chapterId)
{
    const Ref<FightCardSelectTile> found = mFightCardTiles.Find([&](const Ref<FightCardSelectTile>& tile) {
        return tile && tile->currentFightCard && tile->currentFightCard->Chapter && tile->currentFightCard->Chapter->ID == chapterId;
    });
    if (found) found->OnClick();
    return bool(found);
}

// ---- The wait ring, until the next screen is there

void FightModeSelectController::ShowBusy()
{
    if (!ICWaitIndicator::HasInstance() || std::exchange(mIsBusyShown, true)) return;
    ICWaitIndicator::Instance()->Show();
    UIManager::Instance()->onScreenPostPushed += Bind(this, &FightModeSelectController::OnScreenPostPushed);
}

void FightModeSelectController::OnScreenPostPushed(Ref<UIScreen>) { HideBusy(); }

void FightModeSelectController::HideBusy()
{
    if (!std::exchange(mIsBusyShown, false)) return;
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide(true);
    if (UIManager::HasInstance()) UIManager::Instance()->onScreenPostPushed -= Bind(this, &FightModeSelectController::OnScreenPostPushed);
}
