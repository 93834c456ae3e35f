#pragma once
#include "engine/core/Value.h"
#include "ui/lists/RankingList.h"

// A player in a ranking.
class LeaderboardRowDataR46 {
public:
    explicit LeaderboardRowDataR46(const Value& record);

    std::string playerName, factionName, playerID, factionID;
    int playerRank = 0, playerScore = 0;
    bool qualifiedPlayerR50 = false; // for the next stage of a grand tour
};

class LeaderboardTileR46 : public RankTile {
    COMPONENT(LeaderboardTileR46, RankTile)
public:
    void Show(const Ptr<LeaderboardRowDataR46>& row);
    virtual void SetupBackgrounds(int rank, bool isQualified);
};

// The ranking of a chapter, with the player's own place below it.
class LeaderboardTabController : public RankingList {
    COMPONENT(LeaderboardTabController, RankingList)
public:
    virtual void Populate(const Value& leaderboard); // as the server sends it
    virtual void SetupLeaderBoardData(const ValueList& records);
    virtual void UpdatePlayerRankSection(int rank, const Value& player);

    Ref<Text> playerRankTxt, playerNameTxt, playerFactionNameTxt, playerPointTxt;

protected:
    List<Ptr<LeaderboardRowDataR46>> leaderboardData;
};
