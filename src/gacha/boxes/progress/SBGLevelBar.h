#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "gacha/boxes/SBGSegmentData.h"

class Slider;
class Text;

// The points of a social box within a level, as a bar with numbers.
class SBGLevelBar : public Component {
    COMPONENT(SBGLevelBar, Component)
public:
    void Show(const SBGSegmentData::LevelData& level, int points); // keeps to the level
    void Refresh();                                                // the numbers, while it moves
    void WriteMaxLevel();
    float PartOf(float points) const; // of the way, 0 to 1

    Ref<Slider> slider;
    List<Ref<Text>> numbers; // all say the same
};
