#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class BuffRuneGeneratorData;
class RuneData;
class RuneItem_R39;

ENUM(RuneTileMode, None = 0, Inventory, BeltInventory, GachaRevealAnim, GrabbagRevealAnim)

// The tile of a rune, or of a reward that brings a random one.
class RuneTileScript_R39 : public Component {
    COMPONENT(RuneTileScript_R39, Component)
public:
    void Populate(
        const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount = {}, RuneTileMode mode = RuneTileMode::None);
    void Populate(const Ptr<RuneData>& row, Callback<> onClick); // one of that kind
    void PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick);
    void SpecialSetupForGrabbag();
    void PlayRevealAnim(Callback<> done);
    void ResetAnimState();
};
