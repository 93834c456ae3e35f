// DeepLinkManager: to the pages of the faction's home. Who is in no faction is led to one that takes members.
#include "app/home/BottomMenuController.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/invasion/arena/InvasionLinks.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"

using Home = FactionHomeController_r47;
using Location = DeepLinkTarget::Location;

static Routine OpenArena(DeepLink) { return Jump::ToFactionArena(); }
static Routine OpenOutings(DeepLink)
{
    co_await Jump::UntilCalm();
    if (!FindOnStack<Home>()) BottomMenuController::Instance()->OnClickAllianceMenu();
    if (!AllianceManager::IsInFaction()) co_return;
    co_await Jump::Shows<Home>();
    co_await Jump::UntilCalm();
    if (const Ref<Home> home = FindOnStack<Home>()) home->FocusOnExpedition();
}
static const DeepLinkTarget s_arenaLink("alliancefocusarena", &OpenArena, Location::AllianceFocusArena),
    s_outingsLink("alliancefocusexpedition", &OpenOutings, Location::AllianceFocusExpedition);
