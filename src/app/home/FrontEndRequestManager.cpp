#include "app/home/FrontEndRequestManager.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/home/FrontEndManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/Follow.h"
#include "core/ServerHours.h"
#include "engine/core/Guard.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "events/contests/RBEManager.h"
#include "net/ICMultiplayer.h"
#include "tutorial/NewbieModularFTUEController.h"

DESCRIBE(FrontEndRequestManager) { SCENE("FrontEndScene"); }

using Type = FrontEndRequest::RequestType;

static constexpr float RETRY_QUEUE_SECONDS = 5;
static constexpr double offsetTimeToSendRequest = 0.25;

FrontEndRequest* FrontEndRequestManager::GetRBEFrontEndRequest()
{
    for (FrontEndRequest& request : requestList)
        if (request.type == Type::RBEEventsUpdate) return &request;
    return nullptr;
}

void FrontEndRequestManager::OnEnabled()
{
    Follow(this, SceneManager::onSceneLoaded, &FrontEndRequestManager::OnSceneLoaded);
    Follow(this, ServerHours::onNewHour, &FrontEndRequestManager::AskAnew);
}

// Whatever has begun or ended shows at once, also on the page that lies in front.
void FrontEndRequestManager::AskAnew()
{
    for (FrontEndRequest& request : requestList) request.isFirstTime = true;
    m_asksEverywhere = true;
}

void FrontEndRequestManager::OnSceneLoaded(Ref<Scene>, LoadMode)
{
    if (SceneFlowManager::InBattleScene()) GetRBEFrontEndRequest()->isFirstTime = true; // a battle earns points
}

bool FrontEndRequestManager::IsPlayerAtHome() const
{
    return FrontEndManager::isOnFrontEnd() && FrontEndManager::Instance() &&
           (FrontEndManager::Instance()->isOnHomeScreen || m_asksEverywhere) && NewbieModularFTUEController::IsModularFTUECompleted() &&
           StartupCompleteTracker::HasTrackedStartupComplete;
}

void FrontEndRequestManager::OnFrame()
{
    if (requesting) return;
    if (queueList.empty()) QueueWhatIsDue();
    if (!queueList.empty() && Clock::Game() >= m_notBefore) StartServerOp();
}

void FrontEndRequestManager::QueueWhatIsDue()
{
    const bool isAtHome = IsPlayerAtHome();
    if (isAtHome) m_asksEverywhere = false;
    for (FrontEndRequest& request : requestList) {
        request.Update(Clock::GameDelta());
        if (isAtHome && request.CanMakeRequest()) Guarded("home polling " + NameOf(request.type), [&] { Queue(request); });
    }
}

void FrontEndRequestManager::Queue(const FrontEndRequest& request)
{
    if (!request.build) return queueList.push_back({request.type, nullptr});
    if (const Ptr<TFServerOp> op = request.build(Bind(this, &FrontEndRequestManager::GenericCallback)))
        queueList.push_back({request.type, op});
}

void FrontEndRequestManager::StartServerOp()
{
    if (Clock::Real() - lastCheckSendRequest < offsetTimeToSendRequest) return;
    lastCheckSendRequest = Clock::Real();
    if (ICMultiplayer::IsBlocked()) {
        m_notBefore = Clock::Game() + RETRY_QUEUE_SECONDS;
        return;
    }
    requesting = true;
    SendRequest(queueList.front());
}

static bool OnGetRBEProgress(ICMPMessageType)
{
    RBEManager::Instance()->CheckRBEBroadcastingPopup();
    return true;
}

// Events and league are asked for only once, so the hub watches them and repeats them if need be.
void FrontEndRequestManager::SendRequest(ServerOpQueueItem item)
{
    if (!item.op) return ServerOpDone(true);
    ICMultiplayer& hub = *ICMultiplayer::Instance();
    if (item.requestType == Type::RBEEvents)
        hub.WatchInBackground(ICMPMessageType::GET_RULES_BASED_EVENTS_PROGRESS, OnGetRBEProgress, item.op);
    if (item.requestType == Type::PlayerLeague) hub.WatchInBackground(ICMPMessageType::GET_PLAYER_LEAGUE_DATA, nullptr, item.op);
    item.op->IfLost(Bind(this, [](FrontEndRequestManager& self, bool) { self.ServerOpDone(false); }))->Execute();
}

// What has failed waits for its next turn.
void FrontEndRequestManager::ServerOpDone(bool success)
{
    if (!requesting || !NewbieModularFTUEController::IsModularFTUECompleted()) return;
    queueList.pop_front();
    requesting = false;
    if (!success) m_notBefore = Clock::Game() + RETRY_QUEUE_SECONDS;
}
