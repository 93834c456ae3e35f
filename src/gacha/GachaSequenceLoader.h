#pragma once
#include "core/Singleton.h"

ENUM(GachaModeEnum, Gacha = 0, PostMatch, None)

// Owns the 3D scene in which packages are opened.
class GachaSequenceLoader : public Singleton<GachaSequenceLoader> {
    COMPONENT(GachaSequenceLoader, Singleton<GachaSequenceLoader>)
public:
    GachaModeEnum GachaMode = GachaModeEnum::None; // what it shows now
};
