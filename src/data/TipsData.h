#pragma once
#include "data/DataManager.h"

ENUM(TipsType, Common, BeforeFTUE, AfterFTUE)

// Advice that the loading screens show.
class TipsData {
public:
    std::string ID, Title, TipImage, Description, SuperstarTexturePath;
    int TipNum = 0;
    ::TipsType TipsType = ::TipsType::Common;
    void Populate(const Record& record);
};

class TipsDataManager : public DataManager<TipsData> {
    TABLE_MANAGER(TipsDataManager)
public:
    List<Ptr<TipsData>> GetTipsList(TipsType type); // Common gives all tips, and shuffles the table itself
};
