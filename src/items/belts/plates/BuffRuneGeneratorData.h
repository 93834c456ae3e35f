#pragma once
#include "data/DataManager.h"

class Image;

// A reward that stands for a random buff rune. The server rolls one entry of each list.
class BuffRuneGeneratorData {
public:
    std::string ID;
    int SlotID = 0;
    List<std::string> PrimaryEffects, Rarities, SetIDs;
    List<int> Stars;
    void Populate(const Record& record);

    std::string Name() const; // tells only what is certain
    std::string Description() const;
    std::string Texture() const;
    void LoadTextureToImage(const Ref<Image>& image) const;
};

class BuffRuneGeneratorDataManager_R39 : public DataManager<BuffRuneGeneratorData> {
    TABLE_MANAGER(BuffRuneGeneratorDataManager_R39)
};
