#include "factions/feud/FactionFeudController_R28.h"

#include "app/home/BottomMenuController.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FeudBanner.h"
#include "factions/feud/FeudFront.h"
#include "factions/feud/FeudWays.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Panel = FactionFeudController_R28;
using Feuds = FactionFeudManager;

DESCRIBE(FactionFeudController_R28)
{
    TEMPLATE("Prefabs/Factions/FeudPanel");
    FIELDS(banner, front)
    OPTIONAL_FIELDS(waitingPanel, ruleBtn)
    BUTTONS(OnClickHelpMain, OnClickLeaderboard, OnClickBack)
}

// ---- Life

void Panel::OnCreated()
{
    Singleton::OnCreated();
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer += Bind(this, &Panel::PopulatePlayerVipInfo);
}
void Panel::OnDestroyed()
{
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer -= Bind(this, &Panel::PopulatePlayerVipInfo);
    Singleton::OnDestroyed();
}

// Each time with fresh data; until that is there, with what the game knows.
void Panel::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetFeudState, &Panel::OnGetFeudStateCallBack);
    EverySecond(this, &Panel::ShowTime);
    OnGetFeudStateCallBack();
    Feuds::Instance()->Refresh(UnifiedUpdateCallbackFlag::All);
}

void Panel::ShowTime()
{
    if (Feuds::Instance()->curState() != lastKnownState) OnGetFeudStateCallBack();
}

// ---- What it shows

// It has no page for a feud that is over, and in a brawl it waits for the player to claim somebody.
static FeudHub::DisplayMode PageFor(FeudHub::DisplayMode found, FeudHub::DisplayMode shown)
{
    using enum FeudHub::DisplayMode;
    if (found == Ended) return FeudHub::CheckIfJoined() ? PendingJoined : PendingUnjoined;
    return found == BrawlingNoOpp ? shown : found;
}

void Panel::OnGetFeudStateCallBack()
{
    const Feuds& feuds = *Feuds::Instance();
    lastKnownState = feuds.curState();
    currentDisplayMode = PageFor(FindDisplayMode(), currentDisplayMode);
    const bool isSearching = lastKnownState == Feuds::Searching;
    Switch(waitingPanel, !isSearching && CheckIfJoined());
    Switch(ruleBtn, !isSearching);
    Switch(front, feuds.curFactionFeud && !feuds.IsBrawling());
    banner->Show(currentDisplayMode);
    if (!isSearching && lastKnownState != Feuds::Upcoming) Write(banner->val_MainInfo, "");
    front->Show(currentDisplayMode);
    if (!isSearching)
        Write(front->val_PendingTeam,
            ZQXLocalization::Fill("!!INVASION_FF_MORE_MEMBER", "<color=red>" + Grouped(membersPerTeam() - front->numInTeam) + "</color>"));
}

// ---- What the player does, beside what he can do in all hubs

void Panel::OnClickHelpMain() { FeudWays::ShowRules(); }
void Panel::OnClickLeaderboard() { Feuds::Instance()->DisplayFactionFeudLeaderboardScreen(); }
void Panel::OnClickBack() { GetObject().SetActive(false); }

void Panel::HealFirst(Callback<> next)
{
    if (!FactionFeudModalsScript::AskToHeal(Feuds::Instance()->curPlayerRoster->wrestlers)) next();
}

// Some superstars are only for subscribers. With one of them in his line-up the player can't go on here.
void Panel::PopulatePlayerVipInfo(bool)
{
    const auto isLost = [](const Ptr<WrestlerItem>& one) { return one && one->Form->isJQVS() && !one->Form->CanBeAccessedByPlayer(); };
    const Ptr<FactionFeudMember>& lineUp = Feuds::Instance()->curPlayerRoster;
    if (GetObject().IsActive() && lineUp && lineUp->wrestlers.Any(isLost)) BottomMenuController::Instance()->BackToHomeMenu();
}
