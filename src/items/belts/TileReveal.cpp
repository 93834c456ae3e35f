#include "items/belts/TileReveal.h"

#include "app/home/ScreenQueries.h"
#include "core/InputLock.h"
#include "engine/scene/Component.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "gacha/GrabBagModalScript.h"
#include "gacha/opening/CardPackController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/SkipAnimationManager.h"
#include "ui/tweens/UITweenController.h"

// ---- Before it

static bool IsStageReady(TileReveal::From from)
{
    if (from == TileReveal::From::Bag) {
        const Ref<GrabBagModalScript> bag = FindOnStack<GrabBagModalScript>();
        return !bag || bag->ReadyForRevealAnim;
    }
    const Ref<CardPackController> card = CardPackController::Instance();
    return !card || card->effectsToHide.empty() || card->effectsToHide.back()->IsActiveItself();
}

Routine TileReveal::WaitForStage(Ref<SceneObject> face, From from)
{
    while (!IsStageReady(from)) co_await Seconds(0.1f);
    Switch(face, true);
}

void TileReveal::Prepare(Component& tile, const Ref<SceneObject>& face, From from)
{
    m_preparation.Stop();
    Switch(face, false);
    m_preparation = tile.StartRoutine(WaitForStage(face, from));
}

// ---- The show

// For as long as it lives.
struct TapToSkip {
    TapToSkip()
    {
        if (taps) taps->EnableSkipAnimation([tapped = isTapped] { *tapped = true; });
    }
    ~TapToSkip()
    {
        if (taps && !*isTapped) taps->DisableSkipAnimation();
    }
    const Ref<SkipAnimationManager> taps = SkipAnimationManager::Instance();
    const std::shared_ptr<bool> isTapped = std::make_shared<bool>(false);
};

void TileReveal::Play(Component& tile, Show show)
{
    if (!_currentRevealAnim) _currentRevealAnim = tile.StartRoutine(Run(std::move(show)));
}

Routine TileReveal::Run(Show show)
{
    const InputLock::Hold lock;
    const TapToSkip tap;
    PlayTween(show.tween);
    const double end = Clock::Game() + show.seconds;
    co_await Until([&] { return *tap.isTapped || Clock::Game() >= end; });
    show.others.Add(show.tween);
    for (const Ref<UITweenController>& tween : show.others)
        if (*tap.isTapped && tween) tween->ForceEnd();
    if (show.mail) {
        show.mail->SetActive(true);
        const Ref<CanvasGroup> look = &show.mail->GetOrAddComponent<CanvasGroup>();
        for (double from = Clock::Game(); !*tap.isTapped && look && Clock::Game() < from + 1;) {
            look->SetAlpha(float(Clock::Game() - from));
            co_await NextFrame();
        }
        if (look) look->SetAlpha(1);
    }
    if (show.done) show.done();
}
