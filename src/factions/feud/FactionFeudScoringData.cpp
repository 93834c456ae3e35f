/*
 * Loads the scoring rules of feuds and looks them up by set, or by set and parameter. Both lookups
 * read the loaded table and change nothing.
 */
#include "factions/feud/FactionFeudScoringData.h"

#include "core/ZQXLocalization.h"

TABLE(FactionFeudScoringDataManager, "db_FactionWarsScoring.json", TableFormat::OldJson)

COLUMNS(FactionFeudScoringData)
{
    // These four columns must be there, or loading stops with an error that names the missing one.
    // The other three aren't checked here.
    for (const char* needed : {"FactionFeudScoringID", "OutValue", "Parameter", "id"})
        if (!record.Has(needed)) throw FormatError("a rule of a feud has no " + std::string(needed));
    COLUMN("FactionFeudScoringID", ID)
    COLUMN("InValue", InValue)
    COLUMN("OutValue", OutValue)
    COLUMN("Parameter", Parameter)
    COLUMN("id", FactionFeudRuleID)
    COLUMN("IsFeature", IsFeature)
    COLUMN("Desc", Desc)
}

std::string FactionFeudScoringData::GetFullDesc(std::string_view value) const { return ZQXLocalization::Fill(Desc, std::string(value)); }

List<Ptr<FactionFeudScoringData>> FactionFeudScoringDataManager::GetDataForScoringId(std::string_view scoringId) const
{
    List<Ptr<FactionFeudScoringData>> rules;
    // Goes through the whole table, so the rules keep its order; an unknown set gives an empty
    // list.
    for (int i = 0; i < GetDataCount(); ++i)
        if (const Ptr<FactionFeudScoringData> rule = GetData(i); rule->ID == scoringId) rules.Add(rule);
    return rules;
}

Ptr<FactionFeudScoringData> FactionFeudScoringDataManager::GetDataByParam(std::string_view param, std::string_view scoringId) const
{
    // Both must match, since the same parameter may occur in more than one set.
    return Find([&](const FactionFeudScoringData& rule) { return rule.Parameter == param && rule.ID == scoringId; });
}
