#include "factions/feud/FeudHub.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudController_R28.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudOpponentSelectionController.h"
#include "factions/feud/FactionFeudRequests.h"
#include "factions/feud/FeudWays.h"
#include "net/RequestBuilder.h"
#include "pvp/HealModalsScript.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

using Feuds = FactionFeudManager;

FeudHub* FeudHub::Shown()
{
    if (const Ref<FactionFeudController> screen = FindOnStack<FactionFeudController>()) return screen.get();
    const bool hasPanel = FactionFeudController_R28::HasInstance() && FactionFeudController_R28::Instance()->GetObject().IsActive();
    return hasPanel ? FactionFeudController_R28::Instance().get() : nullptr;
}

// ---- How it stands for the player

bool FeudHub::HasLineUp()
{
    const Ptr<FactionFeudMember>& lineUp = Feuds::Instance()->curPlayerRoster;
    return lineUp && lineUp->totalTalent > 0;
}

bool FeudHub::CheckIfJoined()
{
    const Feuds& feuds = *Feuds::Instance();
    const Ptr<FactionFeudMatchup>& team =
        feuds.curState() == Feuds::Searching || feuds.IsBrawling() ? feuds.curAllianceMatchup : feuds.curPendingMatchup;
    return team && team->GetMemberByID(PlayerInfoScript::Player().ID);
}

int FeudHub::membersPerTeam()
{
    const Ptr<FactionFeudData>& feud = Feuds::Instance()->curFactionFeud;
    return feud ? std::clamp(feud->maxMember, 1, 10) : 5;
}

FeudHub::DisplayMode FeudHub::FindDisplayMode()
{
    const Feuds& feuds = *Feuds::Instance();
    switch (feuds.curState()) {
    case Feuds::Inactive: return DisplayMode::Ended;
    case Feuds::Searching: return DisplayMode::PendingSearching;
    case Feuds::Brawling: return feuds.GetClaimedOpponent() ? DisplayMode::BrawlingClaimedOpp : DisplayMode::BrawlingNoOpp;
    default: return CheckIfJoined() ? DisplayMode::PendingJoined : DisplayMode::PendingUnjoined;
    }
}

// ---- Into the team and out of it

// The next step may come after other screens.
static Callback<> OnHub(void (*step)(FeudHub& hub))
{
    return [step] {
        if (FeudHub* hub = FeudHub::Shown()) step(*hub);
    };
}

void FeudHub::HealFirst(Callback<> next)
{
    HealModalsScript::HealFirst(Feuds::Instance()->curPlayerRoster->wrestlers, /*isFightCard=*/false, std::move(next));
}

void FeudHub::OnClickGo()
{
    const Feuds& feuds = *Feuds::Instance();
    const Ptr<FactionFeudMember>& lineUp = feuds.curPlayerRoster;
    if (isJoinRequested || !lineUp || !feuds.curFactionFeud) return;
    const int count = int(std::ranges::count_if(lineUp->wrestlers, [](const Ptr<WrestlerItem>& superstar) { return bool(superstar); }));
    const int needed = std::max(feuds.curFactionFeud->MinSuperstarsRequired, 1);
    if (count < needed)
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!FF_MIN_SUPERSTARS_REQUIRED_TITLE"), ZQXLocalization::Fill("!!FF_MIN_SUPERSTARS_REQUIRED_DESC", needed));
    HealFirst(OnHub([](FeudHub& hub) { hub.JoinPendingMatchup(); }));
}

// A team that is full may still have a place for him: the server then looks whether everybody in it is ready.
void FeudHub::JoinPendingMatchup()
{
    Feuds& feuds = *Feuds::Instance();
    if (feuds.isSendingJoinTeamRequest || !feuds.curFactionFeud) return;
    const Ptr<FactionFeudMatchup>& team = feuds.curPendingMatchup;
    const bool isFull = team && team->GetMemberCount() > 0 && team->GetMemberCount() >= feuds.curFactionFeud->maxMember;
    isJoinRequested = feuds.isSendingJoinTeamRequest = true;
    const auto request = Multiplayer::JoinTeamR56(nullptr, /*forceJoin=*/0, /*fixTeam=*/isFull)
                             ->IfLost(Bind(&feuds, [](Feuds& self, bool) { // also when the game starts anew
                                 self.isSendingJoinTeamRequest = false;
                                 self.JoinAttemptComplete();
                             }));
    Multiplayer::ExecuteWithBlocking(request);
}

void FeudHub::OnClickLeave()
{
    if (std::exchange(isUnjoinRequested, true)) return;
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::LeaveTeamR56()->IfLost(Bind(Feuds::Instance().get(), [](Feuds& self, bool) { self.UnjoinAttemptComplete(); })));
}

// ---- The line-up

// Whoever has claimed nobody yet should begin in good health.
void FeudHub::ShowHealthPopup()
{
    if (!Feuds::Instance()->curPlayerRoster) return;
    HealFirst(OnHub([](FeudHub& hub) {
        if (Feuds::Instance()->GetClaimedOpponent()) hub.OnClickBattle();
        else hub.OnClickSelectOpponent("");
    }));
}

void FeudHub::OnClickMyTeam()
{
    const Feuds& feuds = *Feuds::Instance();
    const auto isNamed = [](const Ptr<FactionFeudMatchup>& team) { return team && !team->factionName.empty(); };
    if (!feuds.curPlayerRoster) return;
    const bool isFixed = !isNamed(feuds.curPendingMatchup) && isNamed(feuds.curAllianceMatchup);
    const Ptr<FactionFeudMatchup>& team = isFixed ? feuds.curAllianceMatchup : feuds.curPendingMatchup;
    if (team) feuds.curPlayerRoster->warScore = team->GetMemberWarScore(PlayerInfoScript::Player().ID);
    if (isFixed) Toast("!!FF_TOAST_NO_CHANGE_LINEUP");
    FeudWays::ShowLineUp(feuds.curPlayerRoster, team);
}
void FeudHub::OnClickSetupTeam() { FeudWays::ShowLineUp(Feuds::Instance()->curPlayerRoster, Feuds::Instance()->curPendingMatchup); }

// ---- Into the fight

bool FeudHub::TellIfKnockedOut()
{
    if (!Feuds::CheckIfDefeated(Feuds::Instance()->curPlayerRoster)) return false;
    Tell("!!FF_MODAL_KNOCKED_OUT", "!!FF_MODAL_KNOCKED_OUT_DESC");
    return true;
}

void FeudHub::OnClickSelectOpponent(const std::string& memberID)
{
    const Feuds& feuds = *Feuds::Instance();
    if (TellIfKnockedOut() || !UIManager::Instance()->IsIdle()) return;
    if (!feuds.CheckIfOppsToClaim()) return RedrawFactionFeudData();
    PlayerInfoScript::State().OpponentWrestler = nullptr;
    UIManager::Instance()->QueuePush(FactionFeudOpponentSelectionController::templateName,
        New<ScreenInfo>(ScreenInfo{{"data", feuds.curOpponentMatchup}, {"memberID", memberID}, {"mode", 0}}));
}

void FeudHub::OnClickBattle()
{
    const Feuds& feuds = *Feuds::Instance();
    if (!feuds.curFactionFeud || !feuds.GetClaimedOpponent() || !UIManager::Instance()->IsIdle() || TellIfKnockedOut()) return;
    UIManager::Instance()->QueuePush("frontEnd_event", New<ScreenInfo>(ScreenInfo{{"isPVE", false}, {"isFactionFeud", true}}));
}
