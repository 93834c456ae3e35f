#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class Sprite;
class UITweenController;

// One star of a rarity row: layered images that all show the same, and the tweens that screens play on it.
class RarityStarTileScript : public Component {
    COMPONENT(RarityStarTileScript, Component)
public:
    const Ref<Image>& MainStar() const { return mStars[0]; }
    void SetStarColor(WrestlerTier tier);
    void SetBlankStarColor(WrestlerTier tier); // a star that has yet to be filled

    Ref<UITweenController> EvolveTween, GlowTween, PulseTween, AmbientTween, FadeOutTween;
    List<Ref<Image>> mStars;
    List<Ptr<Sprite>> StarSprites;

private:
    void SetSprite(const Ptr<Sprite>& sprite);
};
