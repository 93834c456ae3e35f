#pragma once
#include "engine/scene/Component.h"

class QuestData;
class Text;

// The mark for special rules at a quest of a server book: the rule's own sign and text, or all signs without one.
class MapTileSpecialRuleController_R46 : public Component {
    COMPONENT(MapTileSpecialRuleController_R46, Component)
public:
    void Populate(const Ptr<QuestData>& quest);
    void OnClickRule();

    Ref<SceneObject> BG;
    Ref<SceneObject> ObjSpecialRuleSingle, ObjSpecialRuleSingleDefeatAll, ObjSpecialRuleSingleSurvival, ObjSpecialRuleSingleScoringMatch,
        ObjSpecialRuleSinglePersistent;
    Ref<Text> ObjSpecialRuleSingleDesc;
    Ref<SceneObject> ObjSpecialRuleMultiple, ObjSpecialRuleMultipleDefeatAll, ObjSpecialRuleMultipleSurvival,
        ObjSpecialRuleMultipleScoringMatch, ObjSpecialRuleMultiplePersistent;
    bool isDefeatAll = false, isSurvival = false, isPersistent = false;
};
