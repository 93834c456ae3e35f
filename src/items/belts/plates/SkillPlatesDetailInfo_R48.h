#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BeltItem_R39;
class BeltSlot_R39;
class BeltSlotTileController_R39;
class Text;

// A skill rune on a belt, with what it does beside it.
class SkillPlateInfo_R48 : public Component {
    COMPONENT(SkillPlateInfo_R48, Component)
public:
    void Populate(const Ptr<BeltSlot_R39>& slot);

    Ref<BeltSlotTileController_R39> beltSlot;
    Ref<Text> textEffect;
};

// The skill runes of a belt. Without any it is hidden.
class SkillPlatesDetailInfo_R48 : public Component {
    COMPONENT(SkillPlatesDetailInfo_R48, Component)
public:
    void Populate(const BeltItem_R39& belt);
    List<Ref<SkillPlateInfo_R48>> skillPlateItem;
};
