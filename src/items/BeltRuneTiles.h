#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class BeltGeneratorData;
class BeltItem_R39;
class BuffRuneGeneratorData;
class RewardEntry;
class RuneData;
class RuneItem_R39;

// A rune, or what brings a random one.
class RuneTileScript_R39 : public Component {
    COMPONENT(RuneTileScript_R39, Component)
public:
    void Populate(const Ptr<RuneItem_R39>& rune, Callback<> onClick, const std::string& amount = {});
    void Populate(const Ptr<RuneData>& row, Callback<> onClick); // one of that kind
    void PopulateGenerator(const Ptr<BuffRuneGeneratorData>& generator, Callback<> onClick);
};

// A belt, or what brings a random one.
class BeltItemDisplayController_R39 : public Component {
    COMPONENT(BeltItemDisplayController_R39, Component)
public:
    void Populate(const Ptr<BeltItem_R39>& belt, Callback<> onClick, const std::string& amount = {});
    void PopulateGenerator(const Ptr<BeltGeneratorData>& generator, Callback<> onClick, bool showRarity = true);
};

class BeltRuneDetailPopup_R39 {
public:
    static void OpenBeltRuneDetailPopup(const Ptr<RewardEntry>& reward);
};
