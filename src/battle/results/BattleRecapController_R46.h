#pragma once
#include "ui/stack/UIScreen.h"

class BattleRuleRow;
class Text;

// After a match for points: what has scored, how often, and how far that leads past the stars. "frontEnd_battle_recap_r46", with
// "win" as a number.
class BattleRecapController_R46 : public UIScreen {
    COMPONENT(BattleRecapController_R46, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Text> title, headingPattern;
    Ref<SceneObject> list;
    Ref<BattleRuleRow> rowPattern;

private:
    void Populate();
    void AddRow(std::string_view shape, std::string_view name, std::string_view value);
};
