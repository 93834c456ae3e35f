#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class BoostData;
class Text;

// What so many looks of a superstar bring in battle.
class RosterSkinSelectBoostTileScript : public Component {
    COMPONENT(RosterSkinSelectBoostTileScript, Component)
public:
    void Populate(const Ptr<BoostData>& row, int skinCount, int skinRequirement, bool isLast);

    Ptr<BoostData> boost;
    bool isActive = false;

    // Parts of the template
    Ref<Text> boostDescription, boostStatus, boostStatusCount;
    Ref<SceneObject> divLine;
    Color activeColor = Color::FromBytes(63, 191, 111), inactiveColor = {1, 1, 1, 1}, inactiveDescColor = Color::FromBytes(169, 184, 214);
};
