// MainMenuController: the stars that a tile of the campaign shows.
#include "app/home/MainMenuController.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/core/Text.h"
#include "events/hubs/PVEUtils_R505.h"

static const List<char>& OfferedDifficulties(QuestLineEnum line)
{
    const MiscParams& tunables = MiscParams::Instance();
    if (line == QuestLineEnum::Main) return tunables.DifficultyAvailabilityPVEMain;
    return line == QuestLineEnum::Daily ? tunables.DifficultyAvailabilityPVEDaily : tunables.DifficultyAvailabilityPVEMission;
}

static bool IsDifficultyOffered(int difficulty, const ChapterData& chapter)
{
    const List<char>& flags = OfferedDifficulties(chapter.QuestLine());
    return difficulty < flags.Count() && flags[size_t(difficulty)];
}

// Chapters of the tables; the player's stars stand in the profile.
static void AddTableChapters(CircuitTileCell& tile, CircuitProgressInfo& info, const List<Ptr<ChapterData>>& chapters, int difficulty)
{
    const LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    for (const Ptr<ChapterData>& chapter : chapters) {
        chapter->CheckChapterAvailability();
        const bool isInBook = !tile.UniqueBookID.empty() && chapter->IsTicketedEventR46(); // and counted there
        if (!chapter->Active() || isInBook) continue;
        StarProgress stars;
        progress.ChapterQuestCompRate(difficulty, chapter, stars.TotalStars, stars.CurrentStars);
        if (ChapterDataManager::IsFTUEChapter(*chapter)) stars.TotalStars -= 3;
        info.Progress.Set(chapter->ID, stars);
        info.BookTotalStars += stars.TotalStars;
        info.BookCurrentStars += stars.CurrentStars;
        if (!info.Chapter) info.Chapter = chapter;
        info.Unlocked = info.Unlocked || (chapter->IsUnlocked(difficulty) && progress.ChapterUnlocked(difficulty, chapter));
        tile.Unlocked = tile.Unlocked || info.Unlocked;
        info.NewQuestStackCount = progress.CountNeverPlayedQuestInLeague(difficulty, chapter);
        tile.TotalNewQuestStackCount += info.NewQuestStackCount;
        if (!tile.Unlocked) tile.ChapterNameForUnlock = QuestDataManager::Instance().GetLeagueNameDictForCircuitToUnlock(tile.Chapter->ID);
    }
}

// Chapters of a book that the server describes.
static void AddBookChapters(CircuitTileCell& tile, CircuitProgressInfo& info, int difficulty)
{
    const Ptr<Book_R46> book = tile.UniqueBookID.empty() ? nullptr : PVEUtils_R46::GetBookById(tile.UniqueBookID);
    if (!book) return;
    const bool onlyQualification = book->IsWebGrandTour && PVEUtils_R505::TourIsStillInAvailableStateBeforeTournamentRoundsStart(*book);
    const Ptr<Chapter_R46>& qualification = book->GrandTourQualificationRound;
    const Ptr<BookProgress_R46> progress = PVEUtils_R46::GetBookProgressById(book->ID);
    for (const auto& [id, chapter] : book->GetChapterByType(difficulty)) {
        if (onlyQualification && !(qualification && EqualIgnoringCase(id, qualification->ChapterID))) continue;
        if (book->IsWebGrandTour && !onlyQualification && PVEUtils_R505::IsExpired(*chapter)) continue;
        const Ptr<ChapterProgress_R46> played = PVEUtils_R46::GetChapterProgressById(progress, difficulty, id);
        const StarProgress stars{
            MiscParams::Instance().QuestResultStarCount * chapter->Quests.Count(), played ? played->GetCurrentStar() : 0};
        info.Progress.Set(chapter->ChapterID, stars);
        info.BookTotalStars += stars.TotalStars;
        info.BookCurrentStars += stars.CurrentStars;
        info.Chapter = ChapterDataManager::Instance().GetData(chapter->ChapterID);
        info.Unlocked = tile.Unlocked = true;
    }
}

void MainMenuController::GetStarProgress(CircuitTileCell& tile) const
{
    tile.ProgressInfo.clear();
    tile.Unlocked = !tile.Book;
    const List<Ptr<ChapterData>> chapters =
        tile.Book ? ChapterDataManager::Instance().GetChapterListByBookID(tile.Chapter->BookID()) : List<Ptr<ChapterData>>{tile.Chapter};
    if (chapters.empty()) return;
    tile.Progress = {};
    tile.TotalNewQuestStackCount = 0;
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty) {
        if (ChapterManager::Instance()->GetChapterMapTemplateID(chapters[0]->ID, difficulty).empty() ||
            !IsDifficultyOffered(difficulty, *chapters[0]))
            continue;
        CircuitProgressInfo info;
        AddTableChapters(tile, info, chapters, difficulty);
        AddBookChapters(tile, info, difficulty);
        if (info.BookTotalStars == 0) continue;
        tile.Progress.TotalStars += info.BookTotalStars;
        tile.Progress.CurrentStars += info.BookCurrentStars;
        tile.ProgressInfo.Set(std::to_string(difficulty), std::move(info));
    }
}
