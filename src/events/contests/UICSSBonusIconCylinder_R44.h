#pragma once
#include "engine/scene/Component.h"

class QuestData;

// The bonus of a contest that a quest pays, on the map's panel about it.
class UICSSBonusIconCylinder_R44 : public Component {
    COMPONENT(UICSSBonusIconCylinder_R44, Component)
public:
    void UpdateCSSBonusIcon(const Ptr<QuestData>& quest); // hidden when it pays none
};
