#include "pvp/PVPLeaderboardRewardController.h"

#include "app/home/MenuType.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/ZQXLocalization.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPLeaguesInfoTileScript_R36.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/ScreenFacts.h"

#include <algorithm>

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_LEAGUES"); }

static const ScreenFacts s_facts("frontEnd_pvp_leaderboard_rewards", {.menus = {MenuType::PVPLeaderboardReward}, .title = &GetTitle});

DESCRIBE(PVPLeaderboardRewardController)
{
    TEMPLATE("Prefabs/frontEnd_pvp_leaderboard_rewards");
    FIELDS(leagues)
}

DESCRIBE(VersusLeaderboardTileCell)
{
    TEMPLATE("Prefabs/Versus/LeagueRow");
    FIELDS(tile)
}

static std::string OwnLeague()
{
    const Ptr<LKTournamentPlayerData>& standing = PVPHubController::Instance()->CurrentTournamentPlayerData;
    return standing ? standing->LeagueID() : "";
}

void VersusLeaderboardTileCell::Populate(const Ptr<VersusLeagueData>& league)
{
    tile->SetData(/*inMainScreen=*/false, league->LeagueID == OwnLeague());
    tile->Populate(league);
}

Routine PVPLeaderboardRewardController::PushRoutine(Ptr<ScreenInfo> info)
{
    List<Ptr<VersusLeagueData>> ladder;
    if (const Ptr<VersusTourneyItemData>& tourney = PVPHubController::Instance()->CurrentTournament)
        for (const Ptr<VersusLeagueData>& league : VersusLeagueDataManager_R36::Instance().GetDatabase())
            if (league->LeagueConfigurationID == tourney->LeagueConfigurationID) ladder.Add(league);
    std::ranges::reverse(ladder);
    leagues->ShowPlaces(ladder, &VersusLeaderboardTileCell::Populate);
    const auto own = std::ranges::find(ladder, OwnLeague(), &VersusLeagueData::LeagueID);
    if (info && info->TryGet<bool>("DeepLinkJump") && ICWaitIndicator::HasInstance())
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);
    co_await UIScreen::PushRoutine(std::move(info));
    if (own != ladder.end()) leagues->MoveTo(std::max(int(own - ladder.begin()) - 1, 0)); // with the next one above it
}
