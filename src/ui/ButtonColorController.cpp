#include "ui/ButtonColorController.h"

#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(ButtonColorController)
{
    FIELDS(mButton, NormalColor, DisabledColor, ColorTintTime)
    FIELD(mImages).Optional();
    FIELD(mTexts).Optional();
}

void ButtonColorController::OnFirstFrame()
{
    if (mButton) mButtonStatus = mButton->IsInteractable();
    Paint(mButtonStatus ? NormalColor : DisabledColor);
}

void ButtonColorController::OnFrame()
{
    if (!mButton || mButton->IsInteractable() == mButtonStatus) return;
    mButtonStatus = mButton->IsInteractable();
    mTimer = 0;
    mColor1 = mButtonStatus ? DisabledColor : NormalColor;
    mColor2 = mButtonStatus ? NormalColor : DisabledColor;
    StartRoutine(Fade());
}

void ButtonColorController::Paint(Color color)
{
    for (const Ref<Image>& image : mImages) {
        if (image) image->SetColor(color);
    }
    for (const Ref<Text>& text : mTexts) {
        if (text) text->SetColor(color);
    }
}

Routine ButtonColorController::Fade()
{
    while (mTimer < ColorTintTime) {
        Paint(Lerp(mColor1, mColor2, std::sin(mTimer / ColorTintTime * kPi * 0.5f)));
        mTimer += Clock::GameDelta();
        co_await NextFrame();
    }
    Paint(mColor2);
}
