#pragma once
#include "ui/stack/UIScreen.h"

class FightCard;
class FightCardLook;
class PostMatchController_r16;
class Slider;
class Text;
class WrestlerTileScript;

// After a lost match of a fight card: who of the line-up is out, and what is left of the opponent.
//
//     "currentFightCard": Ptr<FightCard>; "postMatchController": Ref<PostMatchController_r16>, which then leads on
class FightClubLoseMatchScript : public UIScreen {
    COMPONENT(FightClubLoseMatchScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickContinue(); }
    void OnClickContinue();

private:
    Ref<FightCardLook> look;
    Ref<WrestlerTileScript> injuredTile, opponentTile;
    Ref<Text> injuredMessageText, healthText;
    Ref<Slider> healthBar;
    Ref<PostMatchController_r16> postMatchController;
};
