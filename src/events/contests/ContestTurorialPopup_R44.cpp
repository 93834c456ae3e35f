#include "events/contests/ContestTurorialPopup_R44.h"

#include "core/OptionalFields.h"
#include "ui/TemplateParts.h"

DESCRIBE(ContestTurorialPopup_R44)
{
    TEMPLATE("Prefabs/frontEnd_tutorial_contest_r44");
    FIELDS(listStep)
    OPTIONAL_FIELDS(showStep2Tween, showStep3Tween)
}

Routine ContestTurorialPopup_R44::PushRoutine(Ptr<ScreenInfo> info)
{
    ShowStep(info ? info->TryGet<int>("tab") : 0);
    return UIScreen::PushRoutine(std::move(info));
}

void ContestTurorialPopup_R44::ShowStep(int index)
{
    for (int i = 0; i < listStep.Count(); ++i) Switch(listStep[size_t(i)], i == index);
    if (index == 1) PlayTween(showStep2Tween);
    if (index != 2) return;
    PlayTween(showStep3Tween);
}
