#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

// A picture in the carousel of the VIP room.
class VIPPromotionData {
public:
    void Populate(const Record& record);
    bool IsActive() const;

    std::string ID, EventID, Name, LinkUri, ImageUrl; // the picture below "UI/Advertisements/"
    int Priority = 0;
    std::optional<DateTime> StartDate, EndDate;
};

class VIPPromotionDataManager : public DataManager<VIPPromotionData> {
    TABLE_MANAGER(VIPPromotionDataManager)
public:
    Ptr<VIPPromotionData> GetDataByID(std::string_view eventId)
    {
        return Find([&](const VIPPromotionData& row) { return row.EventID == eventId; });
    }
};
