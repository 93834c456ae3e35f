#pragma once
#include "engine/scene/Component.h"

class Text;

// A line of a feud's score: what it was for, and how much.
class WarScoreMetricTileScript : public Component {
    COMPONENT(WarScoreMetricTileScript, Component)
public:
    void Populate(const std::string& label, int amount, bool isHighlighted); // bonuses are highlighted

    Ref<Text> metricLabel, metricValue;
};
