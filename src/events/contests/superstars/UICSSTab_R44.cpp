#include "events/contests/superstars/UICSSTab_R44.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPVEProgressionData.h"
#include "battle/rules/BoostData.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Map.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestRow.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBETaskTile_R44.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/CSSTabRows.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "ui/TemplateParts.h"

using Rows = List<Ptr<ScrollerDataBase>>;

void UICSSTab_R44::Setup(const Ptr<RBEEventData>& event)
{
    if (std::exchange(rbeEvent, event) == event) return;
    cssDataLst.reset();
    curCSSData = nullptr;
}

void UICSSTab_R44::RefreshUI()
{
    cssDataLst.reset();
    curCSSData = nullptr;
    m_refresh();
}

const List<Ptr<CSSData_R44>>& UICSSTab_R44::Superstars()
{
    if (!cssDataLst) {
        const Ptr<CSSManager_R44> manager = RBEManager::Instance()->cssManager;
        cssDataLst = manager && rbeEvent ? manager->GetCSSDataList(rbeEvent->ID, rbeEvent->FreeCSSData()) : List<Ptr<CSSData_R44>>();
        if (BadgingSystemManager_R48* badges = BadgingSystemManager_R48::Instance().get())
            for (const Ptr<CSSData_R44>& superstar : *cssDataLst) superstar->ShowBadge = badges->GetCSSBadge(*rbeEvent, *superstar);
    }
    return *cssDataLst;
}

bool UICSSTab_R44::claimedFreeCSS() const
{
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(rbeEvent->ID);
    return progress && progress->ClaimedSS;
}

void UICSSTab_R44::OnCSSTileClick(const Ptr<CSSData_R44>& superstar)
{
    const Ptr<CSSData_R44> before = std::exchange(curCSSData, superstar);
    if (before == superstar) return;
    if (before) before->ShowBadge = false; // he has just been looked at
    superstar->ShowBadge = false;
    m_refresh();
}

// ---- Rows

void UICSSTab_R44::AddRows(Rows& rows)
{
    if (Superstars().empty()) {
        rows.Add(New<ContestRow>("ufe_css_tab_none_of_css_data_row", nullptr));
        return;
    }
    if (!curCSSData) curCSSData = Superstars()[0];
    MarkAsSeen();
    rows.Add(New<ContestRow>("frontEnd_rbe_css_tab_selection_row", [tab = Self(this)](SceneObject& cell) {
        if (const auto row = cell.GetComponent<UICSSTabWrestlerSelectionRow_R44>()) row->Populate(tab);
    }));
    if (curCSSData->HasBoostedAttribute()) rows.Add(New<ContestRow>("frontEnd_rbe_css_tab_boosted_title_row", nullptr));
    for (const Ptr<BoostData>& boost : curCSSData->boostedAttributeList)
        rows.Add(New<ContestRow>("frontEnd_rbe_css_tab_boosted_body_row",
            [boost](SceneObject& cell) { Write(cell.GetComponentBelow<Text>(), ZQXLocalization::Get(boost->Description)); }));

    const size_t before = rows.size();
    AddTours(rows);
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(rbeEvent->ID);
    for (const Ptr<RBEPointMethodEntry>& task : curCSSData->cssTasks)
        if (task->IsActiveForCSS(progress)) AddTaskRow(rows, rbeEvent, task, /*isNew*/ false);
    if (rows.size() == before) rows.Add(New<ContestRow>("ufe_css_tab_none_of_css_tour_or_task_row", nullptr));
}

// The dots stay on the tiles as long as the tab keeps its list.
void UICSSTab_R44::MarkAsSeen()
{
    if (BadgingSystemManager_R48* badges = BadgingSystemManager_R48::Instance().get())
        for (const Ptr<CSSData_R44>& superstar : Superstars()) badges->SaveCSSBadge(*rbeEvent, *superstar);
}

static bool IsOpenInBook(const Chapter_R46& chapter, const Book_R46& book)
{
    if (book.GetBookState() != BookState::ACTIVE || chapter.GetChapterState(book) != ChapterState::ACTIVE) return false;
    const Ptr<BookProgress_R46> progress = PVEUtils_R46::GetBookProgressById(book.ID);
    return chapter.diff == 0 || (progress && progress->IsChapterUnlocked(chapter.diff, chapter.ChapterID));
}

// All quests of a chapter share a row, since the way leads to the chapter.
void UICSSTab_R44::AddTours(Rows& rows)
{
    curCSSData->SortTours();
    List<std::string> used;
    const auto isFirst = [&](const std::string& key) {
        if (used.Contains(key)) return false;
        used.Add(key);
        return true;
    };
    for (const Ptr<ICSSTour_R44>& tour : curCSSData->cssTours) {
        const QuestData* quest =
            tour->GetTourModeForCss() == ICSSTour_R44::TourMode::PvE ? dynamic_cast<const QuestData*>(tour.get()) : nullptr;
        if (quest) {
            for (const Weak<Chapter_R46>& known : quest->ChapterR46s) {
                const Ptr<Chapter_R46> chapter = known.Lock();
                const Ptr<Book_R46> book = chapter ? chapter->Book() : nullptr;
                if (book && IsOpenInBook(*chapter, *book) &&
                    isFirst(book->ID + ":" + chapter->ChapterID + ":" + std::to_string(chapter->diff)))
                    AddTour(rows, {tour, curCSSData->cssIdentifier, book->ID, chapter->ChapterID});
            }
            if (quest->Chapter() && quest->Chapter()->IsTicketedEventR46()) continue; // there is no other way to it
            const Ptr<CSSTourDataBase_R48> bonus = quest->CurrentCSSTourData();
            if (!bonus || !isFirst(tour->GetBadgeID() + ":" + std::to_string(bonus->difficulty))) continue;
        }
        AddTour(rows, {tour, curCSSData->cssIdentifier});
    }
}

void UICSSTab_R44::AddTour(Rows& rows, UICSSTabTourRow_R44::Line line)
{
    BadgingSystemManager_R48* badges = BadgingSystemManager_R48::Instance().get();
    line.showBadge =
        badges && line.bookID.empty() &&
        badges->GetBadgeState(BadgeGroup::RBE_CSS, BadgingSystemManager_R48::GetCSSGameModeBadgeID(*rbeEvent, *curCSSData, *line.tour));
    if (badges) badges->SaveCssTourBadge(*rbeEvent, *curCSSData, *line.tour);
    rows.Add(New<ContestRow>("frontEnd_rbe_css_tab_tour_row", [line, tab = Self(this)](SceneObject& cell) {
        if (const auto row = cell.GetComponent<UICSSTabTourRow_R44>()) row->Populate(line, Bind(tab.get(), &UICSSTab_R44::RefreshUI));
    }));
}
