#pragma once
#include "engine/scene/Component.h"

// The offers that greet the player at home.
class HomeOffersPopupController : public Component {
    COMPONENT(HomeOffersPopupController, Component)
public:
};
