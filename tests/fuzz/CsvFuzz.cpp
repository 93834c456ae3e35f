#include "engine/core/readers/Csv.h"
#include "Fuzz.h"

FUZZ
{
    CsvReader table(bytes);
    List<std::string> fields;
    while (table.Next(fields)) {}
}
