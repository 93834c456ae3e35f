#pragma once
#include "store/screen/layout/ItemBonusR37.h"

// The pictures that an offer brings along, laid out in one of several ways.
class StoreOfferLayoutR37 : public Component {
    COMPONENT(StoreOfferLayoutR37, Component)
public:
    bool Fits(const OfferDisplayData& display) const;
    int NumItem() const { return listItemBonus.Count(); }
    void Populate(const OfferDisplayData& display, int rewards); // how many the offer brings in all
    void SetMaterial(const Ptr<Material>& material);             // of the pictures; none: as they are

    OfferDisplayType layoutType = OfferDisplayType::None;
    List<Ref<ItemBonusR37>> listItemBonus;
    Ref<SceneObject> starRarity; // the template of a superstar's stars
    Ref<Text> textBonus;
};
