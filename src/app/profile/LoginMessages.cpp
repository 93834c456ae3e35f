// The two messages by which the profile arrives at the login.
#include "app/profile/PlayerInfoScript.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/ServerAmounts.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpReports.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "events/league/DailyClaimPreview.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/LKTournamentPlayerData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/popups/SimplePopupController.h"

using Type = ICMPMessageType;

// ---- Currencies, rank, items, VIP and more

static void ReadVersusAndDailyClaim(const Value& record)
{
    GameStateData& state = PlayerInfoScript::State();
    if (const Value* tournaments = record.Find("versus"); tournaments && tournaments->IsList())
        for (const Value& tournament : tournaments->List()) {
            auto own = New<LKTournamentPlayerData>(tournament);
            if (!own->tourneyID.empty() && !state.versusData.Contains(own->tourneyID)) state.versusData.Set(own->tourneyID, own);
        }
    state.streak_days = TFUtils::LoadInt(record, "streak_days", state.streak_days);
    state.chance_multiplier = TFUtils::LoadInt(record, "chance_multiplier", state.chance_multiplier);
    if (record.Contains("daily_claim_waits")) // it may have begun, or ended, on another device
        Preferences::SetInt(DailyClaim::kPending, TFUtils::LoadInt(record, "daily_claim_waits"));
    if (!record.Contains("last_claim_daily_ts")) return;
    state.last_claim_daily_ts = TFUtils::LoadLong(record, "last_claim_daily_ts");
    state.isClaimedDaily = DateTime::FromUnix(state.last_claim_daily_ts).Date() == TFUtils::ServerTimeUtc().Date();
}

// The values of the message, in its order. Those without an operation wait for the roster.
static constexpr struct {
    const char* name;
    void (*apply)(const Value& value);
} kUserData[] = {
    {"currencies", [](const Value& value) { PlayerInfoScript::Resources().SetCurrencyInventory(ReadServerAmounts(value)); }},
    {"rank", [](const Value& value) { PlayerInfoScript::Player().SetRankXP(ToLimited(value)); }},
    {"posters",
        [](const Value& value) {
            for (const auto& [id, count] : ReadServerAmounts(value)) PlayerInfoScript::Resources().SetPoster(id, count, true);
        }},
    {"tokens",
        [](const Value& value) {
            for (const auto& [id, count] : ReadServerAmounts(value)) PlayerInfoScript::Resources().SetToken(id, count);
        }},
    {"training points", [](const Value& value) { PlayerInfoScript::Resources().SetColorPools(value); }},
    {"VIP",
        [](const Value& value) {
            if (value.IsMap() && !value.Map().empty()) PlayerVipInfoManager::Instance()->UpdateVipData(value);
        }},
    {"daily bag",
        [](const Value& value) {
            if (const int64_t time = ToLimited(value); time > 0) PlayerInfoScript::Player().DailyBagLastReceivedTime = time;
        }},
    {"shards", nullptr},
    {"subscriptions",
        [](const Value& value) {
            const bool isMember = value.IsList() && !value.List().empty();
            if (isMember) PlayerVipInfoManager::Instance()->UpdateSubscriptionData(value);
            if (isMember || PlayerInfoScript::Player().vipEndTime != 0)
                PlayerVipInfoManager::Instance()->CheckVipAndSubscriptiveStatusOfPlayer(false);
        }},
    {"box gachas", [](const Value& value) { PlayerInfoScript::Player().UpdateSBGData(value); }},
    {"skins", nullptr},
    {"tutorials",
        [](const Value& value) {
            if (value.IsMap() && value.Contains("tutorials_done")) TutorialDataManager::Instance().Deserialize(value["tutorials_done"]);
        }},
    {"tournaments and daily claim",
        [](const Value& value) {
            if (value.IsMap()) ReadVersusAndDailyClaim(value);
        }},
};
static constexpr size_t kShards = 7, kSkins = 10;
static_assert(!kUserData[kShards].apply && !kUserData[kSkins].apply);

