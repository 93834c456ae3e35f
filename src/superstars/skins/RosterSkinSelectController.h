#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// The skins of a superstar. A tap puts one on the model behind the screen; those that the player owns stay on.
// Pushed as "frontEnd_roster_skin_select" with the superstar as "wrestler".
class RosterSkinSelectController : public UIScreen {
    COMPONENT(RosterSkinSelectController, UIScreen)
public:
    void Setup() override;

    Ref<UITweenController> ShowInfoTween, HideInfoTween; // everything but the model goes and comes back

private:
    Ptr<WrestlerItem> currentWrestler;
};
