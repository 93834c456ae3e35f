#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class InventoryItem;
class Sprite;
class Text;

// The stars of a poster on the tiles of social boxes: a row of up to five, or one with a number.
class SBGStarRow : public Component {
    COMPONENT(SBGStarRow, Component)
public:
    void Show(const InventoryItem& item); // nothing for other things
    void Hide();
    Ptr<Sprite> GenerateStar(int tier) const; // of the superstar; bronze is 0

    // ---- Template
    List<Ref<Image>> lstSingleStars;
    Ref<SceneObject> SingleStarListObj;
    Ptr<Sprite> bronzeSprite, silverSprite, goldSprite, emptySprite;
    Ref<Image> newRarityStar;
    Ref<Text> txtNewRarityStar;
};
