#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class InvasionMapNodeSlotStateData;
class Text;

// What the player's team has left of somebody who defends a place in an invasion. It hides as long as that is all, and at the end.
class InvasionOpponentHealthInfo_r28 : public Component {
    COMPONENT(InvasionOpponentHealthInfo_r28, Component)
public:
    void Populate(const Ptr<WrestlerItem>& superstar, const Ptr<InvasionMapNodeSlotStateData>& slot);
    void UpdateHealingStatus();

    Ref<SceneObject> HealthInfoObject;
    Ref<Text> mHealth;
    Ref<Image> mHealthBar;

private:
    Ptr<WrestlerItem> mWrestler;
    Ptr<InvasionMapNodeSlotStateData> mSlotStateData;
};
