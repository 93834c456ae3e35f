#include "battle/hud/PinMeterTile_R33.h"

#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PinMeterTile_R33)
{
    FIELDS(GoBlueTween, GoRedTween, GoGlowBlueTween, GoGlowRedTween, KickoutOnBlueTween, KickoutOnRedTween, imgAll, imgBlue, imgRed,
        objToDisable)
}

void PinMeterTile_R33::ShowOnly(const Ref<Image>& shown)
{
    for (const Ref<Image>& image : imgAll)
        if (image) image->SetColor(image->GetColor().WithAlpha(image == shown ? 1.0f : 0.0f));
}

void PinMeterTile_R33::PlayGlowBlue()
{
    if (GoGlowBlueTween) GoGlowBlueTween->PlayWithCallback(Bind(this, &PinMeterTile_R33::SetBlue));
}

void PinMeterTile_R33::PlayGlowRed()
{
    if (GoGlowRedTween) GoGlowRedTween->PlayWithCallback(Bind(this, &PinMeterTile_R33::SetRed));
}

void PinMeterTile_R33::KickoutOnBlue()
{
    SetBlue();
    PlayTween(KickoutOnBlueTween);
}

void PinMeterTile_R33::KickoutOnRed()
{
    SetRed();
    PlayTween(KickoutOnRedTween);
}

void PinMeterTile_R33::StopTweenAndReset()
{
    for (const Ref<UITweenController>& tween :
        {GoGlowBlueTween, GoGlowRedTween, GoBlueTween, GoRedTween, KickoutOnBlueTween, KickoutOnRedTween})
        if (tween) tween->StopAndReset();
}

void PinMeterTile_R33::DisableObjects()
{
    for (const Ref<SceneObject>& object : objToDisable) Switch(object, false);
}
