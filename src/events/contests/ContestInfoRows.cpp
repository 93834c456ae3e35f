// RBEInfo_R44: which rows stand in the list, and what they show.
#include "app/home/BadgingSystemManager_R48.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestInfoTiles.h"
#include "events/contests/ContestRow.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventInfoTile_R44.h"
#include "events/contests/RBEEventTile_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/contests/RBETaskTile_R44.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSTab_R44.h"

static BadgingSystemManager_R48* Badges() { return BadgingSystemManager_R48::Instance().get(); }

RBEInfo_R44::Rows RBEInfo_R44::MakeRows()
{
    Rows rows;
    AddHead(rows);
    if (!parentRbeEventData) {
        AddPresent(rows);
        AddCards(rows);
    }
    const size_t tabs = rows.size();
    m_rowsAboveTabs = int(tabs) + 1;
    switch (selectedTab) {
    case RBE_INFO_TAB::TASKS: AddTasks(rows); break;
    case RBE_INFO_TAB::COMPETITIONS: AddCompetitions(rows); break;
    case RBE_INFO_TAB::CONTESTSS: mUICSSTab->AddRows(rows); break;
    }
    AddTabs(rows, tabs);
    return rows;
}

void RBEInfo_R44::AddHead(Rows& rows)
{
    const char* look = !parentRbeEventData           ? "frontEnd_wrapper_rbe_info"
                       : rbeEventData->IsFeederRBE() ? "frontEnd_feeder_rbe_info"
                                                     : "frontEnd_standalone_rbe_info";
    rows.Add(New<ContestRow>(look, [self = Ref(this)](SceneObject& cell) {
        const Ref<RBEEventInfoTile_R44> head = cell.GetComponent<RBEEventInfoTile_R44>();
        if (!head || !self) return;
        head->Populate(self->rbeEventData, self->parentRbeEventData);
        head->SetSelectPage(self->listFeederRBE.Count(), self->currentIndex);
        head->SetSelectPageCallback(Bind(self.get(), &RBEInfo_R44::OnClickNextRBE), Bind(self.get(), &RBEInfo_R44::OnClickPreviousRBE));
    }));
}

void RBEInfo_R44::AddPresent(Rows& rows)
{
    if (!user || user->ClaimedSS || !rbeEventData->HasFreeCSS()) return;
    rows.Add(New<ContestRow>("frontEnd_rbe_info_free_ss_row", [self = Ref(this)](SceneObject& cell) {
        if (const auto row = cell.GetComponent<RBEEventInfoFreeSSRowScript_R44>(); row && self)
            row->Populate(self->rbeEventData, Bind(self.get(), &RBEInfo_R44::OnClickClaimFreeSS));
    }));
}

void RBEInfo_R44::AddCards(Rows& rows)
{
    if (!rbeEventData->HaveCarousel()) return;
    rows.Add(New<ContestRow>("frontEnd_rbe_info_carousel_row", [event = rbeEventData](SceneObject& cell) {
        if (const auto row = cell.GetComponent<RBEEventInfoCarouselRowScript_R44>()) row->Populate(event);
    }));
}

// They know how many tasks there are only once these are listed.
void RBEInfo_R44::AddTabs(Rows& rows, size_t place)
{
    const std::string& event = rbeEventData->ID;
    const bool hasSuperstars = CSSManager_R44::IsRBEHasCSS(event) || CSSManager_R44::IsRBEHasFreeCSS(event);
    if (parentRbeEventData && !hasSuperstars) {
        const auto write = [self = Ref(this)](SceneObject& cell) {
            const auto heading = cell.GetComponent<FeederRBETasksHeader_R44>();
            if (!heading || !self) return;
            heading->Populate(self->m_taskCount);
        };
        rows.Insert(place, New<ContestRow>("frontEnd_feeder_tasks_header", write));
        return;
    }
    const auto fill = [self = Ref(this), hasSuperstars](SceneObject& cell) {
        const auto row = cell.GetComponent<RBEEventInfoTabButtonRowScript_R44>();
        if (!row || !self) return;
        row->Populate({.tab = self->selectedTab,
                          .tasks = self->m_taskCount,
                          .showCompetitionTab = !self->parentRbeEventData && self->rbeEventData->HasFeeder(),
                          .showcssTab = hasSuperstars,
                          .isTaskNew = self->showTaskTabBadge,
                          .isCompetitionNew = self->showCompetionBadge,
                          .isSuperstarNew = self->showCssTabBadge},
            Bind(self.get(), &RBEInfo_R44::OnSelectInfoTab));
    };
    rows.Insert(place, New<ContestRow>("frontEnd_rbe_info_tab_button_row", fill));
}

