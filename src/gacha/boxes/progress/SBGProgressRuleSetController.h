#pragma once
#include "ui/stack/UIScreen.h"

class SBGPointRuleData;
class SBGProgressRuleSetItemController;
class Text;

// How points for a social box are earned. Parameter: "SBGEventRules", ids.
class SBGProgressRuleSetController : public UIScreen {
    COMPONENT(SBGProgressRuleSetController, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_sbg_rule_set";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<SBGProgressRuleSetItemController> pfbSBGRuleSetItem;
    Ref<SceneObject> sbgRuleSetParent;
};

// One way.
class SBGProgressRuleSetItemController : public Component {
    COMPONENT(SBGProgressRuleSetItemController, Component)
public:
    void Populate(const SBGPointRuleData& rule);

    Ref<Text> requirement, receive;
};
