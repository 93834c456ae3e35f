#pragma once
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class BossItem;
class FBRoomSlideBossAbility_R53;
class FigurePicture;
class Image;
class Text;

// Who the boss is, what it is strong or weak against, and what it does.
class FBLineupBossInfoController_R53 : public Component {
    COMPONENT(FBLineupBossInfoController_R53, Component)
public:
    void Populate(const Ptr<BossItem>& boss); // none: nothing of it is shown

private:
    void PopulateAttributes(const BossItem& boss);

    // Parts of the template. `attributesTellLevel`: also from which boss on they count. `isOfAllLevels`: for a page that has rooms of each
    // level; the boss is the highest one then.
    Ref<FigurePicture> figure;
    Ref<Image> classIcon;
    Ref<Text> name, nickname, health, level;
    Ref<SceneObject> attributes, attributePrefab;
    bool attributesTellLevel = false, isOfAllLevels = false;
    Ref<FBRoomSlideBossAbility_R53> abilities;
};
