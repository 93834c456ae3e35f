#pragma once
#include "engine/scene/Component.h"

class GachaMainController_r7;
class RectTransform;
class SBGGachaTileData;

// A box with a shared stock, in the list of loot.
class SBGGachaTileScript_r29 : public Component {
    COMPONENT(SBGGachaTileScript_r29, Component)
public:
    void Populate(const Ptr<SBGGachaTileData>& row, const Ref<RectTransform>& visibleArea, const Ref<GachaMainController_r7>& list);
    void PopulateBadge();
    std::string GetSBGGachaID() const; // empty before the first row
};
