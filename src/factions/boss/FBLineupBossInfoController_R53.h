#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossItem;
class FigurePicture;
class Text;

// Who the boss is, and what it is strong or weak against.
class FBLineupBossInfoController_R53 : public Component {
    COMPONENT(FBLineupBossInfoController_R53, Component)
public:
    void Populate(const Ptr<BossItem>& boss); // none: nothing of it is shown

private:
    // Parts of the template
    Ref<FigurePicture> figure;
    Ref<Text> name, nickname, health;
    Ref<SceneObject> attributes, attributePrefab;
};
