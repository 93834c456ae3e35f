#include "ui/ButtonColorController.h"

#include "core/OptionalFields.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

DESCRIBE(ButtonColorController)
{
    FIELDS(mButton, NormalColor, DisabledColor, ColorTintTime)
    OPTIONAL_FIELDS(mImages, mTexts)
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
    m_fade.Stop();
    m_fade = StartRoutine(mButtonStatus ? Fade(DisabledColor, NormalColor) : Fade(NormalColor, DisabledColor));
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

Routine ButtonColorController::Fade(Color from, Color to)
{
    for (float elapsed = 0; elapsed < ColorTintTime;) {
        Paint(Lerp(from, to, std::sin(elapsed / ColorTintTime * kPi * 0.5f)));
        elapsed += Clock::GameDelta();
        co_await NextFrame();
    }
    Paint(to);
}
