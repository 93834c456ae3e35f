#include "pvp/PVPLeaderboardController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/ZQXLocalization.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/Multiplayer.h"
#include "pvp/LKLeaderboard.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPLeaderboardCache.h"
#include "pvp/PVPLeaderboardTileScript.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_RANKS"); }

static const ScreenFacts s_facts("frontEnd_pvp_leaderboard", {.menus = {MenuType::PVPLeaderboard}, .title = &GetTitle});

DESCRIBE(PVPLeaderboardController)
{
    TEMPLATE("Prefabs/frontEnd_pvp_leaderboard");
    FIELDS(ranking)
    OPERATIONS(OnClickGlobal, OnClickFaction, MoveScrollToPlayer)
}

Routine PVPLeaderboardController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->TryGet<bool>("DeepLinkJump") && ICWaitIndicator::HasInstance())
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);
    return UIScreen::PushRoutine(std::move(info));
}

void PVPLeaderboardController::PostPush()
{
    UIScreen::PostPush();
    OnClickGlobal();
}

void PVPLeaderboardController::OnEnabled()
{
    ICMultiplayerEvent::onProcessVersusLeaderboard += Bind(this, &PVPLeaderboardController::OnProcessLeaderboard);
}
void PVPLeaderboardController::OnDisabled()
{
    ICMultiplayerEvent::onProcessVersusLeaderboard -= Bind(this, &PVPLeaderboardController::OnProcessLeaderboard);
}

static void Ask(LeaderboardType type)
{
    const Ptr<VersusTourneyItemData>& tourney = PVPHubController::Instance()->CurrentTournament;
    if (!tourney) return;
    PVPLeaderboardCache::mLeaderboardCurType = type;
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetVersusLeaderboard(tourney->ID, type));
}

void PVPLeaderboardController::OnClickGlobal()
{
    if (globalLeaderboardData) Show(globalLeaderboardData);
    else Ask(LeaderboardType::Global);
}

void PVPLeaderboardController::OnClickFaction()
{
    const Ptr<AllianceData> faction = AllianceManager::HasInstance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    if (!faction || !faction->hasRealAllianceName()) return PromptFaction();
    if (factionLeaderboardData) Show(factionLeaderboardData);
    else Ask(LeaderboardType::Faction);
}

void PVPLeaderboardController::PromptFaction()
{
    Switch(ranking, false);
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get("!!ALLIANCE_NOT_IN_ALLIANCE_PROMPT"), ZQXLocalization::Get("!!ALLIANCE_JOIN_CREATE_PROMPT"),
        [] { BottomMenuController::OpenScreen("frontEnd_allianceNoAlliance"); }, ZQXLocalization::Get("!!BUTTON_ALLIANCES"));
}

void PVPLeaderboardController::OnProcessLeaderboard(const Ptr<LKLeaderboard>& board)
{
    (PVPLeaderboardCache::mLeaderboardCurType == LeaderboardType::Faction ? factionLeaderboardData : globalLeaderboardData) = board;
    Show(board);
}

// Most players stand far below those who are listed.
static Ptr<LKLeaderboardEntry> PlayerIn(const LKLeaderboard& board)
{
    for (const Ptr<LKLeaderboardEntry>& entry : board.leaderboard)
        if (entry->isPlayer) return entry;
    const auto player = New<LKLeaderboardEntry>();
    player->playername = PlayerInfoScript::Player().Name;
    player->rank = board.myrank;
    player->rankpoint = PVPHubController::Instance()->LastElo();
    return player;
}

void PVPLeaderboardController::Show(const Ptr<LKLeaderboard>& board)
{
    mLeaderboard = board;
    Switch(ranking, true);
    ranking->ShowPlaces(board->leaderboard, &PVPLeaderboardTileScript::Populate);
    if (board->myrank < 1) return ranking->HideOwnPlace();
    ranking->ShowOwnPlace<PVPLeaderboardTileScript>([&](PVPLeaderboardTileScript& tile) { tile.Populate(PlayerIn(*board)); });
}

void PVPLeaderboardController::MoveScrollToPlayer()
{
    if (mLeaderboard) ranking->MoveTo(mLeaderboard->myrank - 1);
}
