#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"

class Image;
class Sprite;
class TweenColor;
class UITweenController;

// The background that all screens share: it darkens behind some of them.
class GlobalBGScreenFadeController : public Singleton<GlobalBGScreenFadeController> {
    COMPONENT(GlobalBGScreenFadeController, Singleton<GlobalBGScreenFadeController>)
public:
    // Dark, then the callback, then bright again.
    void DarkenPanel(Callback<> callback, float duration, bool isVipBackground);
    void BrightenPanel(Callback<> callback, float duration, bool isVipBackground);
    bool IsAnimationActive() const;
    void SetShown(bool shown); // not where the world is seen

    void OnCreated() override;

private:
    const Color& Prepare(const Ref<UITweenController>& tween, float duration, bool isVipBackground);

    Ref<UITweenController> DarkenTween, BrightenTween;
    Ref<TweenColor> DarkColorTween, BrightenColorTween;
    Ptr<Sprite> NormalBackgroundSprite, VipBackgroundSprite;
    Ref<Image> BackgroundImage;
    Color defaultBackgroundColor = Color::FromBytes(0x96, 0x94, 0x94), vipBackgroundColor;
};
