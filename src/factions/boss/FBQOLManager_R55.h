#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ref.h"
#include "factions/headquarters/FactionQoLBenefitData.h"

class SceneObject;

// The milestones of the faction boss, and the benefits that they have brought.
class FBQOLManager_R55 {
public:
    static FBQOLManager_R55& Instance()
    {
        static FBQOLManager_R55 instance;
        return instance;
    }
    List<Ptr<FactionQoLBenefitData>> GetDataBoostQOlByType(FactionBenefitBoost type) const // those that are active
    {
        NOT_BUILT();
        return {};
    }
    // What benefits of one kind give together.
    static void ShowToolTipQoL(const Ref<SceneObject>& icon, const List<Ptr<FactionQoLBenefitData>>& benefits);
};
