#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class BattleScoringRuleTabController;
class BossAttributeTapController_R46;
class Chapter_R46;
class QuestData;
class StipulationRuleUIPopupController;
class UITabManager;

// Explains the rules of the active quest, a page for each kind that it has: special rules, what scores, and what the foes are good at.
// With "simpleRulePopup" only what scores in the chapter "chapterR46".
class RulesPopupController_R46 : public UIScreen {
    COMPONENT(RulesPopupController_R46, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    void OnClickSpecialTab();
    void OnClickScoreTab();
    void OnClickAttributeTab();
    void SwitchRuleTap(std::string_view page); // "special", "scoring" or "attribute"
    bool IsActiveAttributeScaling() const;
    bool IsActivePerk() const;

    // Parts of the template
    Ref<StipulationRuleUIPopupController> stipulationRuleUIPopupController;
    Ref<BattleScoringRuleTabController> scoringRuleTabController;
    Ref<BossAttributeTapController_R46> bossAttributeTabController;
    Ref<SceneObject> scoringGO, attributeGO, specialMatchGO;
    Ref<UITabManager> tabManager; // its tabs are the pages in the order above

private:
    Routine Populate();

    List<Ptr<WrestlerItem>> wrestlers; // the foes
    Ptr<QuestData> quest;
    bool simpleRulePopup = false;
    Ptr<Chapter_R46> chapterInfo;
};
