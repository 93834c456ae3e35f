#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"

#include <array>

class CircuitTileCell;
class MapNodeTemplateData;
class QuestData;
struct ChaptersFlatBufferDataRaw;

ENUM(HomeHubType, None = 0, Career, Events)
ENUM(QuestLineEnum, Tutorial, Main, Special, Event, Recurrent, Daily, FightCard, PremiumRecurrent, PvP, FF, Invasion, Count)
ENUM(QuestAvailabilityType, Always = 0, Weekly, Monthly, Date, Unset)

// A chapter of the campaign or of an event; its quests stand on a map. Screens and the server say "league" or "tour".
// Chapters with the same BookID make a book.
class ChapterData : public FlatRow<ChaptersFlatBufferDataRaw> {
public:
    // A time in which it is open, by the server's clock.
    struct StartEndTime {
        DateTime StartTime, EndTime;
        bool IsUnbounded() const { return !StartTime.IsSet() && !EndTime.IsSet(); }
    };

    // A bonus that runs for a while. No chapter has one any more.
    struct BonusStatus {
        bool isActive = false;
        int type = 0;
        std::string timeText;
    };

    // ---- ChapterData: columns
    std::string_view Name() const; // a text key, like the three that follow
    std::string_view BookName() const;
    std::string_view BookDescription() const;
    std::string_view QABDesc() const;
    std::string_view BookID() const;
    bool IsBook() const { return !BookID().empty(); }
    QuestLineEnum QuestLine() const { return m_questLine; }
    bool DailyChapter() const { return m_questLine == QuestLineEnum::Daily; }
    ::HomeHubType HomeHubType() const;
    int ShortID() const;
    int GetIntChapterId() const; // -1 when the id is no number
    std::string_view Arena() const;
    std::string_view EraAndStableID() const;
    std::string_view EventCarouselID() const;
    std::string_view VipPromotionID() const;
    std::string_view SfxTheme() const;
    std::string_view Vfx() const;
    List<std::string> RBEIds() const;
    List<std::string> BookFeatureItemIDs() const;
    List<std::string> MapNodeTemplateIDs() const;     // by difficulty; the ChapterManager chooses from them
    Ptr<MapNodeTemplateData> MapTemplateData() const; // the map with its own id
    int VipReq() const;
    bool IgnoreQuickAccessBar() const;
    bool IsFightCard() const;
    bool IsUnderMaintenance() const;
    bool IsTicketedEventR46() const;
    bool isChallengeChapter() const;

    std::string BackgroundTextureL() const; // paths of its pictures
    std::string BackgroundTextureR() const;
    std::string MapPrefab() const;
    std::string AdvertisementPrefab() const;
    std::string BookTexture() const;
    std::string BookTextureIcon() const;
    std::string BookTextureBanner() const;
    Color BookTitleColor() const;
    std::string LogoArt() const;
    std::string CSSCardODL() const;

    // ---- ChapterData: the player
    List<int> MinLeague() const;         // the league levels that open it, by difficulty
    List<int> DailyClaimSegment() const; // league levels, too
    int GetLeagueUnlockChapter(int difficulty) const;
    int GetDiffUnlockByLeague(int level) const; // -1 when that level opens nothing
    bool IsUnlocked(int difficulty) const;      // by league or as a VIP
    static bool IsOpenedByVip(int difficulty);  // the player need not earn it
    void SaveViewedChapter() const;
    static constexpr std::string_view kViewedPreference = "LeagueViewed";
    Ptr<CircuitTileCell> GetCircuitTileCell() const;
    BonusStatus GetBonusStatus() const { return {}; }

    // ---- ChapterData: quests
    List<Ptr<QuestData>> Quests() const; // of all difficulties
    List<Ptr<QuestData>> QuestsWithDifficulty(int difficulty) const;
    void SetQuestData(int difficulty, const Ptr<QuestData>& quest);

    // ---- ChapterTimes
    // Finds out whether it is open. Answers the seconds until it closes, or until it opens if that is soon; else 0.
    int64_t CheckChapterAvailability();
    bool Active() const { return m_isActive; } // as last checked
    bool LimitedTimeChapter() const { return m_availability != QuestAvailabilityType::Always; }
    bool IsPersistentTour() const;
    const List<StartEndTime>& AvailabilityTimes() const { return m_times; }
    static int64_t GetEventChapterTimeLeft(const DateTime& start, const DateTime& end);
    uint32_t GetTimeUntilStart() const;
    List<double> GetChapterStartTimes() const; // seconds until each that is to come
    List<DateTime> GetChapterStartDateTimes() const;
    uint32_t GetCSSTourStartTime() const;
    bool IsTimeActiveForCSS() const;
    static std::string FormatTimeString(int minutes); // rounded up: "1:05"

    bool IsLeagueTrigger = false; // opens for each player alone, on reaching a league

private:
    friend class ChapterDataManager;
    using QuestList = List<Weak<QuestData>>; // quests hold their chapter

    void ReadTimes();
    bool IsAnnounced(const StartEndTime& time, const DateTime& now) const;

    Weak<ChapterData> m_self;
    QuestLineEnum m_questLine = QuestLineEnum::Main;
    QuestList m_quests;
    std::array<QuestList, 3> m_questsByDifficulty;
    QuestAvailabilityType m_availability = QuestAvailabilityType::Unset;
    List<StartEndTime> m_times;
    bool m_isActive = false;
};

// All chapters, and which of them are open.
class ChapterDataManager : public DataManager<ChapterData> {
    BINARY_TABLE_MANAGER(ChapterDataManager)
public:
    using Chapters = List<Ptr<ChapterData>>;

    const Map<std::string, Chapters>& BookDict() const { return m_books; }
    const Chapters& NonBookData() const { return m_withoutBook; }
    void ReadTimesOfToday();
    Chapters GetChapterListByBookID(std::string_view bookId) const { return m_books.Get(bookId); }
    Chapters GetChapters(QuestLineEnum line);
    std::string GetChapterNameByID(std::string_view id);

    static bool IsFTUEChapter(const ChapterData& chapter); // of the guided beginning
    static void RemoveFTUEChapters(Chapters& chapters);
    static bool IsChapterActive(const Ptr<ChapterData>& chapter); // as last checked

    // These check the times anew.
    Chapters GetActiveEvents();
    Chapters GetCurrentEvents(); // those that will close again
    Ptr<ChapterData> GetCurrentDailyPvEEvent();
    Chapters GetActiveLTEEvents(bool oneForEachBook, HomeHubType hub, int league = 0); // none until the maps are chosen
    Chapters GetPVEBooks();                                                            // the first chapter of each book of the main line
    Ptr<ChapterData> HasPremiumLTPvE();                                                // an open tour for VIPs, or none
    Ptr<ChapterData> HasSubscriptionLTPvEAvailable();                                  // one that a subscription of the player brings

    Chapters GetActiveLTToursBooks();
    void UpdateTriggerLTT();                               // marks the tours that leagues open
    static void SetQuestDataToChapter(ChapterData& daily); // its quests are those on its maps

private:
    void Clear() override;
    void InitLTEEventsData();

    Map<std::string, Chapters> m_books;
    Chapters m_withoutBook;
    Chapters m_limited; // for a limited time
    bool m_hasLimited = false, m_hasLeagueTriggers = false;
};
