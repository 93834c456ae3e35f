// LockboxPanel: new points in the head office.
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/core/HoldFlag.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "factions/headquarters/LockboxPanel.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr Vector3 kTurnedAway{-90, 0, 0};
static constexpr float kTurn = 0.16f;

void LockboxPanel::Celebrate(const Lockbox& lockbox, int from, int to)
{
    if (lockbox && !m_isClimbing && GetObject().IsActive()) StartRoutine(Festival(lockbox, from, to));
}

Routine LockboxPanel::Turn(std::string text)
{
    co_await Tween::Rotation(pointValue, kTurnedAway, kTurn).With(Ease::Linear);
    Write(pointValue, text);
    co_await Tween::Rotation(pointValue, {}, kTurn).With(Ease::Linear);
}

Routine LockboxPanel::Festival(Lockbox lockbox, int from, int to)
{
    const HoldFlag climbing(m_isClimbing);
    const FactionLockBoxInfoData& row = *lockbox->currentLockboxData;
    const int before = row.GetCurrentTier(from), after = row.GetCurrentTier(to);
    co_await Turn("+" + Grouped(to - from));
    co_await Seconds(0.3f);
    PlaySound("Sounds/Filling");
    if (after == before) {
        co_await Tween::Slide(pointSlider, float(to), 1);
        co_await Seconds(1);
    }
    for (int tier = before; tier < after; ++tier)
        if (tier + 1 == row.maxTier) co_await ReachLastTier(lockbox);
        else co_await PassTier(lockbox, tier, 1.f / float(after - before));
    ShowProgress(row, to);
}

Routine LockboxPanel::PassTier(Lockbox lockbox, int tier, float secondsOfFilling)
{
    const FactionLockBoxInfoData& row = *lockbox->currentLockboxData;
    const int goal = row.TierPointReq[size_t(tier)];
    co_await Tween::Slide(pointSlider, float(goal), secondsOfFilling);
    PlaySound("Sounds/LevelUp");
    StartRoutine(Turn(ZQXLocalization::Get("!!HEADOFFICE_LOCKBOX_STATE_TIER_UP")));
    co_await Tween::Scale(objBagIcon, kLarge, 0.15f);
    Tween::Scale(objBagIcon, kUsual, 0.15f);
    Tween::Jump(tierValue, tierValue->GetObject().GetTransform().GetPosition(), 10, 1, kTurn);
    Write(tierValue, Grouped(tier + 1) + "/" + Grouped(row.maxTier));
    co_await Seconds(1.85f);
    ShowBag(row, tier + 1);
    pointSlider->SetLimits(float(goal), float(row.TierPointReq[size_t(tier) + 1]));
}

// Its bag is ready.
Routine LockboxPanel::ReachLastTier(Lockbox lockbox)
{
    const int last = lockbox->currentLockboxData->maxTier;
    co_await Tween::Slide(pointSlider, float(lockbox->currentLockboxData->TierPointReq.back()), 0.75f);
    PlaySound("Sounds/Ready");
    Write(tierValue, Grouped(last) + "/" + Grouped(last));
    Switch(lockboxCollection, true);
    lockboxCollection->GetTransform().SetLocalScale({});
    Tween::Scale(lockboxCollection, kUsual, 0.35f);
    Tween::Scale(objBagIcon, kLarge, 0.2f);
    co_await Seconds(1.25f);
}
