#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;

// One star of a rarity row.
class RarityStarTileScript : public Component {
    COMPONENT(RarityStarTileScript, Component)
public:
    void SetStarColor(WrestlerTier tier, int rarity);
};
