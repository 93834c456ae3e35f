#pragma once
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIScreen.h"

class AllianceData;
class AllianceUserData;
class Button;
class FactionRosterController;
class FactionTileController_r23;
class Image;
class Text;
enum class AllianceProcessResult : int;

// A faction with its members, and what the player can do about it: join it, ask to be let in, or, in his own, edit and leave.
// The base of both screens that show one. Parameter: "faction", an AllianceData.
class FactionScreen : public UIScreen {
    COMPONENT(FactionScreen, UIScreen)
public:
    static constexpr const char* infoKey_Faction = "faction";

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    virtual void Populate(const Ptr<AllianceData>& faction);
    const Ptr<AllianceData>& GetFaction() const { return Alliance; }

    // ---- FactionScreen: buttons
    void OnBackClicked() { CloseScreen(); }
    void OnClickEdit();
    void OnClickEditRecruitingMessage();
    virtual void OnClickMassMessage() {}
    void OnClickSearch();
    void onClickGoToFeud();

    // ---- FactionScreenJoining: in and out
    void OnClickJoin();
    void OnclickCloseFaction();
    void OnClickRequest();
    void OnClickRequestTooltip(); // when the player can ask again
    void OnShowLeagueRequireClicked();
    void OnClickQuit();

    void OnDestroyed() override;

protected:
    bool IsOwn() const;      // whether it is the player's faction that is shown
    bool bMenuActive = true; // false from a press of a button until the player is back
    Ref<FactionRosterController> rosterController;

private:
    void FillHeader();
    void ShowRoads();
    void UpdateJoinRequestButton();
    void UpdateButtonsByPlayerPermission();
    void RefreshMemberList();
    Routine KeepFresh(float firstWait);
    void ShowHelps();
    void SendRecruitingMessage();

    void OnProcessUpdateAllianceData();
    void OnTransferOwnership(const std::string& before, const std::string& now);
    void OnMemberAdded(const Ptr<AllianceUserData>&);
    void OnMemberRemoved(const std::string&, const std::string&, bool) { UpdateFactioninfo(); }
    void UpdateFactioninfo();
    void OnJoinRequestAccepted(const std::string&, const std::string&);
    void OnRoleChanged(const std::string&) { UpdateButtonsByPlayerPermission(); }
    void OnProcessPlayerAlliance(AllianceProcessResult result);

    void LeaveFirst(Callback<> then);
    void ShowConfirmNewFaction();
    void ConfirmJoinFaction();
    void GoBackToSearch(); // for a player without a faction who came from there
    void ShowJoinRequest();
    void SendJoinRequest();
    void OnApplied(bool succeeded, const Value&);
    void Tell(const char* title, const std::string& body, bool closes);
    void OnRefused(AllianceProcessResult result);

    Ptr<AllianceData> Alliance;
    bool m_isEntering = false; // this screen has asked to join, and the answer is still to come
    RoutineHandle m_refresh;

    Ref<FactionTileController_r23> factionTile;
    Ref<Text> xpToNextLevel, xpProgress, factionType, recruitingMessage, totalHelpsValue, lastFeudRankValue, lastFeudScoreValue;
    Ref<Image> xpProgressImage;
    Ref<SceneObject> buttonParent, joinParent, requestParent, closedParent, searchParent, LeagueRequireParent;
    Ref<SceneObject> goEditButton, goMassMessageButton, feudButton;
    Ref<Button> recruitingMessageButton, joinButton, requestButton, requestTooltipButton;
    UIToolTipController::Config requestButtonTimerTooltipConfig{.tailDirection = UIToolTipController::TailDirection::AutoUpDown};
};
