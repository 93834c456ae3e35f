#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "superstars/Forward.h"

// The popup that says that tokens are missing for the next step of a superstar, and offers a bag that holds some.
class TokenOffer {
public:
    static void Show(const WrestlerItem& superstar, Callback<> onOk, const Ref<SceneObject>& tileTemplate = nullptr);

private:
    static void Fill(const std::string& bagID, const Ref<SceneObject>& tileTemplate);
};
