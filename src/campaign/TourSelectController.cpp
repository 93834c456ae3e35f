#include "campaign/TourSelectController.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/BadgingManager_R49.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourTileScript.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/hubs/PVEUtils_R505.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "store/StoreEvents.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/ScheduleRuleManager_r25.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/popups/Tell.h"
#include "ui/stack/GlobalBGScreenFadeController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(TourSelectController)
{
    TEMPLATE("Prefabs/frontEnd_tour_select_r42");
    FIELDS(Scroller, CircuitName, TopSection, TicketValueText, BattleShopCurrencyValText, BattleShopCurrencySpawnPoint)
    FIELDS(TicketSpawnPoint, shopNoti, uiTabManager, DifficultyText, emptyNote, bgImg, bgSprByModes)
    OPTIONAL_FIELDS(BookTitle, MapLaunchSound, GrandTourRankFooter, GrandTourRankFooterSpawnTf, ScrollerRoot)
    BUTTONS(OnClickBack, OnClickTicket, OnClickBattleShopCurrency, OnClickAddTicketButton, OnClickShopButton)
    OPERATIONS(MenuShowFunc, OnClickDifficultySelected)
}

static std::string GetLastSelectedBook()
{
    const Ref<TourSelectController> tours = FindScreen<TourSelectController>();
    const Ptr<ChapterData> chapter = tours && tours->CircuitCell ? tours->CircuitCell->Chapter : nullptr;
    return chapter ? ZQXLocalization::Get(chapter->IsBook() ? chapter->BookName() : chapter->Name()) : "";
}
static const ScreenFacts s_facts("frontEnd_tour_select_r42", {.menus = {MenuType::PVETourSelect, MenuType::PVETourSelect_Missions},
                                                                 .menusOnTop = {{MenuType::RBEEvent}},
                                                                 .title = &GetLastSelectedBook,
                                                                 .preload = 9});

static constexpr float kFadeSeconds = 0.5f;

// ---- The way here

bool TourSelectController::OpenTours(const Ptr<CircuitTileCell>& cell, const Visit& visit)
{
    const Ptr<ChapterData> tour = cell->Chapter;
    lastHub = visit.hub;
    PlayerInfoScript::Books().currentBook = cell->UniqueBookID;
    if (!tour->IsBook()) {
        OpenMap(*cell);
        return true;
    }
    const ChapterDataManager::Chapters book = ChapterDataManager::Instance().GetChapterListByBookID(tour->BookID());
    if (book.empty()) return false;
    for (const Ptr<ChapterData>& chapter : book) chapter->CheckChapterAvailability();
    ScreenInfo info{{"Cell", cell}, {"Book", book}, {"Id", std::string(tour->ID)}, {"MenuType", MenuType::PVECylinderMap},
        {"HubType", visit.hub}, {std::string(CAREER_TYPE_KEY), visit.career}, {std::string(OPEN_BY_DL), visit.isLink}};
    if (const Ptr<Book_R46> current = tour->IsTicketedEventR46() ? PVEUtils_R46::GetBook() : nullptr) {
        info.Add("BookID", current->BookID);
        info.Add("Book46", current);
    }
    UIManager::Instance()->QueuePush(PREFAB_NAME, New<ScreenInfo>(std::move(info)));
    return true;
}

void TourSelectController::OpenMap(const CircuitTileCell& cell)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const CircuitProgressInfo* progress = cell.ProgressInfo.Find(std::to_string(player.SelectedDifficulty));
    if (!progress || !progress->Unlocked) player.SelectedDifficulty = 0; // the map asks for it too: it would call the chapter locked
    player.SetGameDifficulty(player.SelectedDifficulty);
    ProceedToCylinderMap(cell.Chapter);
}

bool TourSelectController::OpenOnlyBook(const List<Ptr<ChapterData>>& books, const Visit& visit)
{
    if (books.Count() != 1) return false;
    if (MayEnter(*books[0])) OpenTours(books[0]->GetCircuitTileCell(), visit);
    return true;
}

