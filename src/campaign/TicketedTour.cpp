// TourTileScript: what it shows of a chapter in a book that the server describes.
#include "campaign/TourTileScript.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Button.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "events/hubs/PVEUtils_R505.h"
#include "items/InventoryItem.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

void TourTileScript::PopulateTicketed()
{
    Switch(GrandTourRuleButton, false);
    if (ClaimButton) ClaimButton->SetInteractable(true);
    currentBookID = PlayerInfoScript::Books().currentBook;
    newChapterDataR46 = PVEUtils_R46::GetChapterById(Cell->Chapter->ID, diff);
    if (newChapterDataR46) {
        Switch(BossFightSection, newChapterDataR46->HasBoss);
        UpdateChapterUIOnLeaderBoardUpdate();
    }
    const bool isLocked = IsLockedState();
    if (LeaderboardButton) LeaderboardButton->SetInteractable(!isLocked);
    if (LeaderboardUIGrayEffect) LeaderboardUIGrayEffect->SetComponentEnabled(isLocked);
}

void TourTileScript::FindRecords()
{
    bookR46 = PVEUtils_R46::GetBook();
    chapterR46 = PVEUtils_R46::GetChapterById(Cell->Chapter->ID, PlayerInfoScript::Player().GameDifficulty);
    bookProgressR46 = PVEUtils_R46::GetBookProgress();
    chapterProgressR46 = bookProgressR46 ? PVEUtils_R46::GetChapterProgressById(bookProgressR46, diff, Cell->Chapter->ID) : nullptr;
}

void TourTileScript::UpdateChapterUIR46()
{
    SetRankLeaderBoard_R46();
    UpdateChapterUIR50();
}

void TourTileScript::UpdateChapterUIR50()
{
    if (!Cell || !Cell->Chapter || !Cell->Chapter->IsTicketedEventR46()) return;
    FindRecords();
    DisplayStateButton();
    DisplayChapterCost();
    DisplayTimer();
}

void TourTileScript::UpdateChapterUIOnLeaderBoardUpdate()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    book && book->IsWebGrandTour ? UpdateChapterUIR50() : UpdateChapterUIR46();
}

void TourTileScript::SetRankLeaderBoard_R46()
{
    if (!Cell || !Cell->Chapter) return;
    chapterR46 = PVEUtils_R46::GetChapterById(Cell->Chapter->ID, PlayerInfoScript::Player().GameDifficulty);
    Write(RankText, !chapterR46 || chapterR46->Rank == -1 ? ZQXLocalization::Get("!!PVP_UNRANKED") : Grouped(chapterR46->Rank));
}

// The final ranks say whether there is something to claim.
void TourTileScript::CheckAndUpdateUIClaimButton()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    if (!book || !chapterR46 || chapterR46->CanClaimReward) return;
    if (chapterR46->GetCurrentChapterState() == ChapterState::END && chapterR46->LeaderboardState == LeaderboardStateR46::ACTIVE)
        book->ForceGetLeaderboardEnded();
}

void TourTileScript::DisplayStateButton()
{
    if (bookR46 && chapterR46) isChaptedEnded = chapterR46->GetCurrentChapterState() != ChapterState::ACTIVE;
    const bool isLocked = IsLockedState(), isOver = !isLocked && isChaptedEnded;
    const bool canClaim = isOver && chapterR46 && chapterR46->LeaderboardState == LeaderboardStateR46::CLAIMABLE;
    Switch(btnLocked, isLocked);
    Switch(btnViewTour, !isLocked && !isOver);
    Switch(btnClaim, canClaim);
    Switch(EndedTourText, isOver && !canClaim);
    const bool hasJoined = chapterProgressR46 && chapterProgressR46->Joined;
    Write(lblViewTour, ZQXLocalization::Get(hasJoined ? "!!R46_ENTER_EVENT" : "!!R46_VIEW_TOUR"));
}

// The next entry may cost more than the one that was paid last.
void TourTileScript::DisplayChapterCost()
{
    const Ptr<ChapterProgress_R46>& progress = chapterProgressR46;
    const List<int> costs = chapterR46 ? chapterR46->EntryCost : List<int>();
    int entry = 0, free = 0;
    if (progress && (progress->LevelEntry >= 0 || progress->FreeEntry >= 0)) {
        entry = chapterR46 ? std::max(progress->LevelEntry, 0) : 0;
        if (!progress->Joined && progress->LevelEntry + 1 < costs.Count()) entry = progress->LevelEntry + 1;
        free = progress->FreeEntry;
    } else if (chapterR46) free = chapterR46->FreeEntry;
    else return;

    const bool hasPaid = progress && progress->Joined; // going on costs nothing
    Switch(FreeText, free >= 1 && !hasPaid && !isChaptedEnded);
    Switch(ChapterCostSection, free < 1 && !hasPaid && !isChaptedEnded);
    if (free >= 1 || !chapterR46) return;
    if (ChapterCurrencySection) InventoryItem(chapterR46->TicketID).LoadItemTextureToImage(ChapterCurrencySection);
    Write(ChapterCostText, Grouped(entry < costs.Count() ? costs[size_t(entry)] : 0));
}

