#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Button;
class InputField;
class RewardEntry;

// Here the player types a code that brings presents. Parameter: "promoCodeFromDeeplink", the code that a link has brought.
class PromoCodeUIController : public UIScreen {
    COMPONENT(PromoCodeUIController, UIScreen)
public:
    static bool CheckInputCode(std::string_view text); // whether it looks like one

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickRedeem();

    void HandleOnRedeemSuccess(const List<Ptr<RewardEntry>>& rewards);
    static void HandleOnInvalidCode(int errorCode);

private:
    void HandleOnInputPromoCodeChanged(const std::string& text);

    Ref<Button> buttonRedeem;
    Ref<InputField> promoCodeInputField;
};