bool TourSelectController::IsUnderMaintenance(const ChapterData& tour)
{
    const ChapterDataManager::Chapters book = ChapterDataManager::Instance().GetChapterListByBookID(tour.BookID());
    return !book.empty() && !book.Any([](const Ptr<ChapterData>& chapter) { return !chapter->IsUnderMaintenance(); });
}

bool TourSelectController::MayEnter(const ChapterData& tour)
{
    if (IsUnderMaintenance(tour)) {
        Tell("!!EVENT_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE");
        return false;
    }
    if (std::string group; !PlayerInfoScript::Subscriptions().CanAccessLTTour(group, tour.BookID())) {
        SubscriptionOfferDetailController_r32::Open(group);
        return false;
    }
    return VipUltil_R25::VerifyHasFunction(tour.VipReq());
}

// ---- Coming and going

template <class T>
static void Read(const ScreenInfo& info, std::string_view key, T& field)
{
    if (info.KeyExists(key)) field = info.Get<T>(key);
}

Routine TourSelectController::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo& keys = info ? *info : ScreenInfo();
    if (keys.KeyExists("Book")) Book = keys.Get<List<Ptr<ChapterData>>>("Book");
    Read(keys, "Cell", CircuitCell);
    const Ptr<ChapterData> chapter = CircuitCell ? CircuitCell->Chapter : nullptr;
    if (chapter && MainMenuController::Instance()) MainMenuController::Instance()->GetStarProgress(*CircuitCell);
    isTicketedEventR46 = chapter && chapter->IsTicketedEventR46();
    Read(keys, "BookID", bookID);
    if (!isTicketedEventR46) book_R46 = nullptr; // the screen is used again
    Read(keys, "Book46", book_R46);
    isPremium = book_R46 && book_R46->isPremium;
    Read(keys, "HubType", hubType);
    Read(keys, CAREER_TYPE_KEY, CareerType);
    Read(keys, OPEN_BY_DL, OpenByDeeplink);
    UpdateShopBadging();
    MenuShowFunc();
    Read(keys, "Id", FocusTour);

    const Ref<GlobalBGScreenFadeController> background = GlobalBGScreenFadeController::Instance();
    if (background && chapter && chapter->VipReq() > 0) background->BrightenPanel(nullptr, kFadeSeconds, /*isVipBackground=*/true);
    LKAnalyticsManager::location = "map";
    if (isTicketedEventR46 && book_R46) {
        ReportLastBattle();
        book_R46->CheckAndGetLeaderboardState();
    }
    if (isTicketedEventR46 && !Preferences::Has(GameConstants::HasPlayedTicketedEventTutorial)) {
        Preferences::SetInt(GameConstants::HasPlayedTicketedEventTutorial, 1); // once, even if he closes it before its last page
        UIManager::Instance()->QueuePush("frontEnd_ticketed_event_tutorial", New<ScreenInfo>());
    }
    return UIScreen::PushRoutine(std::move(info));
}

Routine TourSelectController::PopRoutine()
{
    if (const Ref<GlobalBGScreenFadeController> background = GlobalBGScreenFadeController::Instance())
        background->BrightenPanel(nullptr, kFadeSeconds, /*isVipBackground=*/false);
    return UIScreen::PopRoutine();
}

void TourSelectController::MenuShowFunc()
{
    TourSelected = false;
    Populate(/*keepPosition=*/false, std::exchange(FocusTour, {}), /*refreshBadges=*/true);
    if (!CanSkipNormalModeOfLTTour()) return;
    ScheduleRuleManager_r25::AddNumberOfTimesPopupIsShown("SkipNormalMode");
    UIManager::Instance()->QueuePush("frontEnd_difficulty_skip_modal");
}

