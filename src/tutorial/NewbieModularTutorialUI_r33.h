#pragma once
#include "engine/scene/Component.h"

#include <string_view>

class FigurePicture;
class NewbieModularFTUEData;
class Text;
class UITweenController;

// What a new player sees of the guided way: a superstar who says something, and a hand on what is to be pressed.
class NewbieModularTutorialUI_r33 : public Component {
    COMPONENT(NewbieModularTutorialUI_r33, Component)
public:
    void ShowDialog(const NewbieModularFTUEData& step);
    void HideDialog();
    void ShowHand(std::string_view targetName);                               // as soon as it is there, wherever it moves; all else is dark
    void ShowSwipe(const Ref<SceneObject>& from, const Ref<SceneObject>& to); // again and again
    void HideHand() { ShowHand(""); }
    void OnTap();

    void OnFrame() override;

    // Parts of the template
    Ref<SceneObject> speech, hand, tapText, swipe, swipeHand, shade, dim, tapAnywhere, continueText;
    Ref<UITweenController> showTween;
    Ref<Text> header, description;
    Ref<FigurePicture> figure;

private:
    void PointAt(const SceneObject& target);

    std::string m_target;
    Ref<SceneObject> m_from, m_to;
};
