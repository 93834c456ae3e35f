#include "superstars/trainers/EntourageChange.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "net/RequestBuilder.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/SuperstarReports.h"
#include "ui/popups/SimplePopupController.h"

using Events = LKAnalyticsManager::EntourageEvents;

bool EntourageChange::IsUseful(const WrestlerItem& trainer, const WrestlerItem& trainee)
{
    TrainerDataManager& table = TrainerDataManager::Instance();
    const std::string_view group = trainer.Form->GroupID();
    if (!table.IsMentor(group)) return table.GetBuffEffectiveness(trainer, trainee);
    return TrainerDataManager::IsMentorEffectiveOnSS(trainee, *table.GetTrainerBuffs(group)[0]);
}

static void Report(bool comes, const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, int place)
{
    if (!trainer) return;
    LKAnalyticsManager::TrackTrainer(trainee, trainer, comes);
    LKAnalyticsManager::TrackEntourageEvent(
        comes ? Events::NewContract : Events::BreakContract, trainer, trainee, EntourageChange::IsUseful(*trainer, *trainee), place);
}

void EntourageChange::ReportNewStrength(const Ptr<WrestlerItem>& trainer)
{
    for (const Ptr<WrestlerItem>& trainee : trainer->GetListTrainee())
        LKAnalyticsManager::TrackEntourageEvent(Events::UpdateBonus, trainer, trainee, IsUseful(*trainer, *trainee), -1);
}

void EntourageChange::Send(const Ptr<WrestlerItem>& trainee, int place, const Ptr<WrestlerItem>& next, Callback<bool> done)
{
    List<std::string> ids = trainee->GetTrainerIDs();
    if (place < 0 || place >= ids.Count()) return done(false);
    if (!ids[place].empty()) Report(false, trainee, PlayerInfoScript::Resources().GetWrestler(ids[place]), place);
    if (next) Report(true, trainee, next, place);
    for (int other = 0; next && other < ids.Count(); ++other) // nobody stands in two places
        if (const Ptr<WrestlerItem> there = trainee->GetTrainerWrestlerAt(other); there && there->Form->GroupID() == next->Form->GroupID())
            ids[other] = "";
    ids[place] = next ? next->Form->ID : "";

    const Ptr<TFServerOp> request =
        Multiplayer::UpdateEntourageR45(std::string(trainee->Form->ID), ids, [done](bool success, const Value&) { done(success); });
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
}

void EntourageChange::Pay(int64_t cost, Callback<> next, const std::string& message, std::string_view title)
{
    const bool isRich = PlayerInfoScript::Resources().SoftCurrency() >= cost;
    if (isRich && message.empty()) return next();
    const auto text = [](std::string_view key) { return ZQXLocalization::Get(key); };
    SimplePopupController::Instance()->ShowSoftCurrencyPurchasePrompt(message, text("!!TRAINERS_NOT_ENOUGH_TO_BREAKCONTRACT"), cost,
        std::move(next), /*takeToStore=*/true, text(title), text("!!TRAINERS_NOT_ENOUGH_TO_BREAKCONTRACT_TITLE"));
}
