#pragma once
#include "engine/scene/Component.h"

class PlayerLaurelRewardEventManager;

class HomeLeagueGachaProgressBar : public Component {
    COMPONENT(HomeLeagueGachaProgressBar, Component)
public:
    void Populate();

private:
    Ptr<PlayerLaurelRewardEventManager> playerLaurelManger;
};
