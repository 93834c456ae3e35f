#include "ui/UIEffectButton.h"

#include "core/OptionalFields.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Text.h"

DESCRIBE(UIEffectButton) { OPTIONAL_FIELDS(buttonEffect, buttonTxt, buttonTextEffectColor) }

void UIEffectButton::OnCreated()
{
    if (buttonTxt) lastButtonTextColor = buttonTxt->GetColor();
}

void UIEffectButton::SetEnabled(bool enabled)
{
    if (buttonEffect) buttonEffect->SetComponentEnabled(enabled);
    if (buttonTxt) buttonTxt->SetColor(enabled ? buttonTextEffectColor : lastButtonTextColor);
}
