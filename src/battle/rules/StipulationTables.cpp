/*
 * Gives access to three tables of special quest rules, whose rows go by QuestID. The accessors
 * read from the raw row on each call, and those number columns of the gem modifier table that are
 * kept as text pass through ToNumber. For gem weights there is one accessor per kind, and
 * GetAlternatedWeightByGemType chooses among them.
 */
#include "battle/rules/StipulationTables.h"
#include "data/FlatTable.h"
#include "data/tables/AlternateGemWeight_generated.h"
#include "data/tables/GemModSpawn_generated.h"
#include "data/tables/SurvivalMatch_generated.h"
#include "engine/core/Numbers.h"

DIFFICULTY_TABLES(62, SurvivalMatchDataManager, "db_SurvivalMatch", SurvivalMatchFlatBuffer, QuestID)
DIFFICULTY_TABLES(65, AlternateGemWeightDataManager, "db_AlternateGemWeight", AlternateGemWeightFlatBuffer, QuestID)
DIFFICULTY_TABLES(68, GemModSpawnDataManager, "db_GemModSpawn", GemModSpawnFlatBuffer, QuestID)

int SurvivalMatchData::TurnCount() const { return raw->A1(); }
// The column names say nothing about their content, so these accessors alone tie a column to its
// use. A wrong letter would still compile.
int SurvivalMatchData::InitialMP() const { return raw->B1(); }
int SurvivalMatchData::SignatureMoveMPReducedAmount() const { return raw->C1(); }

static int ToNumber(const flatbuffers::String* text)
{
    // The outcome of the parse is not checked, so the number needs a value before it.
    int number = 0;
    TryParseNumber(View(text), number);
    return number;
}
std::string_view GemModSpawnData::GemModifierID() const { return View(raw->A1()); }
int GemModSpawnData::InitialGemModPerc() const { return ToNumber(raw->B1()); }
int GemModSpawnData::NewGemModPerc() const { return ToNumber(raw->C1()); }
int GemModSpawnData::ConvertGemInterval() const { return ToNumber(raw->D1()); }
int GemModSpawnData::ConvertGemCount() const { return ToNumber(raw->D2()); }
std::string_view GemModSpawnData::ColorToMod() const { return View(raw->F1()); }
// This one is returned as it stands, without ToNumber, so its -1 reaches the caller.
int GemModSpawnData::GemModStrength() const { return raw->D3(); }

// The columns run black, red, purple, blue, yellow, green, which is not the order of the switch
// below: Blue is its third case but reads A4.
int AlternateGemWeightData::BlackGemWeight() const { return raw->A1(); }
int AlternateGemWeightData::RedGemWeight() const { return raw->A2(); }
int AlternateGemWeightData::PurpleGemWeight() const { return raw->A3(); }
int AlternateGemWeightData::BlueGemWeight() const { return raw->A4(); }
int AlternateGemWeightData::YellowGemWeight() const { return raw->A5(); }
int AlternateGemWeightData::GreenGemWeight() const { return raw->A6(); }
int AlternateGemWeightData::LootBoxGemWeight() const { return raw->B1(); }

int AlternateGemWeightData::GetAlternatedWeightByGemType(GemType type) const
{
    switch (type) {
    case GemType::Black: return BlackGemWeight();
    case GemType::Red: return RedGemWeight();
    case GemType::Blue: return BlueGemWeight();
    case GemType::Green: return GreenGemWeight();
    case GemType::Yellow: return YellowGemWeight();
    case GemType::Purple: return PurpleGemWeight();
    case GemType::Loot: return LootBoxGemWeight();
    default: return 0;
    }
}
