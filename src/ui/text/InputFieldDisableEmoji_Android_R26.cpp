#include "ui/text/InputFieldDisableEmoji_Android_R26.h"

DESCRIBE(InputFieldDisableEmoji_Android_R26) {}

char16_t InputFieldDisableEmoji_Android_R26::FilterCharacter(const std::string&, int, char16_t added)
{
    return added >= 0xD800 && added <= 0xDFFF ? 0 : added;
}

void InputFieldDisableEmoji_Android_R26::OnFirstFrame()
{
    Ref<InputField> field = GetComponent<InputField>();
    if (!field || std::exchange(init, true)) return;
    field->AddFilter(this);
}

void InputFieldDisableEmoji_Android_R26::OnDestroyed()
{
    if (Ref<InputField> field = GetComponent<InputField>()) field->RemoveFilter(this);
}
