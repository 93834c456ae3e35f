#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class Image;
class RarityStarTileScript;
class Sprite;
enum class WrestlerTier : int;

// Helpers for tiles that lists refill often.
class R29_Extensions {
public:
    // Shows as many stars as the rarity, in the colour of the tier.
    static void SetRarityAndTier(const List<Ref<RarityStarTileScript>>& stars, int rarity, WrestlerTier tier);
    // These do nothing when the value is the same.
    static void SetSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite);
    static void SetActive(const Ref<SceneObject>& object, bool active);
};
