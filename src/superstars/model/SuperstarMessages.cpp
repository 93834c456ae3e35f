/*
 * Applies the server's answers about superstars to the player's roster and passes the news to the
 * managers that keep their own view of it. The table at the end ties each message type to a
 * handler, which reads its record at the cursor. Levels, health and moves change through an update
 * of the roster, whereas evolution, fusion and star fills build a new item that replaces the old
 * one, so those who hold the old pointer must be given the new. Handlers that take the type judge
 * a refusal themselves.
 */
#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/SCSManager.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "factions/boss/FBLineupManager_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"

// What the server says about the player's superstars.

using Type = ICMPMessageType;

static LKResourceData& Resources() { return PlayerInfoScript::Resources(); }
// Advances the cursor to the optional value after the record, so the record has to be taken out
// before this is called.
static Ptr<LKAnalyticsTransaction> ReadReason(MessageCursor& data)
{
    return data.MoveNext() ? LKAnalyticsTransaction::FromServer(data.Current()) : nullptr;
}
static Ptr<WrestlerItem> OwnedIn(const Value& record, std::string_view key = "ID")
{
    return Resources().GetWrestler(TFUtils::LoadString(record, key, ""));
}

// Accepts null, so callers can pass on the result of a lookup unchecked.
static void TellLobbyOfUpgrade(const Ptr<WrestlerItem>& superstar)
{
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance(); lobby && superstar) lobby->WrestlerUpgrade(superstar);
}

// The player's segment depends on the roster.
static void UpdateSegment()
{
    if (!SCSManager::HasInstance()) return;
    SCSManager::UpdateSCSData();
    SCSManager::TrackSSCount();
}

// ---- Changes of one that stays

static void ProcessLevelUpWrestlers(MessageCursor data)
{
    Resources().ProcessUpdateWrestler(data.Current());
    // Looked up after the update, so that the lobby gets the superstar with its new values.
    TellLobbyOfUpgrade(OwnedIn(data.Current()));
    BeltRuneBadge_R39::UpdateBadgeDict();
}
static void UpdateEach(const Value& records)
{
    // Each record has its own guard, so that one that fails does not hold up those after it.
    for (const Value& record : records.List()) Guarded("a superstar's update", [&] { Resources().ProcessUpdateWrestler(record); });
}
static void ProcessUpdateWrestlers(Type type, MessageCursor data) // 0 for none
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsList()) return;
    UpdateEach(data.Current());
    UpdateSegment();
}
// Health does not alter who is in the roster, so the segment is left alone here.
static void ProcessHealWrestlersBatch(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) UpdateEach(data.Current());
}
static void ProcessHealWrestlers(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) Resources().ProcessUpdateWrestler(data.Current());
}
static void ProcessAssignMovesWrestlers(MessageCursor data)
{
    Resources().ProcessUpdateWrestler(data.Current());
    const Ptr<WrestlerItem> superstar = OwnedIn(data.Current());
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance(); lobby && superstar) lobby->WrestlerAssignMove(superstar);
}

static void SetMoveXP(const Ptr<WrestlerItem>& superstar, const Value& record)
{
    const Ptr<AbilityItem> move = superstar->GetAbility(TFUtils::LoadString(record, "ability_id", ""));
    if (!move) return;
    // The record holds the total and not a gain, so handling the same message twice does no harm.
    // Level and remaining points are derived from the total on the next line and would be stale
    // without it.
    move->TotalXP = TFUtils::LoadInt(record, "xp", 0);
    move->ConvertTotalTPToLevelAndTP(superstar->Form->Rarity());
}

