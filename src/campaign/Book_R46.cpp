#include "campaign/Book_R46.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/BookFields.h"
#include "engine/core/Guard.h"
#include "events/hubs/PVEUtils_R505.h"

using namespace BookFields;

bool Segmentation_R46::IncludesPlayer() const
{
    if (VIP && !PlayerInfoScript::Player().isVIPActive()) return false;
    return LeagueList.empty() || LeagueList.Contains(PlayerInfoScript::League().CurrentLeagueLevel());
}

Ptr<Book_R46> Book_R46::Read(const Value& record)
{
    auto book = New<Book_R46>();
    book->ParseData(record);
    for (size_t difficulty = 0; difficulty < book->m_chapters.size(); ++difficulty) {
        for (const Value& entry : RecordsAt(record, "ch" + std::to_string(difficulty))) {
            Guarded(book->ID, [&] {
                const Ptr<Chapter_R46> chapter = Chapter_R46::Read(entry, book, int(difficulty));
                book->m_chapters[difficulty].Add(chapter->ChapterID, chapter);
            });
        }
    }
    if (book->IsWebGrandTour) {
        book->SetupRawStartEndTimeForHardHellMode();
        book->SetupEventPhasesData();
    }
    return book;
}

void Book_R46::ParseData(const Value& record)
{
    ID = TFUtils::LoadString(record, "b1", "");
    BookID = TFUtils::LoadString(record, "b2", "");
    Type = IsOne(record, "b3") ? BookType::Regular : BookType::Premium;
    RewardCurrency = TFUtils::LoadString(record, "b4", "");
    RawStartTime = TFUtils::LoadInt(record, "b5", 0);
    RawEndTime = TFUtils::LoadInt(record, "b6", 0);
    RawExpiredTime = TFUtils::LoadInt(record, "b7", 0);
    const Value audience = MapAt(record, "b8");
    Segmentation = {ListAt<int>(audience, "League"), TFUtils::LoadBool(audience, "VIP", false)};
    MinTalent = TFUtils::LoadInt(record, "b10", 0);
    MaxTalent = TFUtils::LoadInt(record, "b11", 0);
    HasBoss = IsOne(record, "b12");
    IsWebGrandTour = IsOne(record, "b13");
}

BookState Book_R46::GetBookState() const
{
    const int now = TFUtils::EpochTime();
    if (now < RawStartTime) return BookState::COMING;
    if (now < RawEndTime) return BookState::ACTIVE;
    return IsWebGrandTour || now < RawExpiredTime ? BookState::END : BookState::EXPIRED;
}

bool Book_R46::IsShownNow() const { return RawStartTime <= TFUtils::EpochTime() && TFUtils::EpochTime() < RawExpiredTime; }

// ---- Grand tours

void Book_R46::SetupRawStartEndTimeForHardHellMode()
{
    for (const auto& [id, normal] : m_chapters[0]) {
        for (const Ptr<Chapter_R46>& harder : {m_chapters[1].Get(id), m_chapters[2].Get(id)}) {
            if (!harder) continue;
            harder->RawWebGrandTourStartTime = normal->RawWebGrandTourStartTime;
            harder->RawWebGrandTourEndTime = normal->RawWebGrandTourEndTime;
        }
    }
}

void Book_R46::SetupEventPhasesData()
{
    List<Ptr<Chapter_R46>> stages;
    for (const auto& [id, chapter] : m_chapters[0]) stages.Add(chapter);
    if (stages.empty()) return;
    std::ranges::stable_sort(stages, {}, [](const Ptr<Chapter_R46>& stage) { return stage->RawWebGrandTourStartTime; });
    GrandTourQualificationRound = stages.front();
    GrandTourFinalRound = stages.back();
    if (stages.size() > 2) GrandTourTournamentRounds.assign(stages.begin() + 1, stages.end() - 1);
}

int Book_R46::CapQualifiedPlayer() const
{
    constexpr int kMostRounds = 30; // more would overflow
    if (!GrandTourQualificationRound) return -1;
    return 1 << std::min(m_chapters[0].Count() - 1, kMostRounds);
}

bool Book_R46::GrandTourIsQualifiedForTournamentRound() const
{
    const int rank = GrandTourQualificationRound ? GrandTourQualificationRound->Rank : 0;
    return rank > 0 && rank <= CapQualifiedPlayer();
}

bool Book_R46::DoesNotNeedRank() const
{
    return !GrandTourTournamentRounds.empty() && !PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(*this);
}

// ---- All books

void NewPVEData_R46::ParseData(const Value& list)
{
    for (const Value& record : list.List()) {
        Guarded("a book of the campaign", [&] {
            const Ptr<Book_R46> book = Book_R46::Read(record);
            Books.Add(book->ID, book);
        });
    }
}

void NewPVEData_R46::UpdateBossData() const
{
    List<std::string>& ids = PlayerInfoScript::Player().ListBossFightBookIDs;
    ids.clear();
    for (const auto& [id, book] : Books)
        if (book->HasBoss && book->IsShownNow()) ids.Add(id);
}

void NewPVEData_R46::UpdateWebGrandTourData() const
{
    const int now = TFUtils::EpochTime();
    List<int>& ends = PlayerInfoScript::Player().ListGrandTourEndEpocTime;
    ends.clear();
    for (const auto& [id, book] : Books) {
        if (!book->IsWebGrandTour || now < book->RawStartTime || now > book->RawEndTime) continue;
        ends.Add(book->RawEndTime);
        if (book->GrandTourQualificationRound) book->GrandTourQualificationRound->GetGrandTourLeaderBoardData();
    }
}
