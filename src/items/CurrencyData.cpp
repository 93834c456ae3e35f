#include "items/CurrencyData.h"
#include "battle/rules/Enums.h"

BATCH_TABLE(6, CurrencyDataManager, "db_Currency.json", TableFormat::Csv)
COLUMNS(CurrencyData) { COLUMN("ID", ID) }

std::string_view CurrencyDataManager::Get_HSF_CurrencyID(GemType wrestlerClass)
{
    switch (wrestlerClass) {
    case GemType::Red: return "StarFill_Powerhouse";
    case GemType::Blue: return "StarFill_Acrobat";
    case GemType::Green: return "StarFill_Technician";
    case GemType::Yellow: return "StarFill_Showboat";
    case GemType::Purple: return "StarFill_Trickster";
    default: return "StarFill_Striker";
    }
}
