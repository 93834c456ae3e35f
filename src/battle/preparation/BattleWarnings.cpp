#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/preparation/CaptchaPopupController.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"

using Warning = LKPlayerData::DisableWarningType;

static void Warn(Warning kind, std::string_view title, std::string_view body, Callback<> next)
{
    SimplePopupController::Instance()->ShowWarning(ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(next), nullptr,
        [kind](bool isOff) { PlayerInfoScript::Player().DisableWarnings[size_t(kind)] = isOff; });
}

// A newcomer often fights with untrained superstars while his coins lie there.
static std::string WhatWouldHelp(const List<Ptr<WrestlerItem>>& team, int own, int foes)
{
    constexpr int kKnowsItByThen = 3; // league
    constexpr double kHard = 0.12;
    if (PlayerInfoScript::League().CurrentLeagueLevel() >= kKnowsItByThen || foes - own < kHard * foes) return {};
    Ptr<WrestlerItem> best;
    int most = 0;
    for (const Ptr<WrestlerItem>& one : team)
        if (const int levels = one ? UpgradeRules::AffordableLevel(*one) - one->Level() : 0; levels > most) best = one, most = levels;
    return best ? ZQXLocalization::Fill("!!PREP_TRAIN_FIRST", best->Form->Name(), best->Level() + most) : "";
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
    const std::string advice = isOff[size_t(Warning::Talent)] ? "" : WhatWouldHelp({player1, player2}, own, foes);
    if (!advice.empty()) {
        Warn(Warning::Talent, "!!PREP_TALENT_WARNING", advice, std::move(next));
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
