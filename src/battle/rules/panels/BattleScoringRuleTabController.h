#pragma once
#include "engine/scene/Component.h"

class BattleRuleRow;
class Chapter_R46;
class Text;

// The page that explains a battle for points: what scores, what it takes for each star, and what it pays.
class BattleScoringRuleTabController : public Component {
    COMPONENT(BattleScoringRuleTabController, Component)
public:
    void Populate(const Chapter_R46& chapter, std::string_view questID); // without an id: the active quest, else the first

    Ref<SceneObject> list;
    Ref<Text> headingPattern;
    Ref<BattleRuleRow> rowPattern;

private:
    void AddRow(std::string_view shape, std::string_view title, std::string_view value);
};
