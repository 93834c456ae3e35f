// What the server tells of the headquarters of the player's faction.
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"

using Type = ICMPMessageType;

// The home opens once this and two other answers have come, whatever they say.
static void ProcessPlayerFaction(Type type, MessageCursor data)
{
    FactionManager::MakeInstance();
    const bool isRead = !ICMultiplayer::IsRefused(type) && Guarded("the record of the faction", [&] {
        FactionManager::Instance()->PlayerFaction->LoadFromDict(data.Current());
    });
    const Ref<FactionManager_r47>& home = FactionManager_r47::Instance();
    if (!home) return;
    home->GetFactionR23DoneButError = !isRead;
    home->GetFactionR23Done = true;
}

static void ProcessFactionState(Type type, MessageCursor data)
{
    const bool isRefused = ICMultiplayer::IsRefused(type);
    if (!isRefused || ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::FACTIONFEUDMAINTENANCE)) UIManager::enableFF = !isRefused;
    if (!isRefused && FactionManager::Instance()) FactionManager::Instance()->PlayerFaction->UpdateFromDict(data.Current());
}

static void ProcessHandleFactionStateChanged(Type, MessageCursor)
{
    if (const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>()) home->GetFactionState();
}

static void ProcessUpdateFactionInventory(MessageCursor data)
{
    if (FactionManager::Instance()) FactionManager::Instance()->PlayerFaction->playerFactionInventorydata.LoadFromDict(data.Current());
}

static void ProcessHandleUpdateR47FactionCredit(MessageCursor data)
{
    constexpr std::string_view kCredit = "R47_FactionCurrency";
    const int total = TFUtils::LoadInt(data.Current(), "total");
    PlayerInfoScript::Resources().SetCurrency(kCredit, total);
    if (TFUtils::LoadBool(data.Current(), "is_faction_mission", false))
        LKAnalyticsManager::TrackFactionCurrencyTransaction(
            kCredit, TFUtils::LoadInt(data.Current(), "amount", 0), total, LKAnalyticsTransaction::Make("rewards", "faction_mission"));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PLAYER_FACTION, ProcessPlayerFaction);
    hub.On(Type::GET_PLAYER_FACTION_AND_SYNDICATE, ProcessPlayerFaction); // the calls for healing behind it come again with the chat
    hub.On(Type::GET_FACTION_STATE, ProcessFactionState);
    hub.On(Type::FACTION_STATE_CHANGED, ProcessHandleFactionStateChanged);
    hub.On(Type::UPDATE_FACTION_INVENTORY, Granted(ProcessUpdateFactionInventory));
    hub.On(Type::UPDATE_R47_FACTION_CREDIT, Granted(ProcessHandleUpdateR47FactionCredit));
    hub.On(Type::UPDATE_FACTION_CREDIT, ICMultiplayer::ReportRefusal);
});
