#include "events/contests/RBECarouselData.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"

TABLE(RBECarouselDataManager_R44, "db_WrapperRBECarousel.json", TableFormat::NewJson)

// Only the low 32 bits of a time count; 0 means that it is not set.
static DateTime ReadTime(const Record& record, std::string_view column)
{
    int64_t seconds = 0;
    record.Read(column, seconds);
    return uint32_t(seconds) ? DateTime::FromUnix(uint32_t(seconds)) : DateTime();
}

COLUMNS(RBECarouselData)
{
    COLUMN("ID", ID)
    Name = ZQXLocalization::Get(record.Text("Name"));
    Desc = ZQXLocalization::Get(record.Text("Desc"));
    if (record.Has("RBEIDs")) RBEIDs = SplitAndTrim(record.Text("RBEIDs"), ',');
    else if (record.Has("RBEID")) RBEIDs = {record.Text("RBEID")};
    COLUMN("Type", Type, RBECarouselType::none)
    COLUMN("CardID", CardID)
    COLUMN("Deeplink", Deeplink)
    StartTime = ReadTime(record, "StartTime");
    EndTime = ReadTime(record, "EndTime");
    COLUMN("Priority", Priority)
    COLUMN("CarouselBanner", CarouselBannerODL)
}

// Without a start it is never shown, without an end for ever.
bool RBECarouselData::IsCurrent() const
{
    const DateTime now = TFUtils::ServerTimeUtc();
    return StartTime.IsSet() && StartTime <= now && (!EndTime.IsSet() || now <= EndTime);
}
