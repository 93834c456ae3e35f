#pragma once
#include "engine/scene/Component.h"

class PlayerLaurelRewardEventManager;

// Stands for the manager's rewards on the home. It holds on to their manager, and shows nothing itself.
class HomeLeagueGachaProgressBar : public Component {
    COMPONENT(HomeLeagueGachaProgressBar, Component)
public:
    void Populate();

private:
    Ptr<PlayerLaurelRewardEventManager> playerLaurelManger;
};
