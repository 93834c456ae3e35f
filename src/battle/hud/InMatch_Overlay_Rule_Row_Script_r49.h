#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BattleScoreItem;
class HorizontalLayoutGroup;
class Image;
class Text;

// A row of rules on the page before a match that is won by points.
class InMatch_Overlay_Rule_Row_Script_r49 : public Component {
    COMPONENT(InMatch_Overlay_Rule_Row_Script_r49, Component)
public:
    void Populate(const List<Ptr<BattleScoreItem>>& rules, bool isFirstRow);

    Ref<SceneObject> ruleTemplate, content;
    Ref<HorizontalLayoutGroup> horizontalLayoutGroup;
};

// One of its rules: what scores, and how much.
class InMatch_Overlay_Rule_Script_r49 : public Component {
    COMPONENT(InMatch_Overlay_Rule_Script_r49, Component)
public:
    void Populate(const Ptr<BattleScoreItem>& rule);

    Ref<Text> ruleDescriptionLbl, rulePointLbl;
    Ref<Image> icon, specificIcon;
};
