#pragma once
#include "engine/scene/Component.h"

// One row of the tooltip on the progress of a scoring match.
class BattleScoreProgressTooltipInfoTile_R49 : public Component {
    COMPONENT(BattleScoreProgressTooltipInfoTile_R49, Component)
public:
    void Populate(int row, const std::string& title, const std::string& score, const std::string& text, bool isLast);
};
