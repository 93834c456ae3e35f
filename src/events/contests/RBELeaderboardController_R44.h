#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/UIScreen.h"

class Image;
class NudgeBell;
class RankRewardList;
class RBEEntry;
class RBEEventData;
class RBEEventTile_R44;
class RBELeaderboard;
class RBEUser;
class UITabManager;

// A place in the ranking of a contest: a player, a faction, or a member of the player's own. Members who sleep can be nudged.
class RBELeaderboardTileScript : public RankTile {
    COMPONENT(RBELeaderboardTileScript, RankTile)
public:
    struct Line {
        Ptr<RBEEntry> entry;
        bool isOfFaction = false; // a whole one
        bool canBeNudged = false;
    };
    void Show(const Line& line);
    void OnTapContextualNudge();
    void SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd); // by the popup that asks before a nudge

    Ref<Text> membersText;
    Ref<Image> factionIcon;
    Ref<NudgeBell> nudgeBell;

private:
    void DrawBell();

    Line m_line;
};

class RBELeaderboardController_R44 : public UIScreen {
    COMPONENT(RBELeaderboardController_R44, UIScreen)
public:
    ENUM_IN_CLASS(RBELeaderboardTab, GlobalRank = 0, FactionRank, Rewards)
    static void Open(const Ptr<RBEEventData>& event, RBELeaderboardTab tab = RBELeaderboardTab::GlobalRank);

    void OnTabSelected(int tab);
    void OnClickJoinFaction();
    void SetNudgeCoolDown(const std::string& userId, uint32_t coolDownEnd);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<RBEEventTile_R44> eventTile;
    Ref<UITabManager> tabManager;
    Ref<RankingList> ranking;
    Ref<RankRewardList> rewards;
    Ref<SceneObject> noFactionNote, columnNames;
    Ref<Text> LeaderboardInfoCol; // above the names

private:
    void ShowRanks();
    void ShowOwnPlace(const Ptr<RBELeaderboard>& board);
    void Ask(RBELeaderboardTab tab);
    int64_t PointsOfFaction() const;
    static bool MayNudge();
    bool IsWithoutFaction() const;
    bool IsRankOfFactions() const;

    Ptr<RBEEventData> rbeEvent;
    Ptr<RBEUser> user;
    RBELeaderboardTab CurrentTabSelect = RBELeaderboardTab::GlobalRank;
    Ptr<RBELeaderboard> m_all, m_members; // none before they have come for this contest
    bool m_isAsking = false;
};
