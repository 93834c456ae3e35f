/*
 * Binds the invasion tables to their files, fills their rows and answers lookups for leagues,
 * rewards, rule pages and talent multipliers. Lookups for a single row return a fresh empty row
 * instead of null when nothing fits, and lookups for several return an empty list. The league and
 * talent lookups walk the rows in table order and rely on rising thresholds.
 */
#include "factions/invasion/InvasionRewardData.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "items/RewardEntry.h"

TABLE(InvasionLeagueDataManager_R28, "db_InvasionLeague.json", TableFormat::Csv)
TABLE(InvasionRewardDataManager_R28, "db_InvasionReward.json", TableFormat::Csv)
TABLE(InvasionSeasonRewardDataManager_R28, "db_InvasionSeasonReward.json", TableFormat::Csv)
TABLE(InvasionRuleDataManager_R28, "db_InvasionRule.json", TableFormat::Csv)
TABLE(InvasionTalentExtraPointDataManager_R28, "db_InvasionTalentExtraPoint.json", TableFormat::Csv)

List<Ptr<RewardEntry>> ReadInvasionRewards(std::string_view text)
{
    List<Ptr<RewardEntry>> rewards;
    // A piece needs two parts, and further ones are ignored: "Bag:1:x" still gives 1 of "Bag".
    // Empty text gives no rewards, as it has no second part.
    for (const std::string& piece : Split(text, ','))
        if (const List<std::string> parts = Split(piece, ':'); parts.size() >= 2)
            rewards.Add(New<RewardEntry>(parts[0], TFUtils::GetIntValue(parts[1])));
    return rewards;
}

// ---- Leagues

COLUMNS(InvasionLeagueData)
{
    // The ID column is read twice, as text and as the SeasonRank in Type, with Bronze as the
    // fallback.
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("RankPoint", RankPoint)
    COLUMN("RewardPointConfig", RewardPointConfig)
    Type = record.Member("ID", SeasonRank::Bronze);
}

Ptr<InvasionLeagueData> InvasionLeagueDataManager_R28::GetInvasionLeague(int points) const
{
    Ptr<InvasionLeagueData> league;
    // The last row that fits wins, so the rows must rise by RankPoint. With thresholds 0, 100 and
    // 300, 150 points pass the first two and end on the 100 row.
    for (int i = 0; i < GetDataCount(); ++i)
        if (GetData(i)->RankPoint <= points) league = GetData(i);
    // GetSeasonRank dereferences this result unchecked, so it mustn't be null. The empty row makes
    // it answer Bronze.
    return league ? league : New<InvasionLeagueData>();
}

// ---- Rewards

COLUMNS(InvasionRewardData)
{
    COLUMN("ID", ID)
    COLUMN("InvasionTemplateID", InvasionTemplateID)
    COLUMN("Position", Position)
    League = record.Member("League", SeasonRank::Bronze);
    listRewardItems = ReadInvasionRewards(record.Text("Reward"));
}

List<Ptr<InvasionRewardData>> InvasionRewardDataManager_R28::GetListReward(std::string_view templateId, SeasonRank league)
{
    // Held by value because RemoveIf edits the list itself. The entries are pointers, so callers
    // share the row objects with the table and shouldn't change them.
    List<Ptr<InvasionRewardData>> rows = GetDatabase();
    rows.RemoveIf([&](const Ptr<InvasionRewardData>& row) { return row->InvasionTemplateID != templateId || row->League != league; });
    return rows;
}

COLUMNS(InvasionSeasonRewardData)
{
    COLUMN("ID", ID)
    COLUMN("SeasonID", SeasonID)
    COLUMN("Min", MinRank)
    COLUMN("Max", MaxRank)
    COLUMN("RankLabel", RankLabel)
    Type = record.Member("League", SeasonRank::Bronze);
    ListRewards = ReadInvasionRewards(record.Text("Reward"));
}

List<Ptr<InvasionSeasonRewardData>> InvasionSeasonRewardDataManager_R28::GetListSeasonReward(std::string_view seasonId)
{
    List<Ptr<InvasionSeasonRewardData>> rows = GetDatabase();
    // Filters by season alone: rows of different leagues come back together, to be told apart by
    // Type and the range from MinRank to MaxRank.
    rows.RemoveIf([&](const Ptr<InvasionSeasonRewardData>& row) { return row->SeasonID != seasonId; });
    return rows;
}

// ---- Rules

COLUMNS(InvasionRuleData)
{
    // ID has to be read before Rule, which is made from its number: "2" becomes InvasionRule(2),
    // with no check that such a member exists.
    COLUMN("ID", ID)
    COLUMN("ImagePath", ImagePath)
    COLUMN("Title", Title)
    COLUMN("Subtitle", Subtitle)
    COLUMN("Content", Content)
    Rule = InvasionRule(TFUtils::GetIntValue(ID));
}

Ptr<InvasionRuleData> InvasionRuleDataManager_R28::GetInvasionRuleData(InvasionRule rule) const
{
    const Ptr<InvasionRuleData> page = Find([rule](const InvasionRuleData& row) { return row.Rule == rule; });
    // The empty page carries the default rule Overview, so a missing page is recognised by its
    // empty ID, not by Rule.
    return page ? page : New<InvasionRuleData>();
}

// ---- Talent

COLUMNS(InvasionTalentExtraPointData)
{
    COLUMN("ID", ID)
    COLUMN("MinTalent", MinTalent)
    COLUMN("StepTalent", StepTalent)
    COLUMN("StepMultiplier", StepMultiplier)
    COLUMN("BaseMultiplier", BaseMultiplier)
}

// Below the first of several rows it counts downwards from it.
float InvasionTalentExtraPointDataManager_R28::GetTalentScoreMultiplier(int64_t talentScore)
{
    const List<Ptr<InvasionTalentExtraPointData>>& rows = GetDatabase();
    Ptr<InvasionTalentExtraPointData> row;
    // Picks the row before the first one that starts above the score. With MinTalent 0, 1000 and
    // 5000, a score of 3000 stops at 5000 and takes the 1000 row.
    for (size_t i = 1; i < rows.size() && !row; ++i)
        if (rows[i]->MinTalent > talentScore) row = rows[i - 1];
    // The loop needs a following row to stop at, so the last row, which has no upper limit, is
    // chosen here.
    if (!rows.empty() && rows.back()->MinTalent <= talentScore) row = rows.back();
    // Without a usable row the multiplier is neutral. That covers an empty table and a score below
    // a table's single row.
    if (!row || row->ID.empty()) return 1;
    // Only whole steps count, and a step of 0 means none, which also avoids dividing by zero. From
    // 1000 in steps of 500, a score of 3200 makes 4 steps; with base 1.2 and 0.05 a step that is
    // 1.4.
    const int64_t steps = row->StepTalent == 0 ? 0 : (talentScore - row->MinTalent) / row->StepTalent;
    return row->BaseMultiplier + row->StepMultiplier * float(steps);
}
