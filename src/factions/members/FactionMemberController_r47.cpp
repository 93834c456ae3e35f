#include "factions/members/FactionMemberController_r47.h"

#include "app/home/BottomMenuController.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/FactionRosterController.h"

DESCRIBE(FactionMemberController_r47) { TEMPLATE("Prefabs/frontEnd_faction_member_r47"); }

void FactionMemberController_r47::OnClickMassMessage()
{
    if (!bMenuActive) return;
    const auto info = New<ScreenInfo>();
    if (FactionManager_r47::ShouldShowNudgeButton(GetFaction()->ID))
        *info = ScreenInfo{{"FactionData", GetFaction()}, {"FactionMember", rosterController}};
    BottomMenuController::OpenScreen("frontEnd_faction_nudge_r47", info);
}
