#include "tutorial/NewbieModularTutorialUI_r33.h"

#include "engine/core/Text.h"
#include "tutorial/guide/GuideTexts.h"
#include "tutorial/guide/HandController_r33.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "ui/TemplateParts.h"

DESCRIBE(NewbieModularTutorialUI_r33) { FIELDS(swipe) }

void NewbieModularTutorialUI_r33::ShowDialog(const NewbieModularFTUEData& step, Callback<> shown)
{
    if (step.DialogText.empty()) {
        Hush();
        return shown();
    }
    constexpr float kBelowPinMeter = -490;
    static constexpr float kHeights[] = {kTop, kMiddle, kBelowPinMeter}; // by ModularDialogPosition
    Say(!step.SSActorPrefab.empty() ? Speaker(step.DialogType) : Speaker::Nobody, kHeights[int(step.DialogPosition)],
        {.text = GuideSentence(step.DialogText),
            .group = step.SSGroupId,
            .gesture = step.SSAnimTrigger,
            .waitsForTap = step.ExitCondition == ModularFTUEAction::onTap},
        std::move(shown));
}

void NewbieModularTutorialUI_r33::ShowOverlay(const std::string& wanted)
{
    const size_t colon = wanted.find(':');
    DarkenAll(colon == wanted.npos);
    Darken(colon == wanted.npos ? GuidedTarget() : GuidedTarget(std::string(Trim(wanted.substr(colon + 1)))));
}

void NewbieModularTutorialUI_r33::HideAll()
{
    Hush();
    StopPointing();
    HideArrows();
    DarkenAll(false);
    TakeEveryTap(false);
    swipe->HideHandAnimation();
}
