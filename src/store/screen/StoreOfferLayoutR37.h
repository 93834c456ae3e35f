#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "store/offers/OfferDisplayData.h"

class Image;
class Text;

// The pictures that an offer brings along, laid out in one of several ways.
class StoreOfferLayoutR37 : public Component {
    COMPONENT(StoreOfferLayoutR37, Component)
public:
    struct Slot {
        RECORD(Slot)
        Ref<Image> picture;
        Ref<Text> quantity;
    };
    bool Fits(const OfferDisplayData& display) const;
    void Populate(const OfferDisplayData& display, int rewards); // how many the offer brings in all

    OfferDisplayType layoutType = OfferDisplayType::None;
    List<Slot> slots;
    Ref<Text> textBonus;
};
