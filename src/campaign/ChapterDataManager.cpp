/*
 * Loads the chapters, sorts them by book and answers which of them are open. ReadBytes makes the
 * rows and files each one under its book or among those without. The queries filter copies of
 * these lists, and those that ask for open chapters check the times first through IsOpenNow. The
 * list of limited tours is built late, because the daily chapters take their quests from maps that
 * ChapterManager must have drawn before. Clear resets the lists and flags, so that both are worked
 * out again for a new table.
 */
#include "campaign/ChapterData.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "core/ServerHours.h"
#include "data/FlatTable.h"
#include "data/MiscParams.h"
#include "data/tables/Chapters_generated.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "events/league/PlayerLeagueData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "tutorial/NewbieModularFTUEController.h"

using Chapters = ChapterDataManager::Chapters;

BATCH_TABLE(31, ChapterDataManager, "db_Chapters.bin", TableFormat::Flat)

// A row whose quest line or times cannot be read is left out.
void ChapterDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    // The rows keep pointing into these bytes and read their columns from them later, so the bytes
    // must live as long as the rows.
    KeepBytes(bytes);
    const auto* items = FlatRoot<ChaptersFlatBuffer>(*bytes).Items();
    if (!items) return;
    Expect(items->size());
    for (const ChaptersFlatBufferDataRaw* item : *items) {
        const std::optional<QuestLineEnum> line = Parse<QuestLineEnum>(View(item->QuestLine()), EnumText::AnyCase);
        if (!line) {
            LogWarning("The chapter " + item->ID()->str() + " has no quest line.");
            continue;
        }
        ChapterData& row = MakeRow();
        FillRow(row, *item, item->ID());
        row.m_questLine = *line;
        // The times are read before AddRow, so a chapter that fails here reaches neither the
        // database nor a book.
        if (!Guarded(row.ID, [&] { row.ReadTimes(); })) continue;
        AddRow(row, {.emptyIsId = true});
        const Ptr<ChapterData>& chapter = GetDatabase().back();
        // A shared pointer to the row is at hand only once it has been added, so m_self is set
        // here, from the last entry.
        row.m_self = chapter;
        (row.IsBook() ? m_books.Make(row.BookID()) : m_withoutBook).Add(chapter);
    }
}

// "Monday" is another date in each week.
void ChapterDataManager::ReadTimesOfToday()
{
    for (const Ptr<ChapterData>& chapter : GetDatabase()) {
        // Each chapter is guarded by itself, so that one with unreadable times does not keep the
        // others from being updated.
        Guarded(chapter->ID, [&] { chapter->ReadTimes(); });
        if (PlayerInfoScript::HasInstance()) chapter->CheckChapterAvailability(); // midnight may also come before the player has
    }
}
// The variable exists for its initializer, which subscribes to the new day once, when the
// program's statics are set up.
static const bool s_followsTheDays = [] {
    ServerHours::onNewDay += [] { ChapterDataManager::Instance().ReadTimesOfToday(); };
    return true;
}();

void ChapterDataManager::Clear()
{
    DataManager::Clear();
    m_books.clear();
    m_withoutBook.clear();
    m_limited.clear();
    // With the flags down, the next calls build the limited list and mark the league tours again
    // for the new chapters.
    m_hasLimited = m_hasLeagueTriggers = false;
}

template <class Test>
static Chapters Where(Chapters chapters, Test passes)
{
    // The list came by value, so the removal leaves the caller's own list, such as the database,
    // as it was.
    chapters.RemoveIf([&](const Ptr<ChapterData>& chapter) { return !passes(*chapter); });
    return chapters;
}

static bool IsOpenNow(ChapterData& chapter)
{
    // Active only repeats the last check, so the check has to come first.
    chapter.CheckChapterAvailability();
    return chapter.Active();
}

Chapters ChapterDataManager::GetChapters(QuestLineEnum line)
{
    return Where(GetDatabase(), [&](const ChapterData& chapter) { return chapter.QuestLine() == line; });
}

std::string ChapterDataManager::GetChapterNameByID(std::string_view id)
{
    const Ptr<ChapterData> chapter = GetData(id);
    return chapter ? std::string(chapter->Name()) : "";
}

// ---- The guided beginning

bool ChapterDataManager::IsFTUEChapter(const ChapterData& chapter)
{
    // One chapter is known by its id, whatever quest line its row gives.
    return chapter.QuestLine() == QuestLineEnum::Tutorial || chapter.ID == "League_FTUE";
}

void ChapterDataManager::RemoveFTUEChapters(Chapters& chapters)
{
    chapters.RemoveIf([](const Ptr<ChapterData>& chapter) { return IsFTUEChapter(*chapter); });
}

bool ChapterDataManager::IsChapterActive(const Ptr<ChapterData>& chapter)
{
    // A null chapter counts as closed, and so do those of the guided beginning once the player has
    // completed it.
    return chapter && chapter->Active() && !(IsFTUEChapter(*chapter) && NewbieModularFTUEController::IsModularFTUECompleted());
}

// ---- What is open

Chapters ChapterDataManager::GetActiveEvents() { return Where(GetDatabase(), IsOpenNow); }

Chapters ChapterDataManager::GetCurrentEvents()
{
    return Where(GetActiveEvents(), [](const ChapterData& chapter) { return chapter.LimitedTimeChapter(); });
}

Ptr<ChapterData> ChapterDataManager::GetCurrentDailyPvEEvent()
{
    return GetCurrentEvents().Find([](const Ptr<ChapterData>& chapter) { return chapter->DailyChapter(); });
}

