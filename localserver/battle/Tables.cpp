/*
 * Looks up rows and whole tables in the content and hands them out as Records. A Record's getters
 * all go through Field, which turns a missing key, or a value that is no map, into null, so
 * callers get a default instead of a failure. Tables keeps only a reference to the content, which
 * must outlive it.
 */
#include "localserver/battle/Tables.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "localserver/SampleContent.h"

namespace BattleServer {

Value Record::Field(std::string_view key) const
{
    const Value* found = m_value.IsMap() ? m_value.Find(key) : nullptr;
    return found ? *found : Value();
}

double Record::Number(std::string_view key, double otherwise) const
{
    const Value field = Field(key);
    if (field.IsNull()) return otherwise;
    if (!field.IsText()) return field.To<double>();
    // Numbers may come as text: "12" gives 12, while text that is no number gives the default.
    double number;
    return TryParseNumber(field.Text(), number) ? number : otherwise;
}
int Record::Int(std::string_view key, int otherwise) const { return Saturate<int>(Number(key, otherwise)); }
bool Record::Flag(std::string_view key) const
{
    const Value field = Field(key);
    if (field.GetKind() == Value::Kind::Bool) return field.Bool();
    // Text "1" counts too, as Int parses it; "false" does not parse and ends as 0.
    return (field.IsText() && EqualIgnoringCase(field.Text(), "true")) || Int(key) != 0;
}
std::string Record::Text(std::string_view key) const { return Field(key).To<std::string>(); }

std::vector<Value> Record::List(std::string_view key) const
{
    const Value field = Field(key);
    if (!field.IsList()) return {};
    return {field.List().begin(), field.List().end()};
}

// At difficulty 2 a table "X" is read from "X_2"; at 0 the plain name is used.
std::string Tables::NameHere(const std::string& table) const
{
    return m_difficulty > 0 ? table + "_" + std::to_string(m_difficulty) : table;
}
Record Tables::Find(const std::string& table, const std::string& id) const { return m_content.Row(table, id); }

std::vector<Record> Tables::All(const std::string& table) const
{
    const Value rows = m_content.Table(table);
    return {rows.List().begin(), rows.List().end()};
}

double Tables::Tunable(const std::string& name, double otherwise) const { return Find("MiscParams", name).Number("Value", otherwise); }

std::vector<int> Tables::LootBoxNeeds() const
{
    std::vector<int> needs;
    for (const char* need : {"OneLootDropReq", "TwoLootDropReq", "ThreeLootDropReq"}) needs.push_back(int(Tunable(need, 0)));
    return needs;
}
int Tables::LootBoxesFor(int lootGems) const
{
    // Counts the needs that are met: 12 gems against needs of 5, 10 and 20 open 2 boxes.
    return int(std::ranges::count_if(LootBoxNeeds(), [lootGems](int need) { return lootGems >= need; }));
}

} // namespace BattleServer
