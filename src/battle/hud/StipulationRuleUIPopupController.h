#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Sprite;
class Text;
enum class GemModifier : int;
enum class SpecialSubMatchType : int;

// Explains the special rules of a match: in the pause menu, and before the match.
class StipulationRuleUIPopupController : public UIScreen {
    COMPONENT(StipulationRuleUIPopupController, UIScreen)
public:
    void Setup() override { Populate(); }
    void Populate(); // shows what applies; what showed before stays
    void OnClickClose() { Back(); }
    static bool IsDefeatAllMatch();
    static const char* RuleOf(GemModifier modifier);           // the key of what gems with it do; may be none
    static std::string DescribeModifier(GemModifier modifier); // in capitals

    Ref<Text> TextTitle, TextMainDescription;
    Ref<SceneObject> UniversalNodeInfo, SurvivalMatchInfo;
    List<Ref<Text>> ListSurvivalMatchInfoText;
    Ref<SceneObject> GemModRoot, GemModSpawnInfoLight;
    Ref<Text> GemModSpawnInfo;
    List<Ref<SceneObject>> ListGemModSpawnIconInfo;
    Ref<SceneObject> AlternateGemRoot;
    Ref<Image> AlternateGemInfoBG;
    Ref<Text> AlternateGemInfo;
    List<Ref<SceneObject>> ListGemAlternateIconInfo;
    Ref<Text> TextSubDescription;
    Ref<SceneObject> GemIconInfoRoot;
    List<Ref<SceneObject>> ListGemIconInfo;
    Ptr<Sprite> bgDarkBlue;
    Ref<SceneObject> ScoringRuleRoot;
    Ref<Text> ScoringRuleDesc_1, ScoringRuleDesc_2;
    Ref<SceneObject> objSpecialRule, objPersistent;

private:
    void ShowSurvival();
    void ShowScoringRules();
    void ShowBesideSurvival(SpecialSubMatchType rule);
};
