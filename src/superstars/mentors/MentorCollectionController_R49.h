#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// All mentors of the game by what they bring, and on a second tab what each has brought so far.
class MentorCollectionController_R49 : public UIScreen {
    COMPONENT(MentorCollectionController_R49, UIScreen)
public:
    static void ShowMentorCollection(Callback<> recruited); // runs whenever the player has recruited one there

    void Setup() override {}
};