static void ProcessWrestlerUpgradeMove(Type type, MessageCursor data)
{
    const Value& record = data.Current();
    // When the two disagree on the price, the server tells what the move has really got.
    if (ICMultiplayer::CodeOf(type) == int(LarkspurErrorCode::WRONGAMOUNTOFFUNDS) && record.IsList() && record.Count() > 0) {
        // This refusal brings a list of records, while a success brings a single one. The move is
        // corrected before the check below ends the handler.
        if (const Ptr<WrestlerItem> superstar = OwnedIn(record[0], "wrestler_id")) SetMoveXP(superstar, record[0]);
    }
    if (ICMultiplayer::IsRefused(type)) return;
    const Ptr<WrestlerItem> superstar = OwnedIn(record, "wrestler_id");
    const std::string moveId = TFUtils::LoadString(record, "ability_id", "");
    const Ptr<AbilityItem> move = superstar ? superstar->GetAbility(moveId) : nullptr;
    // Leaves before any pool is touched, so an unknown superstar or move changes nothing.
    if (!move) return LogWarning("An upgrade of a move that the player does not have: " + moveId);
    const Ptr<SSGroupData>& group = superstar->Form->SSGroup();
    const std::string longId = WrestlerMappingSTLDataManager::Instance().GetLongKey(TFUtils::LoadString(record, "wrestler_id", ""));
    const Ptr<LKAnalyticsTransaction> why = LKAnalyticsTransaction::Make("progression", "Ability Skill Up", ValueMap{{"context", longId}});
    Value more = LKAnalyticsManager::GenderOf(superstar->Form);
    if (more.IsMap()) more.Set("reference_id", moveId);

    // A record without the field keeps the present count, which makes the change 0 and sends no
    // report.
    const int shards = TFUtils::LoadInt(record, "SS_TP_Pool", superstar->SS_TP_Pool);
    // The exchange stores the new count and hands back the old one: 50 before and 30 in the record
    // give a change of -20.
    const int64_t change = int64_t(shards) - std::exchange(superstar->SS_TP_Pool, shards);
    if (change && group) LKAnalyticsManager::TrackGameTransaction(group->ShardID(), group->ID, change, shards, why, more);
    SetMoveXP(superstar, record);
    TellLobbyOfUpgrade(superstar);

    const std::string color = NameOf(move->Form->CType());
    // The color's name is the key both in the record and in the player's pools. If the record
    // lacks it, the pool keeps its value.
    const int before = Resources().Color_TP_Pools.Get(color), now = TFUtils::LoadInt(record, color, before);
    if (now != before) LKAnalyticsManager::TrackGameTransaction("Color_TP " + color, color, now - before, now, why, more);
    Resources().Color_TP_Pools.Set(color, now);
    BeltRuneBadge_R39::UpdateBadgeDict();
}

// ---- Superstars that come and go

static void ProcessRecuitWrestlers(MessageCursor data)
{
    // A copy, because ReadReason moves the cursor on while the record is still needed.
    const Value record = data.Current();
    Resources().ProcessRecruitWrestler(record, ReadReason(data));
    BeltRuneBadge_R39::UpdateBadgeDict();
}
static void ProcessRemoveWrestlers(MessageCursor data)
{
    // Copied for the same reason as in recruiting.
    const Value record = data.Current();
    Resources().ProcessRemoveWrestler(record, ReadReason(data));
}

// Evolved ones are new objects, which take the place of the old ones. They are read before anything changes.
static Ptr<WrestlerItem> ReadOwned(const Value& record)
{
    auto superstar = New<WrestlerItem>(record, true);
    // Thrown before the caller has touched the roster, so an unknown superstar leaves it as it
    // was.
    if (!superstar->Form) throw FormatError("the server speaks of an unknown superstar: " + TFUtils::LoadString(record, "ID", ""));
    return superstar;
}

