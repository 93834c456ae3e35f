#include "gacha/boxes/progress/SBGPointEarningPopupController.h"

#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/progress/SBGLevelBar.h"
#include "gacha/boxes/SBGManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kSteps = 5;
static constexpr float kBefore = 1.2f, kStep = 0.2f; // seconds

DESCRIBE(SBGPointEarningPopupController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_pointearning_popup");
    FIELDS(pointNumber, progressBar, skipButton)
    OPTIONAL_FIELDS(tweenNumber, raisingItemSFX)
    BUTTONS(Continue, OnClickSkip)
}

static SBGSegmentData::LevelData LevelOf(int points)
{
    const Ptr<SBGSegmentData>& segment = SBGManager::Instance()->selectedSBGEvent->segmentData;
    return segment ? segment->GetLevelData(points) : SBGSegmentData::LevelData();
}

Routine SBGPointEarningPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    isSkiped = false;
    if (info && info->KeyExists("pointEarned")) {
        pointEarned = info->Get<int>("pointEarned");
        lastestPoint = info->Get<int>("lastestPoint");
        Write(pointNumber, "x" + Grouped(pointEarned));
        Switch(skipButton, true);
        Show(lastestPoint - pointEarned);
        m_counting = StartRoutine(Count());
    } else {
        Continue();
    }
    co_await UIScreen::PushRoutine(info);
}

void SBGPointEarningPopupController::Show(int points)
{
    progressBar->Show(LevelOf(points), points);
    if (SBGManager::Instance()->IsLevelMax(points)) progressBar->WriteMaxLevel();
}

// What goes beyond this level is shown by the popup about the next one.
Routine SBGPointEarningPopupController::Count()
{
    co_await Seconds(kBefore);
    const int step = pointEarned < kSteps ? 1 : pointEarned / kSteps;
    for (int next = lastestPoint - pointEarned; next < lastestPoint;) {
        next = std::min(next + step, lastestPoint);
        PlayTween(tweenNumber);
        PlaySound(raisingItemSFX);
        Tween::Slide(progressBar->slider, float(next), kStep).With(Ease::Linear).OnStep(Bind(&*progressBar, &SBGLevelBar::Refresh));
        co_await Seconds(kStep);
    }
    Switch(skipButton, false);
}

void SBGPointEarningPopupController::OnClickSkip()
{
    if (std::exchange(isSkiped, true)) return;
    ReadingPause::Begin(); // the button that closes it takes this one's place
    m_counting.Stop();
    Tween::Stop(progressBar->slider);
    if (IntroTween) IntroTween->ForceEnd();
    Show(lastestPoint);
    Switch(skipButton, false);
}

void SBGPointEarningPopupController::Continue()
{
    if (const Ref<SBGManager>& boxes = SBGManager::Instance()) boxes->avoidUpdateWhenPulling = boxes->isReplenishing;
    CloseScreen();
}
