/*
 * Feeds small tables to the tourney, league and config managers and checks what they make of them,
 * odd cells included. The managers are singletons, so a test reads its rows back through them
 * while the TableRows stay alive in locals. The fixture sets the server's time to a fixed morning,
 * from which the tournaments' windows are reckoned. The league last seen in a tourney is also
 * followed through Preferences, where it outlasts a reload.
 */
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/Enums.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

namespace {

struct VersusTables : EngineTest {
    // The windows below are laid around this moment; one begins and one ends exactly on it.
    VersusTables() { TFUtils::UpdateServerTime(DateTime(2019, 5, 10, 8, 0, 0, Zone::Utc)); }

    VersusTourneyDataManager_R36& tourneys = VersusTourneyDataManager_R36::Instance();
    VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
};

std::string IDsOf(const List<Ptr<VersusTourneyItemData>>& tourneys)
{
    List<std::string> ids;
    for (const Ptr<VersusTourneyItemData>& tourney : tourneys) ids.Add(tourney->ID);
    return JoinTexts(ids, " ");
}

} // namespace

TEST_F(VersusTables, ATournamentRunsInItsWindows)
{
    // A window includes its start but not its end: starting is active in its first second, ending
    // no longer in its last. A part that cannot be read is passed over, as in starting; misspelt
    // has no other and is listed nowhere. Visibility wants a 1, so the word true leaves secret
    // hidden.
    const TableRows rows("VersusTourneyDataManager_R36", R"(TourneyID,Tag,IsVisibleWhenInactive,Schedule
between,LO,1,2019-05-01 08:00:00_2019-05-08 08:00:00;2019-05-15 08:00:00_2019-05-22 08:00:00
starting,Daily,1,nothing;2019-05-10 08:00:00_2019-05-11 08:00:00
ending,Daily,1,2019-05-01 08:00:00_2019-05-10 08:00:00
far,LO,1,2019-05-24 08:00:00_2019-05-30 08:00:00
secret,LO,true,2019-05-11 08:00:00_2019-05-30 08:00:00
misspelt,LO,1,someday_2019-05-30 08:00:00
running,2,0,2019-05-01 08:00:00_2019-05-30 08:00:00
)");
    EXPECT_EQ(IDsOf(tourneys.GetActiveTournaments()), "starting running");
    // between begins in 5 days and is listed, far begins in 14 and is not. starting is listed
    // although it already runs.
    EXPECT_EQ(IDsOf(tourneys.GetComingSoonTournaments()), "between starting");
    EXPECT_EQ(IDsOf(tourneys.GetVisibleTournaments(VersusTagType::None)), "starting running between");
    // The tag of running is written as 2 and still counts as LO.
    EXPECT_EQ(IDsOf(tourneys.GetVisibleTournaments(VersusTagType::LO)), "running between");

    const VersusTourneyItemData& between = *tourneys.GetData("between");
    // No window is open, so both times refer to the next one: 15 and 22 May are 5 and 12 days off.
    // The nearest start is still 1 May, though that is 9 days back.
    EXPECT_EQ(between.GetSecondsUntilTournamentStart(), 5 * 86400);
    EXPECT_EQ(between.GetSecondsUntilTournamentEnd(), 12 * 86400);
    EXPECT_EQ(between.GetNearestStartTime(), DateTime(2019, 5, 1, 8));
    EXPECT_EQ(between.GetBadgeResetID(), "between");
    // The open window is the second part of the schedule, and 1 is its index from 0, the
    // unreadable part counted too.
    EXPECT_EQ(tourneys.GetData("starting")->GetBadgeResetID(), "starting_1");
    EXPECT_EQ(tourneys.GetData("starting")->GetTourStartTimeForCSS(), TFUtils::EpochTime());
}

TEST(VersusTablesInTheGame, OddCellsGiveTheirDefaults)
{
    Game game("front end");
    VersusTourneyDataManager_R36& tourneys = VersusTourneyDataManager_R36::Instance();
    const TableRows rows(
        "VersusTourneyDataManager_R36", R"(TourneyID,RequirementGender,VSCLimitResetPeriod,IgnoreQuickAccessBar,LogoArt,RBEID
odd,Anyone,often,1,,
fine,FemaleMale,59.5,TRUE,Cup,Contest
)");
    const VersusTourneyItemData &odd = *tourneys.GetData("odd"), &fine = *tourneys.GetData("fine");
    // The flag is switched on by TRUE but not by 1, and 59.5 below becomes 60.
    EXPECT_EQ(std::tuple(odd.GenderRequirement, odd.VSCLimitResetPeriod, odd.IgnoreQuickAccessBar, odd.LogoArt),
        std::tuple(GenderRequire::Male, 86400, false, "UI/EventLogos/FrontEnd_EventLogo_Vs"));
    EXPECT_EQ(std::tuple(fine.VSCLimitResetPeriod, fine.IgnoreQuickAccessBar, fine.LogoArt), std::tuple(60, true, "UI/EventLogos/Cup"));
    EXPECT_EQ(fine.GenderSlots, (List<GenderType>{GenderType::Female, GenderType::Male}));
    tourneys.PostLoadData(); // it joins its contest, whose manager start-up must have made
}

