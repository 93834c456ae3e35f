#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "store/offers/OfferDisplayData.h"

class HorizontalLayoutGroup;
class Image;
class Material;
class Text;
enum class WrestlerTier : int;

// The stars of a superstar among the pictures of an offer.
class R37StarItemBonus : public Component {
    COMPONENT(R37StarItemBonus, Component)
public:
    void Populate(int stars, WrestlerTier tier);

    List<Ref<Image>> rarityStars, rarityStarsShadow; // as many as there can be; the shadows are of the last one
};

// One picture of what an offer brings, with a few words.
class ItemBonusR37 : public Component {
    COMPONENT(ItemBonusR37, Component)
public:
    void Populate(const OfferDisplayData::Item& item, int numMoreBonus, const Ref<SceneObject>& starRarity);
    void SetMaterial(const Ptr<Material>& material);

    Ref<Image> bgImage, shadowImage;
    Ref<Text> quantityText, moreBonusText;
    float bigSize = 0, normalSize = 0;
    bool needUpdateSize = false; // by the kind of picture
    Ref<R37StarItemBonus> rarityGroup;

private:
    void ShowText(const std::string& text, int numMoreBonus);
    void ShowStars(int amount, bool isLarge, const Ref<SceneObject>& starRarity);
};
