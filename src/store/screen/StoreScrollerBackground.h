#pragma once
#include "engine/scene/Component.h"
#include "store/offers/OfferSectionData.h"

class Image;
class RectTransform;

// The strip behind a section of the store, in the section's colour.
class StoreScrollerBackground : public Component {
    COMPONENT(StoreScrollerBackground, Component)
public:
    void Populate(float start, float end, OfferSectionData::SectionColor color); // positions in the list

    Ref<RectTransform> mRectParent;
    Ref<Image> mBackgroundImg;
};
