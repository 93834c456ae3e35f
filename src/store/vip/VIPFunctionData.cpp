#include "store/vip/VIPFunctionData.h"

TABLE(VIPFunctionDataManager, "db_VIPFunction.json", TableFormat::OldJson)
COLUMNS(VIPFunctionData)
{
    COLUMN("FunctionID", ID)
    COLUMN("Icon", Icon)
    Type = Parse<VIPFunctionType>(record.Text("Type", "PremiumPvEZoneAccess")).value_or(VIPFunctionType::None);
    COLUMN("Title", Title)
    COLUMN("Description", Description)
}
