#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

// Writes the rows of the sample table into texts, once the game is ready.
class SamplePrint : public Component {
    COMPONENT(SamplePrint, Component)
public:
    List<Ref<SceneObject>> Samples; // one for each row
    bool mTrigger = false;
    void OnFrame() override;
};

// Follows the first finger.
class Move : public Component {
    COMPONENT(Move, Component)
public:
    float speed = 30;
    void OnFrame() override;
};
