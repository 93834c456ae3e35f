// The ways to the showdowns: of links and notices, and back from a battle.
#include "app/home/MenuType.h"
#include "app/startup/SceneFlowManager.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPHubPanel.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"

using Location = SceneFlowManager::ReturnLocation;

static Ptr<VersusTourneyItemData> ActiveTourney(const std::string& id)
{
    const Ptr<VersusTourneyItemData> row = VersusTourneyDataManager_R36::Instance().GetData(std::string_view(id));
    return row && row->IsActive() ? row : nullptr;
}

// The one that is named, or that the player fights in, or the first of those that are always there.
static Ptr<VersusTourneyItemData> ChooseTourney(const std::string& id)
{
    if (const Ptr<VersusTourneyItemData> named = ActiveTourney(id)) return named;
    if (const Ptr<LKTournamentPlayerData> standing = ICMultiplayer::LastTournamentPlayerData())
        if (const Ptr<VersusTourneyItemData> own = ActiveTourney(standing->tourneyID)) return own;
    for (const std::string& usual : VersusConfigDataManager_R36::Instance().VersusTourneyDefault)
        if (const Ptr<VersusTourneyItemData> row = ActiveTourney(usual)) return row;
    return nullptr;
}

// To the hub, and on to what lies behind one of its doors.
static Routine OpenShowdown(std::string tourneyId, MenuType door)
{
    // After a battle the next one may be wanted at once.
    if (SceneFlowManager::GetDeepLinkJumpLocation() == Location::PvpPreMatch) door = MenuType::PVPVSScreen;
    SceneFlowManager::ClearDeepLinkLocation();
    co_await Jump::UntilCalm();
    if (!PVPHubController::HasVersusData()) {
        Multiplayer::ExecuteBlockingGetPVPData();
        co_await Until([] { return !ICMultiplayer::IsBlocked(); });
    }
    const auto info = New<ScreenInfo>(ScreenInfo{{"DeepLinkJump", door}});
    // What lies behind the doors is there only for those who have joined.
    const bool isOpen = tourneyId.empty() || door == MenuType::PVPHub || PVPHubController::Instance()->IsJoinedTournament(tourneyId);
    const Ptr<VersusTourneyItemData> tourney = isOpen ? ChooseTourney(tourneyId) : nullptr;
    if (tourney) info->Add("VersusTourney", tourney);
    co_await Jump::ToScreen("frontEnd_versus_hub_r36", info);
    co_await Jump::Shows<PVPHubPanel>();
}

void DeepLinkManager::JumpToPvPTournament(const std::string& tournamentId) { SetNext(OpenShowdown(tournamentId, MenuType::PVPHub)); }

static Routine FollowLinkTo(DeepLink link, MenuType door)
{
    co_await Jump::UntilCalm();
    if (!Jump::IsLocked(MenuType::PVPHub)) co_await OpenShowdown(link.Part(0), door);
}
static Routine FollowLink(DeepLink link) { return FollowLinkTo(std::move(link), MenuType::PVPHub); }
static Routine FollowLinkToRanks(DeepLink link) { return FollowLinkTo(std::move(link), MenuType::PVPLeaderboard); }
static Routine FollowLinkToLog(DeepLink link) { return FollowLinkTo(std::move(link), MenuType::PVPBattleLog); }
static Routine FollowLinkToShop(DeepLink link) { return FollowLinkTo(std::move(link), MenuType::PVPStore); }

static const DeepLinkTarget s_hub("tournament", &FollowLink, Location::PVPMain), s_any("rivalries", &FollowLink, Location::PVPTournament),
    s_ranks("leaderboard", &FollowLinkToRanks, Location::PVPLeaderboard), s_log("battle", &FollowLinkToLog, Location::BattleLog),
    s_shop("pvpstore", &FollowLinkToShop, Location::PVPStore);
