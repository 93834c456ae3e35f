#pragma once
#include "engine/scene/Component.h"

class Text;

// How much energy for attacks the player has, "3/5". A tap tells when there is more.
class InvasionEnergy_R34 : public Component {
    COMPONENT(InvasionEnergy_R34, Component)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_enegry_r34";
    // Once for each place. None when this invasion asks for no energy.
    static Ref<InvasionEnergy_R34> ShowBelow(const Ref<SceneObject>& place);

    void Populate();
    void OnClick();

    void OnEnabled() override;

private:
    Ref<SceneObject> objEneryIcon;
    Ref<Text> txtNumberOfEnergy;
    std::string mValToolTip; // the last one
};
