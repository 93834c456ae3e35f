// The way to the contests, or to the one that a link names: "larkspur://dat.Action.rbe/Contest_2026-12-28".
#include "app/home/MenuType.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventInfoController_R44.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEInfo_R44.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/stack/UIManager.h"

// None for whom it is closed: the list tells him why.
static Ptr<RBEEventData> FindOpen(const std::string& id)
{
    const Ptr<RBEEventData> event = id.empty() ? nullptr : RBEManager::Instance()->GetRBEEventData(id);
    return event && RBEManager::Instance()->GetRBEUser(event->ID) && !RBEManager::IsVIPLock(*event) ? event : nullptr;
}

static Routine FollowLink(DeepLink link)
{
    co_await Jump::ToMenu(MenuType::RBEEvent);
    co_await Jump::Shows<RBEEventListController>();
    const Ptr<RBEEventData> event = FindOpen(link.Part(0));
    if (!event) co_return;
    Ptr<RBEEventData> parent; // the last one that is open to him
    for (const std::string& id : event->ParentIDs)
        if (const Ptr<RBEEventData> open = FindOpen(id)) parent = open;
    RBEEventListController::OnOpenEvent(parent ? parent : event);
    co_await Jump::Shows<RBEEventInfoController_R44>();
    const Ref<RBEEventInfoController_R44> screen = UIManager::Instance()->TryGetScreen<RBEEventInfoController_R44>();
    if (parent && screen) screen->rbeInfoController->OpenFeeder(event);
}
static const DeepLinkTarget s_link("rbe", &FollowLink, SceneFlowManager::ReturnLocation::RBE);
