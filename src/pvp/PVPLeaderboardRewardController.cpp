#include "pvp/PVPLeaderboardRewardController.h"

#include "app/home/MenuType.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPLeaguesInfoTileScript_R36.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/lists/RankingList.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

#include <algorithm>

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_LEAGUES"); }

static const ScreenFacts s_facts("frontEnd_pvp_leaderboard_rewards", {.menus = {MenuType::PVPLeaderboardReward}, .title = &GetTitle});

DESCRIBE(PVPLeaderboardRewardController)
{
    TEMPLATE("Prefabs/frontEnd_pvp_leaderboard_rewards");
    FIELDS(leagues)
}

DESCRIBE(PVPLeaderboardRewardPanelLoader)
{
    SCENE("FrontEndScene");
    OPTIONAL_FIELDS(mHideTween)
    OPERATIONS(MenuHideFunc)
}

DESCRIBE(VersusLeaderboardTileCell)
{
    TEMPLATE("Prefabs/Versus/LeagueRow");
    FIELDS(tile, prizeIcons, prizeAmounts)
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
    const auto prizes = Split(league->WeeklyReward, ';');
    for (size_t place = 0; place < prizeIcons.size(); ++place) {
        const bool isThere = place < prizes.size() && !prizes[place].empty();
        Switch(prizeIcons[place]->GetObject().GetParent(), isThere);
        if (!isThere) continue;
        const RewardEntry prize(prizes[place]);
        prize.LoadItemTextureToImage(prizeIcons[place]);
        Write(prizeAmounts[place], Grouped(prize.Amount));
    }
}

void PVPLeaderboardRewardController::Populate()
{
    m_ladder.clear();
    if (const Ptr<VersusTourneyItemData>& tourney = PVPHubController::Instance()->CurrentTournament)
        for (const Ptr<VersusLeagueData>& league : VersusLeagueDataManager_R36::Instance().GetDatabase())
            if (league->LeagueConfigurationID == tourney->LeagueConfigurationID) m_ladder.Add(league);
    std::ranges::reverse(m_ladder);
    leagues->ShowPlaces(m_ladder, &VersusLeaderboardTileCell::Populate);
}

bool PVPLeaderboardRewardController::StartCenteringCell(std::string_view leagueId)
{
    const int place = m_ladder.FindIndex([&](const Ptr<VersusLeagueData>& league) { return league->LeagueID == leagueId; });
    if (place >= 0) leagues->MoveTo(std::max(place - 1, 0)); // with the next one above it
    return place >= 0;
}

Routine PVPLeaderboardRewardController::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    if (info && info->TryGet<bool>("DeepLinkJump") && ICWaitIndicator::HasInstance())
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);
    co_await UIScreen::PushRoutine(std::move(info));
    StartCenteringCell(OwnLeague());
}

// ---- Outside the stack

void PVPLeaderboardRewardPanelLoader::MenuHideFunc() { StartRoutine(WaitForHideTweenCo()); }

Routine PVPLeaderboardRewardPanelLoader::WaitForHideTweenCo()
{
    co_await EndOfFrame();
    while (mHideTween && mHideTween->AnyTweenPlaying()) co_await Seconds(0.1);
    DestroyController();
}
