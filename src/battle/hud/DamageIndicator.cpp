#include "battle/hud/DamageIndicator.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Completion.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static const Color kDamage(1, 0, 0, 1), kCritical(1, 218 / 255.0f, 41 / 255.0f, 1), kHealing(0, 1, 0, 1);

DESCRIBE(DamageIndicator) { FIELDS(damageLabel, tweenControllers_P1, tweenControllers_P2) }

void DamageIndicator::Setup(int side, int damage, bool isCritical)
{
    if (damageLabel) {
        damageLabel->SetText(Grouped(std::abs(damage)));
        damageLabel->SetColor(damage < 0 ? kHealing : isCritical ? kCritical : kDamage);
        if (damageLabel->GetObject().ChildCount() > 0) {
            SceneObject& badge = damageLabel->GetObject().GetChild(0);
            badge.SetActive(isCritical);
            if (const Ref<Text> text = badge.GetComponent<Text>()) text->SetText(ZQXLocalization::Get("!!R41_CRITICAL_TEXT_IN_BATTLE"));
        }
    }
    const Ref<UITweenController> tween =
        side == 0 || side == 1 ? TweensOf(side).empty() ? nullptr : TweensOf(side)[size_t(GetTweenIndex(side))] : nullptr;
    if (!tween) return DestroySoon(&GetObject()); // it would stay for ever
    m_side = side;
    ++s_begun[side];
    ++s_running[side];
    tween->PlayWithCallback(Completion<>(Bind(this, &DamageIndicator::TweenDoneCallback)));
}

int DamageIndicator::GetTweenIndex(int side) const
{
    const int count = TweensOf(side).Count();
    return count > 0 ? s_begun[side] % count : 0;
}

// The tween also ends when the object goes, and takes it along.
void DamageIndicator::TweenDoneCallback()
{
    if (m_side >= 0) DestroySoon(&GetObject());
}

void DamageIndicator::OnDestroyed()
{
    if (m_side >= 0 && --s_running[m_side] == 0) s_begun[m_side] = 0;
    m_side = -1;
}
