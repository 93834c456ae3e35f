#include "superstars/stage/WrestlerScreenFadeController.h"

#include "engine/ui/Image.h"
#include "superstars/stage/FrontEndWrestlerLoader.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

DESCRIBE(WrestlerScreenFadeController) { FIELDS(FadeBlackShowTween, FadeBlackHideTween, FadePlane) }

Ref<WrestlerScreenFadeController> WrestlerScreenFadeController::Instance()
{
    const Ref<FrontEndWrestlerLoader> loader = FrontEndWrestlerLoader::Instance();
    return loader ? loader->WrestlerScreenFadeController() : nullptr;
}

void WrestlerScreenFadeController::Play(const Ref<UITweenController>& tween, Callback<> done, bool isWhite, float duration)
{
    if (FadePlane) FadePlane->SetColor(isWhite ? Color() : Color{0, 0, 0, 1});
    if (!tween) return done();
    for (const Ref<UITweener>& each : tween->Tweens()) {
        each->duration = duration;
        each->SetStartToCurrentValue(); // a curtain that is open already stays open
    }
    if (done) tween->PlayWithCallback(std::move(done));
    else tween->Play();
}

void WrestlerScreenFadeController::ShowBlackFade(Callback<> done, bool isWhite, float duration)
{
    Play(FadeBlackShowTween, std::move(done), isWhite, duration);
}

void WrestlerScreenFadeController::HideBlackFade(Callback<> done, bool isWhite, float duration)
{
    Play(FadeBlackHideTween, std::move(done), isWhite, duration);
}

bool WrestlerScreenFadeController::IsAnimationActive() const
{
    return (FadeBlackShowTween && FadeBlackShowTween->AnyTweenPlaying()) || (FadeBlackHideTween && FadeBlackHideTween->AnyTweenPlaying());
}
