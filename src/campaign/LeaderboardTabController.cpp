#include "campaign/LeaderboardTabController.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(LeaderboardTileR46) {}
DESCRIBE(LeaderboardTabController) { FIELDS(playerRankTxt, playerNameTxt, playerFactionNameTxt, playerPointTxt) }

LeaderboardRowDataR46::LeaderboardRowDataR46(const Value& record)
    : playerName(TFUtils::LoadString(record, "name", "")),
      factionName(TFUtils::LoadString(record, "alliance_name", "")),
      playerID(TFUtils::LoadString(record, "player_id", "")),
      factionID(TFUtils::LoadString(record, "alliance_id", "")),
      playerRank(TFUtils::LoadInt(record, "rank", 0)),
      playerScore(TFUtils::LoadInt(record, "score", 0))
{
}

void LeaderboardTileR46::Show(const Ptr<LeaderboardRowDataR46>& row)
{
    ShowPlace(row->playerRank, row->playerScore);
    ShowName(userNameText, row->playerName);
    ShowFaction(factionNameText, row->factionName);
    SetupBackgrounds(row->playerRank, row->qualifiedPlayerR50);
}

void LeaderboardTileR46::SetupBackgrounds(int rank, bool)
{
    if (userNameText) userNameText->SetColor(ColorOf(rank));
}

void LeaderboardTabController::SetupLeaderBoardData(const ValueList& records)
{
    for (const Value& record : records)
        if (record.IsMap()) leaderboardData.Add(New<LeaderboardRowDataR46>(record));
}

void LeaderboardTabController::Populate(const Value& leaderboard)
{
    leaderboardData.clear();
    if (const Value* records = leaderboard.IsMap() ? leaderboard.Find("leaderboard_data") : nullptr; records && records->IsList())
        SetupLeaderBoardData(records->List());
    const Value* player = leaderboard.IsMap() ? leaderboard.Find("current_player_data") : nullptr;
    UpdatePlayerRankSection(player ? TFUtils::LoadInt(*player, "rank", -1) : -1, player ? *player : Value());
    ShowPlaces(leaderboardData, &LeaderboardTileR46::Show);
}

void LeaderboardTabController::UpdatePlayerRankSection(int rank, const Value& player)
{
    SwitchOwnPlace(rank >= 1);
    if (rank < 1) return;
    Write(playerRankTxt, Grouped(rank));
    RankTile::ShowName(playerNameTxt, TFUtils::LoadString(player, "name", ""));
    RankTile::ShowFaction(playerFactionNameTxt, TFUtils::LoadString(player, "alliance_name", ""));
    const int score = TFUtils::LoadInt(player, "score", -1);
    Write(playerPointTxt, score >= 1 ? ZQXLocalization::GetFormattedNumber(score) : "");
}
