#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BossAbilityData;
class Image;
class Text;

// One move of the boss in the list of those to come.
class NextBossMoveScript_R53 : public Component {
    COMPONENT(NextBossMoveScript_R53, Component)
public:
    void Populate(const Ptr<BossAbilityData>& move, bool isUsed);

    Ref<Image> moveImage;
    Ref<Text> descriptionText;
    Ref<SceneObject> grayFGImage; // over those that were used
};

// The moves that the boss will play, the last one first. The next touch anywhere closes them, and does what it would have done without
// them.
class NextBossAttackTooltipManager : public Component {
    COMPONENT(NextBossAttackTooltipManager, Component)
public:
    void Populate();
    void RemoveAllChild();
    void OnEnabled() override;
    void OnFrame() override;

    Ref<SceneObject> nextBossAttackGridLayout, nextBossAttackTemplate;
    Ref<SceneObject> opener, arrow;             // the button, which also closes them, and what points at it
    List<Ref<NextBossMoveScript_R53>> listMove; // none while it is closed
};
