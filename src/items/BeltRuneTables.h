#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"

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
// A kind of rune. Those that change moves also stand for a random one.
class RuneData {
public:
    std::string ID, Name, Textures;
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
using RuneDataManager_R39 = BeltRuneTable<RuneData>;
