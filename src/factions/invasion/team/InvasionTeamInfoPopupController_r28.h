#pragma once
#include "engine/core/List.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "ui/stack/UIScreen.h"

class Button;
class InvasionMembersCellController_r28;
class MembersCell;
class MultiViewScrollerController;
class Text;
class TFServerOp;
class UITabManager;

// The invasion's teams of the player's faction, and a tab for one of another faction: who is in them, joining, leaving and searching;
// for a leader also who may stay. Opens at the tab "tab".
//
// What members do with a team is in InvasionTeamActions.cpp; the headings below are the names of the sources.
class InvasionTeamInfoPopupController_r28 : public UIScreen {
    COMPONENT(InvasionTeamInfoPopupController_r28, UIScreen)
public:
    // ---- InvasionTeamInfoPopupController_r28
    void UpdateTeamInfoData(); // asks the server for all teams
    void OnTappedTeamInfo();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnEnabled() override;

    // ---- InvasionTeamActions
    void OnTappedJoinTeam();
    void OnTappedLeaveTeam();
    void OnTappedToggleOutsideTeam(); // whether guests may come
    void OnTappedSearchTeam();

private:
    using Member = Ptr<InvasionTeamMember_r28>;
    using Tab = InvasionTeamTab;

    bool IsSearchTab() const { return mSelectedTab == int(Tab::Search); }
    Ptr<InvasionTeam_r28> OwnSlot() const;   // of the tab; may be none, as the next
    Ptr<InvasionTeam_r28> ShownTeam() const; // on the last tab also the one that was found
    Member SelfIn(const Ptr<InvasionTeam_r28>& team) const;
    static bool IsPreparing();

    void OnTabChanged(int tab);
    void UpdateSingleTeamData();
    void UpdateTeamInfoUI(int);
    void ShowTeam();
    void ShowSwitch(bool isLeader, bool isOpened);
    void ShowMembers();
    void PopulateMembersCell(const Ref<InvasionMembersCellController_r28>& cell, const Ptr<MembersCell>& row);
    void PopulateTabHeader();
    void OnDisplayLockToolTip(int tab);
    void ShowTip(const Ref<SceneObject>& target, const std::string& text);
    void ShowDescription();
    void ShowSearchButton();

    void ListenToActions();
    void JoinTeamRequest();
    void Send(Ptr<TFServerOp> request);
    void LeaveTeamRequest();
    void ToggleTeamOutsideRequest(bool isOpened);
    void SubscribeJoinedTeam(const std::string& teamId);
    void ManageMember(const Member& member, int rank);
    void OnJoinTeamSuccess(const std::string& teamId);
    void OnLeaveTeamSuccess(const std::string& value);
    void OnKickPlayerSuccess(const std::string& playerId);
    void OnPromoteSuccess(const std::string& playerId);
    void OnChangeOutsideTeamSuccess(bool isOpened);
    Routine ShowSwitched(bool isOpened);
    void OnResubscribeOldTeamChannel();
    void OnJoinTeamFullError();
    void OnTeamReformed();
    void OnSearchTeamSuccess();
    void OnSearchNoResult();
    void UpdateSearchTeamRoutine(int minutesLeft);
    Routine AnimateSearch();
    void RunEffects();
    void FinishJoining();
    Routine FinishJoiningSoon();
    Ref<InvasionMembersCellController_r28> FindCell(const std::string& playerId) const; // none out of view

    // Parts of the template
    Ref<UITabManager> tabManager;
    Ref<MultiViewScrollerController> members;
    Ref<SceneObject> JoinButton, LeaveButton, SearchButton, InfoButton, informationBox, noResult, mainContent;
    Ref<Text> memberCount, multiplierValue, totalScore, descriptionText, factionNameText, searchLabel, searchDescription;
    Ref<SceneObject> leaderSwitch, switchOn, switchOff, openedMark, closedMark, openedEffect, closedEffect;

    int mSelectedTab = 0;
    std::string promotedPlayerId, mOldTeamId;
    Ptr<InvasionTeam_r28> mJoinedTeam; // for which the last request to join was
    bool needPlayJoinTeamVFX = false, isSearching = false;
    int searchingTimeMinutesLeft = 0; // for which the found team stays
    double m_nextAsk = 0;             // when the end of a phase may be asked about again
    double m_openedAt = 0;
    RoutineHandle m_searchText, m_switched;
};
