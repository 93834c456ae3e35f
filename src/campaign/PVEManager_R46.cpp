#include "campaign/PVEManager_R46.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "net/requests/CampaignRequests.h"
#include "net/TFServerOp.h"
#include "tutorial/TutorialController.h"

constexpr int kDifficulties = 3;

PVEManager_R46::PVEManager_R46() : newPveDataR46(New<NewPVEData_R46>()), newPveProgressR46(New<NewPVEProgress_R46>()) {}

bool PVEManager_R46::PlayerCanAccessTicketedEvent() const
{
    return TutorialController::IsFTUEComplete() && PlayerInfoScript::League().CanAccessEventMenu();
}

static void AllowAnotherRequest(bool)
{
    if (PlayerInfoScript::HasInstance()) PlayerInfoScript::Instance()->SaveData->PVEManager_R46->IsRequestGetData = false;
}

void PVEManager_R46::GetPVEData()
{
    if (IsRequestGetData || !PlayerCanAccessTicketedEvent()) return;
    IsRequestGetData = true;
    Multiplayer::GetNewPVEData()->IfLost(&AllowAnotherRequest)->Execute();
}

void PVEManager_R46::PopulateData(const Value& books)
{
    newPveDataR46 = New<NewPVEData_R46>();
    newPveDataR46->ParseData(books);
    m_comingBooks.clear();
    for (const auto& [id, book] : newPveDataR46->Books) {
        if (book->GetBookState() == BookState::COMING) m_comingBooks.Add(id);
        else if (!book->IsWebGrandTour) CountFreeTicket(*book);
    }
    newPveDataR46->UpdateBossData();
    newPveDataR46->UpdateWebGrandTourData();
    parseDataDone = true;
    OnPopulatePVEData_R46();
    OnUpdatePVETag_R50();
}

void PVEManager_R46::PopulateProgress(const Value& books)
{
    newPveProgressR46 = New<NewPVEProgress_R46>();
    newPveProgressR46->ParseData(books);
    for (const auto& [id, book] : newPveProgressR46->Books) CountFreeTicket(*book);
    parseProgressDone = true;
    OnPopulatePVEProgress_R46();
}

// ---- Free entries: one number for a chapter, whatever the difficulty

void PVEManager_R46::CountFreeTicket(const Book_R46& book)
{
    if (book.GetBookState() != BookState::ACTIVE) return;
    Map<std::string, int>& entries = m_freeEntries.Make(book.ID);
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        for (const auto& [id, chapter] : book.GetChapterByType(difficulty))
            if (!entries.Contains(id)) entries.Set(id, chapter->FreeEntry);
}

void PVEManager_R46::CountFreeTicket(const BookProgress_R46& book)
{
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty) {
        if (difficulty > 0 && !ChapterData::IsOpenedByVip(difficulty)) continue;
        for (const auto& [id, chapter] : book.GetChapterByType(difficulty))
            m_freeEntries.Make(book.ID).Set(id, chapter->Joined ? 0 : chapter->FreeEntry);
    }
}

void PVEManager_R46::ForceCheckBookRecurBadge()
{
    m_comingBooks.RemoveIf([&](const std::string& id) {
        const Book_R46& book = *newPveDataR46->Books[id];
        CountFreeTicket(book);
        return book.GetBookState() != BookState::COMING;
    });
}

bool PVEManager_R46::IsFreeTicketAvailable()
{
    ForceCheckBookRecurBadge();
    return std::ranges::any_of(m_freeEntries, [&](const auto& book) { return IsFreeTicketAvailableForBook(book.key); });
}

bool PVEManager_R46::IsFreeTicketAvailableForBook(std::string_view bookId) const
{
    int total = 0;
    for (const auto& [chapter, entries] : m_freeEntries.Get(bookId)) total += entries;
    return total > 0;
}

bool PVEManager_R46::IsFreeTicketAvailableForChapter(std::string_view bookId, std::string_view chapterId) const
{
    return m_freeEntries.Get(bookId).Get(chapterId) > 0;
}
