#pragma once
#include "engine/scene/Component.h"

class Text;

// In a player's very first match: a line above the board that says what to do now.
class FirstMatchTips : public Component {
    COMPONENT(FirstMatchTips, Component)
public:
    void OnFrame() override;

    Ref<SceneObject> bubble;
    Ref<Text> words;

private:
    static std::string Choose(); // a text's key; none when there is nothing to say

    double m_silentUntil = 0;
};
