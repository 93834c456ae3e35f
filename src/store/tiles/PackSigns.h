#pragma once
#include "engine/core/ClassInfo.h"
#include "engine/scene/SceneObject.h"
#include "store/purchase/PackOffer.h"

class Image;
class Text;

// The signs around a package of a currency: how much, what it costs, and what makes it a bargain. Every tile of one has them; a
// template leaves out those that it has no room for.
struct PackSigns {
    RECORD(PackSigns)
    void Show(const PackOffer& pack) const;
    void ShowConversionBonus(float percent) const; // of one currency for another; nothing changes without one
    bool Tick(PackOffer& pack) const;              // once in each frame: the time, and the end of it, of which it tells

    Ref<Text> packageNameLabel, currencyCountLabel, packageCostLabel, bonusLabel;
    Ref<Image> packageImage;
    Ref<SceneObject> bonusRoot;
    Ref<Text> currencyCountLabel_Sale, saleTimerLabel;
    Ref<SceneObject> saleRoot, saleTimerRoot, saleCountSlash;
    Ref<Text> discountPriceLabel, discountSaleTimerLabel;
    Ref<SceneObject> discountRoot, discountTimerRoot, discountPriceSlash;

private:
    void UpdateSalePanel(const PackOffer& pack) const;
    void UpdateDiscountPanel(const PackOffer& pack) const;
    mutable double m_nextTick = 0;
};
