#include "events/league/LeagueObjectiveTileUI_r42.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LeagueObjective.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Slider.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/LeagueRequests.h"
#include "events/league/LeagueTabController_r42.h"
#include "events/SeasonEvents.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LeagueObjectiveTileUI_r42)
{
    FIELDS(title, description, progressText, claimButton, goButton, claimedGroup, progress)
    OPTIONAL_FIELDS(vfxCheckMark)
    BUTTONS(OnClickGoDeeplink, OnClickClaimReward)
}

static const std::string kLesson = "NewPlayerLeagueR42";
static bool IsLessonActive() { return TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive(kLesson); }

// ---- Showing

void LeagueObjectiveTileUI_r42::Populate(const LeagueObjectiveTileData_r42& row)
{
    leagueTab = row.leagueTab;
    leagueObjective = row.objectiveData;
    m_isClaiming = false;
    const Ptr<LeagueObjectiveData>& form = leagueObjective->Form;
    if (!form) return;
    Write(title, form->Title());
    Write(description, form->Desc());
    SetRewards(form->RewardEntries());
    ShowState();
}

void LeagueObjectiveTileUI_r42::ShowState()
{
    const LeagueObjective& now = *leagueObjective;
    const bool isClaimed = now.state == LeagueObjectiveState::Claimed, isCompleted = now.state == LeagueObjectiveState::Completed;
    const int required = std::max(now.Form->ReqAmount, 1);
    Switch(vfxCheckMark, false);
    Switch(claimedGroup, isClaimed);
    Switch(claimButton, isCompleted);
    Switch(goButton, !isClaimed && !isCompleted && !now.Form->Deeplink.empty());
    // A lesson looks for it.
    claimButton->SetName(
        TutorialController::HasInstance() && !TutorialController::Instance()->IsBlockComplete(kLesson) ? "Button_Claim_Reward" : "Claim");
    progress->SetLimits(0, float(required));
    progress->SetValue(float(isClaimed ? required : now.progress));
    Write(progressText, isClaimed ? ZQXLocalization::Get("!!R33_TORVO_MISSION_TOAST_COMPLETED")
                                  : Grouped(std::min(now.progress, required)) + "/" + Grouped(required));
    if (isClaimed) StopRewardScroll();
    else StartRewardScroll();
}

// ---- The way there

void LeagueObjectiveTileUI_r42::OnClickGoDeeplink()
{
    if (IsLessonActive()) ClaimRewardBeforeTut();
    const std::string& link = leagueObjective->Form->Deeplink;
    constexpr std::string_view kHub = "larkspur://dat.Action.leaguehub/";
    if (link.empty()) return;
    int tab = 0;
    if (!link.starts_with(kHub)) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
    else if (TryParseNumber(link.substr(kHub.size()), tab)) leagueTab->tabManager->OnClickTab(tab);
}

// ---- Claims

bool LeagueObjectiveTileUI_r42::IsLastObjective() const
{
    int open = 0;
    for (const Ptr<LeagueObjective>& objective : PlayerInfoScript::League().currentPlayerLeague->ObjectiveList())
        open += objective->state != LeagueObjectiveState::Claimed;
    return open == 1;
}

void LeagueObjectiveTileUI_r42::OnClickClaimReward()
{
    if (m_isClaiming || leagueObjective->state != LeagueObjectiveState::Completed) return;
    if (IsLessonActive()) { // it claims with its next step
        if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
            badges->SetBadgeState(BadgeGroup::League, "LeagueObjective", false);
            badges->SetBadgeState(BadgeGroup::League, "League", false);
        }
        ICMultiplayerEvent::onLeagueBadgeChanged(false);
        Preferences::SetText(id_Claim, leagueObjective->Form->ID);
        Switch(claimButton, false);
        return ShowRewardPopup(*leagueObjective, nullptr);
    }
    // The last one is claimed when the player has seen the rewards, since the new league's celebration comes with it.
    if (IsLastObjective()) return ShowRewardPopup(*leagueObjective, Bind(this, &LeagueObjectiveTileUI_r42::ClaimReward));
    ClaimReward();
}

void LeagueObjectiveTileUI_r42::ClaimReward()
{
    if (m_isClaiming) return;
    m_isClaiming = true;
    const auto claimed = [objective = leagueObjective, isLast = IsLastObjective()](
                             LeagueObjectiveTileUI_r42& self, bool ok, const Value&) { self.OnClaimed(ok, *objective, !isLast); };
    const Ptr<TFServerOp> request = Multiplayer::ClaimObjectiveReward(leagueObjective->Form->ID, Bind(this, claimed));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

// The tile may show another objective by now.
void LeagueObjectiveTileUI_r42::OnClaimed(bool ok, const LeagueObjective& objective, bool showsRewards)
{
    m_isClaiming = false;
    if (!ok || !IsComponentRunning()) return;
    PlaySound("Sounds/Claim");
    if (leagueObjective->Form == objective.Form) {
        Switch(claimButton, false);
        Switch(vfxCheckMark, true);
        PlayTween(vfxCheckMark);
    }
    if (showsRewards) ShowRewardPopup(objective, nullptr);
}

// What a lesson has put off. Nothing is sent without an objective, and it is sent once.
void LeagueObjectiveTileUI_r42::ClaimRewardBeforeTut()
{
    const std::string id = Preferences::GetText(id_Claim);
    Preferences::Delete(id_Claim);
    if (!id.empty()) Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimObjectiveReward(id));
}

void LeagueObjectiveTileUI_r42::ShowRewardPopup(const LeagueObjective& objective, const Callback<>& closed)
{
    ScreenInfo info{{"key_PopupTitle", std::string("!!R42_POPUP_REWARD_TITLE")}, {"key_ButtonLabel", std::string("!!BUTTON_OK")},
        {"key_ListRewardEntry", objective.Form->RewardEntries()}};
    if (closed) info.Add("call_back_close_popup", closed);
    UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42", New<ScreenInfo>(std::move(info)));
}
