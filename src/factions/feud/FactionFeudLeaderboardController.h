#pragma once
#include "factions/feud/FeudView.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/UIScreen.h"

class FactionFeudMember;
class Image;
class NudgeBell;
class UITweenController;
struct FactionFeudLeaderboardEntryData;
struct FactionFeudLeaderboardMemberEntryData;

// How the factions and their members stand in a feud; between two of them, how the last one has ended.
class FactionFeudLeaderboardController : public UIScreen, public FeudView {
    COMPONENT(FactionFeudLeaderboardController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionfeud_leaderboard";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;
    void OnEnabled() override;
    void OnFocus() override;
    void RedrawFactionFeudData() override;
    void UpdateLeaderboardUI() override { Populate(); }
    void OnClickTabTop100() { SwitchTab(false); }
    void OnClickTabFactionMembers() { SwitchTab(true); }
    void OnClickPrizes();
    void OnClickHelp();
    void MoveScrollToPlayer(); // to his faction
    void SetNudgeCoolDown(std::string_view userId, uint32_t end);

private:
    void SwitchTab(bool toMembers);
    void Populate();
    void PopulateFactionEntryList();
    void PopulateMemberEntryList();
    void ShowTime();

    bool m_showsMembers = false, m_isReady = false;
    int m_ownPlace = -1; // in the list of factions; below 0: none

    // Parts of the template
    Ref<RankingList> factions, members;
    Ref<Text> title, timerTitle, timer;
    Ref<Image> trophy;
    Ref<SceneObject> prizesButton;
    Ref<UITweenController> hideMiddleTween, showMiddleTween;
};

// A faction in the ranks.
class FactionFeudFactionTileScript : public RankTile {
    COMPONENT(FactionFeudFactionTileScript, RankTile)
public:
    void PopulateLeaderboard(const Ptr<FactionFeudLeaderboardEntryData>& entry);

    Ref<Text> membersText;
    Ref<Image> logo;
    Ref<SceneObject> MyFactionFlag;
};

// A member of the player's faction in the ranks, with a bell that calls him to the feud; or one of a team.
class FactionFeudMemberTileScript : public RankTile {
    COMPONENT(FactionFeudMemberTileScript, RankTile)
public:
    using Entry = FactionFeudLeaderboardMemberEntryData;
    void PopulateLeaderboard(const Ptr<Entry>& entry);
    void Populate(const Ptr<FactionFeudMember>& member);
    void onClickMember(); // to the line-up of who is in a team
    void OnClickNudge();
    void SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd, bool updatesUI = true); // until when he rests

    Ref<Text> roleText;
    Ref<SceneObject> MyFlag, leftFaction;
    Ref<NudgeBell> nudgeBell;

private:
    void DisplayNudgeIcon();

    Ptr<Entry> m_entry;
    Ptr<FactionFeudMember> m_member;
};
