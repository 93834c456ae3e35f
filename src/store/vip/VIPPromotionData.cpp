#include "store/vip/VIPPromotionData.h"

#include "core/TFUtils.h"
#include "data/Cells.h"

TABLE(VIPPromotionDataManager, "db_VIPPromotion.json", TableFormat::NewJson)
COLUMNS(VIPPromotionData)
{
    COLUMN("ID", ID)
    COLUMN("EventID", EventID)
    COLUMN("Priority", Priority)
    COLUMN("Name", Name)
    COLUMN("LinkUri", LinkUri)
    COLUMN("ImageUrl", ImageUrl)
    StartDate = ReadUtcDate(record.Text("StartDate"));
    EndDate = ReadUtcDate(record.Text("EndDate"));
}

bool VIPPromotionData::IsActive() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    return StartDate && EndDate && *StartDate <= now && now <= *EndDate;
}
