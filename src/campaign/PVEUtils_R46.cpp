/*
 * Finds books, chapters, quests and their progress in the state that PlayerInfoScript::Books()
 * holds, and passes the server's leaderboard updates on to the books. Look-ups chain from book to
 * chapter to quest, and a null from one step may be handed straight to the next, which then
 * answers null too. The short overloads start from currentBook or currentChapter, so their answers
 * change when the player opens something else. FoesWithBuffs stands apart, as it also changes the
 * state of BoostController.
 */
#include "campaign/PVEUtils_R46.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/BoostController.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

using Books = PVEUtils_R46::Books;

// ---- Books

Ptr<Book_R46> PVEUtils_R46::GetBook() { return GetBookById(PlayerInfoScript::Books().currentBook); }
// An unknown id is fine, but newPveDataR46 itself must already be set.
Ptr<Book_R46> PVEUtils_R46::GetBookById(std::string_view id) { return PlayerInfoScript::Books().newPveDataR46->Books.Get(id); }

Books PVEUtils_R46::GetActiveBook()
{
    Books books;
    for (const auto& [id, book] : PlayerInfoScript::Books().newPveDataR46->Books)
        if (book->IsShownNow()) books.Add(book);
    return books;
}

List<std::string> PVEUtils_R46::GetActiveBookIds()
{
    List<std::string> ids;
    for (const Ptr<Book_R46>& book : GetActiveBook()) ids.Add(book->ID);
    return ids;
}

// The list comes by value, so the filter works on a copy and the caller's list keeps its books. A
// grand tour is dropped even when its type matches; GetWebGrandTourBook is the counterpart that
// keeps those.
Books PVEUtils_R46::GetSelectedBook(Books books, BookType type)
{
    books.RemoveIf([&](const Ptr<Book_R46>& book) { return book->Type != type || book->IsWebGrandTour; });
    return books;
}

Books PVEUtils_R46::GetWebGrandTourBook(Books books)
{
    books.RemoveIf([](const Ptr<Book_R46>& book) { return !book->IsWebGrandTour; });
    return books;
}

bool PVEUtils_R46::IsTicketedEventR46(std::string_view bookId)
{
    // This compares BookID, not the ID that GetActiveBookIds hands out, hence the scan instead of
    // a look-up by key.
    return std::ranges::any_of(
        PlayerInfoScript::Books().newPveDataR46->Books, [&](const auto& book) { return book.value->BookID == bookId; });
}

// ---- Chapters and quests

Ptr<Chapter_R46> PVEUtils_R46::GetChapter() { return PlayerInfoScript::Books().currentChapter; }
// Mind the order of the arguments: here the chapter comes before the difficulty, in the overload
// with a book it comes last.
Ptr<Chapter_R46> PVEUtils_R46::GetChapterById(std::string_view chapterId, int difficulty)
{
    return GetChapterById(GetBook(), difficulty, chapterId);
}

Ptr<Chapter_R46> PVEUtils_R46::GetChapterById(const Ptr<Book_R46>& book, int difficulty, std::string_view chapterId)
{
    return book ? book->GetChapterByType(difficulty).Get(chapterId) : nullptr;
}

// Takes the ID of the active table row and looks for it in the opened chapter. The result is null
// when no row is active, no chapter is open, or that chapter does not hold the quest.
Ptr<Quest_R46> PVEUtils_R46::GetQuest()
{
    const Ptr<QuestData>& row = PlayerInfoScript::State().CurrentActiveQuest;
    return row ? GetQuestById(GetChapter(), row->ID) : nullptr;
}

Ptr<Quest_R46> PVEUtils_R46::GetQuestById(const Ptr<Chapter_R46>& chapter, std::string_view questId)
{
    return chapter ? chapter->FindQuest(questId) : nullptr;
}

List<Ptr<WrestlerItem>> PVEUtils_R46::FoesWithBuffs(QuestData& quest)
{
    List<Ptr<WrestlerItem>> foes;
    // Empty loadouts are skipped and foes without a Form are removed below, so the result can be
    // shorter than the quest's loadouts and its indices need not match theirs.
    for (const Ptr<QuestLoadoutData>& loadout : quest.SetLoadouts())
        if (loadout) foes.Add(PVEPrepScreenController::BuildOpponentWrestler(*loadout, 1));
    foes.RemoveIf([](const Ptr<WrestlerItem>& foe) { return !foe->Form; });
    const bool isFightCard = quest.Chapter() && quest.Chapter()->IsFightCard();
    const Ptr<FlagManager> flags = quest.Flags().empty() ? nullptr : New<FlagManager>(quest.Flags());
    // This must come before UpdateActiveBuffs, which would otherwise run before the controller
    // knows these foes, the fight card and the flags. Foes without a Form have to be gone by now,
    // as the whole list becomes the preview. A quest without flags passes a null manager.
    BoostController::Instance()->SetOpponentPreviewBuffR46(foes, isFightCard, flags);
    for (const Ptr<WrestlerItem>& foe : foes) foe->UpdateActiveBuffs();
    return foes;
}

