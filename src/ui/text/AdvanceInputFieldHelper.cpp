#include "ui/text/AdvanceInputFieldHelper.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/ScreenKeyboard.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

DESCRIBE(AdvanceInputFieldHelper)
{
    FIELDS(placeHolderText)
    OPTIONAL_FIELDS(inputRect)
}

void AdvanceInputFieldHelper::OnCreated()
{
    inputField = GetComponent<InputField>();
    if (inputField && !inputRect) inputRect = GetComponent<RectTransform>();
}

void AdvanceInputFieldHelper::OnFirstFrame()
{
    if (!inputField) return;
    parentCanvas = GetComponentAbove<Canvas>();
    inputField->begun += Bind(this, &AdvanceInputFieldHelper::OnMessageInputBeginEdit);
    inputField->ended += Bind(this, &AdvanceInputFieldHelper::OnMessageInputEndEdit);
    if (inputField->placeholder) inputField->placeholder->SetText(ZQXLocalization::Get(placeHolderText));
    ScreenKeyboard::onHeightChanged += Bind(this, &AdvanceInputFieldHelper::OnKeyboardHeightChanged);
}

void AdvanceInputFieldHelper::OnDestroyed()
{
    ScreenKeyboard::onHeightChanged -= Bind(this, &AdvanceInputFieldHelper::OnKeyboardHeightChanged);
    if (!inputField) return;
    inputField->begun.Clear();
    inputField->ended.Clear();
}

void AdvanceInputFieldHelper::PlaceAboveKeyboard()
{
    if (inputRect && parentCanvas)
        inputRect->SetAnchoredPosition({inputRect->GetAnchoredPosition().x, keyboardHeight / parentCanvas->GetScaleFactor()});
}

void AdvanceInputFieldHelper::OnKeyboardHeightChanged(int height)
{
    keyboardHeight = float(height);
    if (inputField && inputField->IsFocused()) PlaceAboveKeyboard();
}

void AdvanceInputFieldHelper::OnMessageInputBeginEdit()
{
    if (!inputRect) return;
    originalMessageInputPosition = inputRect->GetAnchoredPosition();
    if (ScreenKeyboard::IsVisible()) PlaceAboveKeyboard();
}

void AdvanceInputFieldHelper::OnMessageInputSizeChanged(Vector2)
{
    if (ScreenKeyboard::IsVisible()) PlaceAboveKeyboard();
}

void AdvanceInputFieldHelper::OnMessageInputEndEdit(const std::string&)
{
    if (inputRect) inputRect->SetAnchoredPosition(originalMessageInputPosition);
}
