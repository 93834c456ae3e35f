#include "app/profile/SilencedQuestion.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "ui/popups/SimplePopupController.h"

void Ask(LKPlayerData::DisableWarningType kind, const SilencedQuestion& question, Callback<> yes)
{
    if (PlayerInfoScript::Player().DisableWarnings[size_t(kind)]) return yes();
    SimplePopupController::Instance()->ShowWarning(
        ZQXLocalization::Get(question.title), ZQXLocalization::Get(question.body), std::move(yes), question.no,
        [kind](bool isOff) { PlayerInfoScript::Player().DisableWarnings[size_t(kind)] = isOff; }, ZQXLocalization::Get(question.yesLabel),
        ZQXLocalization::Get(question.noLabel));
}
