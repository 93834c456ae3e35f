#pragma once
#include "data/DataManager.h"

struct SkinVisualFlatBufferDataRaw;
struct SkinsFlatBufferDataRaw;

// A look: model, portraits, icon and what belongs to the entrance.
class SkinVisualData : public FlatRow<SkinVisualFlatBufferDataRaw> {
public:
    std::string_view Template() const;
    std::string_view EntranceTemplate() const;
    std::string_view PortraitTexture() const;
    std::string PortraitTextureBig() const;
    std::string SkinIcon() const;
    std::string_view IntroWrestlerAnimator() const;
    std::string_view IntroProp() const;
    std::string_view IntroLights() const;
    std::string_view IntroFX() const;
};
class SkinVisualDataManager : public DataManager<SkinVisualData> {
    BINARY_TABLE_MANAGER(SkinVisualDataManager)
};

// A skin that players can own. Its look is a row of its own.
class SkinData : public FlatRow<SkinsFlatBufferDataRaw> {
public:
    std::string_view SSGroupID() const;
    std::string_view SkinVisualID() const;
};
class SkinDataManager : public DataManager<SkinData> {
    BINARY_TABLE_MANAGER(SkinDataManager)
public:
    Ptr<SkinData> Find(const SkinVisualData& visual); // the first one that looks so
};
