#include "devtools/DebugTextInput.h"

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(DebugTextInput) { FIELDS(header, buttonClose, textInput) }

void DebugTextInput::OnCreated()
{
    textInput->ended += Bind(this, [](DebugTextInput& self, const std::string& text) {
        if (!self.textInput->WasCanceled()) self.onTextInputEvent(text);
    });
    buttonClose->clicked += Bind(this, &DebugTextInput::Close);
    Close();
}

bool DebugTextInput::Open(const std::string& label, const std::string& text)
{
    if (GetObject().IsActiveItself()) return false;
    Write(header, label);
    textInput->SetText(text);
    GetObject().SetActive(true);
    return true;
}

const std::string& DebugTextInput::inputText() const { return textInput->GetText(); }
