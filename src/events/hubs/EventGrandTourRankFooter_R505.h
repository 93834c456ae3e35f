#pragma once
#include "engine/scene/Component.h"

class Button;
class Chapter_R46;
class Text;

// The player's place in the qualification of the grand tour that is open. A tap leads to the ranking.
class EventGrandTourRankFooter_R505 : public Component {
    COMPONENT(EventGrandTourRankFooter_R505, Component)
public:
    void SetupUI();
    void OnClickToolTip();
    void OnOpenLeaderboardPopup();

    void OnEnabled() override;
    void OnDisabled() override;

    // Parts of the template
    Ref<Text> rankDesc, rankTxt, descriptionTxt;
    Ref<SceneObject> toolTipButton;
};
