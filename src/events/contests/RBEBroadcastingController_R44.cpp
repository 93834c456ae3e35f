#include "events/contests/RBEBroadcastingController_R44.h"

#include "app/startup/ICWaitIndicator.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestAccess.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEEventListController.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "items/tiles/RewardTileScript.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"

static constexpr const char* kScreen = "frontEnd_rbe_broadcasting_r44";

static const ScreenFacts s_facts(kScreen, {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(RBEBroadcastingController_R44)
{
    TEMPLATE("Prefabs/frontEnd_rbe_broadcasting_r44");
    FIELDS(title, startEventController, endEventController)
    OPTIONAL_FIELDS(startButtons)
}
DESCRIBE(RBEBroadcastingStartEventController_R44)
{
    FIELDS(rbeName, rbeType, rbeDesc, rbeBanner, timerCountdown)
    OPTIONAL_FIELDS(rbeIcon, gradientBG, eventIconVIPSprite, chaseRewardGroup, chaseRewardParent, rewardTileTemplate)
    BUTTONS(OnViewEventClicked)
}

void RBEBroadcastingController_R44::ShowRBEBroadcasting(const Ptr<RBEUser>& rbeUser, const Ptr<RBEEventData>& rbeEvent)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"KeyRBEUser", rbeUser}, {"KeyRBEEvent", rbeEvent}}));
}
void RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting(const List<Ptr<RBEUser>>& rbeUsers)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"KeyRBEUsers", rbeUsers}}));
}

Routine RBEBroadcastingController_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto event = info->TryGet<Ptr<RBEEventData>>("KeyRBEEvent");
    for (const Ref<SceneObject>& part : {startButtons, Ref<SceneObject>(&startEventController->GetObject())}) Switch(part, bool(event));
    Switch(endEventController, !event);
    Write(title, ZQXLocalization::Get(event ? "!!R44_NOTIFICATION_START_TITLE" : "!!R44_NOTIFICATION_END_TITLE"));
    if (event) startEventController->Populate(info->TryGet<Ptr<RBEUser>>("KeyRBEUser"), event);
    else endEventController->Populate(info->TryGet<List<Ptr<RBEUser>>>("KeyRBEUsers"));
    return UIScreen::PushRoutine(std::move(info));
}

// ---- A contest begins

void RBEBroadcastingStartEventController_R44::OnFirstFrame()
{
    timerCountdown->timed += Bind(this, [](RBEBroadcastingStartEventController_R44& self) { // it is no news any more
        const Ref<UIScreen> news = self.GetComponentAbove<UIScreen>();
        if (UIManager::Instance()->TopScreen() == news) news->CloseScreen();
    });
}

void RBEBroadcastingStartEventController_R44::Populate(const Ptr<RBEUser>& user, const Ptr<RBEEventData>& event)
{
    _eventData = event;
    Write(rbeName, event->EventName());
    Write(rbeDesc, event->Description());
    Switch(rbeDesc, !event->Description().empty());
    Write(
        rbeType, ZQXLocalization::Get(event->EventType == RBEEventType::Faction ? "!!R44_RBELABEL_FACTION" : "!!R44_RBELABEL_INDIVIDUAL"));
    if (!ContestPictures::Load(event->BroadcastingBanner, rbeBanner)) ContestPictures::Load(event->EventHubBannerTexture, rbeBanner);
    ContestPictures::Show(event->GradientBG, gradientBG, m_gradient);
    if (event->VipReq < 1) ContestPictures::Show(event->EventIcon, rbeIcon, m_icon);
    else if (rbeIcon) rbeIcon->SetSprite(eventIconVIPSprite);
    timerCountdown->SetEndTime(event->EndTime);
    const Ptr<RBEUser> progress = user ? user : RBEManager::Instance()->GetRBEUser(event->ID);
    const Ptr<RewardEntry> chase = progress ? progress->GetChaseReward() : nullptr;
    Switch(chaseRewardGroup, bool(chase));
    Empty(chaseRewardParent);
    if (chase && chaseRewardParent)
        Instantiate(rewardTileTemplate, chaseRewardParent)->GetComponentBelow<RewardTileScript>()->Populate(chase);
}

static void LeadToFactions()
{
    RBEManager::Instance()->isAvoidBroadcasting = true; // the home would tell of the next contest first
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.alliance");
}

void RBEBroadcastingStartEventController_R44::OnViewEventClicked()
{
    if (!MayEnterContest(*_eventData, LeadToFactions)) return;
    if (RBEManager::Instance()->GetRBEUser(_eventData->ID)) return Enter(_eventData);
    const auto answered = [event = _eventData](bool, const Value&) { Enter(event); };
    const Ptr<TFServerOp> request = Multiplayer::GetRulesBasedEventsProgress(answered);
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

// A contest that feeds another opens within that one.
void RBEBroadcastingStartEventController_R44::Enter(const Ptr<RBEEventData>& event)
{
    UIManager::Instance()->QueuePop<RBEBroadcastingController_R44>();
    if (!event->IsFeederRBE()) return RBEEventListController::OnOpenEvent(event);
    RBEManager& contests = *RBEManager::Instance();
    for (const std::string& id : event->ParentIDs) {
        const Ptr<RBEEventData> parent = RBEEventDataManager::Instance().GetData(id);
        if (!parent || !parent->IsActive) continue;
        contests.currentEvent = event;
        UIManager::Instance()->QueuePush("frontEnd_feeder_rbe_controller_r44",
            New<ScreenInfo>(ScreenInfo{{"Event", event},
                {"ListFeederRBE", contests.GetListFeederRBE(parent->FeederIds, /*getUpcomingRBE*/ false)}, {"EventParent", parent}}));
        return;
    }
}
