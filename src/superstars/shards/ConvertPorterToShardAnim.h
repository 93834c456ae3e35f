#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Material;
class PosterTileScript;
class Text;
class UITweenController;
class WrestlerTileScript;

// A poster that breaks into shards, which its superstar's bar counts up.
class ConvertPorterToShardAnim : public Component {
    COMPONENT(ConvertPorterToShardAnim, Component)
public:
    using OnEffectEndDl = Callback<>;

    void Init(const Ptr<WrestlerItem>& wrestler, const Ptr<PosterData>& poster, OnEffectEndDl ended);

    Ref<Text> shardValue;
    Ref<PosterTileScript> posterScript;
    Ref<WrestlerTileScript> wrestlerTileScript;
    Ref<UITweenController> tween; // its end is the end of the effect
    Ptr<Material> material;       // of the shards; takes the poster's picture
};
