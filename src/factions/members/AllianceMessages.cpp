// What the server says of the player's faction, of its members, and of other factions.
#include "factions/members/AllianceMessages.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSManager.h"
#include "battle/rules/LRGlobals.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPermissionData.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "ui/popups/ToastController.h"

using namespace AllianceMessages;
using Type = ICMPMessageType;
using Result = AllianceProcessResult;

static AllianceManager& Factions() { return *AllianceManager::Instance(); }
static AllianceData& Own() { return *Factions().PlayerAlliance; }

// ---- For all of them

Payload::Payload(MessageCursor data)
{
    do m_values.Add(data.Current());
    while (data.MoveNext());
}
const Value& Payload::operator[](size_t place) const
{
    static const Value none;
    return place < m_values.size() ? m_values[place] : none;
}
List<std::string> Payload::Texts(size_t place) const
{
    const std::string text = Text(place);
    return text.empty() ? List<std::string>() : TFUtils::LoadList<std::string>(ValueMap{{"ids", Json::Parse(text)}}, "ids");
}

bool AllianceMessages::HasFailed(Type type) { return ICMultiplayer::IsRefused(type) || ICMultiplayer::CodeOf(type) != 0; }
bool AllianceMessages::IsOwn(const std::string& factionId) { return AllianceManager::IsInFaction() && Own().ID == factionId; }

Result AllianceMessages::GetfactionErrorCode(int code)
{
    switch (LarkspurErrorCode(code)) {
    case LarkspurErrorCode::SYNDICATERANKFULL: return Result::ErrorFactionRankFull;
    case LarkspurErrorCode::SYNDICATEFULL: return Result::ErrorFactionIsFull;
    case LarkspurErrorCode::SYNDICATENOTOPEN: return Result::ErrorFactionIsRequestOnly;
    case LarkspurErrorCode::NOTENOUGHPRIVILEGES: return Result::ErrorPermissionDenyed;
    case LarkspurErrorCode::SYNDICATENOTFOUND: return Result::ErrorFactionNotFound;
    default: return Result::Error;
    }
}

// Those of a list in JSON that can be read.
static AllianceManager::Factions ReadFactions(const Payload& values)
{
    AllianceManager::Factions factions;
    const Value records = Json::Parse(values.Text(0));
    if (records.IsList())
        for (const Value& record : records.List())
            Guarded("a faction of the server's", [&] { factions.Add(AllianceData::LoadFromDict(record)); });
    return factions;
}

// ---- The player's own faction

static Result TakeFlow()
{
    if (std::exchange(LRGlobals::CREATING_ALLIANCE, false)) return Result::SuccessCreate;
    if (std::exchange(LRGlobals::JOINING_ALLIANCE, false)) return Result::SuccessJoin;
    return Result::SuccessPlayerFactionInfo;
}

// [faction as JSON, since when its channel counts]
static void ProcessPlayerAlliance(Type type, MessageCursor data)
{
    bool isNew = !Own().hasRealAllianceName();
    if (type == Type::GET_PLAYER_ALLIANCE) {
        Factions().PlayerAllianceLoaded = true; // whatever it says: others wait for it
        // News of his role may have named the faction before this first answer.
        isNew |= std::exchange(Factions().initialFactionDataLoadRequired, false);
    }
    const bool isInNone = ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::SYNDICATENOTFOUND);
    if (isInNone && type == Type::GET_PLAYER_ALLIANCE) {  // nothing has failed, so there is nothing to report
        if (AllianceManager::IsInFaction()) Leave(false); // he is out already: the answer to that was lost
        return;
    }
    if (ICMultiplayer::IsRefused(type)) {
        if (type == Type::ALLIANCE_CREATED) // when he is in one already, it comes next, and the page leads there
            LRGlobals::CREATING_ALLIANCE = ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::ALREADYPARTOFANOTHERSYNDICATE);
        if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::SYNDICATEALREADYEXISTS))
            ICMultiplayerEvent::onProcessPlayerAlliance(Result::ErrorCreateAlreadyExists);
        return;
    }
    const Payload values(data);
    const Value record = Json::Parse(values.Text(0));
    const Ptr<AllianceData> faction = AllianceData::LoadFromDict(record);
    Factions().PlayerFactionLastUpdatedTime = TFUtils::ServerTimeUtc();
    if (SCSManager::Instance()) SCSManager::UpdateSCSData();
    if (isNew) Factions().JoinAlliance(faction->ID, ToLimited(values[1]));
    Factions().PlayerAlliance = faction;
    const Result result = TakeFlow();
    if (type == Type::ALLIANCE_CREATED && TFUtils::LoadBool(record, "need_to_update_scs", false)) SCSManager::UpdateSegmenDataImmediately();
    ICMultiplayerEvent::onProcessPlayerAlliance(result);
    if (type == Type::GET_PLAYER_ALLIANCE) Multiplayer::GetFactionBadges()->Execute();
    if (BossEventManager::Instance()) BossEventManager::Instance()->OnFactionUpdated();
}

