#include "battle/hud/HeroPortraitScript.h"

#include "battle/hud/HealthBarNotch.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/TemplateParts.h"

static constexpr double kBeforeCrack = 0.3;
static constexpr float kCrackSeconds = 0.2f;

void HeroPortraitScript::SetHealthCountdown_R50(int index)
{
    if (index >= 0 && index < icons.Count() && icons[size_t(index)]) icons[size_t(index)]->Init(true, false, false, true, mPlayer, false);
}

List<Ref<HealthBarNotchIcon>> HeroPortraitScript::GetHealthCountdownLootIcons() const
{
    return EngineExtensions::FindAll(icons, [](const Ref<HealthBarNotchIcon>& icon) { return icon && icon->IsVisible(); });
}

bool HeroPortraitScript::IsBusy() const
{
    return GetObject().IsActive() && icons.Any([](const Ref<HealthBarNotchIcon>& icon) { return icon && icon->IsBusy(); });
}

// Counts up over the health that is left: each notch that is reached whole gives its loot.
HeroPortraitScript::CountdownShown HeroPortraitScript::SetHealthCountdown(
    float countdownPercent, float maxPercent, int maxLoot, int failNotchCount)
{
    CountdownShown shown;
    const int count = notches.Count(), perBar = LKGame_R50::GetHealthCountdownNotchesPerHealthBar();
    if (count == 0 || perBar < 1) return {.isOver = true};
    const float step = 1 / float(count);
    const int limit = std::min(perBar, int(std::ceil(mTargetHealth * float(perBar))));
    for (int i = 0; i < count; ++i) {
        const float start = float(i) * step;
        if (!notches[size_t(i)] || countdownPercent <= start || start > maxPercent || start > mTargetHealth || i >= limit) continue;
        if (failNotchCount >= 0 && i > failNotchCount) continue;
        ++shown.healthNotchCount;
        const bool isWhole = float(i + 1) / float(count) <= countdownPercent, isTooMuch = i >= maxLoot;
        if (i < icons.Count() && icons[size_t(i)]) icons[size_t(i)]->Init(isWhole, isTooMuch, isTooMuch, true, mPlayer, false);
        if (isWhole && !isTooMuch) ++shown.lootIconCount;
    }
    if (healthCountdownBar) {
        mHealthCountdownFillAmountSource = shown.healthNotchCount < 1 ? 0 : countdownPercent;
        if (const float next = float(mHealthCountdownFillNotchReached) * step; mHealthCountdownFillAmountSource >= next) {
            Switch(healthCountdownBar, true);
            healthCountdownBar->SetFillAmount(next);
            ++mHealthCountdownFillNotchReached;
        }
    }
    shown.isOver = countdownPercent >= step * float(limit);
    return shown;
}

// ---- Where it fails, the bar cracks

void HeroPortraitScript::ShowFailMark(int failNotchCount)
{
    if (failNotchCount < 0 || failNotchCount >= notches.Count()) return;
    const size_t place = size_t(failNotchCount);
    if (place < icons.size() && icons[place]) icons[place]->Hide();
    const float step = 1 / float(notches.Count());
    const bool isFailed = mTargetHealth <= float(failNotchCount) * step;
    const Ref<Image> bar = isFailed ? healthCountdownBar_Failed : healthCountdownBar;
    const Ref<Image> cracked = isFailed ? healthCountdownBar_Failed_Cracked : healthCountdownBar_Cracked;
    if (!bar) return;
    Switch(bar, true);
    bar->SetFillAmount(float(failNotchCount + 1) * step);
    if (!isFailed && cracked) cracked->SetFillAmount(float(failNotchCount + 1) * step);
    StartRoutine(isFailed ? CrackFailed(bar, cracked) : CrackPlain(bar, cracked));
}

bool HeroPortraitScript::PlaceCrack()
{
    const int notch = mHealthCountdownFillNotchReached - 1;
    if (notch < 0 || notch >= notches.Count() || !notches[size_t(notch)]) return false;
    if (!healthCountdownCrackVFX) return true;
    const Ref<SceneObject> crack = EngineExtensions::InstantiateAsChild(&notches[size_t(notch)]->GetObject(), healthCountdownCrackVFX);
    const Ref<RectTransform> rect = notches[size_t(notch)]->GetComponent<RectTransform>();
    if (crack && rect) EngineExtensions::AddLocalPositionX(crack->GetTransform(), rect->GetSize().x / 2);
    return true;
}

static float PartOfBar() { return 1 / float(std::max(LKGame_R50::GetHealthCountdownNotchesPerHealthBar(), 1)); }

// The cracked bar grows over the last notch and takes the other's place.
Routine HeroPortraitScript::CrackFailed(Ref<Image> bar, Ref<Image> cracked)
{
    co_await Seconds(kBeforeCrack);
    if (cracked && bar && PlaceCrack()) {
        const float part = PartOfBar(), start = bar->GetFillAmount() - part;
        Switch(cracked, true);
        for (float time = 0; time < kCrackSeconds && cracked; time += Clock::GameDelta()) {
            const float share = time / kCrackSeconds;
            cracked->SetFillAmount(start + share * part);
            cracked->SetColor({1, 1, 1, share});
            co_await NextFrame();
        }
        if (cracked && bar) cracked->SetFillAmount(bar->GetFillAmount());
        if (cracked) cracked->SetColor({1, 1, 1, 1});
    }
    Switch(bar, false);
    if (bar) bar->SetFillAmount(0);
}

// The bar loses its last notch and uncovers the cracked one below.
Routine HeroPortraitScript::CrackPlain(Ref<Image> bar, Ref<Image> cracked)
{
    co_await Seconds(kBeforeCrack);
    if (!cracked) co_return;
    Switch(cracked, true);
    cracked->SetColor({1, 1, 1, 1});
    if (!bar || !PlaceCrack()) co_return;
    const float part = PartOfBar(), start = cracked->GetFillAmount();
    Switch(bar, true);
    for (float time = 0; time < kCrackSeconds && bar; time += Clock::GameDelta()) {
        bar->SetFillAmount(start - part * time / kCrackSeconds);
        co_await NextFrame();
    }
    if (bar) bar->SetFillAmount(start - part);
}
