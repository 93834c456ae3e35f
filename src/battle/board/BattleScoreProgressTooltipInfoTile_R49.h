#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// One row of the tooltip on the progress of a scoring match.
class BattleScoreProgressTooltipInfoTile_R49 : public Component {
    COMPONENT(BattleScoreProgressTooltipInfoTile_R49, Component)
public:
    // So many stars, or below 0 the title. Without an icon's path there is none.
    void Populate(int stars, const std::string& title, const std::string& points, const std::string& icon, bool isLast);

    Ref<SceneObject> starGO, starLayoutGO; // one star, and where they stand
    Ref<SceneObject> deviderGO;            // between two rows
    Ref<Text> titleTxt, numberTxt;
    Ref<Image> icon;
};
