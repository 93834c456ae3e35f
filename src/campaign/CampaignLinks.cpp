// DeepLinkManager: to a quest of the campaign, by the screens through which the player would go.
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapCylinderStackController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardJump.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "social/LinkedSuperstar.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/model/WrestlerItem.h"

static const DeepLinkTarget s_career("career", MenuType::Career, DeepLinkTarget::Location::CareerPage),
    s_fight("fight", MenuType::FightModal, DeepLinkTarget::Location::FightMenu);

// None when the server does not run its book any more.
static Ptr<CircuitTileCell> CellOf(const Ptr<ChapterData>& chapter)
{
    const Ptr<CircuitTileCell> cell = chapter->GetCircuitTileCell();
    if (chapter->IsTicketedEventR46()) {
        const auto books = PVEUtils_R46::GetActiveBook();
        const Ptr<Book_R46> known = PVEUtils_R46::GetBook(); // that the player was in
        const Ptr<Book_R46> book = known && known->BookID == chapter->BookID()
                                       ? known
                                       : books.Find([&](const Ptr<Book_R46>& one) { return one->BookID == chapter->BookID(); });
        if (!book) return nullptr;
        cell->UniqueBookID = book->ID;
    }
    MainMenuController::Instance()->GetStarProgress(*cell);
    return cell;
}

// False when they did not lead there.
static Routine OpenTours(Ptr<ChapterData> chapter, bool* isOpen)
{
    constexpr double kBooksTake = 5; // s
    const bool isInBook = chapter->IsTicketedEventR46();
    HomeHubType hub = chapter->HomeHubType() == HomeHubType::Career ? HomeHubType::Career : HomeHubType::Events;
    if (MapCylinderController::QuestMapDirectJumpInProcess) hub = TourSelectController::lastHub; // back as the player had come
    const char* page = hub == HomeHubType::Career ? "frontEnd_career_popup" : "frontEnd_events_popup";
    if (hub != HomeHubType::None && !IsOnStack(page)) UIManager::Instance()->QueuePush(page);
    if (!FindOnStack<TourSelectController>()) {
        // The server's books come a moment after the home, which asks for them once it knows the player's league.
        const double latest = Clock::Real() + kBooksTake;
        co_await Until([&] { return !isInBook || PlayerInfoScript::Books().parseDataDone || Clock::Real() > latest; });
        const Ptr<CircuitTileCell> cell = CellOf(chapter);
        if (!cell || !TourSelectController::OpenTours(cell, {.hub = hub, .isLink = true})) co_return;
    }
    const auto isFurther = [] { return FindOnStack<TourSelectController>() || FindOnStack<MapCylinderStackController>(); };
    co_await Until([&] { return UIManager::Instance()->IsIdle() && isFurther(); });
    *isOpen = true;
}

// By its tours.
static Routine OpenMap(Ptr<ChapterData> chapter, bool* isOpen)
{
    // After the last match of a run through a server's book, and after a lost one, its tours tell how it went. The map would hide that.
    const bool endsAtTours =
        chapter->IsTicketedEventR46() && MapCylinderController::QuestMapDirectJumpInProcess && PlayerInfoScript::Books().IsRunOver();
    bool areToursOpen = false;
    co_await OpenTours(chapter, &areToursOpen);
    if (!areToursOpen) co_return;
    if (endsAtTours) {
        MapCylinderController::QuestMapDirectJumpInProcess = false;
        if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // as the map does
        co_return;
    }
    if (const Ref<TourSelectController> tours = FindOnStack<TourSelectController>()) {
        tours->SetTourSelected(std::string(chapter->ID));
        TourSelectController::ProceedToCylinderMap(chapter);
    }
    *isOpen = true;
}

