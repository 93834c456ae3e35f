#include "app/home/FrontEndRequest.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/SpindleSessionManager.h"
#include "campaign/CampaignRequests.h"
#include "campaign/PVEManager_R46.h"
#include "data/GameConstants.h"
#include "engine/system/Preferences.h"
#include "events/calendar/CalendarRequests.h"
#include "events/calendar/DailyRewardNoticeNode.h"
#include "events/calendar/GameNoticeNode.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEManager.h"
#include "events/league/LeagueRequests.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRequests.h"
#include "events/missions/MissionManager.h"
#include "events/returning/ReturningRequests.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "gacha/boxes/SBGManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/EquipmentRequests.h"
#include "net/ICMultiplayer.h"
#include "store/StoreRequests.h"
#include "tutorial/TutorialController.h"

static constexpr float kOnce = 100000; // for as long as the front end stands

// The profile remembers over a restart which broadcasts the player has had.
static void RestoreBroadcastTimestamp()
{
    uint64_t& last = ICMultiplayer::Instance()->broadcastLastTimestamp;
    last = std::max(last, PlayerInfoScript::Player().MultiplayerBroadcastTimeLast);
}

static Ptr<TFServerOp> GetMonthlyCalendarNotifications(MessageCallback done)
{
    TutorialController* tutorials = TutorialController::Instance().get();
    if (tutorials && tutorials->IsAnyTutorialActive()) return nullptr;
    PlayerInfoScript::Instance()->DidShowTorvoIntro();   // on another device, perhaps
    if (PlayerInfoScript::Instance()->HasTorvoQuest()) { // its introduction comes first
        const bool isIntroduced = Preferences::GetInt(GameConstants::HasPlayedTorvoQuestIntro) == 1;
        if (!isIntroduced || !tutorials || !tutorials->IsBlockComplete("Torvo_Quest_Intro_R33")) return nullptr;
    }
    RestoreBroadcastTimestamp();
    return Multiplayer::GetMonthlyCalendar([done](bool, const Value& data) {
        done(true, data);
        if (MainMenuController::HasInstance()) MainMenuController::Instance()->StartMonthlyCalendarSequence();
    });
}

static Ptr<TFServerOp> GetNewPVEData(MessageCallback done)
{
    PVEManager_R46& campaign = PlayerInfoScript::Books();
    if (!campaign.NeedsPVEData()) return nullptr;
    campaign.IsRequestGetData = true;
    return PVEManager_R46::AskForData(std::move(done));
}

// The home tells then which of them have ended.
static Ptr<TFServerOp> GetContests(MessageCallback done = nullptr)
{
    return Multiplayer::GetRulesBasedEventsProgress([done = std::move(done)](bool success, const Value& data) {
        done(success, data);
        if (MainMenuController::HasInstance()) MainMenuController::Instance()->OnGetRBEEventProgress(success, data);
    });
}

static Ptr<TFServerOp> GetRBEEvents(MessageCallback done)
{
    RBEManager& events = *RBEManager::Instance();
    if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE) || events.requestedGetActiveEvent) return nullptr;
    events.requestedGetActiveEvent = true;
    return GetContests(std::move(done));
}

// Joins the events that the player may join, then asks for the progress in all of them.
static Ptr<TFServerOp> UpdateRBEEvents(MessageCallback done)
{
    if (PlayerInfoScript::Instance()->isNewBie) return nullptr;
    List<std::string> joinable;
    if (PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::LORBE)) joinable = RBEManager::Instance()->CheckIfAnyRBEJoinable();
    if (joinable.empty()) return GetContests(std::move(done));
    return Multiplayer::UpdateRulesBasedEvent(joinable, {}, [done = std::move(done)](bool success, const Value& data) {
        GetContests()->Execute();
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
    return Multiplayer::GetRcProgress(std::move(done));
}

static Ptr<TFServerOp> GetInvasion(MessageCallback done)
{
    FactionInvasionManager_R28* invasion = FactionInvasionManager_R28::Instance().get();
    return invasion && invasion->CanRequestGetInvationData() ? Multiplayer::GetInvasionData(std::move(done)) : nullptr;
}

// New notifications replace the notices of daily and rank rewards that the player has not seen yet.
static void KeepNotifications()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    player.MultiplayerBroadcastTimeLast = ICMultiplayer::Instance()->broadcastLastTimestamp;
    if (!ICMultiplayer::Instance()->notifications().empty())
        std::erase_if(player.Notices, [](const Ptr<GameNoticeNode>& notice) {
            return notice->Type() == "DailyRewardNoticeNode" || notice->Type() == "RankupRewardNoticeNode";
        });
    PlayerInfoScript::Instance()->SaveWP();
}

