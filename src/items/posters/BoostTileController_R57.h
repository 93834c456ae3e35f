#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class MomentPosterBoostItem;
class Text;

// The line that describes one boost of a moment poster, with what another level would make of it.
class BoostTileController_R57 : public Component {
    COMPONENT(BoostTileController_R57, Component)
public:
    static std::string Describe(const MomentPosterBoostItem& boost); // with the mode in which it counts
    void Populate(const MomentPosterBoostItem& boost);
    void GetValueNextLevel(const MomentPosterBoostItem& boost, int currLevel, int nextLevel); // writes "+2%"
    // Writes "5% > 7%" and flares after some seconds; nothing when the value has not grown.
    void GetValueLevelForDetailTab(const MomentPosterBoostItem& boost, int currLevel, int nextLevel, float delayTime);
    void UpdateVfxLevelUp();

    Ref<Text> descriptionLabel, valueLabel;
    Ref<SceneObject> flareAnchor;

private:
    Routine FlareAfter(float seconds);
};
