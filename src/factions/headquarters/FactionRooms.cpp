#include "factions/headquarters/FactionRooms.h"

#include "app/profile/FeatureGating.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/invasion/shared/InvasionRulePopupController_R28.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"

DESCRIBE(FactionHeadOfficeUIManager) {}
DESCRIBE(FactionStoreUIManager) {}
DESCRIBE(FactionArenaUIManager) {}

void FactionHeadOfficeUIManager::Init()
{
    FactionOfficeUIManager::Init();
    toolTipString = "!!FACTION_HEADOFFICE_TOOLTIP";
    LockUntil(FeatureGating::FactionLockbox);
}
bool FactionHeadOfficeUIManager::IsOpen() { return bool(As<FactionHeadOfficeUIManager>(currentRoom)); }

void FactionStoreUIManager::Init()
{
    FactionOfficeUIManager::Init();
    toolTipString = "!!FACTION_MERCHSTORE_TOOLTIP";
    LockUntil(FeatureGating::FactionExpedition);
}

// ---- The arena

void FactionArenaUIManager::Init()
{
    FactionOfficeUIManager::Init();
    toolTipString = "!!FACTION_ARENA_TOOLTIP";
}

void FactionArenaUIManager::DoShowRoom()
{
    FactionOfficeUIManager::DoShowRoom();
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!feuds || !feuds->curPendingMatchup || !feuds->curFactionFeud) return;
    const List<std::string>& team = feuds->userIDsInPendingTeam;
    const bool isLeader = !team.empty() && team.front() == PlayerInfoScript::Player().ID;
    if (!isLeader || team.Count() != feuds->curFactionFeud->maxMember || feuds->force_join != 0) return;
    feuds->force_join = 1;
    const bool isBroken =
        feuds->curPendingMatchup->members.Any([](const Ptr<FactionFeudMember>& one) { return one && one->totalTalent == 0; });
    Multiplayer::ExecuteWithBlocking(Multiplayer::JoinTeamR56(nullptr, /*forceJoin=*/1, /*fixTeam=*/isBroken));
}

void FactionArenaUIManager::MoveToThisRoom()
{
    if (!TutorialController::IsTeaching()) InvasionRulePopupController_R28::TeachIfDue(InvasionRuleCategory::Tutorial1);
}
