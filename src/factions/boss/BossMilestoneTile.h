#pragma once
#include "engine/scene/Component.h"

class Text;

// A milestone on a way: how much it wants, and what it brings.
class BossMilestoneTile : public Component {
    COMPONENT(BossMilestoneTile, Component)
public:
    enum class Look { Ahead, Reached, Over };

    static Ref<BossMilestoneTile> Make(const Ref<BossMilestoneTile>& prefab, const Ref<SceneObject>& way, float place); // from 0 to 1
    void Populate(int point, const std::string& bonus);
    void SetLook(Look look);

    Ref<SceneObject> pointSection, mark; // the latter on a reached one
    Ref<Text> pointText, bonusText;
};