// Without a quest only to the map. Who is named for the match stands in the preparation, instead of the one who fought last.
static Routine OpenQuest(Ptr<ChapterData> chapter, std::string quest, bool openPreparation, Ptr<WrestlerItem> superstar = nullptr)
{
    DeepLinkManager::Instance()->questToOpen = quest;
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    const Ref<MapCylinderController> open = FindOnStack<MapCylinderStackController>() ? MapCylinderController::Instance() : nullptr;
    bool isOpen = open && open->CurrentChapter == chapter;
    if (!isOpen && chapter->IsFightCard()) { // no list of tours has it
        const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID);
        if (!card) co_return; // it has ended
        co_await Jump::ToFightCard(card);
        isOpen = FindOnStack<FightClubController>()->canEnterMap();
    } else if (!isOpen) {
        co_await OpenMap(chapter, &isOpen);
    }
    if (!isOpen) co_return;

    co_await Until([&] {
        const std::string top = TopScreenName();
        const Ref<MapCylinderController>& map = MapCylinderController::Instance();
        return (top == "frontEnd_cylinder" || top == "frontEnd_event_info" || top == "frontEnd_pve_sidebar") &&
               UIManager::Instance()->IsIdle() && map && map->CurrentChapter == chapter && !map->MapNodeScripts.empty();
    });
    if (quest.empty()) co_return;
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    co_await Until([&] { return !map || map->ShowQuestInfo(quest) || MapCylinderNodeScript::ClickedTile; }); // or the player has left it
    if (!openPreparation) co_return;
    co_await Jump::Shows<PVEQuestInfoTileScript>();
    if (superstar) PlayerInfoScript::Resources().SetCurrentWrestler(superstar);
    FindOnStack<PVEQuestInfoTileScript>()->OnClickGo();
}

static void SetDifficulty(int difficulty)
{
    if (difficulty < 0) return; // as the player has it
    LKPlayerData& player = PlayerInfoScript::Player();
    player.SelectedDifficulty = difficulty;
    player.SetGameDifficulty(difficulty);
}

// "quests/T6", "quests/Road/Q_QXN_003", "quests/Road/1": a chapter or the first one of a book that is open, and there perhaps a quest or
// a difficulty. "quests/Road/Q_QXN_003/SS_101" leads on into the preparation, with that superstar or the best of that stable.
static Routine FollowLink(DeepLink link)
{
    ChapterDataManager& table = ChapterDataManager::Instance();
    Ptr<ChapterData> chapter = table.GetData(link.Part(0));
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(link.Part(1));
    if (quest && quest->Chapter()) chapter = quest->Chapter();
    const auto isOpen = [](const Ptr<ChapterData>& one) {
        one->CheckChapterAvailability();
        return one->Active();
    };
    const List<Ptr<ChapterData>> book = chapter ? List<Ptr<ChapterData>>() : table.GetChapterListByBookID(link.Part(0));
    if (!chapter) chapter = book.Find(isOpen);
    if (!chapter && book.empty()) co_return;
    if (!chapter || !isOpen(chapter)) { // it is over: others run
        co_await Jump::ToMenu(MenuType::Events);
        co_return;
    }
    if (!VipUltil_R25::VerifyHasFunction(std::max(chapter->VipReq(), 0), nullptr)) co_return; // the player is told
    // What is no number is the first difficulty.
    int difficulty = 0;
    TryParseNumber(link.Part(1), difficulty);
    if (!quest && !link.Part(1).empty() && chapter->IsUnlocked(difficulty)) SetDifficulty(difficulty);
    const Ptr<WrestlerItem> superstar = LinkedSuperstar::Owned(link.Part(2));
    co_await Jump::ToHome();
    co_await OpenQuest(chapter, quest ? std::string(quest->ID) : "", /*openPreparation=*/bool(superstar), superstar);
}
// "book/Road": only to its tours. "book/T6": to the map of that one.
static Routine FollowBookLink(DeepLink link)
{
    ChapterDataManager& table = ChapterDataManager::Instance();
    const List<Ptr<ChapterData>> book = table.GetData(link.Part(0)) ? List<Ptr<ChapterData>>() : table.GetChapterListByBookID(link.Part(0));
    if (book.empty()) {
        co_await FollowLink({.keyword = link.keyword, .parts = {link.Part(0)}});
        co_return;
    }
    co_await Jump::ToHome();
    bool isOpen = false;
    co_await OpenTours(book.front(), &isOpen);
}
static const DeepLinkTarget s_quests("quests", &FollowLink), s_book("book", &FollowBookLink, DeepLinkTarget::Location::PVEBook);

void DeepLinkManager::JumpToPvEChapter(const Ptr<ChapterData>& chapter, const std::string& questId, int difficulty, bool openPreparation)
{
    if (!chapter) return;
    SetDifficulty(difficulty);
    // Back from a battle, the map itself shows what it has brought, and then chooses.
    const bool isBack = MapCylinderController::QuestMapDirectJumpInProcess;
    SetNext(OpenQuest(chapter, isBack && !openPreparation ? "" : questId, openPreparation));
}

void DeepLinkManager::JumpToPvEChapterR46(const Ptr<Chapter_R46>& chapter, int difficulty)
{
    if (chapter) JumpToPvEChapter(ChapterDataManager::Instance().GetData(chapter->ChapterID), "", difficulty, /*openPreparation=*/false);
}