static void TellOfRole(const std::string& before, const std::string& now)
{
    const auto old = FactionPermissionsDataManager::Instance().GetData(before),
               role = FactionPermissionsDataManager::Instance().GetData(now);
    if (!old || !role || old->FactionRank == role->FactionRank) return;
    if (!Factions().RankToastDisabled && Own().hasRealAllianceName()) {
        const char* key = role->FactionRank < old->FactionRank ? "!!FACTION_TOAST_PROMOTED" : "!!FACTION_TOAST_DEMOTED";
        ToastController::ShowInformationalToast(ReplaceAll(ZQXLocalization::Get(key), "<new_role>", role->Name()));
    }
    ICMultiplayerEvent::onUpdatedFactionRole(role->Name());
    LKAnalyticsManager::TrackAllianceDataV2("Assign Rank");
}

// [id, role, name, blocked, applied to, invited by]: the last three are lists of factions.
static void UpdateMembership(const Payload& values)
{
    Factions().PreUpdateAllianceDataForAnalytics = Own().Clone();
    const std::string id = values.Text(0);
    if (!Trim(id).empty()) Own().ID = id;
    Own().Name = Trim(id).empty() ? "" : values.Text(2);
    const Ptr<AllianceUserData> self = Factions().GetSelf();
    if (!self || !values[1].IsText()) return;
    const std::string role = values.Text(1).empty() ? self->Role : values.Text(1);
    TellOfRole(self->Role, role);
    const Value standing = ValueMap{{"role", role}, {"blocked_syndicate_ids", Json::Parse(values.Text(3))},
        {"pending_apply_syndicate_ids", Json::Parse(values.Text(4))}, {"pending_invite_syndicate_ids", Json::Parse(values.Text(5))}};
    Factions().LoadPlayerDataFromDict(standing);
    Factions().OverwriteUserRole(self->Id, role);
}

static void ProcessUpdatePlayerAllianceData(Type type, MessageCursor data)
{
    if (!HasFailed(type)) Guarded("the player's membership", [&] { UpdateMembership(Payload(data)); });
    Factions().RankToastDisabled = false;
}

// ---- Its settings and its growth

static void SetPower(const Payload& values)
{
    const int power = values[2].To<int>();
    if (power == ToInt(Own().Power)) return;
    Own().Power = float(power);
    List<std::string> members;
    bool isAnyKnown = false;
    for (size_t i = 3; i + 1 < values.size(); i += 2) {
        members.Add(values.Text(i));
        const Ptr<AllianceUserData> member = Factions().GetAllianceUserData(members.back());
        if (member) member->PlayerPower = values[i + 1].To<int>();
        isAnyKnown |= bool(member);
    }
    if (!isAnyKnown) return;
    Own().MemberCount = members.Count();
    Own().MemberIds = members;
}

// [id, key, value, ...]
static void ProcessUpdateAllianceData(Type type, MessageCursor data)
{
    static constexpr struct {
        std::string_view key;
        std::string AllianceData::* field;
    } kTexts[] = {{"language", &AllianceData::Language}, {"symbol", &AllianceData::Symbol}, {"color", &AllianceData::Color},
        {"headline", &AllianceData::Headline}, {"description", &AllianceData::Description},
        {"recruitment_status", &AllianceData::RecruitmentStatus}, {"name", &AllianceData::Name},
        {"syndicate_faction_feud_trophy", &AllianceData::FactionFeudTrophy}};
    const Payload values(data);
    if (HasFailed(type) || !IsOwn(values.Text(0))) return;
    const std::string key = values.Text(1);
    for (const auto& text : kTexts)
        if (text.key == key) Own().*text.field = values.Text(2);
    if (key == "influence") Own().TotalInfluence = ToLimited(values[2]);
    if (key == "league_req") Own().leagueReq = values[2].To<int>();
    if (key == "power") SetPower(values);
    ICMultiplayerEvent::onProcessUpdateAllianceData();
}

static int TierOf(int level)
{
    const Ptr<FactionTiersData> tier = FactionTiersDataManager::Instance().GetTier(level);
    return tier ? TFUtils::GetIntValue(tier->ID) : 0;
}

