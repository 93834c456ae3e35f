#include "items/belts/TileReveal.h"

#include "core/InputLock.h"
#include "engine/scene/Component.h"
#include "engine/system/Clock.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/SkipAnimationManager.h"
#include "ui/tweens/UITweenController.h"

void TileReveal::Play(Component& tile, const Ref<UITweenController>& tween, float seconds, Callback<> done)
{
    if (!m_run) m_run = tile.StartRoutine(Run(tween, seconds, std::move(done)));
}

Routine TileReveal::Run(Ref<UITweenController> tween, float seconds, Callback<> done)
{
    const InputLock::Hold lock;
    const Ref<SkipAnimationManager> taps = SkipAnimationManager::Instance();
    const auto isSkipped = std::make_shared<bool>(false);
    if (taps) taps->EnableSkipAnimation([isSkipped] { *isSkipped = true; });
    PlayTween(tween);
    const double end = Clock::Game() + seconds;
    co_await Until([&] { return *isSkipped || Clock::Game() >= end; });
    if (*isSkipped && tween) tween->ForceEnd();
    if (taps && !*isSkipped) taps->DisableSkipAnimation();
    if (done) done();
}
