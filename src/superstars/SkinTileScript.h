#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Image;
class RewardEntry;

// A skin as a reward.
class SkinTileScript : public Component {
    COMPONENT(SkinTileScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& reward);
    void ShowItemPopup(Ref<SkinTileScript> tile);

    Callback<Ref<SkinTileScript>> OnClickCallback;
    Ref<Image> Icon;
};