void TourSelectController::OnFocus()
{
    TourSelected = false;
    if (mLeagueUnlockSequence) StartLeagueUnlockSequence();
    PreventTweens = false;
    UIScreen::OnFocus();
    const Ptr<ChapterData> chapter = CircuitCell ? CircuitCell->Chapter : nullptr;
    if (!chapter) return;
    chapter->CheckChapterAvailability();
    if (!chapter->Active() && !isTicketedEventR46) return;
    MainMenuController::Instance()->GetStarProgress(*CircuitCell);
    UpdateTabBadges(-1);
    UpdateDifficulty();
    if (const CircuitProgressInfo* progress = ProgressAt(CurrentDifficulty))
        for (const Ptr<TourTileCell>& cell : TourTileObjects)
            if (cell->Progress && cell->Chapter) cell->Progress->CurrentStars = progress->Progress.Get(cell->Chapter->ID).CurrentStars;
    RefreshTiles();
    if (isTicketedEventR46) PopulateUITopSection();
    ShowNewRound();
}

// Books of the server begin anew while the player looks at their page, or has a match there.
void TourSelectController::ShowNewRound()
{
    const Ptr<Book_R46> now = isTicketedEventR46 ? PVEUtils_R46::GetBook() : nullptr;
    if (!now || now == book_R46) return;
    if (!PlayerInfoScript::Books().parseProgressDone) return Multiplayer::GetNewPVEProgress(PVEUtils_R46::GetActiveBookIds())->Execute();
    book_R46 = now;
    book_R46->CheckAndGetLeaderboardState();
    MainMenuController::Instance()->GetStarProgress(*CircuitCell);
    Populate(/*keepPosition=*/true, {}, /*refreshBadges=*/true);
}

void TourSelectController::OnLostFocus()
{
    UIScreen::OnLostFocus();
    OpenByDeeplink = false;
}

void TourSelectController::Back()
{
    if (!TourSelected) UIScreen::Back();
}

void TourSelectController::OnClickBack()
{
    if (!std::exchange(TourSelected, true)) CloseScreen();
}

// ---- The list

const CircuitProgressInfo* TourSelectController::ProgressAt(int difficulty) const
{
    return CircuitCell ? CircuitCell->ProgressInfo.Find(std::to_string(difficulty)) : nullptr;
}

void TourSelectController::Populate(bool keepPosition, std::string focusTour, bool refreshBadges)
{
    constexpr float kWidth = 576, kTicketedHeight = 225, kHeight = 185, kFoot = 40;
    const Ptr<ChapterData> chapter = CircuitCell ? CircuitCell->Chapter : nullptr;
    if (!chapter) return;
    Switch(TopSection, isTicketedEventR46);
    if (ScrollerRoot) ScrollerRoot->SetOffsetMin({ScrollerRoot->GetOffsetMin().x, isTicketedEventR46 ? kFoot : 0});
    if (isTicketedEventR46) PopulateUITopSection();

    LKPlayerData& player = PlayerInfoScript::Player();
    CurrentDifficulty = ProgressAt(player.SelectedDifficulty) ? player.SelectedDifficulty : 0;
    player.SelectedDifficulty = CurrentDifficulty;
    player.SetGameDifficulty(CurrentDifficulty);
    TourSelected = false;
    Write(CircuitName, ZQXLocalization::Get(CircuitCell->Book ? chapter->BookName() : chapter->Name()));
    if (BookTitle) BookTitle->SetColor(chapter->BookTitleColor());

    TourTileObjects.clear();
    _chapters = Book ? *Book : List<Ptr<ChapterData>>{chapter};
    _chapters.RemoveIf([](const Ptr<ChapterData>& one) { return !one; });
    UpdateDifficulty();
    if (refreshBadges) UpdateTabBadges(-1);
    for (const Ptr<ChapterData>& one : _chapters)
        if (one->Active() && (CircuitCell->UniqueBookID.empty() || !one->IsTicketedEventR46())) AddTour(one, nullptr);
    const Ptr<Book_R46> current = CircuitCell->UniqueBookID.empty() ? nullptr : PVEUtils_R46::GetBookById(CircuitCell->UniqueBookID);
    isWebGrandTour = current && current->IsWebGrandTour;
    for (const Ptr<Chapter_R46>& stage : StagesToShow(CurrentDifficulty))
        AddTour(ChapterDataManager::Instance().GetData(stage->ChapterID), stage);

    Switch(emptyNote, TourTileObjects.empty());
    if (Scroller) {
        const float height = isTicketedEventR46 ? kTicketedHeight : kHeight;
        Scroller->SetTileSize(kWidth, TourTileObjects.Count() == 1 ? height * 1.7f : height); // a lone one need not leave the page empty
        Scroller->SetData(TourTileObjects);
        const bool knowsTour = !focusTour.empty() && ChapterDataManager::Instance().GetData(focusTour);
        Scroller->Reset(focusTour.empty() ? keepPosition : !knowsTour);
        if (knowsTour) CenteringPanel(focusTour);
    }
    const bool hasChoice = CircuitCell->ProgressInfo.size() > 1;
    Switch(uiTabManager, hasChoice);
    DifficultyText->GetObject().GetParent()->SetActive(!hasChoice && ProgressAt(CurrentDifficulty)); // its tab would tell the stars
    if (uiTabManager) {
        uiTabManager->SetDefaultOnTab(CurrentDifficulty);
        uiTabManager->onDynamicTabsGenerated -= Bind(this, &TourSelectController::OnTabsMade);
        if (listTab.empty()) uiTabManager->onDynamicTabsGenerated += Bind(this, &TourSelectController::OnTabsMade);
    }
    SetupGrandTourRankFooter();
}

