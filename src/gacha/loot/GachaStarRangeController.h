#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class GachaEventStatus;
class Image;
class Sprite;
class WrestlerData;
class ZQXText;
enum class WrestlerTier : int;

// The stars of the lowest and of the highest superstar that an event can bring.
class GachaStarRangeController : public Component {
    COMPONENT(GachaStarRangeController, Component)
public:
    struct StarRangeItem {
        explicit StarRangeItem(const WrestlerData& superstar);

        int weight, rarity; // more stars always count for more than a better tier
        WrestlerTier tier;
    };

    void Populate(const Ptr<GachaEventStatus>& status); // hides it for events without superstars
    void HideStarRange();

    bool isStarActive = false;

    List<Ref<Image>> lstFromStars, lstToStars;
    Ptr<Sprite> bronzeSprite, silverSprite, goldSprite, emptySprite;
    Ref<ZQXText> title, seperatedText;

private:
    void ShowStars(const List<Ref<Image>>& stars, const StarRangeItem& superstar) const;
};
