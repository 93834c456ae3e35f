#include "campaign/PVECircuitSelectController.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/CircuitTileScript.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/TourSelectController.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Reset.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "social/DeepLinkManager.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/ScrollerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(PVECircuitSelectController)
{
    TEMPLATE("Prefabs/frontEnd_circuit");
    FIELDS(Scroller, emptyNote)
    BUTTONS(OnClickBack)
    OPERATIONS(MenuShowFunc, MenuHideFunc)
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
static const ScreenFacts s_facts("frontEnd_circuit", {.menus = {MenuType::PVECircuitSelect, MenuType::PVECircuitSelect_Missions},
                                                         .title = &GetLastSelectedBattleMode,
                                                         .waitsFor = ScreenData::Campaign});

static std::string KeyOf(const ChapterData& chapter)
{
    return std::string(chapter.IsBook() ? chapter.BookID() : std::string_view(chapter.ID));
}
static std::string KeyOf(const CircuitTileCell& cell)
{
    return cell.Chapter ? cell.Book ? std::string(cell.Chapter->BookID()) : std::string(cell.Chapter->ID) : "";
}

// ---- The list

void PVECircuitSelectController::Setup()
{
    mDefaultHideOnFocusLost = hideOnFocusLost;
    PVEManager_R46::OnPopulatePVEData_R46 += Bind(this, [](PVECircuitSelectController& self) { // whoever was quick is here before them
        if (self.currentMode == MenuType::PVECircuitSelect_Missions) self.Populate(self.FocusChapter ? KeyOf(*self.FocusChapter) : "");
    });
}

Routine PVECircuitSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    currentMode = info ? info->TryGet<MenuType>("mode") : MenuType::None;
    if (const Ptr<ChapterData> focus = info ? info->TryGet<Ptr<ChapterData>>("focus_league") : nullptr) SetLastSelectedLeague(focus);
    for (const Ptr<PlayerSubsData>& subscription : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup())
        for (const std::string& tour : subscription->ListAccessibleTours()) {
            List<std::string>& groups = subscriptionToursDict.Make(tour);
            if (!groups.Contains(subscription->SubscriptionGroupId)) groups.Add(subscription->SubscriptionGroupId);
        }
    const List<std::string> books = PVEUtils_R46::GetActiveBookIds();
    const bool wantsProgress = currentMode == MenuType::PVECircuitSelect_Missions && !books.empty();
    if (wantsProgress && !PlayerInfoScript::Books().parseProgressDone) Multiplayer::GetNewPVEProgress(books)->Execute();
    Populate(std::exchange(mFocusChapter, {}));
    LKAnalyticsManager::location = "battle";
    return UIScreen::PushRoutine(std::move(info));
}

List<Ptr<ChapterData>> PVECircuitSelectController::ChaptersToShow(MenuType mode)
{
    ChapterDataManager& table = ChapterDataManager::Instance();
    if (mode == MenuType::PVECircuitSelect_Missions) {
        for (const Ptr<ChapterData>& chapter : table.GetActiveLTEEvents(false, HomeHubType::None))
            if (chapter->DailyChapter()) ChapterDataManager::SetQuestDataToChapter(*chapter);
        return table.GetActiveLTEEvents(true, HomeHubType::None);
    }
    if (mode != MenuType::PVECircuitSelect) return {};

    const bool isGuided = !NewbieModularFTUEController::IsModularFTUECompleted();
    const Ref<NewbieModularFTUEController> guide = isGuided ? NewbieModularFTUEController::Instance() : nullptr;
    const std::string tutorialBook = guide ? guide->pveTutorialBookId : "";
    List<Ptr<ChapterData>> chapters;
    for (const auto& [id, book] : table.BookDict()) {
        const bool isTutorial = isGuided && book[0]->QuestLine() == QuestLineEnum::Tutorial && id == tutorialBook;
        const bool isMain = book[0]->QuestLine() == QuestLineEnum::Main && !(isGuided && id == "Book_Tutorial");
        if (isTutorial || isMain) chapters.Add(book[0]);
    }
    if (isGuided) std::ranges::stable_sort(chapters, {}, [](const Ptr<ChapterData>& chapter) { return int(chapter->QuestLine()); });
    if (TutorialController::IsFTUEComplete()) {
        ChapterDataManager::RemoveFTUEChapters(chapters);
        LKPVEProgressionData& progress = PlayerInfoScript::Progress();
        const Ptr<ChapterData> first = table.GetData("League_QXN");
        if (first && !progress.ChapterUnlocked(0, first)) progress.AddUnlockedChapter(0, first->ID);
    }
    return chapters;
}

