#pragma once
#include "campaign/ChapterData.h"
#include "engine/core/Event.h"
#include "events/hubs/CareerMenuController.h"

#include <optional>

class AudioClip;
class Book_R46;
class CareerGenericTabButton;
class Chapter_R46;
class CircuitTileCell;
class EventGrandTourRankFooter_R505;
class Image;
class RectTransform;
class ScrollerController;
class ScrollerDataBase;
class ScrollerTileCellView;
class Sprite;
class Text;
class TourTileCell;
class TourTileScript;
class UITabManager;
enum class BadgeGroup : int;
struct CircuitProgressInfo;

// The tours of a book at one difficulty; a tap on one opens its map. A tour is a chapter.
//
//     UIManager::Instance()->QueuePush(TourSelectController::PREFAB_NAME,
//         New<ScreenInfo>(ScreenInfo{{"Cell", cell}, {"Book", chapters}}));
//
// "BookID" and "Book46" come with the books that the server describes, "HubType" and "career_type" from the hubs.
class TourSelectController : public UIScreen {
    COMPONENT(TourSelectController, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_tour_select_r42";
    static constexpr std::string_view DISABLE_LOST_BATTLE_POPUP_KEY = "Disable_Lost_Battle_R46_Popup", CAREER_TYPE_KEY = "career_type",
                                      OPEN_BY_DL = "open_by_deeplink";

    // ---- TourSelectController: the way here, from hubs, circuits and links

    struct Visit {
        HomeHubType hub = HomeHubType::None;
        CareerMenuController::CareerType career = CareerMenuController::CareerType(0);
        bool isLink = false;
    };
    // The tours of the cell's book; a tour without a book has only its map. False when there is nothing to open.
    static bool OpenTours(const Ptr<CircuitTileCell>& cell, const Visit& visit);
    static inline HomeHubType lastHub = HomeHubType::None; // from which they were opened; a match leads back there
    static void OpenMap(const CircuitTileCell& cell);      // of its chapter, past the list
    // A list of a single book would only be one press more. False when there are others to choose from.
    static bool OpenOnlyBook(const List<Ptr<ChapterData>>& books, const Visit& visit);
    // Whether the player may enter this tour. If not, he is told what it takes.
    static bool MayEnter(const ChapterData& tour);
    static bool IsUnderMaintenance(const ChapterData& tour); // with its whole book

    // ---- The list
    void Populate(bool keepPosition, std::string focusTour, bool refreshBadges);
    void SetTourSelected(const std::string& chapterId);
    static void ProceedToCylinderMap(const Ptr<ChapterData>& chapter);
    void ProceedToCylinderMap(const Ptr<Chapter_R46>& chapter); // one that the list shows
    Ref<TourTileScript> GetTourTileObject(std::string_view chapterId) const;
    Ref<SceneObject> GetTourObject(std::string_view chapterId) const;
    void CenteringPanel(std::string_view chapterId);
    void SetLeagueUnlockSequence(const std::string& chapterId); // shown when the player is back here
    void SetDifficultyUnlockSequence(const std::string& chapterId, int difficulty);
    void SetChapterWrestlerImage(const std::string& path) { PortraitTextureBig = path; }
    void MenuShowFunc();
    void OnClickBack();

    // ---- TourBooks: what the server's books show beside the list
    void PopulateUITopSection();
    void UpdateShopBadging();
    void RefreshGrandTourRankFooter();
    Routine ShowNextStage(); // of a grand tour
    void OnClickTicket();
    void OnClickBattleShopCurrency();
    void OnClickAddTicketButton();
    void OnClickShopButton();

    // ---- TourDifficulties
    void OnClickDifficultySelected(int difficulty);
    void UpdateDifficulty();
    void UpdateTabBadges(int difficulty); // -1: all

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnLostFocus() override;
    void Back() override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    std::string FocusTour;          // id of the chapter that is being played
    std::string PortraitTextureBig; // of its boss
    bool TourSelected = false, OpenByDeeplink = false;
    Ptr<CircuitTileCell> CircuitCell;
    std::optional<List<Ptr<ChapterData>>> Book; // none: a single chapter
    Ptr<Book_R46> book_R46;
    std::string bookID, ticketID, currencyID;
    bool isTicketedEventR46 = false, isWebGrandTour = false, isPremium = false;
    HomeHubType hubType = HomeHubType::None;
    CareerMenuController::CareerType CareerType = CareerMenuController::CareerType(0);
    int CurrentDifficulty = 0;
    List<Ptr<TourTileCell>> TourTileObjects;
    std::string mUnlockLeagueID;
    Event<> didRefreshPVEProgress;

    // Parts of the template
    Ref<ScrollerController> Scroller;
    Ref<RectTransform> ScrollerRoot;
    Ref<Text> CircuitName, TicketValueText, BattleShopCurrencyValText;
    Ref<Text> DifficultyText; // the stars of a book with a single difficulty
    Ref<Image> BattleShopCurrencySpawnPoint, TicketSpawnPoint, bgImg, BookTitle;
    List<Ptr<Sprite>> bgSprByModes; // its light, by difficulty
    Ref<SceneObject> TopSection, shopNoti, emptyNote;
    Ref<SceneObject> GrandTourRankFooter, GrandTourRankFooterSpawnTf;
    Ptr<AudioClip> MapLaunchSound;
    Ref<UITabManager> uiTabManager;

private:
    void AddTour(const Ptr<ChapterData>& chapter, const Ptr<Chapter_R46>& inBook);
    List<Ptr<Chapter_R46>> StagesToShow(int difficulty) const;
    void PopulateTourTile(Ref<ScrollerTileCellView> view, Ptr<ScrollerDataBase> data, Ref<SceneObject> object);
    void ReportLastBattle();
    bool CanSkipNormalModeOfLTTour() const;
    void RefreshTiles();
    void ShowNewRound();
    void StartLeagueUnlockSequence();
    Routine LeagueUnlockSequence(std::string chapterId);
    void PopulatePlayerVipInfo();
    void PopulatePlayerVipInfo(bool) { PopulatePlayerVipInfo(); }
    void UpdatePVEProgress(bool, const Value&) { didRefreshPVEProgress(); }
    void SetupGrandTourRankFooter();
    bool ShowsGrandTourRank() const;
    void UpdateShopBadgingTimer(bool isPremium);

    const CircuitProgressInfo* ProgressAt(int difficulty) const;
    void SetTabButton(int difficulty, const CircuitProgressInfo& progress);
    void SetSingleTabBadge(int tab, bool locked);
    BadgeGroup GetBadgeGroup(const ChapterData& chapter) const;
    bool HasBadge(int difficulty) const;
    void OnTabsMade();

    List<Ptr<ChapterData>> _chapters; // of the tables, that the list may show
    bool mLeagueUnlockSequence = false;
    List<Ref<CareerGenericTabButton>> listTab;
    Ref<EventGrandTourRankFooter_R505> grandTourRankFooterR505;
};
