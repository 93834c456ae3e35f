#include "gacha/opening/CardBoxController.h"

#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Guard.h"
#include "engine/input/Input.h"
#include "engine/system/Clock.h"
#include "gacha/opening/OpenMultipleGachaController.h"
#include "gacha/opening/OpenSingleGachaController.h"
#include "ui/PlaySound.h"

static constexpr float kUntilItOpens = 3, kForcedPause = 0.1f; // seconds
static constexpr float kFast = 1.7f;

DESCRIBE(CardBoxController)
{
    TEMPLATE("Prefabs/Opening/Box");
    FIELDS(BoxAnimator, CardTray, MiddleCard, RightCard)
    OPTIONAL_FIELDS(DropBoxSound, BoxOpenSound, CardFlyingSound, FinalCardImpactSound)
    OPERATIONS(TheBoxReachTheBase, StartOpen, FinalCardDidStampOnScreen, DidOpen, SpeedupTimeScale, RestoreTimeScale)
}

template <class Call>
static void TellAll(List<Ref<CardBoxObserver>> observers, Call tell)
{
    for (const Ref<CardBoxObserver>& observer : observers)
        if (observer) Guarded("an observer of the box", [&] { tell(*observer); });
}

void CardBoxController::OnCreated()
{
    if (const Ref<OpenMultipleGachaController>& opening = OpenMultipleGachaController::Instance()) Observers.Add(opening);
}

void CardBoxController::OnFirstFrame()
{
    if (const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance()) opening->IsGachaTapping = true;
    if (!forceOpen) return;
    Open();
    BoxAnimator->Play("GachaBox_open");
}

void CardBoxController::Open()
{
    OpenTheBoxEnumerator.Stop();
    BoxAnimator->SetBool("is_open", true);
}

void CardBoxController::TheBoxReachTheBase()
{
    isBoxOnGround = true;
    PlaySound(DropBoxSound);
    TellAll(Observers, [](CardBoxObserver& observer) { observer.TheBoxReachTheBase(); });
    OpenTheBoxEnumerator = StartRoutine(OpenAfterWait());
}

Routine CardBoxController::OpenAfterWait()
{
    co_await Seconds(kUntilItOpens);
    Open();
}

void CardBoxController::OnFrame()
{
    const Touch* touch = Input::FindTouch(0);
    if (!isBoxOnGround || !touch || touch->phase != TouchPhase::Began) return;
    isBoxOnGround = false;
    Open();
}

void CardBoxController::StartOpen()
{
    isBoxOnGround = false;
    TellAll(Observers, [](CardBoxObserver& observer) { observer.StartOpenCardBox(); });
    PlaySound(BoxOpenSound);
    PlaySound(CardFlyingSound);
    if (const Ref<OpenSingleGachaController>& opening = OpenSingleGachaController::Instance()) opening->IsGachaTapping = false;
}

void CardBoxController::FinalCardDidStampOnScreen()
{
    PlaySound(FinalCardImpactSound);
    TellAll(Observers, [](CardBoxObserver& observer) { observer.FinalCardDidStampOnScreen(); });
}

void CardBoxController::DidOpen() { StartRoutine(TellThatItIsOpen()); }

Routine CardBoxController::TellThatItIsOpen()
{
    if (forceOpen) co_await Seconds(kForcedPause);
    TellAll(Observers, [this](CardBoxObserver& observer) { observer.DidOpenCardBox(CardTray, MiddleCard, RightCard, forceOpen); });
    BoxAnimator->SetComponentEnabled(false);
}

// ---- Its flight is told faster

void CardBoxController::SpeedupTimeScale()
{
    m_isFast = true;
    Clock::SetScale(kFast);
}

void CardBoxController::RestoreTimeScale()
{
    if (std::exchange(m_isFast, false)) Clock::SetScale(1);
}

void CardBoxController::OnDestroyed()
{
    RestoreTimeScale(); // it may go in the middle of its flight
    Observers.clear();
}