void PVECircuitSelectController::AddCell(const Ptr<ChapterData>& chapter, bool isBook, const std::string& serverBook)
{
    if (!chapter) return; // a chapter of a server book that the table lacks has nothing to show
    auto cell = New<CircuitTileCell>();
    cell->Chapter = chapter;
    cell->Book = isBook;
    cell->UniqueBookID = serverBook;
    cell->DataPopulateCallback = Bind(this, &PVECircuitSelectController::PopulateCircuitTile);
    MainMenuController::Instance()->GetStarProgress(*cell);
    cell->Complete = PlayerInfoScript::Progress().IsLeagueCompleteAllDifficulties(chapter);
    mCircuitCellList.Add(cell);
}

void PVECircuitSelectController::Populate(std::string focus)
{
    SelectActiated = false;
    mCircuitCellList.clear();
    for (const Ptr<ChapterData>& chapter : ChaptersToShow(currentMode)) AddCell(chapter, chapter->IsBook(), "");
    if (currentMode == MenuType::PVECircuitSelect_Missions)
        for (const Ptr<Book_R46>& book : PVEUtils_R46::GetActiveBook()) {
            if (!book->Segmentation.IncludesPlayer()) continue;
            const auto& asPlayed = book->GetChapterByType(PlayerInfoScript::Player().GameDifficulty);
            // A cup may have no harder road than the normal one.
            for (const auto& [id, chapter] : asPlayed.empty() ? book->GetChapterByType(0) : asPlayed)
                if (const Ptr<ChapterData> first = ChapterDataManager::Instance().GetData(id)) {
                    AddCell(first, true, book->ID); // it leads to all of them
                    break;
                }
        }

    Switch(emptyNote, mCircuitCellList.empty());
    if (Scroller) {
        constexpr float kWidth = 720, kHeight = 264;
        Scroller->SetTileSize(kWidth, kHeight);
        Scroller->SetData(mCircuitCellList);
        Scroller->Reset();
    }
    if (!focus.empty()) CenteringPanel(focus);
    CheckLimitedTimeEvent();
}

void PVECircuitSelectController::PopulateCircuitTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> object)
{
    if (const Ref<CircuitTileScript_r25> tile = object->GetComponent<CircuitTileScript_r25>())
        tile->Populate(this, As<CircuitTileCell>(data));
}

// A chapter that has just opened may still be locked by what the game knows.
void PVECircuitSelectController::CheckLimitedTimeEvent()
{
    if (Refresh_Retry_Count > 0) return;
    for (const Ptr<CircuitTileCell>& cell : mCircuitCellList)
        if (cell->Chapter->LimitedTimeChapter() && cell->Chapter->Active() && cell->Chapter->IsUnlocked(0) && !cell->Unlocked)
            PlayerInfoScript::Progress().RefreshPVEProgress(Bind(this, &PVECircuitSelectController::OnProgress));
}

void PVECircuitSelectController::OnProgress(bool, const Value&)
{
    ++Refresh_Retry_Count;
    Populate("");
}

