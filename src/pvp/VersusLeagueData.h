#pragma once
#include "data/DataManager.h"
#include "engine/core/Math.h"

// One league on the ladder of a tournament.
class VersusLeagueData {
public:
    void Populate(const Record& record);
    std::string NameWithTier() const; // "Middle Row I"; the number never begins a line

    std::string ID;
    std::string LeagueConfigurationID, LeagueID; // the ladder, and the league within it
    std::string LeagueName, TierName;            // text keys
    std::string IconTexture;                     // a path
    Color IconColor;
    int NotorietyMin = 0, NotorietyMax = 0; // the ratings of its players; both count as inside, and a highest of 0 as none

    // How opponents are chosen, by their difficulty value.
    float BaseODVMultipliers = 0;
    int ODVMatchmakingRangeMinus = 0, ODVMatchmakingRangePlus = 0;

    // What wins pay, in the currency of the tournaments and in experience.
    int VSCPerAttackWin = 0, VSCPerDefenseWin = 0, VSCLimitPerPeriod = 0;
    int BasePlayerXPRewardOnWin = 0;
    std::string WeeklyReward; // for whoever ends the week there: "SoftCurrency:500;HealthPack:1"
};

class VersusLeagueDataManager_R36 : public DataManager<VersusLeagueData> {
    TABLE_MANAGER(VersusLeagueDataManager_R36)
public:
    // All these may give none.
    Ptr<VersusLeagueData> LeagueDefault() const { return GetData(0); }
    Ptr<VersusLeagueData> GetLeagueDataBaseOnID(std::string_view ladderID, std::string_view leagueID) const;
    Ptr<VersusLeagueData> GetLeagueDataBaseOnElo(std::string_view ladderID, int rating) const;

    // The device remembers for each tournament the league that it showed last, to notice a change.
    void SaveVersusLeague(std::string_view tourneyID, std::string_view leagueID);
    void CacheVersusLeague(std::string_view tourneyID, std::string_view leagueID);
    Ptr<VersusLeagueData> LoadVersusLeague(std::string_view tourneyID);
    void RemoveTourneyEnded(); // once many are remembered

    Map<std::string, Ptr<VersusLeagueData>> VersusLeagueSaved; // by tournament

protected:
    void Clear() override;
};
