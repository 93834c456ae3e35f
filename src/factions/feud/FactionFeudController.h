#pragma once
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudView.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class FactionFeudBrawlTileScript;
class FactionFeudChatController;
class FactionFeudMemberLineupTileScript;
class Image;
class Text;
class UITabManager;

// The feud: before a brawl the player's line-up and the team that gathers, during one its board. FactionFeudManager opens it, and tells
// it what is new. A source file for each topic: the headings below are their names.
class FactionFeudController : public UIScreen, public FeudView {
    COMPONENT(FactionFeudController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionFeud";
    ENUM_IN_CLASS(DisplayMode, Unset = 0, Init, PendingUnjoined, PendingJoined, PendingSearching, BrawlingClaimedOpp, BrawlingNoOpp, Ended)

    // ---- FactionFeudController: what is shown when
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    void OnFocus() override;
    void Back() override; // out of the chat first
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void ManagedUpdate() override;
    void RedrawFactionFeudData() override { m_isStale = true; }
    void JoinAttemptComplete() override { isJoinRequested = false; }
    void UnjoinAttemptComplete() override { isUnjoinRequested = false; }

    // ---- FeudScreenActions
    void OnClickGo(); // joins the team that gathers; asks to heal the line-up first
    void OnClickLeave();
    void OnClickMyTeam();
    void OnClickSetupTeam();
    void OnClickSelectOpponent(const std::string& memberID); // empty: any
    void OnClickBattle();
    void OnClickFight(); // whatever comes next in a brawl: healing, a choice, or the match
    void OnClickLeaderboard();
    void OnClickHelp();
    void OnClickStatsScores();
    void OnClickShowTeamChat();
    void ShowHealthPopup();
    void CheckToDisplayRulePopup(); // once for each feud

    // ---- FeudScreenParts
    void UpdateLeaderboardUI() override { PopulateTopFactions(); }

    std::string routing; // where the player wants to go on to; taken up once the screen stands

private:
    DisplayMode GetDisplayMode() const;
    bool CheckIfJoined() const;
    bool HasLineUp() const;
    static bool IsBeingSettled(); // the feud has just ended
    bool Announce();              // the next thing that the player hasn't been told yet
    void Draw();
    Routine SwitchLayout();
    void ShowTime();
    void LeaveSearching();
    void CloseWhatLiesAbove();

    void JoinPendingMatchup();
    void Route();

    void ShowParts();
    void ShowButtons();
    std::string DescribeSituation() const;
    void PopulateTopFactions();
    void RedrawPendingTiles();
    void ShowBrawlTile();

    DisplayMode currentDisplayMode = DisplayMode::Unset;
    FactionFeudManager::State lastKnownState = FactionFeudManager::Inactive;
    bool m_isStale = false, m_isBusy = false, m_isReady = false; // ready: its intro is over
    bool m_hasOfferedRules = false;
    bool isJoinRequested = false, isUnjoinRequested = false, isStats = false;
    int countLeaveSearchingTime = 0;
    Ref<UIScreen> m_closing;         // has been asked to close
    List<std::string> m_shownInTeam; // ids; who isn't among them has just come

    // Parts of the template
    Ref<SceneObject> front, banner, brawlTileParent, pendingTeamGrid, ownLineUpRoot;
    Ref<SceneObject> lineUpTilePrefab, brawlTilePrefab;
    Ref<FactionFeudMemberLineupTileScript> ownLineUp;
    Ref<FactionFeudBrawlTileScript> brawlTile; // while there is a brawl
    Ref<FactionFeudChatController> ffChatController;
    Ref<CanvasGroup> page;
    Ref<Text> val_FeudTitle, val_FrontPageTimerType, val_FrontPageTimer, val_MainInfo, val_PendingTeam, val_StatsScores, val_Fight;
    Ref<Text> val_FactionWarScore;
    Ref<Image> PendingFactionImage;
    Ref<SceneObject> rankRows, noRanks;
    Ref<SceneObject> fightButton, scoresButton, chatButton, ranksButton, lineUpButton, joinButton, leaveButton;
    List<Ref<SceneObject>> MyTopFactionBG, topFactionRows;
    List<Ref<Text>> val_TopFactionNum, val_TopFaction, val_TopFactionWarScore;
};
