#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "factions/feud/FeudView.h"

#include <string>

// Where a player takes part in the feud: its screen, or the panel within another one. What he can do is the same in both.
//
//     if (FeudHub* hub = FeudHub::Shown()) hub->OnClickSelectOpponent(member->ID);
class FeudHub : public FeudView {
public:
    ENUM_IN_CLASS(DisplayMode, Unset = 0, Init, PendingUnjoined, PendingJoined, PendingSearching, BrawlingClaimedOpp, BrawlingNoOpp, Ended)

    static FeudHub* Shown(); // the screen, if it is open, or else the panel; may be none

    void OnClickGo(); // joins the team that gathers; asks to heal the line-up first
    void OnClickLeave();
    void OnClickMyTeam();
    void OnClickSetupTeam();
    void OnClickSelectOpponent(const std::string& memberID); // empty: any
    void OnClickBattle();
    void ShowHealthPopup();

    static bool HasLineUp();
    static bool CheckIfJoined();
    static int membersPerTeam();

    std::string routing;                                     // where the player wants to go on to; taken up once the place stands
    bool isJoinRequested = false, isUnjoinRequested = false; // until the server has answered

protected:
    static DisplayMode FindDisplayMode();
    static bool TellIfKnockedOut();
    virtual void HealFirst(Callback<> next); // asks to heal the line-up; `next` runs at once when everybody is well

private:
    void JoinPendingMatchup();
};
