#include "battle/hud/PinMeterProgress_R33.h"

#include "engine/core/Numbers.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/TweenImageFill.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/UITweenController.h"

static constexpr double kDelayBetweenPlays = 0.08;

DESCRIBE(PinMeterProgress_R33)
{
    FIELDS(rectProgress, imgProgress, txtProgress, tweenPosition, tweenImgFill, kickoutinContainer, kickoutinGO, kickoutGO, progressTween)
}

void PinMeterProgress_R33::Init(int total)
{
    Write(txtProgress, Grouped(total));
    if (kickoutinContainer) Layout::Rebuild(*kickoutinContainer);
    Switch(kickoutinContainer, false);
    Switch(kickoutGO, false);
    Switch(kickoutinGO, true); // an earlier kick-out has taken it away
    if (imgProgress) imgProgress->SetFillAmount(1);
}

void PinMeterProgress_R33::Play(int current, int total)
{
    if (GetObject().IsActive()) StartRoutine(Playing(current, total));
    else Show(current, total);
}

Routine PinMeterProgress_R33::Playing(int current, int total)
{
    const double now = Clock::Game(), wait = m_PlayTime - now;
    m_PlayTime = std::max(m_PlayTime, now) + kDelayBetweenPlays;
    if (wait > 0) co_await Seconds(wait);
    Show(current, total);
}

void PinMeterProgress_R33::Show(int current, int total)
{
    const float filled = total > 0 ? std::clamp(float(current) / float(total), 0.0f, 1.0f) : 0;
    if (tweenPosition && rectProgress) {
        const float width = rectProgress->GetSize().x;
        tweenPosition->from.x = tweenPosition->to.x = (1 - filled) * width - width / 2;
    }
    if (tweenImgFill && imgProgress) {
        tweenImgFill->from = imgProgress->GetFillAmount();
        tweenImgFill->to = filled;
    }
    PlayTween(progressTween);
    Write(txtProgress, Grouped(current));
    Switch(kickoutGO, current == 0);
    Switch(kickoutinGO, current != 0);
}
