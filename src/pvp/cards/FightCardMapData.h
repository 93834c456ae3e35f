#pragma once
#include "data/DataManager.h"

// A map of its own for a fight card: whom its nodes show, and before which town. Cards go by the map of their chapter.
class FightCardMapData {
public:
    static constexpr int kOpponents = 12;

    void Populate(const Record& record);
    const std::string& MapTemplateID() const { return ID; }

    std::string ID, MapNodeJson, BGTheme;
    std::string Opponents[kOpponents];
};

class FightCardMapDataManager : public DataManager<FightCardMapData> {
    TABLE_MANAGER(FightCardMapDataManager)
};
