#include "items/belts/R41_UpdateEffectFontSize.h"

#include "core/OptionalFields.h"
#include "engine/core/Numbers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(R41_UpdateEffectFontSize)
{
    FIELDS(valEffectName, valEffect, effectTextParent)
    OPTIONAL_FIELDS(listTextNeedUpdate, padding, minFontSize, updateWidth)
}

void R41_UpdateEffectFontSize::OnFrame()
{
    if (valEffectName->GetText() == mPrevText && valEffect->GetText() == mPrevText1) return;
    if (effectTextParent->GetSize().x <= 0) return; // it has no place yet
    AdjustSizeForString();
    mPrevText = valEffectName->GetText();
    mPrevText1 = valEffect->GetText();
}

void R41_UpdateEffectFontSize::AdjustSizeForString()
{
    if (mOriginalFontSize == 0) mOriginalFontSize = valEffectName->GetFontSize();
    List<Ref<Text>> labels = listTextNeedUpdate;
    labels.AddAll(List<Ref<Text>>({valEffectName, valEffect}));
    float needed = 0;
    for (const Ref<Text>& label : labels)
        if (label->GetObject().IsActive()) needed += label->GetPreferredWidth(label->GetText(), mOriginalFontSize) + padding;
    const float share = std::min(1.0f, effectTextParent->GetSize().x / std::max(needed, 1.0f));
    const int size = std::max(minFontSize, ToInt(std::floor(share * float(mOriginalFontSize))));
    for (const Ref<Text>& label : labels) label->SetFontSize(size);
    if (!updateWidth) return;
    const auto moveTo = [this, size](const Ref<Text>& label, float end) { // -1 for the left one, 1 for the right one
        const float width = label->GetPreferredWidth(label->GetText(), size);
        RectTransform& place = label->GetObject().GetRectTransform();
        place.SetWidth(width);
        place.SetLocalPosition({end * (effectTextParent->GetSize().x - width) / 2, place.GetLocalPosition().y, 0});
    };
    moveTo(valEffectName, -1);
    moveTo(valEffect, 1);
}
