/*
 * Keeps the player's standing in one tourney in step with the server's replies and with what
 * happens between them. Populate reads the figures first, because the league follows from
 * tourneyID and elo, and then goes on to the contest's attempts, the line-ups and the opponents.
 * Line-ups arrive as long ids and are turned into superstars that the player owns;
 * PlayerInfoScript supplies a default for the attacking one and replaces those who may not fight.
 * The smaller methods each change a few fields without a new record.
 */
#include "pvp/LKTournamentPlayerData.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "events/contests/superstars/CSSTourData_R48.h"
#include "pvp/LKOpponentData.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"

// ---- Reading

Ptr<VersusTourneyItemData> LKTournamentPlayerData::Tourney() const
{
    VersusTourneyDataManager_R36& tourneys = VersusTourneyDataManager_R36::Instance();
    const Ptr<VersusTourneyItemData> row = tourneys.GetData(std::string_view(tourneyID));
    return row ? row : std::as_const(tourneys).GetData(0);
}

static Ptr<VersusLeagueData> LeagueOf(const Ptr<VersusTourneyItemData>& tourney, int elo)
{
    const VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
    // Both a missing tourney and an elo without a league end at the default league.
    const Ptr<VersusLeagueData> league = tourney ? leagues.GetLeagueDataBaseOnElo(tourney->LeagueConfigurationID, elo) : nullptr;
    return league ? league : leagues.LeagueDefault();
}

// A JSON text of long ids. Who has left the player is left out.
static List<Ptr<WrestlerItem>> ReadLineup(const Value& ids)
{
    List<Ptr<WrestlerItem>> lineup;
    // The ids may come as JSON text or as a list already; anything else gives an empty line-up.
    const Value list = ids.IsText() ? Json::Parse(ids.Text()) : ids;
    if (!list.IsList()) return lineup;
    for (const Value& id : list.List()) {
        // The server's long id is mapped to the short key by which owned superstars are found.
        // When one is skipped, those behind it move up, so the line-up gets shorter and has no
        // gap.
        const std::string shortID = WrestlerMappingLTSDataManager::Instance().GetShortKey(id.To<std::string>());
        if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromFormId(shortID)) lineup.Add(owned);
    }
    return lineup;
}

static void ReadContestAttempts(const Ptr<VersusTourneyItemData>& tourney, const Value& attempts)
{
    const Ptr<CSSTourDataBase_R48> tour = tourney && attempts.IsMap() ? tourney->GetCSSTourData(/*insideCSSTab=*/false) : nullptr;
    if (!tour) return;
    // For a CSSTourData_R48 the map holds one number for each superstar. Another kind of tour has
    // a single number under "attempts", which is stored without a superstar's name.
    if (As<CSSTourData_R48>(tour)) {
        for (const auto& [superstar, number] : attempts.Map()) tour->SetAttemptedNumber(superstar, number.To<int>());
    } else if (const Value* number = attempts.Find("attempts")) {
        tour->SetAttemptedNumber("", number->To<int>());
    }
}

void LKTournamentPlayerData::ParseData(const Value& record)
{
    // A key that the record lacks sets its field back to the default instead of keeping the
    // earlier value.
    tourneyID = TFUtils::LoadString(record, "tourney_id", "");
    earnedVersusCoins = TFUtils::LoadInt(record, "earned_versus_currency", 0);
    elo = TFUtils::LoadInt(record, "elo", 0);
}

void LKTournamentPlayerData::Populate(const Value& record)
{
    ParseData(record);
    playerName = TFUtils::LoadString(record, "player_name", "");
    rank = TFUtils::LoadInt(record, "rank", 999);
    lastAttend = TFUtils::LoadUint(record, "last_attend", 0u);
    manualMatchmakingRefreshCount = TFUtils::LoadInt(record, "manual_matchmaking_refresh_count", 0);
    odv = TFUtils::LoadInt(record, "odv", 0);
    nextMatchmakingRefreshTime = TFUtils::LoadUint(record, "next_matchmaking_refresh", 0u);

    // This must follow ParseData: Tourney looks up the new tourneyID, and LeagueOf needs the new
    // elo.
    const Ptr<VersusTourneyItemData> tourney = Tourney();
    versusLeague = LeagueOf(tourney, elo);
    // The guard keeps trouble with the attempts from stopping the line-ups and opponents below.
    if (const Value* attempts = record.Find("css_attempt"))
        Guarded("the contest's attempts in a tourney", [&] { ReadContestAttempts(tourney, *attempts); });
    // Unlike the figures above, a line-up or the opponents keep their earlier content when the
    // record lacks the key.
    if (const Value* ids = record.Find("loadout")) defensiveSS = ReadLineup(*ids);
    if (const Value* records = record.Find("opponents"); records && records->IsList())
        UpdateOpponentsData(LKOpponentData::ReadAll(*records));
    if (const Value* ids = record.Find("offensive")) ReadOffence(*ids);
}

