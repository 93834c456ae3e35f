#include "factions/boss/MilestonePostMatchController_R55.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/DelayedCalls.h"
#include "engine/core/Format.h"
#include "engine/ui/Slider.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "ui/TemplateParts.h"

DESCRIBE(MilestonePostMatchController_R55)
{
    FIELDS(progress, currentProgressPointText)
    OPTIONAL_FIELDS(rectProgressBarTrail, vfxProgressBar)
    OPERATIONS(UpdateProgressBar)
}

void MilestonePostMatchController_R55::Show(float battles)
{
    if (!progress) return; // the results were left while it moved
    progress->SetNormalizedValue(battles / float(m_most));
    Write(currentProgressPointText, Format("{0}/{1}", int(battles), m_most));
}

void MilestonePostMatchController_R55::Populate()
{
    const auto track = FBQOLManager_R55::Instance().GetPersonalMilestone();
    Switch(progress, bool(track));
    Switch(rectProgressBarTrail, false);
    if (!track) return Write(currentProgressPointText, "");
    m_most = std::max(track->maxProgressPoint, 1);
    Show(float(std::min(PlayerInfoScript::State().LastPersonalPointQOL, m_most)));
    Invoke(this, "UpdateProgressBar", 1);
}

void MilestonePostMatchController_R55::UpdateProgressBar() { StartRoutine(Fill()); }

Routine MilestonePostMatchController_R55::Fill()
{
    const auto track = FBQOLManager_R55::Instance().GetPersonalMilestone();
    const int from = PlayerInfoScript::State().LastPersonalPointQOL;
    if (!track || track->currentPoint <= from) co_return;
    Switch(rectProgressBarTrail, true);
    if (vfxProgressBar) vfxProgressBar->Play("DailyMission_PgrssBar");
    const float seconds = std::max(0.5f, float(track->currentPoint - from) / 50);
    co_await Tween::Number(float(from), float(track->currentPoint), seconds,
        Bind(this, [](MilestonePostMatchController_R55& self, float now) { self.Show(now); }));
    Switch(rectProgressBarTrail, false);
}
