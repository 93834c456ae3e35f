#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class BeltGeneratorData;
class BeltItem_R39;

ENUM(BeltDisplayType, Full = 0, Reinforce, GrabbagRevealAnim, GachaRevealAnim, Unknown)

// The tile of a belt, or of a reward that brings a random one.
class BeltItemDisplayController_R39 : public Component {
    COMPONENT(BeltItemDisplayController_R39, Component)
public:
    void Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount = {},
        BeltDisplayType displayType = BeltDisplayType::Unknown);
    void PopulateGenerator(const Ptr<BeltGeneratorData>& generator, Callback<> onClick, bool showRarity = true);
    void SpecialSetupForGrabbag();
    void PlayRevealAnim(Callback<> done);
    void ResetVFXState();
};