void PVECircuitSelectController::LoadTexture(const std::string& path, const Ref<Image>& image)
{
    if (image) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

// ---- Finding tiles

Ptr<CircuitTileCell> PVECircuitSelectController::GetCircuitCell(std::string_view key) const
{
    const auto exact = mCircuitCellList.Find([&](const Ptr<CircuitTileCell>& cell) { return KeyOf(*cell) == key; });
    return exact ? exact
                 : mCircuitCellList.Find([&](const Ptr<CircuitTileCell>& cell) { return cell->Book && cell->Chapter->BookID() == key; });
}

bool PVECircuitSelectController::CenteringPanel(std::string_view key)
{
    const Ptr<CircuitTileCell> cell = GetCircuitCell(key);
    if (cell && Scroller) Scroller->CenteringCell(cell);
    return bool(cell);
}

static List<Ref<CircuitTileScript_r25>> TilesOf(const Ref<ScrollerController>& list)
{
    const Ref<RectTransform> content = list && list->myScroller ? list->GetContainerRoot() : nullptr;
    return content ? content->GetComponentsBelow<CircuitTileScript_r25>(Inactive::Include) : List<Ref<CircuitTileScript_r25>>();
}

Ref<CircuitTileScript_r25> PVECircuitSelectController::GetCircuitTileObject(std::string_view key) const
{
    return TilesOf(Scroller).Find([&](const Ref<CircuitTileScript_r25>& tile) {
        const Ptr<CircuitTileCell> cell = tile->circuitTileScript ? tile->circuitTileScript->Cell : nullptr;
        return cell && std::ranges::any_of(
                           cell->ProgressInfo, [&](const auto& info) { return info.value.Chapter && KeyOf(*info.value.Chapter) == key; });
    });
}

Ref<SceneObject> PVECircuitSelectController::GetCircuitObject(std::string_view key) const
{
    const Ref<CircuitTileScript_r25> tile = GetCircuitTileObject(key);
    return tile ? tile->circuitTileScript->GetSelectButtonObject() : nullptr;
}

Ref<CircuitTileScript_r25> PVECircuitSelectController::GetFirstCircuitTileScript() const
{
    const List<Ref<CircuitTileScript_r25>> tiles = TilesOf(Scroller);
    return tiles.empty() ? nullptr : tiles[0];
}

// ---- Choosing one

void PVECircuitSelectController::SetLastSelectedLeague(const Ptr<ChapterData>& chapter)
{
    mFocusChapter = chapter ? KeyOf(*chapter) : "";
    FocusChapter = chapter;
}

void PVECircuitSelectController::SelectCircuitTile(const Ptr<CircuitTileCell>& cell, bool byDeepLink)
{
    if (!cell || std::exchange(mIsSelectedCircuit, true)) return;
    const Ptr<ChapterData> chapter = cell->Chapter;
    SetLastSelectedLeague(chapter);
    PlayerInfoScript::Books().currentBook = cell->UniqueBookID;
    if (!cell->Book) return TourSelectController::OpenMap(*cell);
    if (currentMode != MenuType::PVECircuitSelect && currentMode != MenuType::PVECircuitSelect_Missions) {
        mIsSelectedCircuit = false; // nothing opens
        return;
    }

    const ChapterDataManager::Chapters book = ChapterDataManager::Instance().GetChapterListByBookID(chapter->BookID());
    const auto isOpen = [](const Ptr<ChapterData>& one) {
        one->CheckChapterAvailability();
        return one->Active();
    };
    if (!chapter->IsTicketedEventR46() && std::ranges::count_if(book, isOpen) < 2 && cell->ProgressInfo.size() <= 1)
        return TourSelectController::OpenMap(*cell);
    TourSelectController::OpenTours(cell, {.isLink = byDeepLink});
}

bool PVECircuitSelectController::TellIfOver(const Ptr<ChapterData>& chapter)
{
    chapter->CheckChapterAvailability();
    if (ChapterDataManager::IsChapterActive(chapter)) return false;
    StartLeagueNotActiveSequence();
    return true;
}

bool PVECircuitSelectController::TellIfOver(const Chapter_R46& chapter)
{
    if (chapter.GetCurrentChapterState() == ChapterState::ACTIVE) return false;
    StartLeagueNotActiveSequence();
    return true;
}

void PVECircuitSelectController::StartLeagueNotActiveSequence()
{
    const auto goBack = [](bool, const Value&) {
        SceneFlowManager::SetDeepLinkJumpLocation(SceneFlowManager::ReturnLocation::FightMenu);
        if (const Ref<DeepLinkManager> links = DeepLinkManager::Instance()) links->StartDeepLinkJump(/*shade=*/true);
    };
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!LEAGUE_END"), ZQXLocalization::Get("!!LEAGUE_END_BODY"),
        [goBack] { PlayerInfoScript::Progress().RefreshPVEProgress(goBack); });
}

// ---- Coming and going

void PVECircuitSelectController::PostTween()
{
    const Ref<ScrollView> view = Scroller ? Scroller->GetComponent<ScrollView>() : nullptr;
    if (view) view->SetComponentEnabled(TutorialController::IsFTUEComplete());
    StartBookSequence();
}