// ---- The time that is left

void TourTileScript::DisplayTimer()
{
    if (!chapterTimer || !bookR46) return;
    const int now = TFUtils::EpochTime();
    if (!bookR46->IsWebGrandTour) {
        const int left = bookR46->RawEndTime - now;
        if (left >= 1) {
            chapterTimer->Refresh(); // it may have run out with the last round
            return chapterTimer->UpdateTimer(uint32_t(left), Bind(this, &TourTileScript::ChapterEnded));
        }
        chapterTimer->StopUpdateTimer();
        return Write(timerTxt, ZQXLocalization::Get("!!ENDS"));
    }
    Switch(timerR505DescTxt, false);
    chapterTimer->Refresh();
    if (!newChapterDataR46) return;
    if (now < newChapterDataR46->RawWebGrandTourStartTime) {
        Switch(timerR505DescTxt, true);
        chapterTimer->UpdateTimer(
            uint32_t(newChapterDataR46->RawWebGrandTourStartTime - now), Bind(this, &TourTileScript::GrandTourChapterStarted));
    } else if (now >= newChapterDataR46->RawWebGrandTourEndTime) {
        chapterTimer->StopUpdateTimer();
        Write(timerTxt, ZQXLocalization::Get("!!ENDS"));
        if (tourController) tourController->StartRoutine(tourController->ShowNextStage()); // it ended while the game was away
    } else
        chapterTimer->UpdateTimer(
            uint32_t(newChapterDataR46->RawWebGrandTourEndTime - now), Bind(this, &TourTileScript::GrandTourChapterEnded));
}

void TourTileScript::ChapterEnded()
{
    if (const Ptr<Book_R46> book = PVEUtils_R46::GetBook()) book->ForceGetLeaderboardEnded();
}

void TourTileScript::GrandTourChapterStarted()
{
    SetUILockState(IsLockedState());
    UpdateChapterUIR50();
    if (tourController) tourController->RefreshGrandTourRankFooter();
}

void TourTileScript::GrandTourChapterEnded()
{
    UpdateChapterUIR50();
    HideChapter();
    if (tourController) tourController->StartRoutine(tourController->ShowNextStage());
}

void TourTileScript::HideChapter()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    if (book && book->IsWebGrandTour && newChapterDataR46 && newChapterDataR46 == book->GrandTourQualificationRound &&
        PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(*book))
        Write(timerTxt, ZQXLocalization::Get("!!ENDS"));
}

// ---- Buttons

void TourTileScript::OnClickLeaderBoard()
{
    if (chapterR46) chapterR46->AfterRewards(Bind(this, &TourTileScript::OnOpenLeaderboardPopup));
}

void TourTileScript::OnOpenLeaderboardPopup()
{
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapterById(Cell->Chapter->ID, diff);
    const Ptr<Book_R46> book = chapter ? chapter->Book() : nullptr;
    if (!book) return;
    chapter->GetLeaderBoardData();
    UIManager::Instance()->QueuePush(
        "frontEnd_leaderboard_r46", New<ScreenInfo>(ScreenInfo{{"currentChapterID", chapter->ChapterID}, {"currentDiff", diff},
                                        {"RawExpiredTime", chapter->RawExpiredTime}, {"RawEndTime", book->RawEndTime}}));
}

void TourTileScript::OnClickGrandTourRule()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_rules_popup_r46", New<ScreenInfo>(ScreenInfo{{"simpleRulePopup", true}, {"chapterR46", newChapterDataR46}}));
}

void TourTileScript::OnClickClaimButton()
{
    if (ClaimButton) ClaimButton->SetInteractable(false);
    const MessageCallback onEnd = Bind(this, [](TourTileScript& self, bool, const Value&) {
        if (self.ClaimButton) self.ClaimButton->SetInteractable(true);
    });
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::ClaimLeaderboardRewards(currentBookID, std::string(Cell->Chapter->ID), diff, onEnd)->AlsoIfLost());
}
