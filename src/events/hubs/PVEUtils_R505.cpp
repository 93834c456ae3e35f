#include "events/hubs/PVEUtils_R505.h"

#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/TFUtils.h"
#include "engine/core/Math.h"
#include "engine/system/Preferences.h"

bool PVEUtils_R505::IsIncoming(const Chapter_R46& round) { return TFUtils::EpochTime() < round.RawWebGrandTourStartTime; }
bool PVEUtils_R505::IsExpired(const Chapter_R46& round) { return TFUtils::EpochTime() >= round.RawWebGrandTourEndTime; }

Color PVEUtils_R505::GetGrandTourStateTextColor(const Chapter_R46& round)
{
    if (IsIncoming(round)) return Color(200 / 255.0f, 218 / 255.0f, 252 / 255.0f, 1);
    if (IsExpired(round)) return Color(125 / 255.0f, 126 / 255.0f, 128 / 255.0f, 1);
    return Color(1, 1, 1, 1);
}

bool PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46& book)
{
    if (!book.IsWebGrandTour) return false;
    const Ptr<Chapter_R46>& first = book.GrandTourQualificationRound;
    return !first || !IsExpired(*first) || TFUtils::EpochTime() < first->RawWebGrandTourLeaderBoardExpiredTime;
}

bool PVEUtils_R505::IsEnterable(const Book_R46& book)
{
    return TourIsStillInAvailableStateBeforeTournamentRoundsStart(book) || book.GrandTourIsQualifiedForTournamentRound();
}

List<Ptr<Book_R46>> PVEUtils_R505::GetActiveGrandTourBook() { return PVEUtils_R46::GetWebGrandTourBook(PVEUtils_R46::GetActiveBook()); }

List<Ptr<Book_R46>> PVEUtils_R505::GetAllGrandTourBookYetToExpired()
{
    List<Ptr<Book_R46>> books;
    if (const Ptr<NewPVEData_R46> known = PlayerInfoScript::Books().newPveDataR46)
        for (const auto& [id, book] : known->Books)
            if (book->IsWebGrandTour && TFUtils::EpochTime() < book->RawExpiredTime) books.Add(book);
    return books;
}

std::string PVEUtils_R505::TourRegisteredPopupPrefValueFormat(std::string_view bookId)
{
    return "ViewedGrandTourRegister-" + std::string(bookId);
}
bool PVEUtils_R505::NeedOpenTourRegisterAgain(std::string_view bookId)
{
    return !Preferences::Has(TourRegisteredPopupPrefValueFormat(bookId));
}
