#include "data/SampleData.h"

TABLE(SampleDataManager, "db_Samples.json", TableFormat::OldJson)
COLUMNS(SampleData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
}
