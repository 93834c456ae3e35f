#include "events/contests/ContestTurorialPopup_R44.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "engine/core/Numbers.h"
#include "tutorial/lessons/LessonWords.h"
#include "ui/TemplateParts.h"

using Popup = ContestTurorialPopup_R44;

DESCRIBE(ContestTurorialPopup_R44)
{
    TEMPLATE("Prefabs/frontEnd_tutorial_contest_r44");
    FIELDS(listStep)
    OPTIONAL_FIELDS(showStep2Tween, hideStep2Tween, showStep3Tween)
}

Routine Popup::PushRoutine(Ptr<ScreenInfo> info)
{
    ShowStep(info ? info->TryGet<int>("tab") : 0);
    return UIScreen::PushRoutine(std::move(info));
}

void Popup::ShowStep(int index)
{
    for (int page = 0; page < listStep.Count(); ++page) Switch(listStep[size_t(page)], page == index);
    if (index == 1) PlayTween(showStep2Tween);
    if (index != 2) return;
    PlayTween(hideStep2Tween);
    PlayTween(showStep3Tween);
}

// ---- For the lesson

static void ShowPage(TutorialController&, const std::string& text)
{
    int page = -1;
    TryParseNumber(text, page);
    if (const Ref<Popup> popup = FindOnStack<Popup>()) popup->ShowStep(page);
    else UIManager::Instance()->QueuePush(Popup::kShortName, New<ScreenInfo>(ScreenInfo{{"tab", page}}), /*showOnTop=*/true);
}

static void ClosePopup(TutorialController&, const std::string&)
{
    if (const Ref<Popup> popup = FindOnStack<Popup>()) popup->CloseScreen();
}

static const LessonActions s_actions{{"R44Step9", ShowPage}, {"R44EndTutorial", ClosePopup}};
