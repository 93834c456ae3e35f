#include "gacha/boxes/progress/SBGLevelUpPopupController.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/progress/SBGLevelBar.h"
#include "gacha/boxes/progress/SBGLevelUpBonusEntry.h"
#include "gacha/boxes/SBGEventPlayerData.h"
#include "gacha/boxes/SBGManager.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kBefore = 0.3f, kMove = 1, kBurst = 0.3f, kBeforeBoosts = 1, kBetweenBoosts = 0.3f; // seconds
static constexpr float kLengthOfBar = 345;

DESCRIBE(SBGLevelUpPopupController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_levelup_popup");
    FIELDS(levelNumber, levelProgress, pfbItemBonus, parentItemBonus, skipButton)
    OPTIONAL_FIELDS(trailEffect, tweenLevelUpEffect, tweenNumberUpEffect, raisingItemSFX, finishedRaisingItemSFX)
    BUTTONS(Continue, OnClickSkip)
}

SBGLevelUpPopupController::Level SBGLevelUpPopupController::LevelOf(int points) const
{
    return segment ? segment->GetLevelData(points) : Level();
}

// The box stays as it was behind it.
Routine SBGLevelUpPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    SBGManager::Instance()->avoidUpdateWhenPulling = true;
    isSkiped = false;
    segment = nullptr;
    if (info && info->KeyExists("NewPoint")) {
        newPoint = info->Get<int>("NewPoint");
        _lastPoint = info->TryGet<int>("LastPoint");
        m_rise = StartRoutine(Rise());
    } else {
        Continue();
    }
    co_await UIScreen::PushRoutine(info);
}

Routine SBGLevelUpPopupController::Rise()
{
    if (_lastPoint >= newPoint) co_return Continue();
    segment = SBGManager::Instance()->selectedSBGEvent->segmentData;
    const Level from = LevelOf(_lastPoint), to = LevelOf(newPoint);
    ItemBonus.clear();
    for (int level = from.level + 1; segment && level <= to.level; level++) ItemBonus.AddAll(segment->GetBoostsOfLevel(level));
    Empty(parentItemBonus);
    m_boosts = StartRoutine(ShowBoosts());

    Write(levelNumber, Grouped(from.level));
    levelProgress->Show(from, _lastPoint);
    co_await Seconds(kBefore);
    if (raisingItemSFX) raisingItemSFX->Play();
    int filled = 0;
    for (Level level = from; level.level < to.level; level = LevelOf(level.end)) {
        if (level.level != from.level) levelProgress->Show(level, level.start);
        co_await MoveTo(float(level.end));
        co_await Burst(level.level + 1);
        filled = level.end;
    }
    if (filled >= to.end) co_return Finish(); // the highest level has no way of its own
    if (to.level > from.level) levelProgress->Show(to, to.start);
    if (to.start != newPoint) {
        co_await MoveTo(float(std::min(to.end, newPoint)));
        if (to.level > from.level) co_await Burst(to.level);
    }
    Finish();
}

Routine SBGLevelUpPopupController::MoveTo(float points)
{
    PlaceTrail(levelProgress->slider->GetValue(), 0);
    Switch(trailEffect, true);
    PlaceTrail(points, kMove);
    PlayTween(tweenNumberUpEffect);
    Tween::Slide(levelProgress->slider, points, kMove).With(Ease::Linear).OnStep(Bind(&*levelProgress, &SBGLevelBar::Refresh));
    co_await Seconds(kMove);
    Switch(trailEffect, false);
}

void SBGLevelUpPopupController::PlaceTrail(float points, float seconds)
{
    if (!trailEffect) return;
    Transform& trail = trailEffect->GetTransform();
    const Vector3 place = trail.GetLocalPosition(), next{levelProgress->PartOf(points) * kLengthOfBar, place.y, place.z};
    if (seconds > 0) Tween::LocalPosition(trailEffect, next, seconds).With(Ease::Linear);
    else trail.SetLocalPosition(next);
}

Routine SBGLevelUpPopupController::Burst(int level)
{
    PlayTween(tweenLevelUpEffect);
    if (tweenNumberUpEffect) tweenNumberUpEffect->StopAndReset();
    co_await Seconds(kBurst);
    Write(levelNumber, Grouped(level));
}

Routine SBGLevelUpPopupController::ShowBoosts()
{
    co_await Seconds(kBeforeBoosts);
    for (const std::string& boost : ItemBonus) {
        ShowBoost(boost);
        co_await Seconds(kBetweenBoosts);
    }
}

void SBGLevelUpPopupController::ShowBoost(const std::string& boostID) { Instantiate(pfbItemBonus, parentItemBonus)->Populate(boostID); }

void SBGLevelUpPopupController::Finish()
{
    if (raisingItemSFX) raisingItemSFX->Stop();
    PlaySound(finishedRaisingItemSFX);
    Switch(skipButton, false);
    Switch(trailEffect, false);
    Write(levelNumber, Grouped(LevelOf(newPoint).level));
    if (SBGManager::Instance()->IsLevelMax(newPoint)) levelProgress->WriteMaxLevel();
}

void SBGLevelUpPopupController::OnClickSkip()
{
    if (std::exchange(isSkiped, true)) return;
    ReadingPause::Begin(); // the button that closes it takes this one's place
    m_rise.StopWithStarted();
    m_boosts.Stop();
    Tween::Stop(levelProgress->slider);
    if (tweenNumberUpEffect) tweenNumberUpEffect->StopAndReset();
    if (IntroTween) IntroTween->ForceEnd();
    Empty(parentItemBonus);
    for (const std::string& boost : ItemBonus) ShowBoost(boost);
    levelProgress->Show(LevelOf(newPoint), newPoint);
    Finish();
}

void SBGLevelUpPopupController::Continue()
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes) return CloseScreen();
    boxes->isLevelUpAnim = false;
    if (std::optional<SBGEventPlayerData> seen = SBGEventPlayerData::Find(boxes->selectedSBGEvent->pubnubChannel); seen && segment) {
        seen->level = LevelOf(newPoint).level;
        seen->point = newPoint;
        seen->Save();
        PlayerInfoScript::Instance()->SaveLK();
    }
    boxes->avoidUpdateWhenPulling = boxes->isReplenishing;
    CloseScreen();
}
