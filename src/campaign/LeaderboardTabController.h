#pragma once
#include "engine/core/Math.h"
#include "engine/core/Value.h"
#include "ui/lists/ScrollerController.h"

class Text;

// A player in a ranking.
class LeaderboardRowDataR46 : public ScrollerDataBase {
public:
    explicit LeaderboardRowDataR46(const Value& record);

    std::string playerName, factionName, playerID, factionID;
    int playerRank = 0, playerScore = 0;
    bool qualifiedPlayerR50 = false; // for the next stage of a grand tour
};

class LeaderboardTileR46 : public ScrollerTileCellView {
    COMPONENT(LeaderboardTileR46, ScrollerTileCellView)
public:
    void Show(const LeaderboardRowDataR46& row);
    virtual void SetupBackgrounds(int rank, bool isQualified);

    Ref<Text> rankText, scoreText, userNameText, factionNameText;
    Ref<SceneObject> DefaultBGObj, GoldBGObj, SilverBGObj, BronzeBGObj;
    Color colorDefault, colorGold, colorSilver, colorBronze;
};

// The ranking of a chapter, with the player's own place below it.
class LeaderboardTabController : public Component {
    COMPONENT(LeaderboardTabController, Component)
public:
    virtual void Populate(const Value& leaderboard); // as the server sends it
    virtual void SetupLeaderBoardData(const ValueList& records);
    virtual void UpdatePlayerRankSection(int rank, const Value& player);
    static void ShowFaction(const Ref<Text>& label, const std::string& name); // nothing for players without one

    Ref<ScrollerController> scroller;
    Ref<SceneObject> playerRankSection, emptyNote;
    Ref<Text> playerRankTxt, playerNameTxt, playerFactionNameTxt, playerPointTxt;

protected:
    List<Ptr<LeaderboardRowDataR46>> leaderboardData;

private:
    void Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject> object);
};
