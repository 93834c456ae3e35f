#include "events/league/DailyMissionTabScrollerTileCellView.h"

#include "app/home/TopMenuController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "events/league/DailyMissionTabContentController_r42.h"
#include "events/missions/DailyMission.h"
#include "events/missions/DailyMissionData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(DailyMissionTabScrollerTileCellView)
{
    FIELDS(objClaimable, objBtnGo, objClaimed, progressSlider, progressValue, missionPoint, missionTitle, missionDesc, missionPointIcon,
        progressFG, claimableButton, underWay, complete)
    OPTIONAL_FIELDS(vfxCheckMark)
    BUTTONS(OnCurrencyClicked, OnGoClicked, OnClaimDailyMissionClicked)
}

static constexpr std::string_view kFreeBag = "freeBag"; // opened on the home

// By its link, too, where any bag will do.
static bool LeadsToFreeBag(const DailyMissionData& row)
{
    return row.CompletionCondition == kFreeBag || ToLower(row.Deeplink).ends_with(".freebag");
}

void DailyMissionTabScrollerTileCellView::SetData(const Ptr<DailyMission>& mission)
{
    data = mission;
    isClaiming = false;
    PopulateUI();
}

void DailyMissionTabScrollerTileCellView::PopulateUI()
{
    if (!data || !data->Form || isClaiming) return;
    const DailyMissionData& row = *data->Form;
    const Ptr<PlayerDailyMissionManager> missions = PlayerDailyMissionManager::GetDailyMissionManager();
    // The league may have told news since the list was built.
    if (const Ptr<DailyMission>* now = missions->dictDailyMission.Find(row.ID)) data = *now;

    Write(missionPoint, "x" + Grouped(data->missionPoint));
    Write(missionTitle, ZQXLocalization::Get(row.Title));
    Write(missionDesc, row.Desc());
    dailyMissionTabController->ShowCurrency(missionPointIcon);
    Switch(vfxCheckMark, false);

    const bool isClaimed = data->state == MissionState::Claimed, isDone = isClaimed || data->progress >= row.Total;
    Switch(objClaimed, isClaimed);
    Switch(objClaimable, isDone && !isClaimed);
    Switch(objBtnGo, !isDone && (!row.Deeplink.empty() || row.CompletionCondition == kFreeBag));
    claimableButton->SetInteractable(true);
    // Tutorials point at these by name.
    objBtnGo->SetName(!isDone && LeadsToFreeBag(row) ? "BtnGoClaim" : "BtnGo");
    objClaimable->SetName(isDone && !isClaimed ? "ClaimableReward" : "Claimable");
    if (!isDone) return ShowProgress(data->progress, Grouped(data->progress) + "/" + Grouped(row.Total), underWay);
    const bool isByPlayer = missions->IsDailyMissionClaimedManually(row.ID);
    ShowProgress(row.Total, ZQXLocalization::Get(isByPlayer ? "!!R42_DAILY_MISSION_COMPLETE" : "!!R52_DAILY_MISSION_COMPLETE_AUTO_CLAIMED"),
        complete);
}

void DailyMissionTabScrollerTileCellView::ShowProgress(int progress, const std::string& text, const Color& color)
{
    progressSlider->SetLimits(0, float(std::max(data->Form->Total, 1)));
    progressSlider->SetValue(float(progress));
    Write(progressValue, text);
    progressFG->SetColor(color);
}

void DailyMissionTabScrollerTileCellView::OnCurrencyClicked()
{
    if (data) dailyMissionTabController->ExplainPoints(missionPointIcon, data->missionPoint);
}

void DailyMissionTabScrollerTileCellView::OnGoClicked()
{
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    if (!data || !data->Form || (tutorial && tutorial->IsStateActive("OldPlayerR42DailyMission_Step2_TapOnClaimableReward"))) return;
    const std::string link = data->Form->Deeplink;
    if (data->Form->CompletionCondition == kFreeBag) TopMenuController::Instance()->OnClickHome();
    if (!link.empty()) DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link);
}

void DailyMissionTabScrollerTileCellView::OnClaimDailyMissionClicked()
{
    if (isClaiming || !data || !data->Form || data->state == MissionState::Claimed || data->progress < data->Form->Total) return;
    isClaiming = true;
    claimableButton->SetInteractable(false);
    dailyMissionTabController->ClaimMission(data, this);
}

void DailyMissionTabScrollerTileCellView::ClaimDailyMissionCallback(bool ok, const std::string& mission)
{
    if (!data || !data->Form || data->Form->ID != mission) return; // it shows another one by now
    isClaiming = false;
    claimableButton->SetInteractable(true);
    if (!ok) return;
    Switch(objClaimable, false);
    dailyMissionTabController->CollectPoints(missionPointIcon);
    Switch(vfxCheckMark, true); // it pops up where the button was
    PlayTween(vfxCheckMark);
}
