#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class RarityStarTileScript;
class Text;

// The tile of a superstar.
class WrestlerTileScript : public Component {
    COMPONENT(WrestlerTileScript, Component)
public:
    void Populate(const Ptr<WrestlerItem>& wrestler);

    Ref<Image> Portrait;
    List<Ref<SceneObject>> RarityStars;
    Ref<SceneObject> RarityGroup;
    Ref<Image> NewRarityStar;
    Ref<Text> NewRarityStarText;

    // --- Stars, in WrestlerTileStars.cpp. Up to five stand in a row, filled ones before those yet to be filled. From six on one
    // star carries the number, and the row's container is hidden.
    static int SetRarityStars(const WrestlerItem& wrestler, const List<Ref<RarityStarTileScript>>& stars); // how many show
    static void SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<Image>>& stars, const Ref<Image>& newStar = nullptr,
                               const Ref<Text>& newStarText = nullptr, const Ref<SceneObject>& row = nullptr);
    static void SetRarityStars(const Ptr<WrestlerItem>& wrestler, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar = nullptr,
                               const Ref<Text>& newStarText = nullptr, const Ref<SceneObject>& row = nullptr);
    static void SetNewRarityStars(int rarity, WrestlerTier tier, const Ref<Image>& newStar, const Ref<Text>& newStarText,
                                  const Ref<SceneObject>& row = nullptr, int blankStars = 0);
    static Color SetColorForNewRarityStar(WrestlerTier tier);
    // What posters and rewards show: filled stars, or the number.
    static void SetPosterStars(const PosterData& poster, int rarity, const List<Ref<SceneObject>>& stars, const Ref<Image>& newStar, const Ref<Text>& newStarText);
};