// ---- Tabs

void AddTaskRow(List<Ptr<ScrollerDataBase>>& rows, const Ptr<RBEEventData>& event, const Ptr<RBEPointMethodEntry>& task, bool isNew)
{
    rows.Add(New<ContestRow>("frontEnd_rbe_task_tile_r44", [event, task, isNew](SceneObject& cell) {
        const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(event->ID);
        if (const auto tile = cell.GetComponent<RBETaskTile_R44>())
            tile->Populate(event, task, progress ? progress->GetPMAttemptCount(task->PointMethodID) : 0, isNew);
    }));
}

void RBEInfo_R44::AddTasks(Rows& rows)
{
    m_taskCount = 0;
    for (const Ptr<RBEPointMethodEntry>& task :
        user ? user->GetAllMethodWithProgressList() : RBEManager::GetRBEPointMethodList(rbeEventData)) {
        if (task->Completed) continue;
        ++m_taskCount;
        AddTaskRow(rows, rbeEventData, task, m_newTasks.Contains(task->PointMethodID));
    }
    if (m_taskCount > 0) return;
    rows.Add(New<ContestRow>("frontEnd_rbe_task_empty_r44", [](SceneObject& cell) {
        if (const auto tile = cell.GetComponent<RBETaskEmpty_R44>()) tile->Populate("!!R44_TASKS_NONE_TITLE", "!!R44_TASKS_NONE_DESCRIP");
    }));
}

void RBEInfo_R44::AddCompetitions(Rows& rows)
{
    for (const Ptr<RBEEventData>& feeder : RBEManager::Instance()->GetListFeederRBE(rbeEventData->FeederIds, /*getUpcomingRBE*/ true)) {
        const bool isUpcoming = feeder->EventStatus() == RBE_STATUS::UPCOMING;
        rows.Add(New<ContestRow>(
            isUpcoming ? "frontEnd_rbe_upcoming_tile" : "frontEnd_rbe_runing_tile", [self = Ref(this), feeder](SceneObject& cell) {
                const auto open = [self](const Ptr<RBEEventData>& tapped) {
                    if (self) self->OpenFeeder(tapped);
                };
                if (const auto tile = cell.GetComponent<RBEEventTile_R44>())
                    tile->Populate(feeder, open, {.isFeeder = true, .showBadge = feeder->ShowBadgeCache});
            }));
    }
}

// ---- What is new there. Marks go off once they were seen, and stay in view as long as the contest is open.

void RBEInfo_R44::UpdateBadges()
{
    BadgingSystemManager_R48* badges = Badges();
    showTaskTabBadge = showCompetionBadge = showCssTabBadge = false;
    if (!badges || !user || IsClosed()) return;
    const std::string& id = rbeEventData->ID;
    badges->SetBadgeState(BadgeGroup::RBE, id, false);
    for (const Ptr<RBEPointMethodEntry>& task : user->GetAllMethodWithProgressList()) {
        if (task->Completed || !badges->GetBadgeState(BadgeGroup::RBETasks, task->PointMethodID)) continue;
        badges->SetBadgeState(BadgeGroup::RBETasks, task->PointMethodID, false);
        if (task->Data()->StartTime > rbeEventData->StartTime) m_newTasks.Add(task->PointMethodID); // the others came with the contest
    }
    showTaskTabBadge = !m_newTasks.empty() && selectedTab != RBE_INFO_TAB::TASKS;

    for (const Ptr<RBEEventData>& feeder : RBEManager::Instance()->GetListFeederRBE(rbeEventData->FeederIds, true))
        feeder->ShowBadgeCache = badges->CheckBadgeRBEBanner(*feeder);
    if (selectedTab == RBE_INFO_TAB::COMPETITIONS) badges->SetBadgeState(BadgeGroup::RBE_COMPETION, id, false);
    showCompetionBadge = badges->GetBadgeState(BadgeGroup::RBE_COMPETION, id);
    showCssTabBadge = selectedTab != RBE_INFO_TAB::CONTESTSS && badges->GetCSSTabBadge(*rbeEventData, mUICSSTab->Superstars());
}