// A frame later, when the tile that has counted the time may be filled again.
Routine TourSelectController::ShowNextStage()
{
    co_await NextFrame();
    const List<Ptr<Chapter_R46>> stages = StagesToShow(CurrentDifficulty);
    if (stages.empty() || TourTileObjects.Any([&](const auto& cell) { return cell->Chapter->ID == stages[0]->ChapterID; })) co_return;
    MainMenuController::Instance()->GetStarProgress(*CircuitCell);
    Populate(/*keepPosition=*/true, {}, /*refreshBadges=*/true);
}

// The stages of a grand tour open one after the other; other books show all their chapters.
List<Ptr<Chapter_R46>> TourSelectController::StagesToShow(int difficulty) const
{
    const Ptr<Book_R46> book =
        !CircuitCell || CircuitCell->UniqueBookID.empty() ? nullptr : PVEUtils_R46::GetBookById(CircuitCell->UniqueBookID);
    if (!book) return {};
    const bool onlyQualification = book->IsWebGrandTour && PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(*book);
    const Ptr<Chapter_R46>& qualification = book->GrandTourQualificationRound;
    List<Ptr<Chapter_R46>> stages;
    for (const auto& [id, chapter] : book->GetChapterByType(difficulty)) {
        if (!chapter) continue;
        if (onlyQualification && !(qualification && EqualIgnoringCase(chapter->ChapterID, qualification->ChapterID))) continue;
        if (book->IsWebGrandTour && !onlyQualification && PVEUtils_R505::IsExpired(*chapter)) continue;
        stages.Add(chapter);
    }
    return stages;
}

void TourSelectController::AddTour(const Ptr<ChapterData>& chapter, const Ptr<Chapter_R46>& inBook)
{
    if (!chapter) return; // a server book may name chapters that this version does not know
    auto cell = New<TourTileCell>();
    cell->Chapter = chapter;
    cell->bookR46 = inBook ? PVEUtils_R46::GetBookById(CircuitCell->UniqueBookID) : book_R46;
    cell->Difficulty = CurrentDifficulty;
    cell->DataPopulateCallback = Bind(this, &TourSelectController::PopulateTourTile);
    if (inBook) cell->UpdateCSSDataR46(*inBook);
    else cell->UpdateCSSData();
    cell->Index = TourTileObjects.Count() + 1;
    const CircuitProgressInfo* progress = ProgressAt(CurrentDifficulty);
    if (const StarProgress* stars = progress ? progress->Progress.Find(chapter->ID) : nullptr) cell->Progress = *stars;
    TourTileObjects.Add(cell);
}

void TourSelectController::PopulateTourTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> object)
{
    if (const Ref<TourTileScript_r25> tile = object->GetComponent<TourTileScript_r25>())
        tile->Populate(this, As<TourTileCell>(data), hubType, CareerType);
}

