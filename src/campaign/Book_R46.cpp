#include "campaign/Book_R46.h"

Ptr<Book_R46> PVEUtils_R46::GetBookById(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
List<Ptr<Book_R46>> PVEUtils_R46::GetActiveBook()
{
    NOT_BUILT();
    return {};
}
bool PVEUtils_R46::IsChapterUnlocked(int, std::string_view)
{
    NOT_BUILT();
    return false;
}
List<std::string> PVEUtils_R46::GetActiveBookIds()
{
    List<std::string> ids;
    for (const Ptr<Book_R46>& book : GetActiveBook()) ids.Add(book->ID);
    return ids;
}
Ptr<ChapterProgress_R46> PVEUtils_R46::GetChapterProgressById(std::string_view, int)
{
    NOT_BUILT();
    return nullptr;
}
Ptr<QuestProgress_R46> PVEUtils_R46::GetQuestProgressById(const Ptr<ChapterProgress_R46>& chapter, std::string_view questId) { return chapter ? chapter->Quests.Get(questId) : nullptr; }
int PVEUtils_R46::GetCurrentStar(std::string_view, int, std::string_view)
{
    NOT_BUILT();
    return 0;
}
void PVEUtils_R46::GetLeaderBoardStateIfEnd() { NOT_BUILT(); }

bool PVEUtils_R505::IsExpired(const Chapter_R46&)
{
    NOT_BUILT();
    return false;
}
bool PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46&)
{
    NOT_BUILT();
    return false;
}
