#pragma once
#include "core/Language.h"
#include "engine/system/Device.h"

// The device's language for a test. As the first base of a fixture it is set before the game begins.
struct InGerman {
    InGerman() { Speak(SystemLanguage::German); }
    ~InGerman() { Speak(SystemLanguage::English); }
    static void Speak(SystemLanguage language)
    {
        Device::Facts().language = language;
        Language::Restart();
    }
};