static List<Ref<TourTileScript>> TilesOf(const Ref<ScrollerController>& list, Inactive inactive)
{
    const Ref<RectTransform> content = list && list->myScroller ? list->GetContainerRoot() : nullptr;
    return content ? content->GetComponentsBelow<TourTileScript>(inactive) : List<Ref<TourTileScript>>();
}

void TourSelectController::RefreshTiles()
{
    for (const Ref<TourTileScript>& tile : TilesOf(Scroller, Inactive::Skip)) {
        if (!tile->Cell) continue;
        if (!isTicketedEventR46) {
            tile->UpdateStarCount();
            tile->OnFocusScreen();
        } else if (isWebGrandTour) tile->UpdateChapterUIR50();
        else {
            tile->CheckAndUpdateUIClaimButton();
            tile->UpdateChapterUIR46();
        }
    }
}

Ref<TourTileScript> TourSelectController::GetTourTileObject(std::string_view chapterId) const
{
    return TilesOf(Scroller, Inactive::Include).Find([&](const Ref<TourTileScript>& tile) {
        return tile->Cell && tile->Cell->Chapter && tile->Cell->Chapter->ID == chapterId;
    });
}

Ref<SceneObject> TourSelectController::GetTourObject(std::string_view chapterId) const
{
    const Ref<TourTileScript> tile = GetTourTileObject(chapterId);
    return tile ? &tile->GetObject() : nullptr;
}

void TourSelectController::CenteringPanel(std::string_view chapterId)
{
    constexpr int kFewestToScroll = 5;
    if (!Scroller || TourTileObjects.Count() < kFewestToScroll) return;
    if (const Ptr<TourTileCell> cell = TourTileObjects.Find([&](const auto& one) { return one->Chapter->ID == chapterId; }))
        Scroller->CenteringCell(cell);
}

// ---- To the map

void TourSelectController::SetTourSelected(const std::string& chapterId)
{
    TourSelected = true;
    FocusTour = chapterId;
}

void TourSelectController::ProceedToCylinderMap(const Ptr<ChapterData>& chapter)
{
    if (!chapter) return;
    const Ref<TopMenuTitleBarController> title = TopMenuTitleBarController::Instance();
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    if (title && cards) title->currentFightCard = cards->GetFightCardOfChapterID(chapter->ID);
    UIManager::Instance()->QueuePush(
        "frontEnd_cylinder", New<ScreenInfo>(ScreenInfo{{"MenuType", MenuType::PVECylinderMap}, {"League", chapter}}));
}

void TourSelectController::ProceedToCylinderMap(const Ptr<Chapter_R46>& chapter)
{
    const Ptr<TourTileCell> cell =
        chapter ? TourTileObjects.Find([&](const auto& one) { return one->Chapter->ID == chapter->ChapterID; }) : nullptr;
    if (!cell) return;
    ProceedToCylinderMap(cell->Chapter);
    PlayerInfoScript::Books().currentChapter = chapter;
}

// ---- A boss has opened the next tour

void TourSelectController::SetLeagueUnlockSequence(const std::string& chapterId)
{
    mLeagueUnlockSequence = true;
    mUnlockLeagueID = chapterId;
}

void TourSelectController::SetDifficultyUnlockSequence(const std::string& chapterId, int) { mUnlockLeagueID = chapterId; }

void TourSelectController::StartLeagueUnlockSequence()
{
    if (!TourTileObjects.Any([&](const auto& cell) { return cell->Chapter->ID == mUnlockLeagueID; })) return;
    mLeagueUnlockSequence = false;
    StartRoutine(LeagueUnlockSequence(mUnlockLeagueID));
}

Routine TourSelectController::LeagueUnlockSequence(std::string chapterId)
{
    constexpr double kLongestWait = 3; // s; a tile that never comes must not hold the player
    const InputLock::Hold lock;
    const double end = Clock::Real() + kLongestWait;
    Ref<TourTileScript> tile;
    while (Clock::Real() < end) {
        tile = GetTourTileObject(chapterId);
        if (tile && tile->GetObject().IsActive()) break;
        if (!tile) CenteringPanel(chapterId);
        co_await NextFrame();
    }
    if (!tile) co_return;
    tile->StartUnlockSequence();
    const double latest = Clock::Real() + 2 * kLongestWait; // a tile that has left the list in the midst of it never ends
    co_await Until([&] { return !tile || !tile->UNLOCKING() || Clock::Real() > latest; });
}

