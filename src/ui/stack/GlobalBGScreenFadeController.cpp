#include "ui/stack/GlobalBGScreenFadeController.h"

#include "ui/stack/Backdrop.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "ui/tweens/TweenColor.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GlobalBGScreenFadeController)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/GlobalBackground");
    FIELDS(DarkenTween, BrightenTween, NormalBackgroundSprite, VipBackgroundSprite, BackgroundImage)
}

void GlobalBGScreenFadeController::OnCreated()
{
    Singleton::OnCreated();
    if (DarkenTween) DarkColorTween = DarkenTween->GetComponent<TweenColor>();
    if (BrightenTween) BrightenColorTween = BrightenTween->GetComponent<TweenColor>();
}

const Color& GlobalBGScreenFadeController::Prepare(const Ref<UITweenController>& controller, float duration, bool isVipBackground)
{
    if (BackgroundImage) BackgroundImage->SetSprite(isVipBackground ? VipBackgroundSprite : NormalBackgroundSprite);
    for (const Ref<UITweener>& tween : controller->Tweens()) tween->duration = duration;
    return isVipBackground ? vipBackgroundColor : defaultBackgroundColor;
}

void GlobalBGScreenFadeController::DarkenPanel(Callback<> callback, float duration, bool isVipBackground)
{
    const Color& color = Prepare(DarkenTween, duration, isVipBackground);
    if (DarkColorTween) DarkColorTween->from = color;
    DarkenTween->PlayWithCallback(Bind(this, [callback](GlobalBGScreenFadeController& self) {
        callback();
        self.BrightenTween->Play();
    }));
}

void GlobalBGScreenFadeController::BrightenPanel(Callback<> callback, float duration, bool isVipBackground)
{
    const Color& color = Prepare(BrightenTween, duration, isVipBackground);
    if (BrightenColorTween) BrightenColorTween->to = color;
    BrightenTween->PlayWithCallback(std::move(callback));
}

bool GlobalBGScreenFadeController::IsAnimationActive() const { return DarkenTween->AnyTweenPlaying() || BrightenTween->AnyTweenPlaying(); }

void GlobalBGScreenFadeController::SetShown(bool shown)
{
    if (BackgroundImage) BackgroundImage->GetObject().SetActive(shown);
    Backdrop::SetAllShown(shown);
}
