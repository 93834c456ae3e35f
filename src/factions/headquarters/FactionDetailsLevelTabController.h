#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class AllianceData;

// What each level brings a faction.
class FactionDetailsLevelTabController : public Component {
    COMPONENT(FactionDetailsLevelTabController, Component)
public:
    void Populate(const Ptr<AllianceData>& faction);
};
