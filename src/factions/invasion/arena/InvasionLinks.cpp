#include "factions/invasion/arena/InvasionLinks.h"

#include "app/home/MenuType.h"
#include "app/startup/SlideShowController.h"
#include "data/TipsData.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/stack/UITabManager.h"

#include <optional>

Routine Jump::ToFactionArena()
{
    co_await ToMenu(MenuType::Alliance);
    if (!AllianceManager::IsInFaction()) co_return; // to one that takes members
    co_await Shows<FactionHomeController_r47>();
    co_await UntilCalm();
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (const Ref<UITabManager> tabs = home ? home->GetComponentBelow<UITabManager>() : nullptr)
        tabs->OnClickTab(FactionHomeController_r47::kArenaTab);
}

static bool CanSeeMap()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const InvasionPhase phase = FactionInvasionManager_R28::CurrentPhase();
    return FactionInvasionManager_R28::IsInTeam() && !invasions->MissingBattleId() &&
           (phase == InvasionPhase::Preparation || phase == InvasionPhase::Battling);
}

Routine Jump::ToInvasionMap()
{
    std::optional<SlideShowController::Hold> tips;
    if (CanSeeMap() && !SlideShowController::HasInstance()) tips.emplace(TipsType::Common); // back from the ring there are some already
    if (AllianceManager::IsInFaction() || !CanSeeMap()) co_await ToFactionArena();
    else co_await ToHome(); // somebody who has left his faction still fights for its team
    if (!CanSeeMap()) co_return;
    co_await UntilCalm();
    InvasionMapUIController_R28::Open();
    co_await Shows<InvasionMapUIController_R28>();
}

static Routine FollowInvasionLink(DeepLink) { return Jump::ToInvasionMap(); }
static Routine ReturnToFactionArena(DeepLink) { return Jump::ToFactionArena(); }
static const DeepLinkTarget s_invasion("invasion", &FollowInvasionLink, DeepLinkTarget::Location::Invasion),
    s_arena("", &ReturnToFactionArena, DeepLinkTarget::Location::InvasionFactionArena);