// [id, ..., experience, level, ...]
static void ProcessUpdateFactionParameter(Type type, MessageCursor data)
{
    constexpr size_t kExperience = 5, kLevel = 6, kLength = 8;
    const Payload values(data);
    if (HasFailed(type) || values.size() < kLength || !AllianceManager::Instance()) return;
    const int experience = values[kExperience].To<int>(), level = values[kLevel].To<int>();
    if (IsOwn(values.Text(0))) {
        const int before = std::exchange(Own().Level, level);
        Own().XP = experience;
        if (before < level) LKAnalyticsManager::TrackAllianceDataV2("level_up");
        if (TierOf(before) > 0 && TierOf(before) < TierOf(level)) LKAnalyticsManager::TrackAllianceDataV2("league_level_up");
    }
    ICMultiplayerEvent::onProcessUpdateAllianceData();
}

// ---- Joining and leaving

// [id, name, since when its channel counts]
static void ProcessJoinAlliance(Type type, MessageCursor data)
{
    Result result = Result::SuccessJoinAlliance;
    if (HasFailed(type)) {
        LRGlobals::JOINING_ALLIANCE = false;
        result = GetfactionErrorCode(ICMultiplayer::CodeOf(type));
    } else {
        const Payload values(data);
        Factions().JoinAlliance(values.Text(0), ToLimited(values[2]));
    }
    ICMultiplayerEvent::onProcessPlayerAlliance(result);
    if (BossEventManager::Instance()) BossEventManager::Instance()->OnFactionUpdated();
}

void AllianceMessages::Leave(bool wasKicked)
{
    if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->StartRoutine(FeudSocketManager::Instance()->CloseSocket());
    Factions().LeaveAlliance(wasKicked);
}
static void ProcessLeaveAlliance(Type type, MessageCursor data)
{
    // He may have left long ago, and the answer was lost.
    const bool isOut = ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::SYNDICATENOTFOUND);
    if (isOut || (!HasFailed(type) && IsOwn(Payload(data).Text(0)))) Leave(false);
}

// ---- Members

// [faction, player, name, role, the faction's power]
static void ProcessAddAllianceMember(Type, MessageCursor data)
{
    const Payload values(data);
    if (!IsOwn(values.Text(0))) return;
    const std::string id = values.Text(1), role = values.Text(3);
    if (!Own().MemberIds.Contains(id)) {
        ++Own().MemberCount;
        Own().MemberIds.Add(id);
    }
    Own().Power = float(values[4].To<int>());
    Factions().PlayerFactionLastUpdatedTime = {}; // all else about the member comes with the whole faction
    const auto member =
        New<AllianceUserData>(AllianceUserData{.Id = id, .Name = values.Text(2), .Role = role, .Rank = AllianceUserData::RoleToRank(role)});
    Factions().AddAllianceUserDataIfNotExist(member);
    const Ptr<AllianceUserData> known = Factions().GetAllianceUserData(id); // as an applicant, perhaps
    known->Role = member->Role;
    known->Rank = member->Rank;
    known->allianceData = Factions().PlayerAlliance;
    ICMultiplayerEvent::onProcessAddAllianceMember(member);
}

// [faction, "", player, whether he was kicked, the faction's power]
static void ProcessRemoveAllianceMember(Type, MessageCursor data)
{
    const Payload values(data);
    const std::string faction = values.Text(0), player = values.Text(2);
    const bool wasKicked = values[3].To<bool>();
    if (!IsOwn(faction)) return;
    Own().Power = float(values[4].To<int>());
    if (player == PlayerInfoScript::Player().ID) {
        if (wasKicked) Leave(true); // his own leaving has an answer of its own
        return;
    }
    if (Own().MemberIds.Remove(player)) --Own().MemberCount;
    Factions().RemoveAllianceUserData(player);
    ICMultiplayerEvent::onProcessRemoveAllianceMember(faction, player, wasKicked);
}

// [player, role or rank]
static void ProcessSetMemberRank(Type type, MessageCursor data)
{
    if (HasFailed(type)) return ICMultiplayerEvent::onProcessPlayerAlliance(GetfactionErrorCode(ICMultiplayer::CodeOf(type)));
    const Payload values(data);
    Factions().OverwriteUserRole(values.Text(0), values[1].IsNumber() ? AllianceUserData::RankToRole(values[1].To<int>()) : values.Text(1));
}

