#pragma once
#include "ui/stack/UIScreen.h"

class CSSTourDataBase_R48;
class FactionFeudData;
class FightCard;
enum class MenuType : int;

// The line-up of a fight card or a feud.
class FightClubController : public UIScreen {
    COMPONENT(FightClubController, UIScreen)
public:
    void Setup() override;
    // Asks before unsaved changes are lost; the menu follows once the player has agreed.
    bool CheckAndShowWarning(MenuType menu, const Ptr<ScreenInfo>& info);
    bool CheckForWarning() const; // the line-up has changes that the server does not know
    using UIScreen::Back;
    void Back(Callback<> left, bool isHomeButton); // asks first, if there is something to lose

    Ptr<FightCard> currentFightCard;
    Ptr<FactionFeudData> currentFactionFeud;
    Ptr<CSSTourDataBase_R48> cssTourData; // none without a contest
    bool navAway = false;                 // a way out waits for its confirmation
    bool isViewOnly = false;
    std::string cardTitleString;
};
