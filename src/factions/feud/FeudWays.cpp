#include "factions/feud/FeudWays.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/ZQXLocalization.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FactionFeudWarAnimsScript.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"

static void PushWhenIdle(const std::string& shortName, Ptr<ScreenInfo> info)
{
    if (UIManager::Instance()->IsIdle()) UIManager::Instance()->QueuePush(shortName, std::move(info));
}

bool FeudWays::IsOn()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return feuds && feuds->curState() >= FactionFeudManager::Searching &&
           PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud);
}

void FeudWays::ShowLineUp(const Ptr<FactionFeudMember>& member, const Ptr<FactionFeudMatchup>& team)
{
    const Ptr<FactionFeudData>& feud = FactionFeudManager::Instance()->curFactionFeud;
    if (!feud || !member) return;
    const auto info = New<ScreenInfo>(ScreenInfo{{"FactionFeud", feud}, {"FactionFeudMember", member}});
    if (team) {
        info->Add("FactionFeudMemberAllianceName", team->name);
        info->Add("FactionFeudMemberWarScore", team->GetMemberWarScore(member->ID));
    }
    PushWhenIdle("frontEnd_factionfeud_fightcard", info);
}
void FeudWays::ShowRules()
{
    if (UIManager::Instance()->IsIdle()) FactionFeudModalsScript::ShowRulesNext();
}
void FeudWays::ShowPrizes() { PushWhenIdle("frontEnd_factionfeud_prizepopup", New<ScreenInfo>()); }

// Whoever looks at the feud sees it there.
void FeudWays::TellElsewhere(std::string_view text)
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    const bool isInView = top && (dynamic_cast<FeudView*>(top.get()) || dynamic_cast<FactionFeudWarAnimsScript*>(top.get()));
    if (isInView && FindOnStack<FactionFeudController>()) return;
    ToastController::ShowActionableToast(ZQXLocalization::Get(text), FactionFeudManager::kLink);
}

void FeudWays::TellOfMaintenance()
{
    Tell("!!FACTION_FEUD_MAINTENANCE", "!!THIS_FUTURE_IS_UNDER_MAINTENANCE", [] {
        if (BottomMenuController::Instance()) BottomMenuController::Instance()->BackToHomeMenu();
    });
}

void FeudWays::Enter(const std::string& routing)
{
    if (!UIManager::enableFF) return TellOfMaintenance();
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const UnifiedUpdateCallbackFlag flag = FactionFeudManager::ConvertRoutingStringToFlag(routing);
    if (feuds.CheckFlagUpdateData(UnifiedUpdateCallbackFlag::Routing_FeudHub)) feuds.SetFlagUpdateData(flag, true); // stale for all ways
    feuds.UnifiedUpdate(flag);
}

// ---- Links, and the way back from a battle. Both lead through the faction's home, so that "back" ends there.

static Routine ToFeud()
{
    if (const Ref<FactionManager_r47> factions = FactionManager_r47::Instance()) factions->GoToFFFromDeeplink = true;
    if (FindOnStack<FactionFeudController>()) { // below a store, say
        co_await Jump::UntilCalm();
        co_return UIManager::Instance()->QueuePopToScreen<FactionFeudController>();
    }
    co_await Jump::ToFactions();
    if (!AllianceManager::IsInFaction()) co_return; // to one that takes members
    co_await Jump::Shows<FactionHomeController_r47>();
    co_await Jump::UntilCalm();
    FeudWays::Enter();
}
static Routine ToPreparation()
{
    co_await ToFeud();
    if (!AllianceManager::IsInFaction()) co_return;
    co_await Jump::Shows<FactionFeudController>();
    co_await Jump::UntilCalm();
    if (const Ref<FactionFeudController> feud = FindOnStack<FactionFeudController>()) feud->OnClickBattle();
}
static Routine FollowFeudLink(DeepLink) { return ToFeud(); }
static Routine PrepareFeudAgain(DeepLink) { return ToPreparation(); }

static const DeepLinkTarget s_feud("factionwar", &FollowFeudLink, DeepLinkTarget::Location::FactionFeudQuickAccess),
    s_feudAfterBattle("", &FollowFeudLink, DeepLinkTarget::Location::FactionFeud),
    s_feudPreparation("", &PrepareFeudAgain, DeepLinkTarget::Location::FactionFeudPrep);
