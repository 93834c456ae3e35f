#include "events/contests/RBEInfo_R44.h"

#include "core/Follow.h"
#include "engine/core/Numbers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/ContestInfoTiles.h"
#include "events/contests/EventRequests.h"
#include "events/contests/MultiBackgroundController.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/UICSSTab_R44.h"
#include "events/SeasonEvents.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBEInfo_R44) { FIELDS(mMultiScroller, scrollerBG, scrollerOverlay) }

void RBEInfo_R44::OnCreated() { mUICSSTab = New<UICSSTab_R44>(Bind(this, &RBEInfo_R44::OnRefresh)); }
void RBEInfo_R44::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRefreshRBEProgress, &RBEInfo_R44::OnRefresh);
    Follow(this, ICMultiplayerEvent::onForceRefreshRBEInfo, &RBEInfo_R44::OnRefresh);
}

// ---- Which contest

void RBEInfo_R44::PopulateRBE(const Ptr<RBEEventData>& event, const Ptr<RBEEventData>& parent, const List<Ptr<RBEEventData>>& feeders)
{
    rbeEventData = event;
    parentRbeEventData = parent;
    listFeederRBE = feeders;
    currentIndex = std::max(0, feeders.FindIndex([&](const Ptr<RBEEventData>& one) { return one->ID == event->ID; }));
    selectedTab = RBE_INFO_TAB::TASKS;
    requestTaskProgress = true;
    m_newTasks.clear();
    mUICSSTab->Setup(event);
    Rebuild(/*keepPos*/ false);
}

void RBEInfo_R44::TurnBy(int pages)
{
    const int count = listFeederRBE.Count();
    if (count < 2) return;
    const int next = (currentIndex + pages + count) % count;
    if (NeedsFaction(*listFeederRBE[size_t(next)])) return RBEManager::Instance()->ShowJoinFactionWarningPopup();
    PopulateRBE(listFeederRBE[size_t(next)], parentRbeEventData, List<Ptr<RBEEventData>>(listFeederRBE));
}

bool RBEInfo_R44::IsClosed() const
{
    return rbeEventData->IsUnderMaintenance || RBEManager::IsVIPLock(*rbeEventData) || NeedsFaction(*rbeEventData);
}

bool RBEInfo_R44::OnFocus()
{
    if (!rbeEventData) return false;
    RefreshUI();
    return !IsClosed();
}

// ---- Its rows

void RBEInfo_R44::RefreshUI(bool keepPos) { m_refresh = keepPos && m_refresh.value_or(true); }

void RBEInfo_R44::OnFrame()
{
    if (!m_refresh || !rbeEventData) return;
    const bool keepPos = *m_refresh;
    m_refresh.reset();
    Rebuild(keepPos);
}

void RBEInfo_R44::Rebuild(bool keepPos)
{
    const Ptr<RBEUser> progress = RBEManager::Instance()->GetRBEUser(rbeEventData->ID);
    requestTaskProgress |= progress != user; // new records do not know it
    user = progress;
    UpdateBadges();
    mMultiScroller->SetData(MakeRows());
    mMultiScroller->Reset(keepPos && !IsClosed()); // the head says why it is closed
    ShowGrounds();
    if (user && requestTaskProgress && !m_isAsking && selectedTab == RBE_INFO_TAB::TASKS) AskForTaskProgress();
    if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive("NewContestR44")) ScrollToTaskTab();
}

void RBEInfo_R44::ShowGrounds()
{
    const RecyclingList& list = *mMultiScroller->myScroller;
    const float tabs = list.GetPositionOf(m_rowsAboveTabs - 1, RecyclingList::Edge::After), end = list.GetContainer()->GetSize().y;
    scrollerBG->UpdateBackground(list);
    scrollerBG->InitBackground({{{0, 0}, tabs}, {{0, -tabs}, end - tabs}});

    const bool isClosed = !user || IsClosed();
    Switch(scrollerOverlay, isClosed);
    scrollerOverlay->SetOffsetMax({0, -list.GetPositionOf(0, RecyclingList::Edge::After)});
    SetScrollActive(!isClosed);
}

void RBEInfo_R44::AskForTaskProgress()
{
    m_isAsking = true;
    const auto answered = [self = Ref(this)](bool success, const Value&) {
        if (!self) return;
        self->m_isAsking = false;
        self->requestTaskProgress = false; // also after a failure, or it would be asked for without end
        if (success) self->RefreshUI();
    };
    const Ptr<TFServerOp> request = Multiplayer::GetRulesBasedEventPointMethodProgress(rbeEventData->ID, {}, answered);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void RBEInfo_R44::OnSelectInfoTab(RBE_INFO_TAB tab)
{
    if (std::exchange(selectedTab, tab) == tab) return;
    mUICSSTab->ResetTab();
    RefreshUI();
}

void RBEInfo_R44::ScrollToTaskTab()
{
    mMultiScroller->myScroller->CenterOn(m_rowsAboveTabs - 1);
    if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive("NewContestR44")) SetScrollActive(false);
}

void RBEInfo_R44::SetScrollActive(bool active)
{
    if (const Ref<ScrollView> view = mMultiScroller->GetComponent<ScrollView>()) view->vertical = active;
}

// ---- What the player does there

void RBEInfo_R44::OnClickClaimFreeSS()
{
    const auto answered = [](bool success, const Value&) {
        if (success) RBEManager::RefreshRBEProgress();
    };
    RBEManager::Instance()->ClaimFreeSS(rbeEventData, answered);
}

void RBEInfo_R44::OpenFeeder(const Ptr<RBEEventData>& feeder, const Ptr<RBEEventData>& wrapper)
{
    const Ptr<RBEEventData> parent = rbeEventData ? rbeEventData : wrapper;
    if (!parent || feeder->EventStatus() == RBE_STATUS::UPCOMING) return;
    RBEManager& contests = *RBEManager::Instance();
    contests.currentEvent = feeder;
    UIManager::Instance()->QueuePush("frontEnd_feeder_rbe_controller_r44",
        New<ScreenInfo>(ScreenInfo{{"Event", feeder},
            {"ListFeederRBE", contests.GetListFeederRBE(parent->FeederIds, /*getUpcomingRBE*/ false)}, {"EventParent", parent}}));
}