// Shards and skins belong to superstars, so they wait for the roster.
static Routine ApplyShardsAndSkins(Value shards, Value skins)
{
    while (SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForSSData) co_await Seconds(0.3f);
    Guarded("user data, shards", [&] { ShardDataManager::LoadFromDic(shards); });
    Guarded("user data, skins", [&] {
        if (!skins.IsList()) return;
        List<Ptr<SkinData>> owned;
        for (const Value& id : skins.List()) {
            if (Ptr<SkinData> skin = id.IsText() ? SkinDataManager::Instance().GetData(id.Text()) : nullptr) owned.Add(skin);
            else LogWarning("A skin that no table knows: " + Json::Write(id));
        }
        PlayerInfoScript::Resources().Skins = std::move(owned);
    });
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->CleanupInactiveBadgeData(BadgeGroup::Roster);
        badges->DispatchRosterBadgeChanged(0);
    }
}

// A value that cannot be read is left out, and the start goes on.
static Routine ApplyUserData(ValueList values)
{
    co_await Until([] {
        return SpindleStartUpScene::IsBlueprintsLoaded() && PlayerInfoScript::HasInstance() &&
               PlayerInfoScript::Instance()->IsInitialized &&
               (!SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone);
    });
    if (!SpindleSessionManager::HasInstance()) co_return;
    const double started = Clock::Real();
    const auto valueAt = [&](size_t i) { return i < values.size() ? values[i] : Value(); };
    for (size_t i = 0; i < std::size(kUserData); ++i)
        if (kUserData[i].apply) Guarded(std::string("user data, ") + kUserData[i].name, [&] { kUserData[i].apply(valueAt(i)); });
    ICMultiplayer::Instance()->StartRoutine(ApplyShardsAndSkins(valueAt(kShards), valueAt(kSkins)));
    SpindleSessionManager::Instance()->IsUserDataProcessDone = true;
    LKAnalyticsManager::TrackStartupTimingEvent(
        "ProcessGetUserData", started, Clock::Real() - started, Clock::Real(), "0", SpindleStartUpScene::GetAllUnfinishLoadingState());
}

void ICMultiplayer::CallProcessGetUserDataWaitForBlueprint(ValueList values) { StartRoutine(ApplyUserData(std::move(values))); }

static void ProcessGetUserData(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type)) return;
    ValueList values;
    do values.push_back(data.Current());
    while (data.MoveNext());
    ICMultiplayer::Instance()->CallProcessGetUserDataWaitForBlueprint(std::move(values));
}

// ---- The superstars

static void OfferRetry(int code)
{
    if (!SimplePopupController::HasInstance()) return;
    SimplePopupController::Instance()->ShowServerErrorMessage(
        ZQXLocalization::Get("!!SERVER_ERROR"), TranslateErrorCode(code), std::to_string(code),
        [] { Multiplayer::GetWrestlers()->Execute(); }, ZQXLocalization::Get("!!BUTTON_RETRY"));
}

static bool HasFaction()
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    return faction && !faction->ID.empty() && faction->ID != " ";
}

static Task<> ApplyAllWrestlers(Value record, int code)
{
    const int session = ICMultiplayer::Session();
    Value superstars;
    if (code >= 0) superstars = co_await RunOnPool([record] { return Json::Parse(record["wrestler_data"].Text()); });
    // This wait comes last: during any other, a reload could take the tables away again.
    co_await Until([session] {
        return session != ICMultiplayer::Session() ||
               (SpindleStartUpScene::IsBlueprintsLoaded() &&
                   (!SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone));
    });
    if (session != ICMultiplayer::Session() || !SpindleSessionManager::HasInstance()) co_return;
    if (code < 0) {
        OfferRetry(code);
        co_return;
    }
    if (!PlayerInfoScript::HasInstance()) co_return;
    PlayerInfoScript::Resources().DeserializeWrestlers(superstars);
    ICMultiplayerEvent::onGetAllWrestlers();
    if (const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance(); feuds && feuds->curFactionFeud && HasFaction())
        feuds->QueueUnifiedUpdate(UnifiedUpdateCallbackFlag::None);
    if (const Ref<FightCardManager>& cards = FightCardManager::Instance()) cards->RefreshWrestlerListInFightCards();
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->ShouldWaitForSSData = false;
}

static void ProcessGetAllWrestlers(Type type, MessageCursor data)
{
    const int code = ICMultiplayer::IsRefused(type) ? ICMultiplayer::CodeOf(type) : 0;
    ApplyAllWrestlers(data.Current(), code).Catch([](const std::exception& error) {
        if (dynamic_cast<const Cancelled*>(&error)) return; // by a reload
        ReportException("the list of superstars");
        OfferRetry(0);
    });
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_USER_DATA, ProcessGetUserData);
    hub.On(Type::GET_ALL_WRESTLERS, ProcessGetAllWrestlers);
});
