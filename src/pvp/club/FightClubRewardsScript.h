#pragma once
#include "engine/core/Ptr.h"
#include "ui/stack/UIScreen.h"

class CardPrizePath;
class FightCard;
class FightCardLook;
class PostMatchController_r16;
class Text;

// The prizes of a fight card, for the tier of the player's line-up and for the others.
//
//     "currentFightCard": Ptr<FightCard>; "tierPreview": int, the number of a tier; "questIndexPreview": int, from 0: a match to look at
//     "postMatchController": Ref<PostMatchController_r16>; after a match that was won: its results are left with this screen
class FightClubRewardsScript : public UIScreen {
    COMPONENT(FightClubRewardsScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OnClickNext() { Turn(1); }
    void OnClickPrev() { Turn(-1); }

private:
    void Turn(int by);
    void ShowTier();

    Ref<FightCardLook> look;
    Ref<CardPrizePath> path;
    Ref<Text> titleLabel, tierTitleText, talentText;
    Ref<SceneObject> tierInfo;        // only where there are several
    Ref<SceneObject> NextPrevButtons; // only as long as the line-up can change
    Ref<SceneObject> foot, FullScreenCloseButtons;

    Ptr<FightCard> currentFightCard;
    Ref<PostMatchController_r16> postMatchController;
    int m_own = 0, m_shown = 0; // places in the card's tiers
};
