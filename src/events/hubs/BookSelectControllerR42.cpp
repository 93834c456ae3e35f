#include "events/hubs/BookSelectControllerR42.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/TourSelectController.h"
#include "engine/scene/Instantiate.h"
#include "events/hubs/HubRules.h"
#include "ui/stack/ScreenFacts.h"

DESCRIBE(BookSelectControllerR42)
{
    TEMPLATE("Prefabs/frontEnd_book_select_r42");
    FIELDS(tourPrefab, content)
}
DESCRIBE(BookSelectItemR42) {}

static const ScreenFacts s_facts("frontEnd_book_select_r42", {.menus = {MenuType::PVEBookSelect}, .menusOnTop = {{MenuType::RBEEvent}}});

List<Ptr<ChapterData>> BookSelectControllerR42::Books()
{
    List<Ptr<ChapterData>> books = ChapterDataManager::Instance().GetPVEBooks();
    books.RemoveIf(
        [](const Ptr<ChapterData>& book) { return !HubRules::IsAnnounced(book->GetLeagueUnlockChapter(0)) || book->isChallengeChapter(); });
    return books;
}

void BookSelectControllerR42::Setup()
{
    for (const Ptr<ChapterData>& book : Books()) {
        m_books.Add(Instantiate(tourPrefab, content)->GetComponent<BookSelectItemR42>());
        m_books.back()->Populate(book);
    }
}

void BookSelectControllerR42::OnFocus()
{
    UIScreen::OnFocus();
    for (const Ref<BookSelectItemR42>& book : m_books) book->OnFocusScreen();
}

void BookSelectItemR42::OnTap()
{
    if (!RefusesTap() && TourSelectController::MayEnter(*chapterData)) TourSelectController::OpenTours(cell, {.hub = HomeHubType::Career});
}

// Not before the player has reached one of its chapters.
bool BookSelectItemR42::HasBadge()
{
    const auto isReached = [](const Ptr<ChapterData>& chapter) { return PlayerInfoScript::Progress().IsChapterUnlocked(0, chapter); };
    return ChapterDataManager::Instance().GetChapterListByBookID(chapterData->BookID()).Any(isReached) &&
           BadgingSystemManager_R48::Instance()->GetBadgeStateForBook(chapterData->BookID(), BadgeGroup::Career);
}
