#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Lists who could fill a place in the entourage of the hub's superstar. The pick goes back to the place's tile.
class RosterSuperstarTrainersSelectController : public UIScreen {
    COMPONENT(RosterSuperstarTrainersSelectController, UIScreen)
public:
    static constexpr char PREFAB_NAME[] = "frontEnd_ss_trainers_select";
    static constexpr char ON_BOARDING_BLOCK_ID[] = "Trainer_Set";
    ENUM_IN_CLASS(FilterType, All = 0, Move_Generate, Move_Destroy, Move_Damage, Move_Charge, Gem_Modifier, Gem_Defense, Gem_Damage, Count)

    void Setup() override;

    // For tutorials: the button of the first listed one of these groups, "id:id", and who it is.
    Ref<SceneObject> GetOnBoardingTrainerTarget(std::string_view target, std::string& name) const;
};
