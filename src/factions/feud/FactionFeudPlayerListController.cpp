/*
 * Lists the members of one team of the feud. The matchup handed over with the screen is used for
 * the first fill; later redraws fetch the manager's current one for the same side.
 */
#include "factions/feud/FactionFeudPlayerListController.h"

#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudMatchup.h"

DESCRIBE(FactionFeudPlayerListController)
{
    TEMPLATE("Prefabs/frontEnd_factionFeud_playerList");
    FIELDS(members)
}

using PlayerList = FactionFeudPlayerListController;

Routine PlayerList::PushRoutine(Ptr<ScreenInfo> info)
{
    mCurMatchup = info->TryGet<Ptr<FactionFeudMatchup>>("data");
    isOpponent = info->TryGet<bool>("isOpponent");
    Populate();
    co_await UIScreen::PushRoutine(info);
}

void PlayerList::OnFocus()
{
    UIScreen::OnFocus();
    RedrawFactionFeudData();
}

void PlayerList::RedrawFactionFeudData()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    // Populate stores the state it has drawn, and PushRoutine calls it before the base class runs.
    // Otherwise this would compare with the initial Inactive and close the screen at once.
    if (feuds.curState() != lastKnownState) return CloseScreen();
    mCurMatchup = isOpponent ? feuds.curOpponentMatchup : feuds.curAllianceMatchup;
    Populate();
}

void PlayerList::Populate()
{
    lastKnownState = FactionFeudManager::Instance()->curState();
    List<Ptr<FactionFeudMember>> rows;
    // Without a matchup the loop runs over an empty list, and null members get no place.
    for (const Ptr<FactionFeudMember>& member : mCurMatchup ? mCurMatchup->members : List<Ptr<FactionFeudMember>>())
        if (member) rows.Add(member);
    members->ShowPlaces(rows, &FactionFeudMemberTileScript::Populate);
}
