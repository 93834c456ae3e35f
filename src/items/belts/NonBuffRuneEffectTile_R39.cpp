#include "items/belts/NonBuffRuneEffectTile_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "items/belts/RuneEffectData.h"
#include "ui/popups/UIToolTipController.h"

DESCRIBE(NonBuffRuneEffectTile_R39)
{
    TEMPLATE("Prefabs/Runes/SetEffect");
    FIELDS(icon)
    BUTTONS(OnShowTooltipClicked)
}

void NonBuffRuneEffectTile_R39::Populate(const Ptr<NonBuffRuneEffectData>& shown, const std::string& name)
{
    effect = shown;
    tooltipName = name;
    if (!icon) return;
    if (effect) ZQXResourceManager::LoadOnDemandLooseTextureToImage(effect->Texture, icon);
    GetObject().SetActive(bool(effect));
}

void NonBuffRuneEffectTile_R39::OnShowTooltipClicked()
{
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!effect || !tooltip) return;
    tooltip->Show(Ref<SceneObject>(&GetObject()), {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 250},
        Format("{0} ({1})", ZQXLocalization::Get(tooltipName), ZQXLocalization::Get(effect->GetDesc(1))));
}
