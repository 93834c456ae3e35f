#pragma once
#include "engine/core/Enum.h"
#include "factions/invasion/InvasionEnums.h"
#include "ui/lists/ScrollerController.h"
#include "ui/stack/UIScreen.h"

class FactionInvasionInfo_R28;
class Image;
class Text;
class TitleArenaController_R28;
class UITabManager;
class UITweenController;

// A faction in the season's ranks.
class InvasionLeaderboardTileScript_R28 : public ScrollerTileCellView {
    COMPONENT(InvasionLeaderboardTileScript_R28, ScrollerTileCellView)
public:
    void PopulateLeaderboard(const FactionInvasionInfo_R28& faction);

private:
    Ref<Text> nameText, tierText, memberText, pointText, rankText;
    Ref<Image> logo;
    Ref<SceneObject> ownFrame;
};

// The season of invasions: where the player's faction stands, what it would win now, and the best hundred of the highest league and of
// its own.
class SeasonLeaderboardController_R28 : public UIScreen {
    COMPONENT(SeasonLeaderboardController_R28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_leaderboard_r28";
    ENUM_IN_CLASS(TabState, TOP_LEAGUE = 0, MY_LEAGUE)

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;

    void OnClickTabTopLeague() { SwitchTab(TabState::TOP_LEAGUE); }
    void OnClickTabMyLeague() { SwitchTab(TabState::MY_LEAGUE); }
    void OnClickViewLeague();
    void OnClickViewAllPrize();
    void OnTapRule();

    void OnEnabled() override;

private:
    void HeaderInvasion();
    void PopulateRewardPreview();
    void ShowSeasonTime();
    void SwitchTab(TabState tab);
    void OnGetMyLeagueData(int rank, SeasonRank league, int points);
    void ChangeRows();
    void PopulateMain();

    Ref<Text> factionName, factionMember, factionTier, invasionPoint, leagueRank, leagueName;
    Ref<Image> leagueIcon, factionLogo;
    Ref<Text> seasonTime, centerMessage, rewardWords;
    Ref<SceneObject> seasonRunningPanel, seasonEndedPanel, rewardPanel, rewardTile, rewardGrid;
    Ref<SceneObject> rowTemplate;
    Ref<ScrollerController> scroller;
    Ref<UITabManager> tabs;
    Ref<UITweenController> showMiddleTween, hideMiddleTween;

    TabState m_tab = TabState::TOP_LEAGUE;
    bool m_knowsMyLeague = false; // the server has sent its list
    int m_rank = 0, m_points = 0;
    SeasonRank m_league = SeasonRank::Bronze;
    int m_prizeRank = 0, m_prizePoints = 0; // of the faction whose prize the player gets
    SeasonRank m_prizeLeague = SeasonRank::Bronze;
    Ref<TitleArenaController_R28> m_title; // may be none
};
