#include "net/FrontEndRequestManager.h"

#include "analytics/StartupCompleteTracker.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/PVEManager_R46.h"
#include "data/GameConstants.h"
#include "engine/scene/Scene.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "events/GameNoticeNode.h"
#include "events/MailManager.h"
#include "events/RBEManager.h"
#include "factions/FactionInvasionManager_R28.h"
#include "items/BeltRuneManager_R39.h"
#include "net/FrontEndManager.h"
#include "net/ICMultiplayer.h"
#include "net/requests/BoxGachaRequests.h"
#include "net/requests/CampaignRequests.h"
#include "net/requests/EquipmentRequests.h"
#include "net/requests/EventRequests.h"
#include "net/requests/InvasionRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/PlayerRequests.h"
#include "net/requests/StoreRequests.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

DESCRIBE(FrontEndRequestManager) { SCENE("FrontEndScene"); }

using Type = FrontEndRequest::RequestType;

static constexpr float RETRY_QUEUE_SECONDS = 5;
static constexpr double offsetTimeToSendRequest = 0.25;
static constexpr float kOnce = 100000; // for as long as the front end stands

// ---- What is asked, and when there is reason to

static Ptr<TFServerOp> GetMonthlyCalendar(MessageCallback done)
{
    TutorialController* tutorials = TutorialController::Instance().get();
    if (tutorials && tutorials->IsAnyTutorialActive()) return nullptr;
    if (PlayerInfoScript::Instance()->HasTorvoQuest()) { // its introduction comes first
        const bool isIntroduced = Preferences::GetInt(GameConstants::HasPlayedTorvoQuestIntro) == 1;
        if (!isIntroduced || !tutorials || !tutorials->IsBlockComplete("Torvo_Quest_Intro_R33")) return nullptr;
    }
    return Multiplayer::GetMonthlyCalendar(std::move(done));
}

static Ptr<TFServerOp> GetNewPVEData(MessageCallback done)
{
    PVEManager_R46& campaign = *PlayerInfoScript::Instance()->SaveData->PVEManager_R46;
    if (campaign.IsRequestGetData || !campaign.PlayerCanAccessTicketedEvent()) return nullptr;
    campaign.IsRequestGetData = true;
    return Multiplayer::GetNewPVEData(std::move(done));
}

static Ptr<TFServerOp> GetRBEEvents(MessageCallback done)
{
    RBEManager& events = *RBEManager::Instance();
    if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE) || events.requestedGetActiveEvent) return nullptr;
    events.requestedGetActiveEvent = true;
    return Multiplayer::GetRulesBasedEventsProgress(std::move(done));
}

// Joins the events that the player may join, then asks how far he is in all of them.
static Ptr<TFServerOp> UpdateRBEEvents(MessageCallback done)
{
    if (PlayerInfoScript::Instance()->isNewBie) return nullptr;
    List<std::string> joinable;
    if (PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LORBE)) joinable = RBEManager::Instance()->CheckIfAnyRBEJoinable();
    if (joinable.empty()) return Multiplayer::GetRulesBasedEventsProgress(std::move(done));
    return Multiplayer::UpdateRulesBasedEvent(joinable, {}, [done = std::move(done)](bool success, const Value& data) {
        Multiplayer::GetRulesBasedEventsProgress()->Execute();
        done(true, data);
    });
}

static Ptr<TFServerOp> GetPlayerLeague(MessageCallback done)
{
    return Multiplayer::GetPlayerLeague(PlayerInfoScript::League().LocalLastUpdatedTime(), std::move(done));
}

static Ptr<TFServerOp> GetRcProgress(MessageCallback done)
{
    if (!SpindleSessionManager::Instance()->IsInReactivationProgress) return nullptr;
    return Multiplayer::GetRcProgress(PlayerInfoScript::League().CurrentLeagueLevel(), std::move(done));
}

static Ptr<TFServerOp> GetInvasion(MessageCallback done)
{
    FactionInvasionManager_R28* invasion = FactionInvasionManager_R28::Instance().get();
    return invasion && invasion->CanRequestGetInvationData() ? Multiplayer::GetInvasionData(std::move(done)) : nullptr;
}

static Ptr<TFServerOp> GetPVPNotifications(MessageCallback done)
{
    BottomMenuController* menu = BottomMenuController::Instance().get();
    if (!menu || !menu->IsMenuUnlocked(MenuType::PVPHub)) return nullptr;
    ICMultiplayer& hub = *ICMultiplayer::Instance();
    hub.broadcastLastTimestamp = std::max(hub.broadcastLastTimestamp, PlayerInfoScript::Player().MultiplayerBroadcastTimeLast);
    return hub.RetrieveNotifications(std::move(done));
}

// Results take the place of what was still to be said about days and ranks.
static void OnPVPNotifications(bool success)
{
    if (!success) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.MultiplayerBroadcastTimeLast = ICMultiplayer::Instance()->broadcastLastTimestamp;
    if (!ICMultiplayer::Instance()->notifications().empty())
        std::erase_if(player.Notices, [](const Ptr<GameNoticeNode>& notice) {
            return notice->Type() == "DailyRewardNoticeNode" || notice->Type() == "RankupRewardNoticeNode";
        });
    PlayerInfoScript::Instance()->SaveWP();
}

static Ptr<TFServerOp> GetBeltRunes(MessageCallback done)
{
    BeltRuneManager_R39& belts = *PlayerInfoScript::Resources().GetBeltRuneManager();
    const bool isKept = belts.LoadDataFromLocalCache();
    return isKept && !belts.LocalCacheNeedUpdated() ? nullptr : Multiplayer::GetBeltRuneData(std::move(done));
}

