#pragma once
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionTeamData_R28.h"

// The map of an invasion. Up to three teams have a headquarters and cities on it, and some cities are neutral.
//
// The server counts the teams in an order of its own. The player sees the map turned, so that his own team is the first: what is kept
// here and in the tables of the layout is turned, while messages, ids of cities and InvasionSlotCoordinates are not. Only the two
// Convert operations lead from one to the other.
//
// Each answer of the server brings a new map. In between it is changed in place by what happens.
class InvasionMapData_R28 {
public:
    static constexpr int kNeutralPosition = 4, kCitiesPerTeam = 15;

    InvasionMapData_R28();
    void ParseData(const Value& payload); // once it is the profile's map

    static int ConvertRealPositionToRotatePosition(int position);
    static int ConvertRealIndexToRotateIndex(int position, int index); // the neutral cities turn, too
    static std::string LayoutId(int rotatedPosition, int rotatedIndex);

    // ---- May be none
    Ptr<InvasionElementData_R28> GetInvasionElementData(const std::string& elementId) const; // "2:5"
    Ptr<InvasionElementData_R28> GetInvasionElementData(int position, int index) const;
    Ptr<InvasionElementData_R28> FindOnMap(int rotatedPosition, int rotatedIndex) const;
    Ptr<InvasionMapNodeSlotStateData> GetInvasionSlotData(const InvasionSlotCoordinates& place) const;
    Ptr<InvasionTeamData_R28> GetTeamByTeamId(const std::string& teamId) const;
    List<std::string> GetDefenders(const InvasionSlotCoordinates& place) const; // whom the player has put there, by their row ids

    // ---- After a change
    void SetInvasionElementData(const Ptr<InvasionElementData_R28>& city);
    void AddPoints(const std::string& teamId, int points);
    void SetPing(int position, int index, int until); // one city at most has the player's team marked
    void RemovePings();
    void RecalculateAllData();
    void CalculateRankValue();
    void GetSyndicatesSymbol(); // asks the server for the factions' symbols
    void SetSymbols(const ValueList& symbols);

    Map<int, std::string> ListTeamID, ListTeamIDRotate; // by position
    Map<std::string, int> ListTeamPosition, ListTeamPositionRotate;
    Map<int, Ptr<InvasionTeamData_R28>> ListInvasionTeamData_R28; // by rotated position
    Map<int, std::string> ListSyndicateSymbol;                    // by rotated position
    std::string teamFactionName;
    static inline int playerPosition = 1, teamCount = 0; // of the last map

private:
    void MakeTeams();
    void ReadTeams(const Value& ids);
    void ReadPing(const std::string& text);
    void CheckTransparentElementData(InvasionTeamData_R28& team);
    void CalculateMultipleValue();
    template <class F>
    void ForEachCity(F call) const
    {
        for (const auto& [position, team] : ListInvasionTeamData_R28)
            for (const auto& [index, city] : team->ListInvasionElementData_R28) call(*city);
    }

    List<int> m_askedForSymbols; // positions
};

// A battle over a place, as it begins or ends.
class InvasionMapBattleSlotData_R28 {
public:
    // One side, and what has become of its superstars.
    struct Member {
        std::string team_id, user_id, user_name;
        int point = 0, multiplier = 0;
        Value loadout;            // as the server writes superstars
        Map<std::string, int> hp; // by superstar
    };
    explicit InvasionMapBattleSlotData_R28(const Value& data);
    // Their points join the standings. Once for each battle.
    void ApplyToMap(InvasionMapData_R28& map) const;
    InvasionSlotCoordinates Place() const;

    int64_t time = 0;
    std::string element_id, node_id = "0", slot_id = "0";
    int team_position = 1, element_index = 0;
    InvasionMapBattleSlotEnum result = InvasionMapBattleSlotEnum::NA; // the attacker's
    Member attack, defend;
};
