#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/CaptchaPopupController.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/SimplePopupController.h"

using Warning = LKPlayerData::DisableWarningType;

static void Warn(Warning kind, std::string_view title, std::string_view body, Callback<> next)
{
    SimplePopupController::Instance()->ShowWarning(ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(next), nullptr,
        [kind](bool isOff) { PlayerInfoScript::Player().DisableWarnings[size_t(kind)] = isOff; });
}

bool PVEPrepScreenController::CheckForWarningMessage(const Ptr<WrestlerItem>& player1, const Ptr<WrestlerItem>& player2,
    const Ptr<WrestlerItem>& opponent1, const Ptr<WrestlerItem>& opponent2, Callback<> next)
{
    if (PlayerInfoScript::State().IsFactionFeud || PlayerInfoScript::Instance()->rcManager) return false;
    const auto& isOff = PlayerInfoScript::Player().DisableWarnings;
    int missing = 0, full = 0, own = 0, foes = 0;
    for (const Ptr<WrestlerItem>& wrestler : {player1, player2}) {
        if (!wrestler) continue;
        full += wrestler->HP();
        missing += wrestler->HP() - wrestler->GetCurrentHP();
        own += wrestler->Talent();
    }
    for (const Ptr<WrestlerItem>& wrestler : {opponent1, opponent2})
        if (wrestler) foes += wrestler->Talent();

    if (!isOff[size_t(Warning::Health)] && float(missing) > MiscParams::Instance().BattlePrepHealthWarning * float(full)) {
        Warn(Warning::Health, "!!PREP_HEALTH_WARNING", "!!PREP_HEALTH_WARNING_DESC", std::move(next));
        return true;
    }
    if (!isOff[size_t(Warning::Talent)] && float(foes - own) > MiscParams::Instance().BattlePrepTalentWarning * float(foes)) {
        Warn(Warning::Talent, "!!PREP_TALENT_WARNING", "!!PREP_TALENT_WARNING_DESC", std::move(next));
        return true;
    }
    return false;
}

bool PVEPrepScreenController::CheckToShowCaptcha(Callback<> next)
{
    if (!CaptchaPopupController::ShouldVerifyCaptcha(PlayerInfoScript::State().CurrentActiveQuest)) return false;
    CaptchaPopupController::Ask(std::move(next));
    return true;
}