// Expects the new superstar to be in the roster already. The managers are checked one by one, as
// any of them may not exist at the moment.
static void HandOver(const Ptr<WrestlerItem>& superstar)
{
    TellLobbyOfUpgrade(superstar);
    if (const Ref<FBLineupManager_R53>& lineup = FBLineupManager_R53::Instance()) lineup->UpdateSSInLineup(superstar);
    if (const Ref<ScoutMissionManager>& missions = ScoutMissionManager::Instance()) missions->UpdateAssignedSS(superstar);
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) badges->UpdateSSTrainerBadge(superstar, true);
    Resources().OverwritePlayerWrestlers(superstar);
}
static void RefreshRosters()
{
    BeltRuneBadge_R39::UpdateBadgeDict();
    if (const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance()) feuds->NeedUpdateRosterFF = true;
}

static void ReportSpentShards(const WrestlerItem& superstar, int before, int now)
{
    GameStateData& state = PlayerInfoScript::State();
    Resources().TrySendShardConversionTransaction(before, now);
    // Taken out of the state whether or not it is used below, so a reason can never be attached to
    // a later change.
    const Ptr<LKAnalyticsTransaction> why = std::exchange(state.shard6sTransaction, nullptr);
    const Ptr<SSGroupData>& group = superstar.Form->SSGroup();
    // Only a loss is reported, as a negative number: 40 before and 10 now give -30. A conversion
    // still held in the state suppresses this report.
    if (why && now < before && !state.shardConversionCacheData && group)
        LKAnalyticsManager::TrackGameTransaction(group->ShardID(), group->Name(), now - before, now, why);
}

static void Evolve(const Value& record)
{
    // Comes first because it can throw, and nothing has changed yet.
    const Ptr<WrestlerItem> superstar = ReadOwned(record);
    // Noted before the swap, so that the announcement at the end can tell which posters have
    // become ready through this evolution.
    const List<std::string> inactive = Resources().GetInactiveMomentPosterIDs();
    // Found by group, since the evolved superstar may carry another ID, and before the swap puts
    // the new one in its place.
    const Ptr<WrestlerItem> old = Resources().GetWrestlerFromGroupId(superstar->Form->GroupID());
    if (old) ReportSpentShards(*superstar, old->GetAmountOfShard(), superstar->SS_TP_Pool);
    Resources().SwapWrestler(superstar);
    HandOver(superstar);
    // Belts refer to a superstar by ID and have to follow it to the new one. Without a former
    // superstar the old ID is empty.
    Resources().GetBeltRuneManager()->UpdateBeltItemSSID(old ? old->Form->ID : "", superstar);
    Resources().UpdateMomentPosterWrestler();
    // Raised only after roster, lineups and belts have the new superstar, so listeners that look
    // it up find the evolved one.
    ICMultiplayerEvent::onEvoWrestler(superstar);
    RefreshRosters();
    Resources().AnnounceReadyMomentPosters(inactive);
}
static void ProcessEvoWrestler(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) {
        const int code = ICMultiplayer::CodeOf(type);
        if (const Ref<SimplePopupController>& popups = SimplePopupController::Instance())
            popups->ShowServerErrorMessage(ZQXLocalization::Get("!!SERVER_ERROR"), TranslateErrorCode(code), std::to_string(code));
        return;
    }
    // Reading the record can throw. The guard keeps that within this step, so the segment is still
    // updated.
    Guarded("a superstar's evolution", [&] { Evolve(data.Current()); });
    UpdateSegment();
}

static void ProcessHandleFuseWrestler(MessageCursor data)
{
    // Fusion nests the superstar under a key of its own, whereas an evolution's record is the
    // superstar itself.
    const Ptr<WrestlerItem> superstar = ReadOwned(data.Current()["new_wrestler"]);
    Resources().ReplaceWrestler(superstar);
    TellLobbyOfUpgrade(superstar);
    // The empty ID says that there is no former superstar to take belts from, as in an evolution
    // without one.
    Resources().GetBeltRuneManager()->UpdateBeltItemSSID("", superstar);
    ICMultiplayerEvent::onFuseWrestler(true, superstar);
    // The cards are refreshed after the roster has changed, or they would list the old superstars.
    if (const Ref<FightCardManager>& cards = FightCardManager::Instance()) cards->RefreshWrestlerListInFightCards();
    UpdateSegment();
    RefreshRosters();
}

