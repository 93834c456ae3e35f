/*
 * Keeps the books the server describes, the player's progress in them and a count of free entries
 * for each chapter it has seen. GetPVEData sends the request, and the answers come back through
 * PopulateData and PopulateProgress, which swap in freshly parsed objects and then raise the
 * static events. Books have to arrive before progress, because PopulateData lowers
 * parseProgressDone again. Both feed m_freeEntries: a book supplies starting counts, and progress
 * overwrites them with what is left.
 */
#include "campaign/PVEManager_R46.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "net/TFServerOp.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/TutorialController.h"

// The loops run up to and including Hell, so a difficulty placed after it in the enum would be
// left out.
constexpr int kDifficulties = int(ChapterType::Hell) + 1;

static const OnReload s_reset([] {
    PVEManager_R46::OnPopulatePVEData_R46.Clear();
    PVEManager_R46::OnPopulatePVEProgress_R46.Clear();
    PVEManager_R46::OnUpdatePVETag_R50.Clear();
});

PVEManager_R46::PVEManager_R46() : newPveDataR46(New<NewPVEData_R46>()), newPveProgressR46(New<NewPVEProgress_R46>()) {}

bool PVEManager_R46::PlayerCanAccessTicketedEvent() const
{
    return TutorialController::IsFTUEComplete() && PlayerInfoScript::League().CanAccessEventMenu();
}

static void AllowAnotherRequest(bool)
{
    // An answer can come when the player's data is already gone, hence the check.
    if (PlayerInfoScript::HasInstance()) PlayerInfoScript::Books().IsRequestGetData = false;
}

bool PVEManager_R46::NeedsPVEData() const
{
    // One that was over when the server listed it brings nothing new, however often it is asked.
    const auto isOver = [this](const auto& book) {
        // With an answer at 1000, a book that ended at 900 is ignored, while one that ends at 1500
        // calls for new data from 1500 on.
        return book.value->RawExpiredTime > m_answeredAt && book.value->RawExpiredTime <= TFUtils::EpochTime();
    };
    return PlayerCanAccessTicketedEvent() && (!IsRequestGetData || std::ranges::any_of(newPveDataR46->Books, isOver));
}

void PVEManager_R46::GetPVEData()
{
    if (!NeedsPVEData()) return;
    IsRequestGetData = true;
    AskForData({})->Execute();
}

Ptr<TFServerOp> PVEManager_R46::AskForData(MessageCallback done)
{
    // A refused answer and a lost request both lower IsRequestGetData, or the books could not be
    // asked for again. The caller's callback hears of answers, not of a lost request.
    return Multiplayer::GetNewPVEData([done = std::move(done)](bool success, const Value& data) {
        if (!success) AllowAnotherRequest(false);
        if (done) done(success, data);
    })->IfLost(&AllowAnotherRequest);
}

void PVEManager_R46::PopulateData(const Value& books)
{
    newPveDataR46 = New<NewPVEData_R46>();
    newPveDataR46->ParseData(books);
    m_answeredAt = TFUtils::EpochTime();
    // ForceCheckBookRecurBadge looks these ids up in the current books, so the list has to be
    // rebuilt together with them.
    m_comingBooks.clear();
    for (const auto& [id, book] : newPveDataR46->Books) {
        if (book->GetBookState() == BookState::COMING) m_comingBooks.Add(id);
        else if (!book->IsWebGrandTour) CountFreeTicket(*book);
    }
    newPveDataR46->UpdateBossData();
    newPveDataR46->UpdateWebGrandTourData();
    parseDataDone = true;
    parseProgressDone = false; // that was of other books, or of an earlier run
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
    // A book that is still to come gets its counts later, through ForceCheckBookRecurBadge.
    if (book.GetBookState() != BookState::ACTIVE) return;
    Map<std::string, int>& entries = m_freeEntries.Make(book.ID);
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        for (const auto& [id, chapter] : book.GetChapterByType(difficulty))
            if (!entries.Contains(id)) entries.Set(id, chapter->FreeEntry);
}

void PVEManager_R46::CountFreeTicket(const BookProgress_R46& book)
{
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty) {
        // A difficulty the player has not opened must not replace the count of one that can be
        // entered.
        if (difficulty > 0 && !ChapterData::IsOpenedByVip(difficulty)) continue;
        for (const auto& [id, chapter] : book.GetChapterByType(difficulty))
            m_freeEntries.Make(book.ID).Set(id, chapter->Joined ? 0 : chapter->FreeEntry);
    }
}

void PVEManager_R46::ForceCheckBookRecurBadge()
{
    // The test also does the counting: CountFreeTicket ignores a book until it is active, and a
    // book that has begun is counted once and leaves the list.
    m_comingBooks.RemoveIf([&](const std::string& id) {
        const Book_R46& book = *newPveDataR46->Books[id];
        CountFreeTicket(book);
        return book.GetBookState() != BookState::COMING;
    });
}

bool PVEManager_R46::IsFreeTicketAvailable()
{
    ForceCheckBookRecurBadge();
    return std::ranges::any_of(m_freeEntries,
        [](const auto& book) { return std::ranges::any_of(book.value, [](const auto& chapter) { return chapter.value > 0; }); });
}

bool PVEManager_R46::IsFreeTicketAvailableForBook(std::string_view bookId)
{
    ForceCheckBookRecurBadge();
    int total = 0;
    for (const auto& [chapter, entries] : m_freeEntries.Get(bookId)) total += entries;
    return total > 0;
}

bool PVEManager_R46::IsFreeTicketAvailableForChapter(std::string_view bookId, std::string_view chapterId) const
{
    // Unlike the two queries above, this does not look for books that have begun meanwhile.
    return m_freeEntries.Get(bookId).Get(chapterId) > 0;
}

// ---- What screens ask

bool PVEManager_R46::IsAnyBookHasLeaderboardReward() const
{
    return std::ranges::any_of(
        newPveDataR46->Books, [](const auto& book) { return book.value->IsAnyChapterClaimable(/*useOwnId=*/false); });
}

bool PVEManager_R46::CanActiveRulePopup(bool isTicketedEvent) const
{
    if (isTicketedEvent && currentChapter && currentChapter->ActiveScoring) return true;
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (PVEUtils_R46::IsActiveSpecialRule(quest, currentQuest)) return true;
    // A fight card picks its own foes, so those of the quest say nothing here.
    if (!quest || !quest->Chapter() || quest->Chapter()->IsFightCard()) return false;
    return PVEUtils_R46::FoesWithBuffs(*quest).Any([](const Ptr<WrestlerItem>& foe) { return foe->isStatScaling() || foe->isPerk(); });
}