FrontEndRequestManager::FrontEndRequestManager()
    : requestList{
          {Type::Setting, 100, [](MessageCallback done) { return Multiplayer::GetClientSetting(done); }},
          {Type::MonthlyCalendar, 285, GetMonthlyCalendar,
              [](bool) {
                  if (MainMenuController::Instance()) MainMenuController::Instance()->StartMonthlyCalendarSequence();
              }},
          {Type::NewPVEData, 300, GetNewPVEData},
          {Type::RBEEvents, kOnce, GetRBEEvents, [](bool) { RBEManager::Instance()->CheckRBEBroadcastingPopup(); }},
          {Type::RBEEventsUpdate, 300, UpdateRBEEvents},
          {Type::PlayerLeague, kOnce, GetPlayerLeague},
          {Type::GetMomentPoster, kOnce, [](MessageCallback done) { return Multiplayer::GetMomentPosters(done); }},
          {Type::GetRcProgress, kOnce, GetRcProgress},
          {Type::RewardCount, 245,
              [](MessageCallback done) {
                  return Multiplayer::GetMailsUnreadCount(
                      "PVP,FACTIONFEUD,FACTIONREWARD,INVASION,VERSUS_REWARD,BELT_RUNE,PORTAL_IAP,BELT_RUNE_FULL,FACTIONBOSS", done);
              }},
          {Type::Inbox, 245,
              [](MessageCallback done) {
                  return MailManager::Instance()->FetchMailboxR37({"Inbox", "PVP", "FACTIONFEUD", "FACTIONBOSS"}, done);
              }},
          {Type::Invasion, 235, GetInvasion},
          {Type::PVPNotifications, 265, GetPVPNotifications, OnPVPNotifications},
          {Type::SocialBoxGacha, 325, [](MessageCallback done) { return Multiplayer::SBGGetActiveEvents(done); }},
          {Type::BeltRune, 300, GetBeltRunes},
          {Type::GetOffersSBL, 245, [](MessageCallback done) { return Multiplayer::GetOfferSBL(done); }},
      }
{
}

// ---- One after another

bool FrontEndRequest::CanMakeRequest()
{
    if (!isFirstTime && totalElapsedSeconds <= interval) return false;
    totalElapsedSeconds = 0;
    isFirstTime = false;
    return true;
}

FrontEndRequest* FrontEndRequestManager::GetRBEFrontEndRequest()
{
    for (FrontEndRequest& request : requestList)
        if (request.type == Type::RBEEventsUpdate) return &request;
    return nullptr;
}

void FrontEndRequestManager::OnEnabled() { SceneManager::onSceneLoaded += Bind(this, &FrontEndRequestManager::OnSceneLoaded); }
void FrontEndRequestManager::OnDisabled() { SceneManager::onSceneLoaded -= Bind(this, &FrontEndRequestManager::OnSceneLoaded); }

void FrontEndRequestManager::OnSceneLoaded(Ref<Scene>, LoadMode)
{
    if (SceneFlowManager::InBattleScene()) GetRBEFrontEndRequest()->isFirstTime = true; // a battle earns points
}

bool FrontEndRequestManager::IsPlayerAtHome()
{
    return FrontEndManager::isOnFrontEnd() && FrontEndManager::Instance() && FrontEndManager::Instance()->isOnHomeScreen &&
           NewbieModularFTUEController::IsModularFTUECompleted() && StartupCompleteTracker::HasTrackedStartupComplete;
}

void FrontEndRequestManager::OnFrame()
{
    if (requesting) return;
    if (queueList.empty()) AskWhatIsDue();
    else if (Clock::Game() >= m_notBefore && Clock::Real() - lastCheckSendRequest >= offsetTimeToSendRequest) StartServerOp();
}

void FrontEndRequestManager::AskWhatIsDue()
{
    const bool isAtHome = IsPlayerAtHome();
    for (FrontEndRequest& request : requestList) {
        request.totalElapsedSeconds += Clock::GameDelta();
        if (!isAtHome || !request.CanMakeRequest()) continue;
        Guarded("home polling " + NameOf(request.type), [&] {
            const Ptr<TFServerOp> operation =
                request.build(Bind(this, [&request](FrontEndRequestManager& self, bool success, const Value&) {
                    if (request.onDone) Guarded("home polling " + NameOf(request.type), [&] { request.onDone(success); });
                    self.ServerOpDone(success || request.onDone);
                }));
            if (operation)
                queueList.push_back(
                    {&request, operation->IfLost(Bind(this, [](FrontEndRequestManager& self, bool) { self.ServerOpDone(false); }))});
        });
    }
}

void FrontEndRequestManager::StartServerOp()
{
    lastCheckSendRequest = Clock::Real();
    if (ICMultiplayer::IsBlocked()) {
        m_notBefore = Clock::Game() + RETRY_QUEUE_SECONDS;
        return;
    }
    requesting = true;
    queueList.front().request->Execute();
}

// What failed waits for its next turn.
void FrontEndRequestManager::ServerOpDone(bool success)
{
    if (!requesting) return;
    requesting = false;
    if (queueList.front().from->type == Type::BeltRune)
        PlayerInfoScript::Resources().GetBeltRuneManager()->LocalLastUpdatedTime = PlayerInfoScript::Player().BR_LastedUpdateTime;
    queueList.pop_front();
    if (!success) m_notBefore = Clock::Game() + RETRY_QUEUE_SECONDS;
}
