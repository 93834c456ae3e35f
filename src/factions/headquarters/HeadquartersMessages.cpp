// What the server tells of the headquarters of the player's faction.
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/chat/HealHelp.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/DeveloperEvents.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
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
    ICMultiplayerEvent::onPersonalStoreChangedFull(); // the shop may be open already
    const Ref<FactionManager_r47>& home = FactionManager_r47::Instance();
    if (!home) return;
    home->GetFactionR23DoneButError = !isRead;
    home->GetFactionR23Done = true;
}

// Behind the faction come the player's own calls for healing.
static void ProcessPlayerFactionAndSyndicate(Type type, MessageCursor data)
{
    ProcessPlayerFaction(type, data);
    if (ICMultiplayer::CodeOf(type) == 0 && data.MoveNext()) HealHelp::TakeCalls(data.Current(), HealHelp::Known::Stays);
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

// How often each member has healed others, and all together.
static void ProcessPlayerFactionHealCounter(MessageCursor data)
{
    const Value helps = TFUtils::TryLoadDict(data.Current(), "helps");
    if (!helps.IsMap() || !AllianceManager::IsInFaction()) return;
    Map<std::string, int> counts;
    for (const auto& [member, count] : helps.Map()) counts.Set(member, TFUtils::LoadInt(helps, member, 0));
    AllianceManager::Instance()->PlayerAlliance->helpsCount = std::move(counts);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_PLAYER_FACTION, ProcessPlayerFaction);
    hub.On(Type::GET_PLAYER_FACTION_AND_SYNDICATE, ProcessPlayerFactionAndSyndicate);
    hub.On(Type::GET_FACTION_STATE, ProcessFactionState);
    hub.On(Type::FACTION_STATE_CHANGED, ProcessHandleFactionStateChanged);
    hub.On(Type::UPDATE_FACTION_INVENTORY, Granted(ProcessUpdateFactionInventory));
    hub.On(Type::UPDATE_R47_FACTION_CREDIT, Granted(ProcessHandleUpdateR47FactionCredit));
    hub.On(Type::UPDATE_HEAL_COUNTER, Granted(ProcessPlayerFactionHealCounter));

    using namespace ICMultiplayerEvent;
    hub.On(Type::CHEAT_FACTION_LEVEL_AND_EXP, Granted([](MessageCursor) { onProcessCheatLevelAndExp(); }));
    hub.On(Type::CHEAT_FACTION_MISSION_JOIN, Granted([](MessageCursor) { onProcessCheatJoinMission(); }));
    hub.On(Type::CHEAT_MISSION_RUSH_TOKEN, Granted([](MessageCursor) { onProcessCheatMissionRushToken(); }));
    hub.On(Type::CHEAT_FACTION_TIER_UP_ITEMS, Granted([](MessageCursor) { onProcessCheatFactionTierUpItems(); }));
    for (const Type type : {Type::UPDATE_FACTION_CREDIT, Type::CHEAT_FACTION_EXP, Type::CHEAT_FACTION_CURRENCY,
             Type::CHEAT_USER_MERCH_STORE, Type::TEST_FACTION_BONUSOBJECTIVE})
        hub.On(type, ICMultiplayer::ReportRefusal); // what they change comes by itself
});
