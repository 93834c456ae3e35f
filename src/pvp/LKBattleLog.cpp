#include "pvp/LKBattleLog.h"

#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "net/ICMultiplayer.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerMaps.h"

#include <algorithm>

// The server keeps its logs short: each key has one or two letters.

LKBattleLogWresterData::LKBattleLogWresterData(const Value& record)
    : id(WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(record, "id"))),
      talent(TFUtils::LoadInt(record, "t")),
      startedRarity(TFUtils::LoadInt(record, "s"))
{
}

static std::string IconOfLeague(std::string_view ladderID, int elo)
{
    const VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
    const Ptr<VersusLeagueData> found = leagues.GetLeagueDataBaseOnElo(ladderID, elo);
    const Ptr<VersusLeagueData> league = found ? found : leagues.LeagueDefault();
    return league ? league->IconTexture : "";
}

LKBattleLogUserData::LKBattleLogUserData(std::string_view ladderID, const Value& record)
    : userId(TFUtils::LoadString(record, "uid", "")),
      userName(TFUtils::LoadString(record, "un", "")),
      elo(TFUtils::LoadInt(record, "e", 0)),
      leagueIcon(IconOfLeague(ladderID, elo)),
      vscDelta(TFUtils::LoadInt(record, "v", 0)),
      mentorElo(TFUtils::LoadInt(record, "me", 0)),
      mentorVsc(TFUtils::LoadInt(record, "mv", 0))
{
    for (const Value& one : record["lo"].List()) {
        wrestler.Add(LKBattleLogWresterData(one));
        ssTalent = ToInt(double(ssTalent) + wrestler.back().talent);
    }
}

// True, a number other than 0, or one of these as a text.
static bool ReadSwitch(const Value& record, std::string_view key)
{
    const Value* value = record.Find(key);
    const std::string text = value ? value->To<std::string>() : "";
    return EqualIgnoringCase(text, "true") || TFUtils::GetIntValue(text) != 0;
}

LKBattleLogEntry::LKBattleLogEntry(std::string_view ladderID, const Value& record)
    : matchId(TFUtils::LoadString(record, "m", "")),
      battleTime(TFUtils::LoadUint(record, "t", 0u)),
      isRevengeMatch(ReadSwitch(record, "i")),
      revenged(ReadSwitch(record, "r")),
      eloDelta(TFUtils::LoadInt(record, "e", 0)),
      win(ReadSwitch(record, "w")),
      attacker(ladderID, record["a"]),
      defender(ladderID, record["d"])
{
}

// Each battle is a JSON text of its own.
static void ProcessVersusGetBattleLogs(ICMPMessageType type, MessageCursor data)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code < 0) return ICMultiplayerEvent::onVersusGetBattleLogsFailure(code);
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const std::string ladder = hub && hub->CurrentTournament ? hub->CurrentTournament->LeagueConfigurationID : "";
    const auto log = New<LKBattleLog>();
    if (data.Current().IsList())
        for (const Value& text : data.Current().List())
            Guarded("a battle of the log",
                [&] { log->Entries.Add(New<LKBattleLogEntry>(ladder, text.IsText() ? Json::Parse(text.Text()) : text)); });
    std::ranges::stable_sort(log->Entries, std::greater(), [](const Ptr<LKBattleLogEntry>& entry) { return entry->battleTime; });
    ICMultiplayerEvent::onVersusGetBattleLogsSuccess(log);
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::VERSUS_GET_BATTLE_LOGS, ProcessVersusGetBattleLogs); });
