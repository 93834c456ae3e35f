#include "campaign/GrandTourLeaderboardControllerR505.h"

#include "campaign/Book_R46.h"
#include "campaign/CampaignEvents.h"
#include "campaign/PVEUtils_R46.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "events/hubs/EventsTimer.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeaderboardTileR505) {}
DESCRIBE(LeaderboardTabController_R505) { FIELDS(goldStrip, bronzeStrip) }
DESCRIBE(GrandTourLeaderboardControllerR505)
{
    TEMPLATE("Prefabs/frontEnd_leaderboard_r505");
    FIELDS(leaderboardTabController, eventsTimer, leaderboardDescriptionTxt, titleLbl)
}

void LeaderboardTileR505::SetupBackgrounds(int rank, bool isQualified)
{
    Switch(DefaultBGObj, rank % 2 == 0);
    Switch(BronzeBGObj, false);
    Switch(GoldBGObj, isQualified);
    Switch(SilverBGObj, !isQualified);
    if (userNameText) userNameText->SetColor(isQualified ? colorGold : colorBronze);
}

void LeaderboardTabController_R505::SetupLeaderBoardData(const ValueList& records)
{
    LeaderboardTabController::SetupLeaderBoardData(records);
    for (const Ptr<LeaderboardRowDataR46>& row : leaderboardData) row->qualifiedPlayerR50 = row->playerRank <= capQualifiedPlayer;
}

void LeaderboardTabController_R505::UpdatePlayerRankSection(int rank, const Value& player)
{
    LeaderboardTabController::UpdatePlayerRankSection(rank, player);
    Switch(goldStrip, rank <= capQualifiedPlayer);
    Switch(bronzeStrip, rank > capQualifiedPlayer);
}

Routine GrandTourLeaderboardControllerR505::PushRoutine(Ptr<ScreenInfo> info)
{
    currentChapterID = info->TryGet<std::string>("currentChapterID");
    currentDiff = info->TryGet<int>("currentDiff");
    rawEndTime = info->TryGet<int>("RawEndTime");
    Populate();
    return UIScreen::PushRoutine(std::move(info));
}

void GrandTourLeaderboardControllerR505::Populate()
{
    const int left = rawEndTime - TFUtils::EpochTime();
    Switch(eventsTimer, left >= 1);
    if (left >= 1) eventsTimer->UpdateTimer(uint32_t(left), Bind(this, &GrandTourLeaderboardControllerR505::HideTimer));
    Write(titleLbl, ZQXLocalization::Get("!!R505_GRAND_TOUR_LEADER_BOARD_TITLE"));

    const Ptr<Chapter_R46> round = PVEUtils_R46::GetChapterById(currentChapterID, currentDiff);
    const Ptr<Book_R46> book = round ? round->Book() : nullptr;
    if (!book) return leaderboardTabController->Populate(Value());
    leaderboardTabController->capQualifiedPlayer = book->CapQualifiedPlayer();
    Write(leaderboardDescriptionTxt, round == book->GrandTourFinalRound
                                         ? ZQXLocalization::Get("!!R505_GRAND_TOUR_FINAL_PRIZES")
                                         : ZQXLocalization::Fill("!!R505_GRAND_TOUR_QUALIFIED_REQ", book->CapQualifiedPlayer()));
    leaderboardTabController->Populate(round->LeaderboardData);
}

void GrandTourLeaderboardControllerR505::HideTimer() { Switch(eventsTimer, false); }

void GrandTourLeaderboardControllerR505::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetLeaderboardR46Success, &GrandTourLeaderboardControllerR505::Populate);
}
