#include "superstars/moves/MoveCardPopupController.h"

#include "engine/core/NotBuilt.h"
#include "superstars/model/AbilityItem.h"

DESCRIBE(MoveCardPopupController) { SCENE("FrontEndScene"); }

void MoveCardPopupController::ShowPrompt(const AbilityItem& move, Callback<> yes, Callback<> no, PopupPriority priority)
{
    ShowPrompt(move, std::move(yes), std::move(no), priority, "!!YES", "!!NO");
}

void MoveCardPopupController::ShowPrompt(
    const AbilityItem&, Callback<> yes, Callback<>, PopupPriority, const std::string&, const std::string&)
{
    NOT_BUILT();
    yes();
}

void MoveCardPopupController::OnClickYes() { NOT_BUILT(); }
void MoveCardPopupController::OnClickNo() { NOT_BUILT(); }
