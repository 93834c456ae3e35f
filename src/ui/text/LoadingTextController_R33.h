#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;

// "Loading" with dots that come and go, also while the game stands still.
class LoadingTextController_R33 : public Component {
    COMPONENT(LoadingTextController_R33, Component)
public:
    void ShowLoadingText(const std::string& key);
    void HideLoadingText();

    void OnEnabled() override;
    void OnDisabled() override { HideLoadingText(); }

    std::string OverrideLoadingText; // a key for the next time it is switched on

private:
    Routine CountDots();

    Ref<Text> loadingTxt, dotTxt; // without them the first two texts below the object
    std::string loadingLabel;
    RoutineHandle m_dots;
};
