#include "items/belts/plates/NonBuffRuneEffectTile_R39.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneSetData.h"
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
    if (effect) BeltRuneManager_R39::GetBeltRuneManager()->LoadODL(effect->Texture, icon, /*cacheImage=*/true);
    GetObject().SetActive(bool(effect));
}

void NonBuffRuneEffectTile_R39::OnShowTooltipClicked()
{
    const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
    if (!effect || !tooltip) return;
    tooltip->Show(Ref<SceneObject>(&GetObject()), {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 250},
        Format("{0} ({1})", ZQXLocalization::Get(tooltipName), ZQXLocalization::Get(effect->GetDesc(1))));
}

bool NonBuffRuneEffectTile_R39::ShowBonuses(
    const BeltItem_R39& belt, const Ref<NonBuffRuneEffectTile_R39>& ownBonus, const List<Ref<NonBuffRuneEffectTile_R39>>& setBonuses)
{
    const Ptr<NonBuffRuneEffectData> own = belt.beltBonus ? belt.beltBonus->EffectData() : nullptr;
    ownBonus->Populate(own, own ? belt.beltBonus->Name() : "");
    size_t place = 0;
    for (const auto& [set, count] : belt.RuneSets)
        for (int i = 0; i < count && place < setBonuses.size(); ++i) setBonuses[place++]->Populate(set->RuneSetEffectData(), set->Name());
    for (size_t i = place; i < setBonuses.size(); ++i) setBonuses[i]->Populate(nullptr, "");
    return own || place > 0;
}
