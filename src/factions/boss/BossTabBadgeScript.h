#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class Text;

// The label on the tab of the faction boss.
class BossTabBadgeScript : public Component {
    COMPONENT(BossTabBadgeScript, Component)
public:
    ENUM_IN_CLASS(BGColorEnum, Red = 0, Yellow)
    void Populate(const std::string& text, BGColorEnum color);

private:
    Ref<SceneObject> redBG, yellowBG;
    Ref<Text> label;
};
