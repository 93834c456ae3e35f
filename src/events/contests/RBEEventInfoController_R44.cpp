#include "events/contests/RBEEventInfoController_R44.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "core/OptionalFields.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEInfo_R44.h"
#include "ui/PlaySound.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/ScreenFacts.h"

DESCRIBE(RBEEventInfoController_R44)
{
    TEMPLATE("Prefabs/frontEnd_rbe_event_info_r44");
    FIELDS(rbeInfoController)
    OPTIONAL_FIELDS(introSound)
}
DESCRIBE(FeederRBEController_R44) { TEMPLATE("Prefabs/frontEnd_feeder_rbe_controller_r44"); }

static std::string NameOfContest() { return "!!R42_FEATURE_LO_RBE"; }
static const ScreenFacts s_info(
    "frontEnd_rbe_event_info_r44", {.menus = {MenuType::RBEEvent_Detail}, .menusOnTop = {{MenuType::Store}}, .title = &NameOfContest});
static const ScreenFacts s_feeder("frontEnd_feeder_rbe_controller_r44", {.menusOnTop = {{MenuType::Store}}, .title = &NameOfContest});

void RBEEventInfoController_R44::Setup()
{
    BottomMenuController::Instance()->SetSortingOrderForNewRBEBottomLogic(&GetObject(), SortingOrder());
}

Routine RBEEventInfoController_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isKnown = info && info->TryGet<Ptr<RBEEventData>>("Event");
    if (isKnown) Fill(*info);
    co_await UIScreen::PushRoutine(info);
    if (!isKnown) StartRoutine(CloseWhenOnTop(this)); // nothing to show
}

void RBEEventInfoController_R44::PostPush()
{
    UIScreen::PostPush();
    PlaySound(introSound);
}

void RBEEventInfoController_R44::Fill(const ScreenInfo& info) { rbeInfoController->PopulateRBE(info.TryGet<Ptr<RBEEventData>>("Event")); }
void FeederRBEController_R44::Fill(const ScreenInfo& info)
{
    rbeInfoController->PopulateRBE(info.TryGet<Ptr<RBEEventData>>("Event"), info.TryGet<Ptr<RBEEventData>>("EventParent"),
        info.TryGet<List<Ptr<RBEEventData>>>("ListFeederRBE"));
}

void RBEEventInfoController_R44::OnFocus()
{
    UIScreen::OnFocus();
    if (!rbeInfoController->OnFocus()) Back();
}

void RBEEventInfoController_R44::ScrollToTaskTab() { rbeInfoController->ScrollToTaskTab(); }
