// Smaller news of factions, and what only developers ask for.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "factions/FactionEvents.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceMessages.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/SimplePopupController.h"

using namespace AllianceMessages;
using Type = ICMPMessageType;

// [[standing]] as JSON; a new player has none.
static void ProcessGetPlayerProfile(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::PLAYERNOTFOUND) || HasFailed(type)) return;
    const Value profile = Json::Parse(Payload(data).Text(0));
    if (profile.IsList() && profile.Count() > 0) AllianceManager::Instance()->LoadPlayerDataFromDict(profile[0]);
}

static Routine ShowBadges()
{
    co_await Until([] { return bool(BottomMenuController::Instance()); });
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->FactionBottomBadgeChildChanged();
}

static void ProcessHandleGetFactionBadges(Type type, MessageCursor data)
{
    if (const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance()) start->ShouldWaitForFactionBadgeData = false;
    if (ICMultiplayer::IsRefused(type)) return;
    FactionManager_r47::Instance()->ProcessGetFactionBadgesResponse(data.Current());
    ICMultiplayer::Instance()->StartRoutine(ShowBadges());
}

static void ProcessDoesAllianceExist(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0) ICMultiplayerEvent::onProcessDoesAllianceExist(data.Current().To<bool>());
}

// [_, funds]
static void ProcessUpdateAllianceFunds(Type, MessageCursor data)
{
    AllianceManager::Instance()->PlayerAlliance->Funds = Payload(data)[1].To<float>();
}

static void ProcessBuyAllianceColor(Type type, MessageCursor data)
{
    const Payload values(data);
    if (!HasFailed(type) && IsOwn(values.Text(0))) AllianceManager::Instance()->PlayerAlliance->AvailableColors.Add(values.Text(1));
}

static void ShowStatus(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    const bool isFaction = type == Type::CHECK_FACTION_STATUS;
    SimplePopupController::Instance()->ShowPrompt(isFaction ? "Check Faction Status" : "Check Player Status",
        (isFaction ? "FACTION STATUS: " : "Player STATUS: ") + ToUpper(data.Current().To<std::string>()), nullptr, nullptr);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PLAYER_PROFILE, ProcessGetPlayerProfile);
    hub.On(Type::GET_FACTION_BADGES_RESPONSE, ProcessHandleGetFactionBadges);
    hub.On(Type::DOES_ALLIANCE_EXIST, ProcessDoesAllianceExist);
    hub.On(Type::UPDATE_ALLIANCE_FUNDS, ProcessUpdateAllianceFunds);
    hub.On(Type::BUY_ALLIANCE_COLOR, ProcessBuyAllianceColor);
    hub.On(Type::CHECK_FACTION_STATUS, ShowStatus);
    hub.On(Type::CHECK_PLAYER_STATUS, ShowStatus);
    // Their senders go on by themselves.
    for (const Type type :
        {Type::MIGRATE_ALLIANCE_DATA, Type::SYNDICATE_SEND_MESSAGE, Type::SYNDICATE_PURCHASE_LOGO, Type::ADD_ALLIANCE_STORE_ITEM,
            Type::REMOVE_ALLIANCE_STORE_ITEM, Type::UP_VOTE_ALLIANCE_CATALOG_ITEM, Type::DOWN_VOTE_ALLIANCE_CATALOG_ITEM,
            Type::BUY_ALLIANCE_STORE_ITEM, Type::FAKE_PLAYER_STATUS, Type::ADD_REGULAR_MEMBERS, Type::ADD_INREGULAR_MEMBERS})
        hub.On(type, ICMultiplayer::ReportRefusal);
});
