#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class FigurePicture;
class Text;
class UITweenController;

// A sentence in a box, and whoever says it behind the box.
class NewbieModularTutorialDiaglog_r33 : public Component {
    COMPONENT(NewbieModularTutorialDiaglog_r33, Component)
public:
    struct Line {
        std::string header, text;
        std::string group;   // of superstars: who speaks. The referee, if there is no such group
        std::string gesture; // a move of content/fight.json, or "Actor_ClapPoint" and kin
        float angle = 0;     // by which the speaker turns away, in degrees
        bool waitsForTap = false;
    };
    void Say(const Line& line, Callback<> shown = nullptr);
    void Hide();

    Ref<Text> header, description;
    Ref<FigurePicture> figure; // may be none
    Ref<SceneObject> continueText;
    Ref<UITweenController> showTween, hideTween;

private:
    bool m_isSpeaking = false;
};
