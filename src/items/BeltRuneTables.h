#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "items/RuneData.h"

class BeltTemplateData;

// What brings a random belt or rune.
class BeltGeneratorData {
public:
    std::string ID, Name, Description, Texture;
};
class BuffRuneGeneratorData {
public:
    std::string ID, Name, Description, Texture;
};

template <class Row>
class BeltRuneTable {
public:
    static BeltRuneTable& Instance()
    {
        static BeltRuneTable table;
        return table;
    }
    Ptr<Row> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
using BeltGeneratorDataManager_R39 = BeltRuneTable<BeltGeneratorData>;
using BuffRuneGeneratorDataManager_R39 = BeltRuneTable<BuffRuneGeneratorData>;
using BeltTemplateDataManager_R41 = BeltRuneTable<BeltTemplateData>;
