// What the server says about the tourneys: where the player stands, his defence, his opponents.
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusEvents.h"
#include "ui/stack/UIManager.h"

using Type = ICMPMessageType;

static void ProcessGetVersusTourneyDataAll(MessageCursor data)
{
    UIManager::enablePVP = true;
    List<Ptr<LKTournamentPlayerData>> records;
    if (data.Current().IsList())
        for (const Value& record : data.Current().List())
            Guarded("a tourney of the player", [&] {
                const auto own = New<LKTournamentPlayerData>();
                own->Populate(record);
                records.Add(own);
            });
    if (!records.empty()) PlayerInfoScript::State().CacheEarnedVersusCurrency = 0;
    // The screens go on with the new record of the tourney that they show.
    if (const Ref<PVPHubController>& hub = PVPHubController::Instance()) {
        hub->InitedPlayerVSDataOnce = true;
        if (Ptr<LKTournamentPlayerData>& shown = hub->CurrentTournamentPlayerData)
            if (const auto renewed = records.Find([&](const auto& record) { return record->tourneyID == shown->tourneyID; }))
                shown = renewed;
    }
    ICMultiplayer::tournamentPlayerDataList = std::move(records);
}

static void ProcessGetVersusTourneyDataSingle(Type type, MessageCursor data)
{
    const int code = ICMultiplayer::CodeOf(type);
    const Value payload = data.Current().IsMap() ? data.Current() : Value();
    if (code < 0) ICMultiplayerEvent::onGetTourneyDataSingleFailure(code, payload);
    else ICMultiplayerEvent::onGetTourneyDataSingleSuccess(payload);
}

static void ProcessVersusSetDefensive(Type type, MessageCursor)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code < 0) ICMultiplayerEvent::onSetDefensiveFailure(code);
    else ICMultiplayerEvent::onSetDefensiveSuccess();
}

static void ProcessVersusRefreshMatchMaking(Type type, MessageCursor data)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code < 0) return ICMultiplayerEvent::onRefreshMatchMakingFailure(code);
    const Value& found = data.Current();
    ICMultiplayerEvent::onRefreshMatchMakingSuccess(
        TFUtils::LoadInt(found, "manual_match_making_count", 0), LKOpponentData::ReadAll(found["opponents"]));
}

static void ProcessVersusGetRevenge(Type type, MessageCursor data)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code < 0) return ICMultiplayerEvent::onVersusGetRevengeFailure(code);
    ICMultiplayerEvent::onVersusGetRevengeSuccess(LKOpponentData::Read(data.Current(), OpponentSource::Versus));
}

// The elo of another player in each of his tourneys.
static void ProcessGetPlayerVersusData(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsMap()) return;
    Map<std::string, int> ratings;
    for (const auto& [tourney, elo] : data.Current().Map()) ratings.Set(tourney, TFUtils::LoadInt(elo.To<std::string>(), 0));
    ICMultiplayerEvent::OnGetPlayerVersusDataSuccess(ratings);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_TOURNEY_DATA_ALL, Granted(ProcessGetVersusTourneyDataAll));
    hub.On(Type::GET_TOURNEY_DATA_SINGLE, ProcessGetVersusTourneyDataSingle);
    hub.On(Type::VERSUS_SET_DEFENSIVE, ProcessVersusSetDefensive);
    hub.On(Type::VERSUS_REFRESH_MATCH_MAKING, ProcessVersusRefreshMatchMaking);
    hub.On(Type::VERSUS_GET_REVENGE, ProcessVersusGetRevenge);
    hub.On(Type::GET_PLAYER_VERSUS_DATA, ProcessGetPlayerVersusData);
});
