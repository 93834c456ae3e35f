#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string_view>

class Sprite;

// The logos that factions choose from.
class AllianceLogoDataManager {
public:
    static Ptr<Sprite> GetSprite(std::string_view logoName) // none for an unknown one
    {
        NOT_BUILT();
        return nullptr;
    }
    static Ptr<Sprite> GetSelfSprite() // of the player's faction
    {
        NOT_BUILT();
        return nullptr;
    }
};
