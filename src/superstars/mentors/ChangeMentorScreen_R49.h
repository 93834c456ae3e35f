#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// A screen before a match whose superstars show their mentors.
struct IMentorSlotHolderScreen_R49 {
    virtual ~IMentorSlotHolderScreen_R49() = default;
    virtual List<Ptr<WrestlerItem>> GetPlayerWrestlers() const = 0; // the player's line-up
};

// Changes the mentors of up to two superstars right before a match; only mentors who help in it are listed.
class ChangeMentorScreen_R49 : public UIScreen {
    COMPONENT(ChangeMentorScreen_R49, UIScreen)
public:
    static void Show(); // for the line-up of the screen on top, if that holds mentors

    void Setup() override {}

    // Changes from elsewhere; they are shown as soon as this screen is on top again.
    void OnEquipOrUnequipBeltMEE(const Ptr<WrestlerItem>& wrestler);
    void OnUpdateEntourageOrRemoveTrainee(const std::string& wrestlerID);
};
