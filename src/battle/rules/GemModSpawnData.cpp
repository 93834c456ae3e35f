/*
 * Hands out the columns of a quest's gem spawn row straight from the table's buffer. Most numbers
 * are stored there as text and are parsed anew on each call.
 */
#include "battle/rules/GemModSpawnData.h"

#include "data/FlatTable.h"
#include "data/tables/GemModSpawn_generated.h"
#include "engine/core/Numbers.h"

DIFFICULTY_TABLES(68, GemModSpawnDataManager, "db_GemModSpawn", GemModSpawnFlatBuffer, QuestID)

static int ToNumber(const flatbuffers::String* text)
{
    int number = 0;
    TryParseNumber(View(text), number);
    return number;
}
// A view into the row's buffer, not a copy, so it must not outlive the table.
std::string_view GemModSpawnData::GemModifierID() const { return View(raw->A1()); }
int GemModSpawnData::InitialGemModPerc() const { return ToNumber(raw->B1()); }
int GemModSpawnData::NewGemModPerc() const { return ToNumber(raw->C1()); }
int GemModSpawnData::ConvertGemInterval() const { return ToNumber(raw->D1()); }
int GemModSpawnData::ConvertGemCount() const { return ToNumber(raw->D2()); }
std::string_view GemModSpawnData::ColorToMod() const { return View(raw->F1()); }
// Stored as a number, unlike those above.
int GemModSpawnData::GemModStrength() const { return raw->D3(); }
