#pragma once
#include "engine/core/Enum.h"
#include "factions/invasion/InvasionEnums.h"
#include "ui/stack/UIScreen.h"

class Image;
class InvasionRulePageItemController_R28;
class R29ScrollRect;
class Text;

ENUM(InvasionRuleCategory, Full = 0, Tutorial1, Tutorial2, Tutorial3)

// A page of the rules.
class InvasionRuleItemController_R28 : public Component {
    COMPONENT(InvasionRuleItemController_R28, Component)
public:
    void Populate(InvasionRule rule);

private:
    Ref<Image> picture;
    Ref<Text> title, content;
};

// The rules of invasions, as pages to swipe through; a lesson shows a single one.
//
//     InvasionRulePopupController_R28::Show(InvasionRuleCategory::Full, int(InvasionRule::InvasionPoint));
class InvasionRulePopupController_R28 : public UIScreen {
    COMPONENT(InvasionRulePopupController_R28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_rule_popup_r28";
    static void Show(InvasionRuleCategory category, int firstPage = 0);
    // The next of the three lessons, when the player is due for it; he gets each one once.
    static void TeachIfDue(InvasionRuleCategory lesson);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void HandleOnEndDragContent();

private:
    void ShowPages(const List<InvasionRule>& rules, int first);
    void SetHighlight(int page);
    void DisplayButton(bool show);

    Ref<SceneObject> pageTemplate, pageParent, dotTemplate, dotParent, continueButton;
    Ref<R29ScrollRect> scrollView;
    List<Ref<SceneObject>> m_pages;
    List<Ref<InvasionRulePageItemController_R28>> m_dots;
    int m_settled = 0; // to which the last swipe has led
    RoutineHandle m_move;
};