static Ptr<TFServerOp> GetPVPNotifications(MessageCallback done)
{
    BottomMenuController* menu = BottomMenuController::Instance().get();
    if (!menu || !menu->IsMenuUnlocked(MenuType::PVPHub)) return nullptr;
    RestoreBroadcastTimestamp();
    return ICMultiplayer::Instance()->RetrieveNotifications([done](bool success, const Value& data) {
        done(true, data);
        if (success) KeepNotifications();
    });
}

static Ptr<TFServerOp> GetBeltRunes(MessageCallback done)
{
    BeltRuneManager_R39& belts = *PlayerInfoScript::Resources().GetBeltRuneManager();
    const bool isKept = belts.LoadDataFromLocalCache();
    return isKept && !belts.LocalCacheNeedUpdated() ? nullptr : Multiplayer::GetBeltRuneData(std::move(done));
}

static Ptr<TFServerOp> GetRewardCount(MessageCallback done)
{
    return Multiplayer::GetMailsUnreadCount(
        "PVP,FACTIONFEUD,FACTIONREWARD,INVASION,VERSUS_REWARD,BELT_RUNE,PORTAL_IAP,BELT_RUNE_FULL,FACTIONBOSS", std::move(done));
}

static Ptr<TFServerOp> GetInbox(MessageCallback done)
{
    return MailManager::Instance()->FetchMailboxR37({"Inbox", "PVP", "FACTIONFEUD", "FACTIONBOSS"}, std::move(done));
}

// The odd jobs. What he does counts for them from the day's first list on.
static Ptr<TFServerOp> GetMissions(MessageCallback done)
{
    if (PlayerInfoScript::Instance()->HasTorvoQuest() || !MissionManager::Instance()) return nullptr; // a newcomer has other tasks
    return MissionManager::GetMissions(std::move(done));
}

std::vector<FrontEndRequest> FrontEndRequest::All()
{
    using Type = RequestType;
    return {
        {Type::Setting, 100, Multiplayer::GetClientSetting},
        {Type::MonthlyCalendar, 285, GetMonthlyCalendarNotifications},
        {Type::Mission, 290, GetMissions},
        {Type::NewPVEData, 300, GetNewPVEData},
        {Type::Inventory, 220},
        {Type::RBEEvents, kOnce, GetRBEEvents},
        {Type::RBEEventsUpdate, 300, UpdateRBEEvents},
        {Type::PlayerLeague, kOnce, GetPlayerLeague},
        {Type::GetMomentPoster, kOnce, Multiplayer::GetMomentPosters},
        {Type::GetRcProgress, kOnce, GetRcProgress},
        {Type::DailyBag, 240},
        {Type::RewardCount, 245, GetRewardCount},
        {Type::Inbox, 245, GetInbox},
        {Type::Invasion, 235, GetInvasion},
        {Type::PVPNotifications, 265, GetPVPNotifications},
        {Type::SocialBoxGacha, 325, SBGManager::GetActiveSBG},
        {Type::BeltRune, 300, GetBeltRunes},
        {Type::GetOffersSBL, 245, Multiplayer::GetOfferSBL},
    };
}

bool FrontEndRequest::CanMakeRequest()
{
    if (!isFirstTime && totalElapsedSeconds <= interval) return false;
    totalElapsedSeconds = 0;
    isFirstTime = false;
    return true;
}