// Expects a negative code. The listed ones have a text of their own, whose key ends in the
// positive number: -12 would give a key ending in "_12". Others share a common message.
static void ShowStarFillError(int code)
{
    static constexpr LarkspurErrorCode kExplained[] = {LarkspurErrorCode::HOLLOW_STAR_FILL_INVALID_NUMBER,
        LarkspurErrorCode::WRESTLER_IN_INVASION, LarkspurErrorCode::WRESTLER_IN_FIGHT_CARD, LarkspurErrorCode::WRESTLERNOTFOUND,
        LarkspurErrorCode::INSUFFICIENTFUNDS};
    const bool isExplained = std::ranges::count(kExplained, LarkspurErrorCode(code)) > 0;
    const std::string reason =
        ZQXLocalization::Get(isExplained ? "!!R35_HOLLOW_STAR_FILL_ERROR_" + std::to_string(-code) : "!!SERVER_RESPONSE_COMMON");
    if (const Ref<SimplePopupController>& popups = SimplePopupController::Instance())
        popups->ShowMessage(ZQXLocalization::Get("!!ERROR"), reason);
    if (const Ref<EvoSequenceController>& sequence = EvoSequenceController::Instance()) sequence->HideLevelUpBanner(nullptr);
    // A refusal can arrive while the sequence keeps input locked. Without this the player could
    // not go on after the message.
    if (InputLock::IsLocked()) InputLock::Unlock();
}
static void ProcessHandleHSF_FillUp(Type type, MessageCursor data)
{
    if (const int code = ICMultiplayer::CodeOf(type); code < 0) return ShowStarFillError(code);
    const Ptr<WrestlerItem> superstar = ReadOwned(data.Current()["wrestler"]);
    // The swap precedes HandOver and the event comes last, the same order as in an evolution.
    Resources().SwapWrestler(superstar);
    HandOver(superstar);
    ICMultiplayerEvent::onHollowStarFillUp(superstar);
}

static void GetMentorStatCallback(Type type, MessageCursor data)
{
    // A good answer replaces the former statistics as a whole; a refusal or anything but a map
    // leaves them in place.
    if (!ICMultiplayer::IsRefused(type) && data.Current().IsMap()) TrainerDataManager::Instance().MentorStats = data.Current();
}

// The initializer registers the handlers during static initialization, so no other code has to
// call into here.
static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::LEVEL_UP_WRESTLER, Granted(ProcessLevelUpWrestlers));
    // Only a refusal is dealt with for this type; a granted addition changes nothing through this
    // table.
    hub.On(Type::ADD_WRESTLER, ICMultiplayer::ReportRefusal);
    hub.On(Type::UPDATE_WRESTLER, ProcessUpdateWrestlers);
    hub.On(Type::REMOVE_WRESTLER, Granted(ProcessRemoveWrestlers));
    hub.On(Type::EVO_WRESTLER, ProcessEvoWrestler);
    hub.On(Type::HEAL_WRESTLER, ProcessHealWrestlers);
    hub.On(Type::RECRUIT_WRESTLER, Granted(ProcessRecuitWrestlers));
    hub.On(Type::UPGRADE_MOVE, ProcessWrestlerUpgradeMove);
    hub.On(Type::ASSIGN_MOVES, Granted(ProcessAssignMovesWrestlers));
    hub.On(Type::FUSE_WRESTLER, Granted(ProcessHandleFuseWrestler));
    hub.On(Type::HEAL_WRESTLER_BATCH, ProcessHealWrestlersBatch);
    hub.On(Type::HOLLOW_STAR_FILL, ProcessHandleHSF_FillUp);
    hub.On(Type::GET_MENTOR_STATS, GetMentorStatCallback);
});
