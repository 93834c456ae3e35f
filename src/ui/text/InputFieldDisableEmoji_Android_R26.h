#pragma once
#include "engine/ui/CharacterFilter.h"
#include "engine/ui/InputField.h"

// Keeps emoji, and everything else that takes two UTF-16 units, from being typed into the field on its object.
class InputFieldDisableEmoji_Android_R26 : public Component, public CharacterFilter {
    COMPONENT(InputFieldDisableEmoji_Android_R26, Component)
public:
    char16_t FilterCharacter(const std::string& text, int position, char16_t added) override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    bool init = false;
};
