/*
 * Fills each sample row from its ID, Name and Description columns.
 */
#include "data/SampleData.h"

PLAIN_TABLE(SampleDataManager, "db_Samples.json", TableFormat::OldJson)
COLUMNS(SampleData)
{
    COLUMN("ID", ID)
    COLUMN("Name", Name)
    COLUMN("Description", Description)
}
