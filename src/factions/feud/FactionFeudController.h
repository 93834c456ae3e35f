#pragma once
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudHub.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class FactionFeudBrawlTileScript;
class FactionFeudChatController;
class FeudBanner;
class FeudFront;
class FeudTeamInfo;
class Text;

// The feud: before a brawl the player's line-up and the team that gathers, during one its board. FactionFeudManager opens it, and tells
// it what is new. A source file for each topic: the headings below are their names.
class FactionFeudController : public UIScreen, public FeudHub {
    COMPONENT(FactionFeudController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionFeud";

    // ---- FactionFeudController: what is shown when
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    void OnFocus() override;
    void Back() override; // out of the chat or the panel first
    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void ManagedUpdate() override;
    void RedrawFactionFeudData() override { m_isStale = true; }

    // ---- FeudScreenActions, beside those of all hubs
    void OnClickGo() { FeudHub::OnClickGo(); } // templates find what they press in the class itself
    void OnClickLeave() { FeudHub::OnClickLeave(); }
    void OnClickMyTeam() { FeudHub::OnClickMyTeam(); }
    void OnClickFight(); // whatever comes next in a brawl: healing, a choice, or the match
    void OnClickLeaderboard();
    void OnClickStatsScores();
    void OnClickShowTeamChat();
    void OnClickTeamInfo();         // the panel about both sides comes, or goes
    void CheckToDisplayRulePopup(); // once for each feud

    // ---- FeudScreenParts
    void UpdateLeaderboardUI() override;

private:
    static bool IsBeingSettled(); // the feud has just ended
    bool Announce();              // the next thing that the player hasn't been told yet
    void Draw();
    Routine SwitchLayout();
    void ShowTime();
    void LeaveSearching();
    void CloseWhatLiesAbove();
    void OfferHealing();

    void Route();

    void ShowParts();
    void ShowButtons();
    void ShowBrawlTile();

    DisplayMode currentDisplayMode = DisplayMode::Unset;
    FactionFeudManager::State lastKnownState = FactionFeudManager::Inactive;
    bool m_isStale = false, m_isBusy = false, m_isReady = false; // ready: its intro is over
    bool m_hasOfferedRules = false;
    std::string m_offeredHealingIn; // a brawl's id
    bool isStats = true;            // the board tells of line-ups, not of scores
    int countLeaveSearchingTime = 0;
    Ref<UIScreen> m_closing; // has been asked to close

    // Parts of the template
    Ref<SceneObject> TopBarRoot, brawlTileParent, brawlTilePrefab;
    Ref<FeudBanner> banner;
    Ref<FeudFront> front;
    Ref<FactionFeudBrawlTileScript> brawlTile; // while there is a brawl
    Ref<FactionFeudChatController> ffChatController;
    Ref<FeudTeamInfo> teamInfo;
    Ref<CanvasGroup> page;
    Ref<Text> val_StatsScores, val_Fight;
    Ref<SceneObject> fightButton, scoresButton, chatButton, ranksButton, lineUpButton, joinButton, leaveButton;
};
