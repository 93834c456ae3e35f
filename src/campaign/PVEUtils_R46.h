#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

#include <string>

class BookProgress_R46;
class Book_R46;
class ChapterProgress_R46;
class Chapter_R46;
class QuestData;
class Quest_R46;
class Value;
enum class BookType : int;
struct QuestProgress_R46;

// Look-ups in the server's books and the player's progress there. They answer none for what is unknown or has not arrived.
// Those that take no book look in the one that the player has opened.
class PVEUtils_R46 {
public:
    using Books = List<Ptr<Book_R46>>;

    static Ptr<Book_R46> GetBook();
    static Ptr<Book_R46> GetBookById(std::string_view id);
    static Books GetActiveBook();
    static List<std::string> GetActiveBookIds();
    static Books GetSelectedBook(Books books, BookType type); // but no grand tours
    static Books GetWebGrandTourBook(Books books);
    static bool IsTicketedEventR46(std::string_view bookId); // as in the table of chapters

    static Ptr<Chapter_R46> GetChapter();
    static Ptr<Chapter_R46> GetChapterById(std::string_view chapterId, int difficulty);
    static Ptr<Chapter_R46> GetChapterById(const Ptr<Book_R46>& book, int difficulty, std::string_view chapterId);
    static Ptr<Quest_R46> GetQuest(); // that is fought next
    static Ptr<Quest_R46> GetQuestById(const Ptr<Chapter_R46>& chapter, std::string_view questId);
    static List<Ptr<WrestlerItem>> FoesWithBuffs(QuestData& quest); // they become the opponent's side of the preview
    static bool IsActiveSpecialRule(const Ptr<QuestData>& row, const Ptr<Quest_R46>& inBook);

    static Ptr<BookProgress_R46> GetBookProgress();
    static Ptr<BookProgress_R46> GetBookProgressById(std::string_view id);
    static Ptr<ChapterProgress_R46> GetChapterProgressById(std::string_view chapterId, int difficulty);
    static Ptr<ChapterProgress_R46> GetChapterProgressById(const Ptr<BookProgress_R46>& book, int difficulty, std::string_view chapterId);
    static Ptr<QuestProgress_R46> GetQuestProgressById(const Ptr<ChapterProgress_R46>& chapter, std::string_view questId);
    static void UpdatePVEProgress(const Ptr<BookProgress_R46>& book);

    static void GetLeaderBoardStateIfEnd(); // asks for the final ranks in all books that have ended
    static void UpdateChapterData(const Value& rankEntries);
    static void UpdateChapterLeaderboardData(
        std::string_view uniqueId, std::string_view chapterId, const Value& leaderboard, int difficulty);
    static void UpdateChapterRewardClaimableState(std::string_view uniqueId, std::string_view chapterId, int difficulty, bool canClaim);
};
