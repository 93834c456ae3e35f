#include "events/missions/PVEUtils_R505.h"

#include "campaign/Book_R46.h"
#include "core/TFUtils.h"

bool PVEUtils_R505::IsIncoming(const Chapter_R46& stage) { return TFUtils::EpochTime() < stage.RawWebGrandTourStartTime; }
bool PVEUtils_R505::IsExpired(const Chapter_R46& stage) { return TFUtils::EpochTime() >= stage.RawWebGrandTourEndTime; }

bool PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(const Book_R46& book)
{
    if (!book.IsWebGrandTour) return false;
    const Ptr<Chapter_R46>& first = book.GrandTourQualificationRound;
    return !first || !IsExpired(*first) || TFUtils::EpochTime() < first->RawWebGrandTourLeaderBoardExpiredTime;
}