TEST_F(VersusTables, LeaguesAreFoundByRatingAndRemembered)
{
    const TableRows tourneyRows("VersusTourneyDataManager_R36", "TourneyID,LeagueConfigurationID\nended,L\n");
    // Row x comes first, spans 0 to 999 and has the same LeagueID as b, but belongs to another
    // configuration. A search by rating or number alone would find it.
    const TableRows leagueRows("VersusLeagueDataManager_R36",
        "ID,LeagueConfigurationID,LeagueID,NotorietyMin,NotorietyMax,IconColor,LeagueName,TierName\nx,Other,"
        "2,0,999,,,\na,L,1,0,99,FF000080,Back Row,I\nb,L,2,100,,,,\n");
    // The first pair spells out its type, and the bare braces take theirs from it.
    for (const auto& [rating, id] : {std::pair(99, "a"), {100, "b"}, {101, "b"}})
        EXPECT_EQ(leagues.GetLeagueDataBaseOnElo("L", rating)->ID, id);
    // b names no upper bound, yet it ends at 101 and is not open to the top.
    EXPECT_FALSE(leagues.GetLeagueDataBaseOnElo("L", 102));
    EXPECT_EQ(leagues.GetData("a")->IconColor, Color::FromBytes(255, 0, 0, 128));
    EXPECT_EQ(leagues.GetData("a")->NameWithTier(), "Back Row\u00A0I") << "a line may break in the name, not before its number";
    EXPECT_EQ(leagues.LeagueDefault()->IconColor, Color::FromBytes(0x1F, 0xCC, 0xDD));

    Preferences::SetText("VersusLeagueSaved", "{damaged");
    EXPECT_FALSE(leagues.LoadVersusLeague("ended"));
    leagues.SaveVersusLeague("ended", "2");
    leagues.Load();
    // Nothing is left in memory after Load, so the league found below must come from the
    // Preferences.
    EXPECT_TRUE(leagues.VersusLeagueSaved.empty());
    // Twenty are kept. In round 20 ended is still found beside 19 others; the 20th other then
    // pushes it out, as the oldest. Loading it in each round does not renew its place.
    for (int others = 1; others <= 20; ++others) {
        EXPECT_EQ(leagues.LoadVersusLeague("ended"), leagues.GetData("b")) << others;
        leagues.SaveVersusLeague("unknown" + std::to_string(others), "1");
        leagues.RemoveTourneyEnded();
    }
    EXPECT_FALSE(leagues.LoadVersusLeague("ended"));
    EXPECT_EQ(Json::Parse(Preferences::GetText("VersusLeagueSaved")).Map().Count(), 20);
}

TEST_F(VersusTables, SettingsKeepTheirDefaultsWhereTheTableFails)
{
    const TableRows rows("VersusConfigDataManager_R36", R"(Name,Setting
LootBoxThreshold1,4.5
LootBoxThreshold1,9
LootBoxThreshold2,many
LootBoxThreshold3,99
VersusTourneyDefault2,
WeeklyRewardDayOfWeekToSend,5
VSCEarnedStartTimestamp,86400
)");
    const VersusConfig& config = VersusConfigDataManager_R36::Instance();
    // The 9 does not replace what the first row for the same name has given, and neither many nor
    // 99 gets in.
    EXPECT_EQ(config.LootBoxThresholds, (std::array{5, 6, 13}));
    EXPECT_EQ(config.VersusTourneyDefault[1], "Tournament_2019_Female");
    EXPECT_EQ(config.WeeklyRewardDayOfWeekToSend, WeekDay::Friday);
    EXPECT_EQ(config.VSCEarnedStartTime, DateTime(1970, 1, 2));

    // The load fails as a whole: the row asking for a limit of 7 is not kept either.
    EXPECT_THROW(TableRows("VersusConfigDataManager_R36", "Key,Value\nShieldCountLimit,7\nWeeklyRewardDayOfWeekToSend,7\n"), TableError);
    EXPECT_EQ(config.ShieldCountLimit, 2);
}
