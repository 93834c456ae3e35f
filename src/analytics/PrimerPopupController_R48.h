#pragma once
#include "engine/scene/Component.h"

class Text;

// The question itself, in one of three wordings. It lies over all screens.
class PrimerPopupController_R48 : public Component {
    COMPONENT(PrimerPopupController_R48, Component)
public:
    void ShowIDFA(int variant, Callback<bool> answered); // whether the player accepts
    void HideIDFA();
    void OnClickBtnAccept() { Answer(true); }
    void OnClickBtnDecline() { Answer(false); }

private:
    void Answer(bool isAccepted);

    Ref<SceneObject> PrimerObject; // switched off until it is needed
    Ref<RectTransform> PrimerPanel;
    Ref<Text> LblTitle, LblContent, LblAccept, LblDecline;
    Callback<bool> m_answered;
};
