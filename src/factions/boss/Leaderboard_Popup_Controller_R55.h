#pragma once
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/UIScreen.h"

class Image;

// A faction in the ranking of a boss event. In the boss's page between two events it is smaller, and leads to the whole ranking.
class FactionTileScript_R55 : public RankTile {
    COMPONENT(FactionTileScript_R55, RankTile)
public:
    void Populate(const FactionLeaderboardDataR55& faction);
    void OnClickFactionRowData();

private:
    Ref<Image> factionImage, backgroundImage;
    Ref<Text> val_Tier, val_FactionMembers;
    Color playerFactionColor, otherFactionColor;
    bool isPreviousLeaderboard = false; // the small kind
};

class MemberFactionTileScript_R55 : public RankTile {
    COMPONENT(MemberFactionTileScript_R55, RankTile)
public:
    void Populate(const MemberLeaderboardDataR55& member);
};

// How factions stand against the boss, and who in the player's own has done how much.
class Leaderboard_Popup_Controller_R55 : public UIScreen {
    COMPONENT(Leaderboard_Popup_Controller_R55, UIScreen)
public:
    static constexpr const char* PrefabName = "frontEnd_leaderboard_r55";
    static void Open(const char* screen, bool isFromPreviousEvent); // this one, or that of the prizes

    void OnClickOtherFactionTab() { ShowTab(false); }
    void OnClickMyFactionTab() { ShowTab(true); }
    void OnClickInfoButton();
    void OnClickPrizesButton();
    void OnClickHistoryWebButton();

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

private:
    void ShowTab(bool isMyFaction);
    void Populate();

    Ref<RankingList> factions, members;
    Ref<Text> columnName;
    Ref<Image> topImage;
    Ref<SceneObject> infoButton;
    bool isMyFactionTab = false, isFromPreviousEvent = false;
};

// The first three, and the player's faction: between two events of the boss, and while he is locked.
class FactionBossLeaderboardContainer_R55 : public Component {
    COMPONENT(FactionBossLeaderboardContainer_R55, Component)
public:
    void Populate();
    void OnClickPrizesButton();

    void OnEnabled() override;

private:
    Ref<SceneObject> rows;
    Ref<FactionTileScript_R55> rowPrefab;
};
