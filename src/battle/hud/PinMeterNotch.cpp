#include "battle/hud/PinMeterNotch.h"

#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PinMeterNotch)
{
    FIELDS(notchImage, matchCountText, showComboCountTween, hideComboCountTween, showPinStateActiveTween, hidePinStateActiveTween)
}

void PinMeterNotch::Init(bool isPinned, Color color)
{
    pinned = isPinned;
    if (notchImage) notchImage->SetColor(color);
    UpdateMatchCountText(0);
}

void PinMeterNotch::UpdateMatchCountText(int count) { Write(matchCountText, count < 1 ? "" : "X" + Grouped(count)); }

void PinMeterNotch::ShowMatchCount(int matchCount, bool flipped)
{
    mShowMatchRot.Stop();
    mShowMatchRot = StartRoutine(ShowMatchCountRoutine(matchCount, flipped));
}

Routine PinMeterNotch::ShowMatchCountRoutine(int matchCount, bool flipped)
{
    GetTransform().SetLocalScale({flipped ? -1.0f : 1.0f, 1, 1});
    UpdateMatchCountText(pinned ? 0 : matchCount);
    if (!matchCountShown) PlayTween(pinned ? showPinStateActiveTween : showComboCountTween);
    matchCountShown = true;
    if (pinned) co_return;
    co_await Seconds(1);
    HideMatchCount();
}

void PinMeterNotch::HideMatchCount()
{
    mShowMatchRot.Stop();
    if (std::exchange(matchCountShown, false)) PlayTween(pinned ? hidePinStateActiveTween : hideComboCountTween);
}
