#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// In the boss's turn: which of its moves all players feel now.
class BossMoveBand : public Component {
    COMPONENT(BossMoveBand, Component)
public:
    void OnEnabled() override;

    Ref<Image> icon;
    Ref<Text> title, words;

private:
    void Show();
};
