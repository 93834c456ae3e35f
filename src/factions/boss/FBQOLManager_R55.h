#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ref.h"
#include "factions/headquarters/FactionQoLBenefitData.h"

class SceneObject;

// How far the player is on the way of an event against the faction's boss.
struct PersonalQOLMilestone {
    int currentPoint = 0, maxProgressPoint = 0; // battles; not more than the last milestone asks for
};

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

    std::optional<PersonalQOLMilestone> GetPersonalMilestone() const; // none without an event that has any
    void UpdatePersonalMilestoneData(int battles) { CurrentPersonalPoint = battles; }
    int CurrentPersonalPoint = 0; // battles fought in this event
};
