#pragma once
#include "ui/stack/UIScreen.h"

class FactionFeudScoringData;
class Text;

// A rule of the feud: what is done, and the points that it brings.
class FactionFeudRuleScript : public Component {
    COMPONENT(FactionFeudRuleScript, Component)
public:
    void Populate(const FactionFeudScoringData& rule); // marks special ones that the player hasn't seen

    Ref<Text> description, scoreValue;
    Ref<SceneObject> featured, newIcon;
};

// The one question or note of a feud: its rules, what healing the line-up costs, and what a change of the line-up loses.
class FactionFeudModalsScript : public UIScreen {
    COMPONENT(FactionFeudModalsScript, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionfeud_modals";
    ENUM_IN_CLASS(modalModes, quitConfirm = 0, leaveConfirm, lootConfirm, healConfirm, healAndBuyConfirm, joinConfirm, buyConfirm,
        autoFillFailed, newFeudConfirm, readyConfirm, moreMembersConfirm, noOpponentConfirm, matchSummary, feudRules)

    static bool HasSeenRulesOf(std::string_view feudId);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickClose(); }
    void OnClickClose();
    void OnClickAction(); // leaves, heals or looks for superstars

private:
    void Show(std::string_view title, const std::string& body, std::string_view action);
    void ShowRules();
    void Heal();

    modalModes modalMode = modalModes::feudRules;
    Callback<> mConfirmCallback;
    bool isFightCard = false, m_isAboutInjuries = false;

    // Parts of the template
    Ref<Text> titleText, bodyText, actionText;
    Ref<SceneObject> actionButton, RuleScrollableList, ruleRowTemplate;
};
