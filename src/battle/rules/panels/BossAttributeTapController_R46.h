#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class BossAttributeScalingController_R46;
class QuestData;
class Text;

// The page that tells what makes the foes of a quest special: their stat scaling and their perks.
class BossAttributeTapController_R46 : public Component {
    COMPONENT(BossAttributeTapController_R46, Component)
public:
    // With a quest, only as many of them as its kind of match has.
    void Populate(const List<Ptr<WrestlerItem>>& opponents, const Ptr<QuestData>& quest = nullptr);

    Ref<SceneObject> list;
    Ref<Text> namePattern;
    Ref<BossAttributeScalingController_R46> attributePattern;
};
