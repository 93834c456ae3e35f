#pragma once
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

// With whom the player competes in contests: with those of leagues like his own.
class LeagueBanner_R44 : public Component {
    COMPONENT(LeagueBanner_R44, Component)
public:
    void OnClickTooltip();
    void OnEnabled() override;

    Ref<Text> leagueText, titleText;
    Ref<Image> leagueIcon;
    Ptr<Sprite> leagueTransitionIcon; // in the higher leagues

private:
    void ShowLevel(int level);
};
