#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class AnimatorController;
class WrestlerItem;

// Holds the controllers of superstars outside the ring. Each model, camera rig and ring copies its own.
class RosterAnimHolder : public Singleton<RosterAnimHolder> {
    COMPONENT(RosterAnimHolder, Singleton<RosterAnimHolder>)
public:
    // Puts the superstar's own clips into a copy; without a package the usual ones stay.
    void LoadRosterPackageFromResource(const Ptr<AnimatorController>& controller, const WrestlerItem& wrestler);
    // The same, once its files are there.
    Routine LoadRosterPackageCo(Ptr<AnimatorController> controller, Ptr<WrestlerItem> wrestler);

    void OnCreated() override;

    Ptr<AnimatorController> RosterOverrideController, RosterCamOverrideController, RosterRopeOverrideController;
    Ptr<AnimatorController> Actor_Tutorial;
};