bool PVEUtils_R46::IsActiveSpecialRule(const Ptr<QuestData>& row, const Ptr<Quest_R46>& inBook)
{
    // Checked before the row, so a persistent quest of a book counts even when it has no row.
    if (inBook && inBook->Persistency == 1) return true;
    if (!row) return false;
    // A tag team match alone is not special; it also needs the win type "All_SS". Otherwise one
    // sub-type other than None is enough, and an empty list of them gives false.
    if (row->isUniversalNode() || (row->MatchType() == SpecialMatchType::TagTeam && row->WinType() == "All_SS")) return true;
    return row->ListSubMatchType().Any([](SpecialSubMatchType type) { return type != SpecialSubMatchType::None; });
}

// ---- Progress

Ptr<BookProgress_R46> PVEUtils_R46::GetBookProgress() { return GetBookProgressById(PlayerInfoScript::Books().currentBook); }
Ptr<BookProgress_R46> PVEUtils_R46::GetBookProgressById(std::string_view id)
{
    return PlayerInfoScript::Books().newPveProgressR46->Books.Get(id);
}
// Files the progress under the book's own ID, where GetBookProgressById finds it again. The book
// must not be null.
void PVEUtils_R46::UpdatePVEProgress(const Ptr<BookProgress_R46>& book)
{
    PlayerInfoScript::Books().newPveProgressR46->Books.Set(book->ID, book);
}

Ptr<ChapterProgress_R46> PVEUtils_R46::GetChapterProgressById(std::string_view chapterId, int difficulty)
{
    return GetChapterProgressById(GetBookProgress(), difficulty, chapterId);
}

Ptr<ChapterProgress_R46> PVEUtils_R46::GetChapterProgressById(const Ptr<BookProgress_R46>& book, int difficulty, std::string_view chapterId)
{
    return book ? book->GetChapterByType(difficulty).Get(chapterId) : nullptr;
}

Ptr<QuestProgress_R46> PVEUtils_R46::GetQuestProgressById(const Ptr<ChapterProgress_R46>& chapter, std::string_view questId)
{
    return chapter ? chapter->Quests.Get(questId) : nullptr;
}

// ---- Leaderboards

void PVEUtils_R46::GetLeaderBoardStateIfEnd()
{
    for (const auto& [id, book] : PlayerInfoScript::Books().newPveDataR46->Books)
        if (book->GetBookState() == BookState::END) book->ForceGetLeaderboardEnded();
}

void PVEUtils_R46::UpdateChapterData(const Value& rankEntries)
{
    // Entries that are no map or name an unknown book are skipped and the rest still applied. The
    // whole entry is passed along, so the book can read further fields from it.
    for (const Value& entry : rankEntries.List()) {
        if (!entry.IsMap()) continue;
        if (const Ptr<Book_R46> book = GetBookById(TFUtils::LoadString(entry, "UniqueID", "")))
            book->UpdateAllChapterData(TFUtils::LoadInt(entry, "Difficulty", 0), TFUtils::LoadString(entry, "ChapterID", ""), entry);
    }
}

void PVEUtils_R46::UpdateChapterLeaderboardData(
    std::string_view uniqueId, std::string_view chapterId, const Value& leaderboard, int difficulty)
{
    const Ptr<Book_R46> book = GetBookById(uniqueId);
    if (!book) return;
    // Grand tours are updated without the difficulty, which is ignored for them.
    if (book->IsWebGrandTour) book->UpdateChapterLeaderboardData_R505(chapterId, leaderboard);
    else book->UpdateChapterLeaderboardData(chapterId, leaderboard, difficulty);
}

void PVEUtils_R46::UpdateChapterRewardClaimableState(std::string_view uniqueId, std::string_view chapterId, int difficulty, bool canClaim)
{
    if (uniqueId.empty()) return;
    if (const Ptr<Book_R46> book = GetBookById(uniqueId)) book->SetChapterClaimableStateByDiff(difficulty, chapterId, canClaim);
}
