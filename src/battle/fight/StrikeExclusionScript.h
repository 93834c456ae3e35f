#pragma once
#include "engine/scene/Component.h"

// Where a blow is not to be used.
ENUM(exclusion_type, stand = 0, corner, ground)

struct StrikeVariationItem {
    RECORD(StrikeVariationItem)
    std::string name; // for whoever edits the model
    int tier = 0, var = 0;
    exclusion_type type = exclusion_type::stand;
};

// The variations of blows that do not suit a model. The idle state is the "Idle_Type_Position" of its animator.
class StrikeExclusionScript : public Component {
    COMPONENT(StrikeExclusionScript, Component)
public:
    bool isExclusionListFull(int tier, int var, int idleState) const; // nothing is left for that tier
    int ProcessExclusionList(int tier, int var, int idleState) const; // the wanted variation, or the first that suits
    bool isVarInExclusionList(int tier, int var, int idleState) const;
    bool isExclusionTypeValid(int index, int idleState) const;

    List<StrikeVariationItem> exclusion_list;
};
