// DeepLinkManager: into the boss lobby, and there to a room.
#include "app/home/MenuType.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/lobby/FBFindRoom_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/Tell.h"

// After a battle the rooms are still on their way; one that has closed never comes.
static Routine OpenBossLobby(std::string roomId, std::string kind)
{
    constexpr double kLongestWait = 5, kForTheEvent = 2; // seconds
    if (!FindOnStack<FactionHomeController_r47>()) co_await Jump::ToMenu(MenuType::Alliance);
    if (!AllianceManager::IsInFaction()) co_return; // to one that takes members
    co_await Jump::Shows<FactionHomeController_r47>();
    UIManager::Instance()->QueuePopToScreen<FactionHomeController_r47>();
    co_await Jump::UntilCalm();
    Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (!home) co_return;
    const double soon = Clock::Real() + kForTheEvent;
    co_await Until([=] { return BossEventManager::IsEventRunning() || Clock::Real() > soon; });
    if (!home) co_return;
    if (!BossEventManager::IsEventRunning()) co_return Toast("!!R53_NO_BOSS_EVENT");
    co_await Until([=] { return !home || home->checkedTutorialInPopulate; });
    if (!home || TutorialController::IsTeaching()) co_return; // it needs the page as it is
    home->ShowBossTab();
    const double end = Clock::Real() + kLongestWait;
    co_await Until([=] { return roomId.empty() || FBLobbyManager_R53::Instance()->GetRoomData(roomId) || Clock::Real() > end; });
    if (roomId.empty() || !home || home->currentTabIndex != FactionHomeController_r47::kBossTab) co_return;
    if (!FBLobbyManager_R53::CanAccessBattleFeature()) co_return; // the tab tells why
    const Ref<FBFindRoom_R53> list = home->m_FBLobby->FindRoom();
    if (home->m_FBLobby->currentOpenPart != FBLobbyPart::FindRoom) home->m_FBLobby->ShowFindRoomPart();
    if (kind == "enough_member_to_start_battle") list->OnTapEnoughMemberToStartToast(roomId);
    else list->OnTapInvitationToast(roomId);
}

static Routine FollowBossLink(DeepLink link) { return OpenBossLobby(link.Part(0), link.Part(1)); }
static const DeepLinkTarget s_lobby("faction_boss", &FollowBossLink, DeepLinkTarget::Location::FactionBoss);

void DeepLinkManager::SetFactionBossDeeplinkData(const std::string& roomId, const std::string& type)
{
    SetNext(OpenBossLobby(roomId, type));
}
