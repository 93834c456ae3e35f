#pragma once
#include "engine/scene/Component.h"
#include "store/screen/StoreRowData.h"

class StoreOfferTileR37;

// A row of the store that two or three offers share.
class StoreRowCombo : public Component {
    COMPONENT(StoreRowCombo, Component)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    Ref<StoreOfferTileR37> IsMatch(std::string_view id) const; // the tile that shows it, or opens it
    void SetSmallSize(float scale);
    void HideTimer();
    void HideLimitCount();

    Ref<SceneObject> storeTileTemplate, layoutParent;
    int numOfferOfCombo = 3;

private:
    List<Ref<StoreOfferTileR37>> m_tiles;
};