// Nobody attacks alone: then the two strongest go.
void LKTournamentPlayerData::ReadOffence(const Value& ids)
{
    PlayerInfoScript& player = *PlayerInfoScript::Instance();
    offensiveSS = ReadLineup(ids);
    bool isNew = false;
    // The size is taken after the ids are resolved. If two ids came and one superstar is no longer
    // owned, one is left, and the default line-up takes over.
    if (offensiveSS.size() <= 1) {
        offensiveSS = player.GetTournamentSSDefault(Tourney());
        isNew = !offensiveSS.empty();
    }
    // The check comes after the default is chosen, so that one is tested as well.
    if (player.ShouldReplaceInvalidWrestlers(offensiveSS)) offensiveSS = player.ReplaceInvalidWrestlers(offensiveSS);
    // Only a default line-up is saved here, and only after the replacement, so the saved one
    // matches offensiveSS. A line-up from the record is not sent back, even if somebody in it was
    // replaced.
    if (isNew) player.SaveOffensiveSSData(tourneyID, offensiveSS);
}

void LKTournamentPlayerData::SetVersusTournamentData(std::string_view newTourneyID)
{
    tourneyID = newTourneyID;
    // The league is worked out from the elo the object holds at this moment, which is 0 for a new
    // one.
    versusLeague = LeagueOf(Tourney(), elo);
}

// ---- What changes between two replies

// The league stays until the server tells the next standing.
void LKTournamentPlayerData::UpdateRewardData(int eloDelta, int versusCoins)
{
    elo += eloDelta;
    earnedVersusCoins += versusCoins;
}

void LKTournamentPlayerData::ResetManualmatchMakingRefreshCount()
{
    manualMatchmakingRefreshCount = 0;
    // With a clock of 1000 and an expire time of 300, the next refresh is due at 1300.
    nextMatchmakingRefreshTime = TFUtils::EpochTimeUint() + VersusConfigDataManager_R36::Instance().MatchmakingResultExpireTime;
}

void LKTournamentPlayerData::UpdateWrestlerData(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler || !wrestler->Form) return;
    // Places are taken by reference, so the assignment changes the line-ups themselves. The group
    // is compared and not the form, because a new form has to find the place of the old one.
    for (List<Ptr<WrestlerItem>>* lineup : {&defensiveSS, &offensiveSS})
        for (Ptr<WrestlerItem>& place : *lineup)
            if (place && place->Form && place->Form->GroupID() == wrestler->Form->GroupID()) place = wrestler;
}

// ---- Who may fight

bool LKTournamentPlayerData::HasInvalidWrestlerInDefensives() const
{
    return defensiveSS.Any([](const Ptr<WrestlerItem>& superstar) {
        // An empty place does not count as invalid, nor does a JQVS superstar whom the player can
        // access.
        return superstar && superstar->Form && superstar->Form->isJQVS() && !superstar->Form->CanBeAccessedByPlayer();
    });
}

bool LKTournamentPlayerData::HasInvalidWrestlerInOffensive() const
{
    return PlayerInfoScript::Instance()->ShouldReplaceInvalidWrestlers(offensiveSS);
}

void LKTournamentPlayerData::ReplaceInvalidWrestlerInOffensive()
{
    offensiveSS = PlayerInfoScript::Instance()->ReplaceInvalidWrestlers(offensiveSS);
    PlayerInfoScript::Instance()->SaveOffensiveSSData(tourneyID, offensiveSS);
}

// ---- The league

std::string LKTournamentPlayerData::LeagueID() const { return versusLeague ? versusLeague->LeagueID : ""; }

int LKTournamentPlayerData::CoinLimitOfDailyClaim() const
{
    // The row is looked up directly and not through Tourney(), so an unknown id gives 0 and not
    // the limit of the first tourney.
    const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(tourneyID);
    if (!tourney || ToInt(tourney->DailyClaimEnabled) != 1) return 0;
    // Without a stored league the elo decides, this time with no default league to fall back on.
    const Ptr<VersusLeagueData> league =
        versusLeague ? versusLeague : VersusLeagueDataManager_R36::Instance().GetLeagueDataBaseOnElo(tourney->LeagueConfigurationID, elo);
    return league ? league->VSCLimitPerPeriod : 0;
}
