#include "gacha/opening/GuideTextController.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GuideTextController) { FIELDS(guideText, GuideText_Show) }

static std::string TapToOpenText() { return ZQXLocalization::Get("!!GACHA_UI_TAP_TO_OPEN"); }
static std::string TapMoreToOpenText() { return ZQXLocalization::Get("!!GACHA_UI_TAP_MORE_TO_OPEN"); }

void GuideTextController::InitGuideText()
{
    UserDidTap = false;
    Write(guideText, TapToOpenText());
    StartRoutine(ShowInNextFrame());
}

Routine GuideTextController::ShowInNextFrame()
{
    co_await Seconds(0);
    if (!UserDidTap) Switch(guideText, true);
}

void GuideTextController::OnShowGuideText(bool firstTime, bool didRevealSuperStar)
{
    if (didRevealSuperStar) {
        Write(guideText, TapToOpenText());
        Switch(guideText, false);
        if (GuideText_Show) GuideText_Show->ResetToBeginning();
        UserDidTap = false;
        return;
    }
    Switch(guideText, true);
    PlayTween(GuideText_Show);
    Write(guideText, firstTime ? TapToOpenText() : TapMoreToOpenText());
}

void GuideTextController::OnHideGuideText()
{
    Switch(guideText, false);
    UserDidTap = true;
}
