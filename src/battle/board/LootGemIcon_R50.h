#pragma once
#include "engine/scene/Component.h"

class Image;
class UITweenController;

// One box of the loot counter: checked off once enough gems have flown there.
class LootGemIcon_R50 : public Component {
    COMPONENT(LootGemIcon_R50, Component)
public:
    void Init(int index); // of the box
    void OnFrame() override;

    Ref<Image> background, check;
    Ref<UITweenController> checkTween; // shows the check mark

private:
    int m_index = 0;
    bool m_isChecked = false;
};

using LootGemIcon = LootGemIcon_R50;
