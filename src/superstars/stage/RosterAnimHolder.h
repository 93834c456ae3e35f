#pragma once
#include "core/Singleton.h"

class AnimatorController;
class WrestlerItem;

// Holds the controllers of superstars outside the ring. Each model, camera rig and ring copies its own.
class RosterAnimHolder : public Singleton<RosterAnimHolder> {
    COMPONENT(RosterAnimHolder, Singleton<RosterAnimHolder>)
public:
    // Puts the superstar's own clips into a copy; without a package the usual ones stay.
    void LoadRosterPackageFromResource(const Ptr<AnimatorController>& controller, const WrestlerItem& wrestler);

    void OnCreated() override;

    Ptr<AnimatorController> RosterOverrideController, RosterCamOverrideController, RosterRopeOverrideController;
};
