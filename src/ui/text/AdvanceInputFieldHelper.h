#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Canvas;
class InputField;
class RectTransform;

// Keeps a field just above the on-screen keyboard while it is edited.
class AdvanceInputFieldHelper : public Component {
    COMPONENT(AdvanceInputFieldHelper, Component)
public:
    std::string placeHolderText;  // a key of the texts
    Ref<RectTransform> inputRect; // what moves; the field itself unless it is set
    Ref<InputField> inputField;
    Ref<Canvas> parentCanvas;
    float keyboardHeight = 0; // pixels

    void OnKeyboardHeightChanged(int height);
    void OnMessageInputBeginEdit();
    void OnMessageInputEndEdit(const std::string& text);
    void OnMessageInputSizeChanged(Vector2 size);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void PlaceAboveKeyboard();
    Vector2 originalMessageInputPosition;
};
