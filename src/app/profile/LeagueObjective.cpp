#include "app/profile/LeagueObjective.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SceneFlowManager.h"
#include "campaign/PVEManager_R46.h"
#include "core/TFUtils.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/missions/MissionReports.h"
#include "ui/popups/ToastController.h"

LeagueObjective::LeagueObjective(std::string_view id) : Form(LeagueObjectiveDataManager::Instance().GetData(id)) {}
LeagueObjective::LeagueObjective(Ptr<LeagueObjectiveData> row, int progress, LeagueObjectiveState state)
    : Form(std::move(row)), progress(progress), state(state), isClaimed(state == LeagueObjectiveState::Claimed)
{
}

void LeagueObjective::UpdateData(int newProgress, bool claimed)
{
    progress = newProgress;
    isClaimed = claimed;
    UpdateState();
}
void LeagueObjective::UpdateState()
{
    if (isClaimed) state = LeagueObjectiveState::Claimed;
    else if (Form && progress >= Form->ReqAmount) state = LeagueObjectiveState::Completed;
    else state = LeagueObjectiveState::Progress;
}

// In a battle the toast is held back until the player is home again.
void LeagueObjective::ShowProgressToast(int before, PlayerLeagueManager& manager) const
{
    auto toast = New<ToastController::QueueItem>();
    toast->configName = "Progress";
    toast->simpleTextMessage = Form->Title();
    toast->playerLastProgress = before;
    toast->playerCurrentProgress = progress;
    toast->progressRequirement = Form->ReqAmount;
    toast->progressToastType = R26_ProgressToastType::LeagueObjective;
    toast->onClickDeepLinkUri = "larkspur://dat.Action.leaguehub/1";
    if (SceneFlowManager::InBattleScene()) manager.queueObjectiveToast.Add(toast);
    else if (const Ref<ToastController> toasts = ToastController::Instance()) toasts->Show(toast);
}

void LeagueObjective::UpdateDataFromSever(const Value& data, bool isDataChange, std::string_view id, PlayerLeagueManager& manager)
{
    const int before = progress;
    UpdateData(TFUtils::LoadInt(data, "point", progress), TFUtils::LoadBool(data, "claimed", state == LeagueObjectiveState::Claimed));
    if (!isDataChange || !Form) return;
    if (!completeToastShowed) {
        if (!isClaimed) ShowProgressToast(before, manager);
        completeToastShowed = progress >= Form->ReqAmount;
    }
    const bool allClaimed = !manager.currentPlayerLeague->ObjectiveList().Any(
        [](const Ptr<LeagueObjective>& other) { return other->state != LeagueObjectiveState::Claimed; });
    LKAnalyticsManager::SendLeagueObjectiveComplete(
        std::string(id), before, progress, Form->ReqAmount, isClaimed, allClaimed, manager.CurrentLeagueLevel());
}

Value LeagueObjective::SerializeDataToDict() const
{
    return ValueMap{{PROGRESS_KEY, progress}, {STATE_KEY, int(state)}, {TOAST_SHOWED_KEY, int(completeToastShowed)}};
}
void LeagueObjective::UpdateDataFromLocal(const Value& data)
{
    progress = TFUtils::LoadInt(data, PROGRESS_KEY, 0);
    state = LeagueObjectiveState(TFUtils::LoadInt(data, STATE_KEY, 0));
    isClaimed = state == LeagueObjectiveState::Claimed;
    completeToastShowed = TFUtils::LoadBoolAsInt(data, TOAST_SHOWED_KEY, 0);
}
