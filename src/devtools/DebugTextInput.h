#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class Button;
class InputField;
class Text;

// Asks a developer for a text.
class DebugTextInput : public Component {
    COMPONENT(DebugTextInput, Component)
public:
    bool Open(const std::string& label, const std::string& text); // false while it is shown already
    void Close() { GetObject().SetActive(false); }
    const std::string& inputText() const;

    Ref<Text> header;
    Ref<Button> buttonClose;
    Ref<InputField> textInput;
    Event<const std::string&> onTextInputEvent; // not when the editing was given up

    void OnCreated() override;
};
