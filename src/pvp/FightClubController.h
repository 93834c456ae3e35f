#pragma once
#include "ui/UIScreen.h"

enum class MenuType : int;

// The line-up of a fight card or a feud.
class FightClubController : public UIScreen {
    COMPONENT(FightClubController, UIScreen)
public:
    void Setup() override {}
    // Asks before unsaved changes are lost; the menu follows once the player has agreed.
    bool CheckAndShowWarning(MenuType menu, const Ptr<ScreenInfo>& info);
    bool HoldsUnsavedLineup() const;
    void LeaveThen(Callback<> done); // asks first

    std::string cardTitleString;
};
