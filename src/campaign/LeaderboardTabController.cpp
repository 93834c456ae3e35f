#include "campaign/LeaderboardTabController.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(LeaderboardTileR46)
{
    FIELDS(rankText, scoreText, userNameText, factionNameText, DefaultBGObj, GoldBGObj, SilverBGObj, BronzeBGObj)
    FIELDS(colorDefault, colorGold, colorSilver, colorBronze)
}

DESCRIBE(LeaderboardTabController)
{
    FIELDS(scroller, playerRankSection, emptyNote, playerRankTxt, playerNameTxt, playerFactionNameTxt, playerPointTxt)
}

LeaderboardRowDataR46::LeaderboardRowDataR46(const Value& record)
    : playerName(TFUtils::LoadString(record, "name", "")),
      factionName(TFUtils::LoadString(record, "alliance_name", "")),
      playerID(TFUtils::LoadString(record, "player_id", "")),
      factionID(TFUtils::LoadString(record, "alliance_id", "")),
      playerRank(TFUtils::LoadInt(record, "rank", 0)),
      playerScore(TFUtils::LoadInt(record, "score", 0))
{
}

// Names come from other players: they are shown as written.
static void WriteName(const Ref<Text>& label, const std::string& name)
{
    if (label) label->SetText(Text::Literal(name));
}

void LeaderboardTabController::ShowFaction(const Ref<Text>& label, const std::string& name)
{
    const bool isThere = !name.empty() && name != "No-Syndicate";
    Switch(label, isThere);
    if (isThere) WriteName(label, name);
}

void LeaderboardTileR46::Show(const LeaderboardRowDataR46& row)
{
    Write(rankText, std::to_string(row.playerRank));
    Write(scoreText, ZQXLocalization::GetFormattedNumber(row.playerScore));
    WriteName(userNameText, row.playerName);
    SetupBackgrounds(row.playerRank, row.qualifiedPlayerR50);
    LeaderboardTabController::ShowFaction(factionNameText, row.factionName);
}

void LeaderboardTileR46::SetupBackgrounds(int rank, bool)
{
    Switch(GoldBGObj, rank == 1);
    Switch(SilverBGObj, rank == 2);
    Switch(BronzeBGObj, rank == 3);
    Switch(DefaultBGObj, rank > 3);
    if (userNameText) userNameText->SetColor(rank == 1 ? colorGold : rank == 2 ? colorSilver : rank == 3 ? colorBronze : colorDefault);
}

void LeaderboardTabController::Fill(Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> row, Ref<SceneObject>)
{
    if (const Ref<LeaderboardTileR46> tile = As<LeaderboardTileR46>(cell)) tile->Show(*As<LeaderboardRowDataR46>(row));
}

void LeaderboardTabController::SetupLeaderBoardData(const ValueList& records)
{
    for (const Value& record : records) {
        if (!record.IsMap()) continue;
        auto row = New<LeaderboardRowDataR46>(record);
        row->DataPopulateCallback = Bind(this, &LeaderboardTabController::Fill);
        leaderboardData.Add(row);
    }
}

void LeaderboardTabController::Populate(const Value& leaderboard)
{
    leaderboardData.clear();
    if (const Value* records = leaderboard.IsMap() ? leaderboard.Find("leaderboard_data") : nullptr; records && records->IsList())
        SetupLeaderBoardData(records->List());
    const Value* player = leaderboard.IsMap() ? leaderboard.Find("current_player_data") : nullptr;
    UpdatePlayerRankSection(player ? TFUtils::LoadInt(*player, "rank", -1) : -1, player ? *player : Value());
    Switch(emptyNote, leaderboardData.empty());
    if (!scroller) return;
    scroller->SetData(leaderboardData);
    scroller->Reset();
}

void LeaderboardTabController::UpdatePlayerRankSection(int rank, const Value& player)
{
    Switch(playerRankSection, rank >= 1);
    if (rank < 1) return;
    Write(playerRankTxt, std::to_string(rank));
    WriteName(playerNameTxt, TFUtils::LoadString(player, "name", ""));
    ShowFaction(playerFactionNameTxt, TFUtils::LoadString(player, "alliance_name", ""));
    const int score = TFUtils::LoadInt(player, "score", -1);
    Write(playerPointTxt, score >= 1 ? ZQXLocalization::GetFormattedNumber(score) : "");
}
