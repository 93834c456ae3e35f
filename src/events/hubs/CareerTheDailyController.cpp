#include "events/hubs/CareerTheDailyController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/TourSelectController.h"
#include "events/hubs/HubRules.h"

DESCRIBE(CareerTheDailyController) { FIELDS(dailyPrefab) }
DESCRIBE(CareerDailyTourScript) {}

void CareerTheDailyController::Populate(const List<Ptr<ChapterData>>& books)
{
    Empty();
    // Once one of them is near, all can be seen, the later ones with a lock.
    if (books.Any([](const Ptr<ChapterData>& book) { return HubRules::IsAnnounced(book->GetLeagueUnlockChapter(0)); }))
        for (const Ptr<ChapterData>& book : books) AddTile<CareerDailyTourScript>(dailyPrefab)->Populate(book);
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

// Until the player has been there today.
bool CareerDailyTourScript::HasBadge()
{
    constexpr int kDifficulties = 3;
    HubRules::RememberDaily(chapterData);
    for (int difficulty = 0; difficulty < kDifficulties; ++difficulty)
        if (BadgingSystemManager_R48::Instance()->GetDailyChapterBadgeState(chapterData, difficulty)) return true;
    return false;
}
