#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class AllianceData;

// How far a faction has got with its lockbox.
class FactionLockboxDetailController : public Component {
    COMPONENT(FactionLockboxDetailController, Component)
public:
    void Populate(const Ptr<AllianceData>& faction);
};
