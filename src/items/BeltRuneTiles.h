#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class BeltGeneratorData;
class BeltItem_R39;
class BuffRuneGeneratorData;
class RewardEntry;
class RuneData;
class RuneItem_R39;

ENUM(RuneTileMode, None = 0, Inventory, BeltInventory, GachaRevealAnim, GrabbagRevealAnim)
ENUM(BeltDisplayType, Full = 0, Reinforce, GrabbagRevealAnim, GachaRevealAnim, Unknown)

// A rune, or what brings a random one.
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

// A belt, or what brings a random one.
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

class BeltRuneDetailPopup_R39 {
public:
    static void OpenBeltRuneDetailPopup(const Ptr<RewardEntry>& reward);
};
