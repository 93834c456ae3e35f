#pragma once
#include "app/profile/SortTypes.h"
#include "engine/scene/Component.h"

// The tab that lists the player's moment posters.
class MomentPosterInventoryController_R57 : public Component {
    COMPONENT(MomentPosterInventoryController_R57, Component)
public:
    void Populate(bool keepsPosition);
    void CheckAutoConvertTokenToCoin();
    void OnFocus();
    void OnFocus(const std::string& previousScreenShortName);

    MomentPosterFilterType posterFilterType = MomentPosterFilterType::Rarity;
    bool isDecendingSort = false;
};
