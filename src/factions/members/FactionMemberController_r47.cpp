#include "factions/members/FactionMemberController_r47.h"

#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/FactionRosterController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(FactionMemberController_r47) { TEMPLATE("Prefabs/frontEnd_faction_member_r47"); }

void FactionMemberController_r47::OnClickMassMessage()
{
    if (!bMenuActive) return;
    const auto info = New<ScreenInfo>();
    if (FactionManager_r47::ShouldShowNudgeButton(GetFaction()->ID))
        *info = ScreenInfo{{"FactionData", GetFaction()}, {"FactionMember", rosterController}};
    UIManager::Instance()->QueuePush("frontEnd_faction_nudge_r47", info);
}
