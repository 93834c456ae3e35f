#include "events/contests/RBEProgressBar_UIBattle_R44.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/system/Clock.h"
#include "engine/ui/Slider.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RBEProgressBar_UIBattle_R44)
{
    OPTIONAL_FIELDS(mRBEDescLbl, mProgressLbl, mProgressSlider, mReachNextMilestoneAnimator, mReachNextMilestoneStateName,
        mNormalizeTimePassedToPlayNewReachNextMilestoneAnim, mSFX_IncreaseBar, progressSliderTransform)
}

float RBEProgressBar_UIBattle_R44::Segment::GetProgress(int points) const
{
    const int length = nextMilestonePoint - prevMilestonePoint;
    return length > 0 ? float(points - prevMilestonePoint) / float(length) : 1;
}

// Before the first milestone the bar begins where the points stand.
void RBEProgressBar_UIBattle_R44::Cut(const RBEProgressBarData_UIBattle_R44& data)
{
    mMilestoneProgressData.clear();
    int current = data.lastPoint, left = data.addedPoint, reached = -1;
    for (const Ptr<RBEMilestoneEntry>& step : data.rbeUser->GetMileStoneEntries()) {
        const int point = step->MilestonePoint;
        if (point > current && left > 0) {
            const int from = reached >= 0 ? reached : current;
            const int added = std::min(left, point - current);
            mMilestoneProgressData.Add({from, point, current, added});
            current += added;
            left -= added;
        }
        reached = point;
    }
}

bool RBEProgressBar_UIBattle_R44::SetupProgressBar(const RBEProgressBarData_UIBattle_R44& data)
{
    const Ptr<RBEEventData> event = data.rbeUser->Event();
    Write(mRBEDescLbl, event ? event->Description() : "");
    Cut(data);
    if (!IsDisplayed()) return false;
    Show(mMilestoneProgressData[0], mMilestoneProgressData[0].lastPoint);
    return true;
}

void RBEProgressBar_UIBattle_R44::Show(const Segment& segment, int points)
{
    Write(mProgressLbl, Format("{0}/{1}", Grouped(points), Grouped(segment.nextMilestonePoint)));
    if (mProgressSlider) mProgressSlider->SetNormalizedValue(segment.GetProgress(points));
}

void RBEProgressBar_UIBattle_R44::PlayReachNextMilestone()
{
    if (!mReachNextMilestoneAnimator) return;
    Animator& animator = *mReachNextMilestoneAnimator;
    if (animator.IsInState("Idle") || animator.GetNormalizedTime() > mNormalizeTimePassedToPlayNewReachNextMilestoneAnim)
        animator.Play(mReachNextMilestoneStateName);
}

void RBEProgressBar_UIBattle_R44::UpdateProgressBar(float seconds)
{
    if (IsDisplayed()) StartRoutine(Fill(seconds));
}

Routine RBEProgressBar_UIBattle_R44::Fill(float seconds)
{
    const List<Segment> segments = mMilestoneProgressData;
    const double each = seconds / float(segments.size());
    for (const Segment& segment : segments) {
        for (double past = 0; past < each; co_await NextFrame()) {
            past = std::min(past + Clock::GameDelta(), each);
            Show(segment, segment.lastPoint + int(segment.addedPoint * past / each));
            PlaySound(mSFX_IncreaseBar);
        }
        if (segment.lastPoint + segment.addedPoint >= segment.nextMilestonePoint) PlayReachNextMilestone();
    }
    Show(segments.back(), segments.back().lastPoint + segments.back().addedPoint);
}
