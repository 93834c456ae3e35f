#include "pvp/PVPLeaderboardController.h"

#include "app/home/MenuType.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Math.h"
#include "engine/system/Clock.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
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
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_RANKS"); }

static const ScreenFacts s_facts("frontEnd_pvp_leaderboard", {.menus = {MenuType::PVPLeaderboard}, .title = &GetTitle});

DESCRIBE(PVPLeaderboardController)
{
    TEMPLATE("Prefabs/frontEnd_pvp_leaderboard");
    FIELDS(ranking)
    OPTIONAL_FIELDS(dynamicButton, HideBoard, ShowBoard, scrollMoveSpeed)
    OPERATIONS(OnClickGlobal, OnClickFaction, MoveScrollToPlayer)
}

Routine PVPLeaderboardController::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->TryGet<bool>("DeepLinkJump") && ICWaitIndicator::HasInstance())
        ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);
    if (dynamicButton) {
        const bool isOfFeud = info && info->TryGet<bool>("isFactionFeudLeaderboard");
        dynamicButton->SetDefaultTabName(0, isOfFeud ? "!!BUTTON_ALLIANCES" : "!!BUTTON_PLAYERS");
        dynamicButton->SetDefaultTabName(1, isOfFeud ? "!!FF_MEMBERS" : "!!BUTTON_ALLIANCE");
    }
    return UIScreen::PushRoutine(std::move(info));
}

void PVPLeaderboardController::PostPush()
{
    UIScreen::PostPush();
    OnClickGlobal();
}

void PVPLeaderboardController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessVersusLeaderboard, &PVPLeaderboardController::OnProcessLeaderboard);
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
        [] { UIManager::Instance()->QueuePush("frontEnd_allianceNoAlliance"); }, ZQXLocalization::Get("!!BUTTON_ALLIANCES"));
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
    mMoveScrollToRout.Stop();
    Switch(ranking, true);
    PlayTween(HideBoard, Bind(this, &PVPLeaderboardController::Populate));
}

void PVPLeaderboardController::Populate()
{
    PlayTween(ShowBoard);
    const LKLeaderboard& board = *mLeaderboard;
    ranking->ShowPlaces(board.leaderboard, &PVPLeaderboardTileScript::Populate);
    if (board.myrank < 1) return ranking->HideOwnPlace();
    ranking->ShowOwnPlace<PVPLeaderboardTileScript>([&](PVPLeaderboardTileScript& tile) { tile.Populate(PlayerIn(board)); });
}

// A few better ones stay in view above him.
void PVPLeaderboardController::MoveScrollToPlayer()
{
    constexpr float kAbove = 3.5f;
    if (mLeaderboard && ranking->scroller) MoveScrollTo((float(mLeaderboard->myrank) - kAbove) * ranking->scroller->TileSize.y);
}

void PVPLeaderboardController::MoveScrollTo(float target)
{
    mMoveScrollToRout.Stop();
    ScrollerController& list = *ranking->scroller;
    const float last = list.GetContainerRoot()->GetSize().y - list.GetObject().GetRectTransform().GetSize().y,
                to = std::clamp(target, 0.0f, std::max(last, 0.0f));
    if (scrollMoveSpeed > 0) mMoveScrollToRout = StartRoutine(Scroll(list.GetScrollerPos(), to));
    else list.SetScrollerPos(to);
}

Routine PVPLeaderboardController::Scroll(float from, float to)
{
    const Ref<ScrollerController> list = ranking->scroller;
    const Ref<ScrollView> view = list->GetObject().GetComponent<ScrollView>();
    const double duration = std::abs(to - from) / scrollMoveSpeed;
    for (double elapsed = 0; elapsed < duration; elapsed += Clock::GameDelta()) {
        if (view && view->IsDragged()) co_return;
        const float way = float(elapsed / duration);
        list->SetScrollerPos(Lerp(from, to, way * way * (3 - 2 * way)));
        co_await NextFrame();
    }
    list->SetScrollerPos(to);
}
