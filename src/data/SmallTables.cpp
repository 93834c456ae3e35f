/*
 * Maps the columns of several small JSON tables to their rows and answers simple lookups on them.
 * Most rows only copy columns, but reading the LiveOpsSettings rows also switches off features in
 * UIManager, so loading that table has an effect beyond its own data. The lookups go through the
 * rows by index, by ID or by a search, and give an empty or false result when nothing fits.
 */
#include "data/SmallTables.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "ui/UIManager.h"

BATCH_TABLE(76, GateSettingsDataManager, "db_GateSettings.json", TableFormat::OldJson)
COLUMNS(GateSettingsData)
{
    COLUMN("versions", ID, "1")
    COLUMN("gates", Gates)
    COLUMN("prod", Prod)
    COLUMN("versions", Versions)
}
std::string GateSettingsDataManager::FeatureGates() const
{
    std::string gates;
    // No break here: when the app version occurs in the Versions text of several rows, the last
    // such row wins. With none the result stays empty.
    for (int i = 0; i < GetDataCount(); ++i)
        if (Ptr<GateSettingsData> row = GetData(i); row->Versions.find(Device::Facts().appVersion) != std::string::npos) gates = row->Gates;
    return gates;
}

BATCH_TABLE(5, LiveOpsSettingsDataManager, "db_LiveOpsSettings.json", TableFormat::OldJson)
COLUMNS(LiveOpsSettingsData)
{
    Value variables = record.Find("Variables");
    if (!variables.IsText()) return;
    Variables = Split(variables.Text(), ',');
    // These flags are only ever cleared here, so a later table without the word does not switch
    // the feature back on.
    if (Variables.Contains("disable_PVE")) UIManager::enablePVE = false;
    if (Variables.Contains("disable_LTE")) UIManager::enableLTE = false;
}
bool LiveOpsSettingsDataManager::HasVariables(std::string_view name) const
{
    Ptr<LiveOpsSettingsData> row = GetData(0);
    return row && row->Variables.Contains(name);
}

BATCH_TABLE(45, RarityTierDataManager, "db_RarityTiers.json", TableFormat::OldJson)
COLUMNS(RarityTierData)
{
    COLUMN("RarityID", ID)
    COLUMN("Name", Name)
    COLUMN("Desc", Description)
}

TABLE(TipsDataManager, "db_Tips.json", TableFormat::OldJson)
COLUMNS(TipsData)
{
    COLUMN("TipID", ID)
    COLUMN("TipNum", TipNum)
    COLUMN("Title", Title)
    COLUMN("TipImage", TipImage)
    COLUMN("Description", Description)
    COLUMN("SuperstarTexturePath", SuperstarTexturePath)
    COLUMN("TipsType", TipsType)
}
List<Ptr<TipsData>> TipsDataManager::GetTipsList(::TipsType type)
{
    List<Ptr<TipsData>>& rows = GetDatabase();
    if (type == TipsType::Common) {
        // Swaps the pointers inside the table itself, so row positions change for later readers by
        // index. An empty table never reaches Random::Below.
        for (Ptr<TipsData>& row : rows) std::swap(row, rows[size_t(Random::Below(rows.Count()))]);
        return rows;
    }
    List<Ptr<TipsData>> found;
    for (const Ptr<TipsData>& row : rows)
        if (row->TipsType == type) found.Add(row);
    return found;
}

TABLE(ODLMiscDataManager, "db_ODLMisc.json", TableFormat::OldJson)
COLUMNS(ODLMiscData)
{
    // The ID is kept as localized text, so GetODLPath has to be asked with that and not with the
    // raw one.
    ID = ZQXLocalization::Get(record.Text("ID"));
    TexturePath = "UI/" + ZQXLocalization::Get(record.Text("ODLTexturePath"));
}
std::string ODLMiscDataManager::GetODLPath(std::string_view id)
{
    Ptr<ODLMiscData> row = GetData(id);
    return row ? row->TexturePath : std::string();
}

TABLE(ProfanityFilterDataManager, "db_Profanity.json", TableFormat::NewJson)
COLUMNS(ProfanityFilterData)
{
    COLUMN("Index", ID)
    COLUMN("BadWord", BadWord)
}
bool ProfanityFilterDataManager::IsWordDelimiter(char c) { return !((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z')); }

bool ProfanityFilterDataManager::ContainsProfanity(std::string_view text) const
{
    // Finds a word anywhere, even inside a longer one, whereas ReplaceProfanity masks it only
    // between word edges.
    std::string lower = ToLower(text);
    return bool(Find([&](const ProfanityFilterData& row) { return !row.BadWord.empty() && lower.find(ToLower(row.BadWord)) != std::string::npos; }));
}

std::string ProfanityFilterDataManager::ReplaceProfanity(std::string_view text) const
{
    text = Trim(text);
    // Positions found in the lower-case copy are used on the shown text, so both must have the
    // same length.
    std::u16string lower = ToUtf16(ToLower(text)), shown = ToUtf16(text);
    for (int i = 0; i < GetDataCount(); ++i) {
        std::u16string bad = ToUtf16(ToLower(GetData(i)->BadWord));
        if (bad.empty()) continue;
        auto isEdge = [&](size_t at) { return at >= lower.size() || lower[at] > 127 || IsWordDelimiter(char(lower[at])); };
        // With "bad" in the table, "a bad day" becomes "a *** day", while "badge" stays, as a
        // letter follows. Digits and characters above 127 count as edges.
        for (size_t at = lower.find(bad); at != lower.npos; at = lower.find(bad, at + 1))
            if ((at == 0 || isEdge(at - 1)) && isEdge(at + bad.size())) shown.replace(at, bad.size(), bad.size(), u'*');
    }
    return FromUtf16(shown);
}

TABLE(SampleDataManager, "db_Samples.json", TableFormat::OldJson)
COLUMNS(SampleData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
}