// [faction, old leader, new leader]
static void ProcessTransferOwnership(Type type, MessageCursor data)
{
    const Payload values(data);
    if (HasFailed(type) || !IsOwn(values.Text(0))) return;
    const std::string before = values.Text(1), now = values.Text(2);
    const std::string highest = FactionPermissionsDataManager::Instance().GetHighestRole();
    const auto setRole = [](const Ptr<AllianceUserData>& member, const std::string& role) {
        if (!member) return;
        member->Role = role;
        member->Rank = AllianceUserData::RoleToRank(role);
    };
    Own().Owner = now;
    setRole(Factions().GetAllianceUserData(now), highest);
    setRole(Factions().GetAllianceUserData(before),
        AllianceUserData::GetDemotedRole(New<AllianceUserData>(AllianceUserData{.Role = highest}), Own().Level));
    ICMultiplayerEvent::onProcessTransferOwnership(before, now);
}

// ---- Other factions, and players who could be invited

static void KeepOthers(const AllianceManager::Factions& factions)
{
    for (const Ptr<AllianceData>& faction : factions) {
        Factions().OtherAlliances.RemoveIf([&](const Ptr<AllianceData>& known) { return known->ID == faction->ID; });
        Factions().OtherAlliances.Add(faction);
    }
}
static void ProcessAlliance(Type type, MessageCursor data)
{
    if (!HasFailed(type)) KeepOthers({AllianceData::LoadFromDict(Json::Parse(Payload(data).Text(0)))});
}
static void ProcessOtherAlliances(Type, MessageCursor data)
{
    const AllianceManager::Factions factions = ReadFactions(Payload(data));
    KeepOthers(factions);
    ICMultiplayerEvent::onProcessOtherAlliances(factions);
}

static void ProcessOpenAlliances(Type, MessageCursor data)
{
    Factions().OpenAlliances.clear();
    Factions().OpenAlliances = ReadFactions(Payload(data));
    ICMultiplayerEvent::onProcessOpenAlliances(Factions().OpenAlliances);
}

static void ProcessAllAlliancesByName(Type, MessageCursor data)
{
    Factions().LastSearchResult.clear();
    AllianceManager::Factions found = ReadFactions(Payload(data));
    StableSort(found,
        [](const Ptr<AllianceData>& a, const Ptr<AllianceData>& b) { return a->FactionOnlineLast24Count > b->FactionOnlineLast24Count; });
    Factions().LastSearchResult = found;
}

static void ProcessPlayersMatchingName(Type, MessageCursor data)
{
    Factions().InviteeUserData.clear();
    const Value players = Json::Parse(Payload(data).Text(0));
    for (const Value& player : players.List()) Factions().InviteeUserData.Add(AllianceUserData::LoadFromDict(player));
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::ALLIANCE_CREATED, ProcessPlayerAlliance);
    hub.On(Type::GET_PLAYER_ALLIANCE, ProcessPlayerAlliance);
    hub.On(Type::UPDATE_PLAYER_ALLIANCE_DATA, ProcessUpdatePlayerAllianceData);
    hub.On(Type::UPDATE_ALLIANCE_DATA, ProcessUpdateAllianceData, MessageSource::Chat);
    hub.On(Type::UPDATE_FACTION_PARAMETER, ProcessUpdateFactionParameter, MessageSource::Chat);
    hub.On(Type::JOIN_ALLIANCE, ProcessJoinAlliance);
    hub.On(Type::LEAVE_ALLIANCE, ProcessLeaveAlliance);
    hub.On(Type::DISBAND_ALLIANCE, ProcessLeaveAlliance);
    hub.On(Type::ADD_ALLIANCE_MEMBER, ProcessAddAllianceMember, MessageSource::Chat);
    hub.On(Type::REMOVE_ALLIANCE_MEMBER, ProcessRemoveAllianceMember);
    hub.On(Type::KICK_ALLIANCE_MEMBER, ICMultiplayer::ReportRefusal); // the member goes with a message to all
    hub.On(Type::SET_MEMBER_RANK, ProcessSetMemberRank);
    hub.On(Type::TRANSFER_LEADERSHIP, ProcessTransferOwnership);
    hub.On(Type::GET_ALLIANCE, ProcessAlliance);
    hub.On(Type::GET_OTHER_ALLIANCES, ProcessOtherAlliances);
    hub.On(Type::GET_OPEN_ALLIANCES, ProcessOpenAlliances);
    hub.On(Type::GET_OPEN_ALLIANCES_BY_NAME, ProcessOpenAlliances);
    hub.On(Type::GET_ALL_ALLIANCES_BY_NAME, ProcessAllAlliancesByName);
    hub.On(Type::GET_PLAYERS_MATCHING_NAME, ProcessPlayersMatchingName);
});
