#include "ui/stack/UITabScreen.h"

#include "engine/core/Completion.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UITabScreen)
{
    LOOK("TabScreen");
    FIELDS(introTween, outroTween)
}

void UITabScreen::Intro() { PlayTween(introTween, Bind(this, &UITabScreen::OnIntroFinished)); }

void UITabScreen::Outro(Callback<> onFinished)
{
    auto finish = [onFinished, page = Ref(&GetObject())](UITabScreen& self) {
        onFinished();
        self.Cleanup();
        DestroySoon(page); // its screen may have gone first
    };
    if (outroTween) outroTween->PlayWithCallback(Completion<>(Bind(this, finish))); // the next page waits for it
    else finish(*this);
}

bool UITabScreen::AnyTweenPlaying() const
{
    return (introTween && introTween->AnyTweenPlaying()) || (outroTween && outroTween->AnyTweenPlaying());
}
