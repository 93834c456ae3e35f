// What the server says of the faction's outings.
#include "core/TFUtils.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/OutingEvents.h"
#include "factions/expeditions/RushMissionResponeData.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionManager.h"
#include "net/Granted.h"

void GetFactionMissionJoinedMemberResponse::LoadFromDict(const Value& record)
{
    userID = TFUtils::LoadString(record, "user_id", "");
    userName = TFUtils::LoadString(record, "name", "");
    role = TFUtils::LoadString(record, "role", "");
    level = TFUtils::LoadInt(record, "level", 0);
    joinedSSCount = TFUtils::LoadInt(record, "ss_count", 0);
    lastOnline = TFUtils::LoadLong(record, "last_online", 0);
}

void FactionMissionRewardsData::LoadFormDict(const Value& reply)
{
    merchItems = TFUtils::TryLoadList<int>(reply, "rewards").value_or(List<int>());
    currencyAmount = merchItems.empty() ? 0 : merchItems.front();
    if (!merchItems.empty()) merchItems.RemoveAt(0);
}

static constexpr const char *kCannotJoin = "!!ERROR_JOIN_MISISON", *kCannotRush = "!!R26_ERROR_RUSH_MISSION";
static constexpr RefusalText kJoinRefusals[] = {{-7019, kCannotJoin, "!!R26_FACTION_MISSION_ERROR_CODE_7019"},
    {-7020, kCannotJoin, "!!R26_FACTION_MISSION_ERROR_CODE_7020"}, {-7021, kCannotJoin, "!!R26_FACTION_MISSION_ERROR_CODE_7021"},
    {-7024, kCannotJoin, "!!R26_FACTION_MISSION_ERROR_CODE_7024"}, {-7030, kCannotJoin, "!!R26_FACTION_MISSION_ERROR_CODE_7030"},
    {0, kCannotJoin, "!!R26_FACTION_MISSION_SERVER_ERROR_DEFAULT"}};
static constexpr RefusalText kRushRefusals[] = {{-7022, kCannotRush, "!!R26_FACTION_MISSION_ERROR_CODE_7022"},
    {-7025, kCannotRush, "!!R26_FACTION_MISSION_ERROR_CODE_7025"}, {-7026, kCannotRush, "!!R26_FACTION_MISSION_ERROR_CODE_7026"},
    {0, kCannotRush, "!!SERVER_RESPONSE_COMMON"}};

static void ProcessRushFactionMission(MessageCursor data)
{
    RushMissionResponeData result;
    result.LoadFromDict(data.Current());
    ICMultiplayerEvent::onProcessRushFactionMission(result);
}

static void ProcessClaimFactionMissionReward(MessageCursor data) { ICMultiplayerEvent::onProcessClaimFactionMissionReward(data.Current()); }

// The lessons are over: from now on the real missions show.
static void ProcessTutorialClaimFactionMissionReward(MessageCursor data)
{
    const Value office = TFUtils::TryLoadDict(data.Current(), "pr_office");
    if (office.IsMap() && FactionManager::Instance())
        FactionManager::Instance()->PlayerFaction->PlayerFactionPROffice->LoadFromDict(office, /*mayTeach=*/false);
    ProcessClaimFactionMissionReward(data);
}

static void ProcessGetFactionMissionJoinedMember(MessageCursor data)
{
    List<GetFactionMissionJoinedMemberResponse> members;
    const Value list = TFUtils::LoadList(data.Current(), "joined_members");
    for (const Value& record : list.List()) {
        members.Add({});
        members.back().LoadFromDict(record);
    }
    ICMultiplayerEvent::onGetFactionMissionJoinedMembers(members);
}

static const bool s_outings = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    using enum ICMPMessageType;
    hub.On(JOIN_FACTION_MISSION, [](ICMPMessageType type, MessageCursor) { IsRefused(type, kJoinRefusals); }); // the roster has a callback
    hub.On(RUSH_FACTION_MISSION, Granted(ProcessRushFactionMission, kRushRefusals));
    hub.On(CLAIM_FACTION_MISSION_REWARD, Granted(ProcessClaimFactionMissionReward));
    hub.On(TUTORIAL_CLAIM_FACTION_MISSION_REWARD, Granted(ProcessTutorialClaimFactionMissionReward));
    hub.On(FACTION_MISSION_JOINED_MEMBER, Granted(ProcessGetFactionMissionJoinedMember));
});