void PVECircuitSelectController::Back()
{
    if (!mIsSelectedCircuit) UIScreen::Back();
}

void PVECircuitSelectController::OnClickBack()
{
    if (!std::exchange(mIsSelectedCircuit, true)) CloseScreen();
}

void PVECircuitSelectController::MenuShowFunc() { Populate(std::exchange(mFocusChapter, {})); }

void PVECircuitSelectController::MenuHideFunc()
{
    if (const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>()) info->CloseEventInfo(false);
}

void PVECircuitSelectController::OnFocus()
{
    UIScreen::OnFocus();
    hideOnFocusLost = mDefaultHideOnFocusLost;
    SelectActiated = mIsSelectedCircuit = false;
    for (const Ptr<CircuitTileCell>& cell : mCircuitCellList) MainMenuController::Instance()->GetStarProgress(*cell);
    for (const Ref<CircuitTileScript_r25>& tile : TilesOf(Scroller)) {
        if (!tile->GetObject().IsActive() || !tile->circuitTileScript || !tile->circuitTileScript->Cell) continue;
        tile->circuitTileScript->UpdateNewQuestStackCountR30();
        tile->circuitTileScript->UpdateStarCount();
    }
    const bool hasNews = !PreventTweens && StartBookSequence(); // else once it has come in
    if (!hasNews && FocusChapter) CenteringPanel(KeyOf(*FocusChapter));
    CheckLimitedTimeEvent();
}

// Who backs out of the tours or the map passes this list over, once he has seen what has changed in it.
void PVECircuitSelectController::OnFocusAfterClickBack()
{
    if (m_PrefabShortName == "frontEnd_circuit") StartRoutine(BackWhenIdle());
}

Routine PVECircuitSelectController::BackWhenIdle()
{
    const bool hasNews = bool(m_sequence);
    co_await Until([this] { return !m_sequence && (!UIManager::Instance() || UIManager::Instance()->IsIdle()); });
    if (hasNews) co_await Seconds(1);
    Back();
}

// ---- A book opens, or is complete

static std::string s_changedBook; // until the list that has it has shown it
static bool s_hasOpened;
static const OnReload s_reset([] { s_changedBook.clear(); });

void PVECircuitSelectController::SetBookUnlockSequence(const std::string& bookId)
{
    s_changedBook = bookId;
    s_hasOpened = true;
}

void PVECircuitSelectController::SetBookCompleteSequence(const std::string& chapterId)
{
    s_changedBook = chapterId;
    s_hasOpened = false;
}

bool PVECircuitSelectController::StartBookSequence()
{
    if (m_sequence) return true;
    if (s_changedBook.empty()) return false;
    Ptr<CircuitTileCell> found;
    for (const Ptr<CircuitTileCell>& cell : mCircuitCellList)
        if (KeyOf(*cell) == s_changedBook || cell->Chapter->ID == s_changedBook) found = cell;
    if (!found) return false; // it stands in another list
    CenteringPanel(KeyOf(*found));
    m_sequence = StartRoutine(BookSequence(found));
    return true;
}

Routine PVECircuitSelectController::BookSequence(Ptr<CircuitTileCell> cell)
{
    constexpr double kLongestWait = 3; // s; a tile that never comes must not hold the player
    const InputLock::Hold lock;
    const double end = Clock::Real() + kLongestWait;
    Ref<CircuitTileScript_r25> tile;
    const auto isThere = [&] {
        tile = GetCircuitTileObject(cell->Chapter->ID);
        if (!tile) tile = GetCircuitTileObject(KeyOf(*cell));
        return (tile && tile->GetObject().IsActive()) || Clock::Real() > end;
    };
    co_await Until(isThere);
    s_changedBook.clear();
    if (!tile || !tile->circuitTileScript) co_return;
    if (s_hasOpened) tile->circuitTileScript->StartBookUnlockSequence();
    else tile->circuitTileScript->StartBookCompleteSequence();
    const double latest = Clock::Real() + 2 * kLongestWait;
    co_await Until([&] { return !tile || !tile->circuitTileScript->UNLOCKING() || Clock::Real() > latest; });
}
