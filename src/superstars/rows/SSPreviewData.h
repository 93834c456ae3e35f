#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

class SSPreviewDataRaw;

// What the carousels of the gacha show: a superstar, or the picture of an item. Screens make such rows themselves, too.
class SSPreviewData {
public:
    std::string ID;
    std::string SetID; // rows of "DefaultSet" stand in for others
    int SetPriority = 0;
    DateTime StartTime, EndTime; // UTC; without an end it has ended
    int MinLeague = 0, MaxLeague = 0;

    std::string WrestlerGroupID;
    int Stars = 0, Tier = 0;
    int IsItem2D = 0; // 1 for an item
    std::string ItemTexture, ItemName, ItemDescription;

    std::string SalesText1, SalesText2, SalesText3, ButtonText; // text keys
    std::string DeeplinkUri;
    void Populate(const SSPreviewDataRaw& raw);
    void Populate(const Record& record);
};
class SSPreviewDataManager : public DataManager<SSPreviewData> {
    BINARY_TABLE_MANAGER(SSPreviewDataManager)
};
