#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class Image;
class RarityStarTileScript;
class Sprite;
enum class WrestlerTier : int;

class R29_Extensions {
public:
    // Shows as many stars as the rarity, in the colour of the tier.
    static void SetRarityAndTier(const List<Ref<RarityStarTileScript>>& stars, int rarity, WrestlerTier tier);
    // These change nothing that is already so.
    static void SetSprite(const Ref<Image>& image, const Ptr<Sprite>& sprite);
    static void SetActive(const Ref<SceneObject>& object, bool active);
};
