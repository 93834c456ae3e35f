#pragma once
#include "engine/scene/Component.h"

class Image;
class Sprite;
class Text;

// Says that the store grows with the player's league.
class LeagueStore_r42 : public Component {
    COMPONENT(LeagueStore_r42, Component)
public:
    void OnEnabled() override;

    void Populate();
    void OnClickTooltip();

    Ref<Text> LeagueText, LeagueTitleText;
    Ref<SceneObject> toolTipParent;
    Ref<Image> leagueIcon;
    Ptr<Sprite> leagueIconSpriteNew; // of the higher leagues

private:
    int m_league = 0;
};
