#pragma once
#include "engine/scene/Component.h"

// The bar of a battle that is won by points.
class BattleScoreProgressHUD_R49 : public Component {
    COMPONENT(BattleScoreProgressHUD_R49, Component)
public:
    void Init();
    void AddScore(int score, bool isUniversalRule);
};
