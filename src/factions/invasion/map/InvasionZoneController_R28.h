#pragma once
#include "engine/scene/Component.h"

class Image;
class InvasionZoneData_R28;
class Text;

// A part of the overview map: who holds all of it scores more. A tap leads to that rule.
class InvasionZoneController_R28 : public Component {
    COMPONENT(InvasionZoneController_R28, Component)
public:
    void Populate(const Ptr<InvasionZoneData_R28>& zone);
    void RuleOnClick();

    void OnEnabled() override;

private:
    void UpdateZoneState();

    Ref<SceneObject> activeObj, inactiveObj;
    Ref<Image> ActiveBG, ActiveButtonBG, InactiveBG, InactiveButtonBG;
    Ref<Text> MultipleValueActive, MultipleValueInactive;
    Ptr<InvasionZoneData_R28> invasionZoneData_R28;
};
