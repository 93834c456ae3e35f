#pragma once
#include "ui/stack/UIScreen.h"

class GachaContainerTileScript;

// Shows what a pull has brought.
class GachaResultController : public UIScreen {
    COMPONENT(GachaResultController, UIScreen)
public:
    void Setup() override;

    static inline Ref<GachaContainerTileScript> SelectedTile;
};
