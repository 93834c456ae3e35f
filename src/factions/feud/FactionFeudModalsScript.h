#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class FactionFeudScoringData;
class Image;
class Text;

// A rule of the feud: what is done, and the points that it brings.
class FactionFeudRuleScript : public Component {
    COMPONENT(FactionFeudRuleScript, Component)
public:
    void Populate(const FactionFeudScoringData& rule); // marks special ones that the player hasn't seen

    Ref<Text> description, scoreValue;
    Ref<SceneObject> featured, newIcon;
};

// The rules of a feud, and the questions that its line-up asks. Each has one action: "modalMode" says which.
//
//     "confirmCall": Callback<>, to leave; "reqString": text, who is missing; "isAutoFillFeal": bool, because of injuries
//     "packCost", "cashCost": int; "IsFightCard": heals those of the open line-up instead of the feud's
class FactionFeudModalsScript : public UIScreen {
    COMPONENT(FactionFeudModalsScript, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionfeud_modals";
    enum class modalModes { leaveConfirm = 1, lootConfirm = 2, healConfirm = 3, healAndBuyConfirm = 4, autoFillFailed = 7, feudRules = 13 };

    static void ShowRulesNext(); // above what is being opened
    static bool HasSeenRulesOf(std::string_view feudId);
    static bool AskToHeal(const List<Ptr<WrestlerItem>>& team); // false when everybody is well

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickAction();
    void OnclickToolTipQoL(); // what the faction has won against its boss counts in feuds

private:
    void Show(std::string_view title, const std::string& body, std::string_view action);
    void ShowHealing(int packs, int cash);
    void ShowRules();
    void ShowTrophy();
    void Heal();

    modalModes modalMode = modalModes::feudRules;
    Callback<> mConfirmCallback;
    bool m_isAboutInjuries = false, isFightCard = false;

    // Parts of the template
    Ref<Text> titleText, bodyText, actionText, healCostText, cashCostText, packsOwnedText, cashOwnedText;
    Ref<SceneObject> RuleScrollableList, ruleRowTemplate, objQoLIcon, healCost, cashCost;
    Ref<Image> TrophyODL;
};
