#include "events/hubs/CareerTheDailyController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/TourSelectController.h"
#include "events/hubs/HubRules.h"

DESCRIBE(CareerTheDailyController) { FIELDS(dailyPrefab) }
DESCRIBE(CareerDailyTourScript) {}

void CareerTheDailyController::Populate(const List<Ptr<ChapterData>>& books)
{
    Empty();
    for (const Ptr<ChapterData>& book : books)
        if (HubRules::IsAnnounced(book->GetLeagueUnlockChapter(0))) AddTile<CareerDailyTourScript>(dailyPrefab)->Populate(book);
    ShowIfFilled();
}

void CareerTheDailyController::OpenDaily(const Ptr<ChapterData>& book)
{
    TourSelectController::OpenTours(
        book->GetCircuitTileCell(), {.hub = HomeHubType::Career, .career = CareerMenuController::CareerType::Daily});
}

void CareerDailyTourScript::OnTap()
{
    if (!RefusesTap() && TourSelectController::MayEnter(*chapterData)) CareerTheDailyController::OpenDaily(chapterData);
}

bool CareerDailyTourScript::HasBadge()
{
    constexpr int kDifficulties = 3;
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    const bool isNew = badges.CheckNewUnlockedDailyChapter(chapterData->BookID());
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if (chapterData->IsUnlocked(difficulty) && PlayerInfoScript::Progress().IsChapterUnlocked(difficulty, chapterData))
            badges.AddNewBadgeStateForDailyChapter(chapterData, difficulty);
    return isNew;
}