Chapters ChapterDataManager::GetPVEBooks()
{
    Chapters books;
    for (const auto& [id, chapters] : m_books) {
        // A book comes into being together with its first chapter, so index 0 exists. That chapter
        // speaks for the book: if it is closed, the book is left out even when a later chapter is
        // open.
        ChapterData& first = *chapters[0];
        if (IsOpenNow(first) && first.QuestLine() == QuestLineEnum::Main && !IsFTUEChapter(first)) books.Add(chapters[0]);
    }
    return books;
}

// ---- Tours for a limited time

static bool IsLimited(const ChapterData& chapter)
{
    return chapter.DailyChapter() || chapter.QuestLine() == QuestLineEnum::Recurrent || chapter.QuestLine() == QuestLineEnum::Event;
}

void ChapterDataManager::InitLTEEventsData()
{
    m_limited = Where(m_withoutBook, IsLimited);
    // The quest line of the first chapter decides for the whole book. All its chapters go in side
    // by side, which GetActiveLTEEvents relies on to find repeats.
    for (const auto& [id, chapters] : m_books)
        if (IsLimited(*chapters[0])) m_limited.AddAll(chapters);
    for (const Ptr<ChapterData>& chapter : m_limited)
        if (chapter->DailyChapter()) SetQuestDataToChapter(*chapter);
    m_hasLimited = true;
}

void ChapterDataManager::SetQuestDataToChapter(ChapterData& daily)
{
    // The lists by difficulty start empty, so that quests from maps used before do not linger in
    // them.
    daily.m_questsByDifficulty = {};
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty) {
        // The ChapterManager must exist by now; InitLTEEventsData is reached only after that has
        // been checked.
        const Ptr<MapNodeTemplateData> map = ChapterManager::Instance()->GetChapterMapTemplateData(daily.ID, difficulty);
        if (!map) continue;
        for (const auto& [id, node] : map->MapNodesAssignDict()) {
            if (node->NodeType != CylinderMapNodeType::Quest) continue;
            const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(node->qid, difficulty);
            if (!quest) continue;
            // A node that already has its quest keeps it; the chapter is still given the one found
            // here.
            if (!node->Quest) node->Quest = quest;
            daily.SetQuestData(difficulty, quest);
        }
    }
}

Chapters ChapterDataManager::GetActiveLTEEvents(bool oneForEachBook, HomeHubType hub, int league)
{
    // The list is built on the first call after the maps are drawn. Until then it is empty, and so
    // is the answer.
    if (!m_hasLimited && ChapterManager::Instance() && ChapterManager::Instance()->initDone) InitLTEEventsData();
    std::string_view lastBook; // the first open chapter stands for its book
    return Where(m_limited, [&](ChapterData& chapter) {
        // One remembered id is enough because the chapters of a book are neighbours. If the first
        // is closed and the second and third are open, the second is returned and the third
        // skipped.
        if (oneForEachBook && chapter.IsBook() && chapter.BookID() == lastBook) return false;
        // A league of 0 means no filter; otherwise the level must be among those that the chapter
        // lists.
        if (league > 0 && !chapter.MinLeague().Contains(league)) return false;
        if (!IsOpenNow(chapter) || (hub != HomeHubType::None && chapter.HomeHubType() != hub)) return false;
        // The book is noted only when a chapter passes all tests, so a closed one does not hide
        // those after it.
        lastBook = chapter.BookID();
        return true;
    });
}

Ptr<ChapterData> ChapterDataManager::HasPremiumLTPvE()
{
    return GetActiveLTEEvents(false, HomeHubType::None).Find([](const Ptr<ChapterData>& chapter) { return chapter->VipReq() >= 1; });
}

Ptr<ChapterData> ChapterDataManager::HasSubscriptionLTPvEAvailable()
{
    const Chapters open = GetActiveLTEEvents(false, HomeHubType::None);
    // The order of the subscriptions decides, then the order of the tours within each; the first
    // one that is open wins.
    for (const Ptr<PlayerSubsData>& subscription : PlayerInfoScript::Subscriptions().GetAllSubscriptionGroup()) {
        if (!subscription->IsSubscriber()) continue;
        for (const std::string& book : subscription->ListAccessibleTours())
            if (Ptr<ChapterData> tour = open.Find([&](const Ptr<ChapterData>& chapter) { return chapter->BookID() == book; })) return tour;
    }
    return nullptr;
}

Chapters ChapterDataManager::GetActiveLTToursBooks()
{
    Chapters books;
    for (const auto& [id, chapters] : m_books)
        if (chapters[0]->DailyChapter() || chapters[0]->QuestLine() == QuestLineEnum::Event) books.Add(chapters[0]);
    // Until the guided beginning is completed, the list goes out with its chapters still in it.
    // Whether a book is open is not checked in either case.
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return books;

    RemoveFTUEChapters(books);
    constexpr std::string_view kFirstChapter = "League_QXN";
    // Asking for the list has a side effect: the first chapter is unlocked here if the player does
    // not have it yet.
    if (!PlayerInfoScript::Progress().IsChapterUnlocked(0, kFirstChapter))
        PlayerInfoScript::Progress().AddUnlockedChapter(0, kFirstChapter);
    return books;
}

void ChapterDataManager::UpdateTriggerLTT()
{
    // The exchange raises the flag and returns its old value, so the marking is done once for each
    // load of the table.
    if (std::exchange(m_hasLeagueTriggers, true)) return;
    for (const Ptr<PlayerLeagueData>& league : PlayerLeagueDataManager::Instance().GetDatabase())
        for (const std::string& book : league->LTTourIDs)
            for (const Ptr<ChapterData>& chapter : GetChapterListByBookID(book)) chapter->IsLeagueTrigger = true;
}
