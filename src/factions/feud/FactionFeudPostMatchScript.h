#pragma once
#include "ui/stack/UIScreen.h"

class FactionFeudMatchSummaryTileScript;
class FightCardLook;
class PostMatchController_r16;
class Text;
class WrestlerTileScript;

// After a fight of a brawl: who has won, how both fighters stand, and what it has brought to the faction.
//
//     "infoMatchVictory": bool; "infoWarScore": int; "infoPostMatchCon": Ref<PostMatchController_r16>, which then leads on
class FactionFeudPostMatchScript : public UIScreen {
    COMPONENT(FactionFeudPostMatchScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickClose(); }
    void OnClickClose();

private:
    void Fill(bool isVictory);

    Ref<PostMatchController_r16> postMatchController;

    // Parts of the template
    Ref<FightCardLook> look;
    Ref<WrestlerTileScript> WrestlerSlot1, WrestlerSlot2; // the player's, and the opponent
    Ref<FactionFeudMatchSummaryTileScript> summary;
    Ref<Text> titleText, val_WarScore;
    List<Ref<SceneObject>> VictoyGOs, InjuredGOs;
};