// ---- Who has won a tour without a fight may skip its normal mode

bool TourSelectController::CanSkipNormalModeOfLTTour() const
{
    const Ptr<ChapterData> chapter = CircuitCell ? CircuitCell->Chapter : nullptr;
    if (!chapter || PlayerInfoScript::Player().isVIPActive() || chapter->QuestLine() == QuestLineEnum::Main) return false;
    if (!ScheduleRuleManager_r25::CanShowSubscriptionPopup("SkipNormalMode")) return false;
    MapCylinderController::LoadMapLayoutData(chapter);
    const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(chapter->ID, 1);
    if (!map) return false;
    for (const auto& [id, node] : map->MapNodesAssignDict()) {
        if (!node->IsBoss || !node->Quest || !node->Quest->Chapter()) continue;
        const QuestLineEnum line = node->Quest->Chapter()->QuestLine();
        return PlayerInfoScript::Progress().pveAmbushData.Any([&](const PVEAmbushData_r25& won) {
            if (won.difficulty != "1") return false;
            return line == QuestLineEnum::Daily ? won.questId == id : won.questLineId == NameOf(line) && won.questId == node->Quest->ID;
        });
    }
    return false;
}

// ---- Changes

void TourSelectController::OnCreated()
{
    UIScreen::OnCreated();
    const auto onStatus = Bind(this, static_cast<void (TourSelectController::*)(bool)>(&TourSelectController::PopulatePlayerVipInfo));
    if (const Ref<PlayerVipInfoManager> vip = PlayerVipInfoManager::Instance()) {
        vip->onUpdateVipInfo += Bind(this, static_cast<void (TourSelectController::*)()>(&TourSelectController::PopulatePlayerVipInfo));
        vip->onCheckVipAndSubscriptiveStatusOfPlayer += onStatus;
    }
    ICMultiplayerEvent::onUpdateSubscriptionData += onStatus;
    ICMultiplayerEvent::onSubscriptionVerify += onStatus;
}

void TourSelectController::OnDestroyed()
{
    const auto onStatus = Bind(this, static_cast<void (TourSelectController::*)(bool)>(&TourSelectController::PopulatePlayerVipInfo));
    if (PlayerVipInfoManager::HasInstance()) {
        const Ref<PlayerVipInfoManager> vip = PlayerVipInfoManager::Instance();
        vip->onUpdateVipInfo -= Bind(this, static_cast<void (TourSelectController::*)()>(&TourSelectController::PopulatePlayerVipInfo));
        vip->onCheckVipAndSubscriptiveStatusOfPlayer -= onStatus;
    }
    ICMultiplayerEvent::onUpdateSubscriptionData -= onStatus;
    ICMultiplayerEvent::onSubscriptionVerify -= onStatus;
}

void TourSelectController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnClaimLeaderboardReward, &TourSelectController::PopulateUITopSection);
    for (Event<>* event : {&PVEManager_R46::OnPopulatePVEData_R46, &PVEManager_R46::OnPopulatePVEProgress_R46})
        Follow(this, *event, &TourSelectController::ShowNewRound);
    if (BadgingManager_R49::Instance())
        BadgingManager_R49::Instance()->OnBattleShopTimeEnd += Bind(this, &TourSelectController::UpdateShopBadgingTimer);
}

void TourSelectController::OnDisabled()
{
    if (BadgingManager_R49::HasInstance())
        BadgingManager_R49::Instance()->OnBattleShopTimeEnd -= Bind(this, &TourSelectController::UpdateShopBadgingTimer);
}

// VIPs play more difficulties.
void TourSelectController::PopulatePlayerVipInfo()
{
    PlayerInfoScript::Progress().RefreshPVEProgress(Bind(this, &TourSelectController::UpdatePVEProgress));
}
