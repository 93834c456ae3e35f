#include "superstars/hub/RosterSuperstarDetailStatTileController.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/HSVColorUtility.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSuperstarDetailStatTileController)
{
    FIELDS(icon, title, value, deltaValueColor, animValueHueMin, animValueHueMax, infoButton, outOfSight)
    OPTIONAL_FIELDS(ObjEffect, pulseGreenTween, shootArrowsTween)
    BUTTONS(OnClickInfo)
}

static std::string HexOf(const Color& color)
{
    const auto digits = [](float channel) { return NumberText(int(channel * 255), "X2"); };
    return "#" + digits(color.r) + digits(color.g) + digits(color.b);
}

void RosterSuperstarDetailStatTileController::OnCreated() { deltaValueColorHex = HexOf(deltaValueColor); }

void RosterSuperstarDetailStatTileController::Populate(Look look, int shown, int delta)
{
    animateValueRoutine.Stop();
    Switch(ObjEffect, false);
    animValueColorHex = HexOf(HSVColorUtility::HSVToRGB(
        Random::Between(animValueHueMin, animValueHueMax), Random::Between(0.83f, 0.89f), Random::Between(0.85f, 0.91f)));
    icon->SetSprite(look.icon);
    Write(title, look.title);
    isPercentage = look.isPercentage;
    SetOnInfoClick(std::move(look.onInfo));
    SetValue(shown, delta);
}

void RosterSuperstarDetailStatTileController::SetValue(int shown, int delta, bool useAnimColor)
{
    const std::string unit = isPercentage ? PercentSign() : "";
    std::string text = ZQXLocalization::GetFormattedNumber(shown) + unit;
    if (delta > 0)
        text += Format(" <color={0}>+{1}{2}</color>", useAnimColor ? animValueColorHex : deltaValueColorHex,
            ZQXLocalization::GetFormattedNumber(delta), unit);
    Write(value, text);
}

// ---- Counting

void RosterSuperstarDetailStatTileController::AnimateOriginalValue(
    Look look, int from, int to, Callback<> done, float duration, const Ref<RosterSuperstarDetailStatTileController>& positionCheck)
{
    Populate(std::move(look), from, to - from);
    Switch(ObjEffect, from < to);
    Start(from, to, std::move(done), duration, positionCheck);
}

void RosterSuperstarDetailStatTileController::Populate_HSF_StatTile(int shown, int delta)
{
    deltaValueColorHex = HexOf(deltaValueColor);
    animateValueRoutine.Stop();
    SetValue(shown, delta);
}

void RosterSuperstarDetailStatTileController::HSF_AnimateOriginalValue(int from, int delta, float duration)
{
    Populate_HSF_StatTile(from, delta);
    Start(from, from + delta, nullptr, duration, nullptr);
}

void RosterSuperstarDetailStatTileController::Start(
    int from, int to, Callback<> done, float duration, const Ref<RosterSuperstarDetailStatTileController>& positionCheck)
{
    animateValueRoutine = StartRoutine(CountUp(from, to, std::move(done), duration, positionCheck));
}

Routine RosterSuperstarDetailStatTileController::CountUp(
    int from, int to, Callback<> done, float duration, Ref<RosterSuperstarDetailStatTileController> positionCheck)
{
    if (from == to || duration <= 0) {
        SetValue(to, 0);
        co_await Seconds(duration);
        if (done) done();
        co_return;
    }
    const float speed = float(to - from) / duration;
    for (float current = float(from); current < float(to);) {
        co_await NextFrame();
        current = std::min(current + Clock::GameDelta() * speed, float(to));
        SetValue(ToInt(std::floor(current)), ToInt(std::ceil(float(to) - current)), true);
    }
    SetValue(to, 0);
    Switch(ObjEffect, false);
    if (positionCheck && positionCheck->GetObject().GetTransform().GetPosition().y > outOfSight) {
        if (pulseGreenTween) pulseGreenTween->StopAndReset();
    } else {
        PlayTween(pulseGreenTween);
    }
    co_await Until([this] { return !pulseGreenTween || !pulseGreenTween->AnyTweenPlaying(); });
    if (done) done();
}

void RosterSuperstarDetailStatTileController::PlayArrowTween(int shown, int delta)
{
    SetValue(shown, delta);
    if (delta > 0) PlayTween(shootArrowsTween);
}

void RosterSuperstarDetailStatTileController::SwapPivot(const Ref<Transform>& part)
{
    RectTransform& rect = part->GetObject().GetRectTransform();
    const bool toRight = rect.GetPivot().x != 1;
    rect.SetPivot({toRight ? 1.0f : 0.0f, rect.GetPivot().y});
    const Vector3 place = rect.GetLocalPosition();
    rect.SetLocalPosition({toRight ? 0.0f : 100.0f, place.y, place.z});
}

// ---- Info

void RosterSuperstarDetailStatTileController::SetOnInfoClick(Callback<> onClick)
{
    _OnInfoClick = std::move(onClick);
    Switch(infoButton, bool(_OnInfoClick));
}

void RosterSuperstarDetailStatTileController::OnClickInfo()
{
    if (_OnInfoClick) _OnInfoClick();
}
