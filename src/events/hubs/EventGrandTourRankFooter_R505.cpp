#include "events/hubs/EventGrandTourRankFooter_R505.h"

#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/PVEUtils_R46.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "events/hubs/PVEUtils_R505.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(EventGrandTourRankFooter_R505)
{
    FIELDS(rankDesc, rankTxt, descriptionTxt, toolTipButton)
    BUTTONS(OnClickToolTip, OnOpenLeaderboardPopup)
}

static constexpr HubEvent<>* kRankEvents[] = {&ICMultiplayerEvent::OnGetLeaderboardRank_R46, &ICMultiplayerEvent::OnUpdateLeaderboardRank};

void EventGrandTourRankFooter_R505::OnEnabled()
{
    for (HubEvent<>* event : kRankEvents) *event += Bind(this, &EventGrandTourRankFooter_R505::SetupUI);
}
void EventGrandTourRankFooter_R505::OnDisabled()
{
    for (HubEvent<>* event : kRankEvents) *event -= Bind(this, &EventGrandTourRankFooter_R505::SetupUI);
}

// Each reply of the server brings new records, so the round is looked up whenever it is needed.
static Ptr<Chapter_R46> Qualification()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    return book && book->IsWebGrandTour ? book->GrandTourQualificationRound : nullptr;
}

void EventGrandTourRankFooter_R505::SetupUI()
{
    const Ptr<Chapter_R46> round = Qualification();
    if (!round) return;
    const Ptr<Book_R46> book = round->Book();
    Write(rankDesc, ZQXLocalization::Get("!!R505_RANK_INDICATOR"));
    Write(rankTxt, round->Rank == -1 ? ZQXLocalization::Get("!!PVP_UNRANKED") : Grouped(round->Rank));
    // What it takes is of no use any more to those who did not make it.
    const bool isOver = PVEUtils_R505::IsExpired(*round) && !PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(*book);
    if (!isOver) Write(descriptionTxt, ZQXLocalization::Fill("!!R505_GRAND_TOUR_QUALIFIED_REQ", book->CapQualifiedPlayer()));
    else if (book->GrandTourIsQualifiedForTournamentRound()) Write(descriptionTxt, ZQXLocalization::Get("!!GRAND_TOUR_QUALIFIED"));
}

void EventGrandTourRankFooter_R505::OnClickToolTip()
{
    UIToolTipController::Instance()->Show(
        toolTipButton, {.tailDirection = UIToolTipController::TailDirection::Auto}, ZQXLocalization::Get("!!R505_RANK_TOOLTIP"));
}

void EventGrandTourRankFooter_R505::OnOpenLeaderboardPopup()
{
    const Ptr<Chapter_R46> round = Qualification();
    if (!round) return;
    round->GetGrandTourLeaderBoardData();
    UIManager::Instance()->QueuePush(
        "frontEnd_leaderboard_r505", New<ScreenInfo>(ScreenInfo{{"currentChapterID", round->ChapterID}, {"currentDiff", round->diff},
                                         {"RawEndTime", round->RawWebGrandTourLeaderBoardExpiredTime}}));
}
