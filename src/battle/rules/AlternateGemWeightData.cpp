/*
 * Gives a quest its own gem weights, read directly from the raw table row. The accessors tie the
 * unnamed columns to colours, and GetAlternatedWeightByGemType chooses among them by type.
 */
#include "battle/rules/AlternateGemWeightData.h"

#include "data/FlatTable.h"
#include "data/tables/AlternateGemWeight_generated.h"

DIFFICULTY_TABLES(65, AlternateGemWeightDataManager, "db_AlternateGemWeight", AlternateGemWeightFlatBuffer, QuestID)

int AlternateGemWeightData::BlackGemWeight() const { return raw->A1(); }
// The columns run black, red, purple, blue, yellow, green, which isn't the order of the switch
// below; a swap here would compile and silently mix up the colours.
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
