#pragma once
#include "net/HubEvent.h"
#include "ui/stack/UIScreen.h"

class Button;
class InputField;

// Something that a code has brought.
struct PromoCodeRewardResponse {
    void LoadFromDict(const Value& record);

    std::string itemID;
    int quantity = 0;
};

namespace ICMultiplayerEvent {
inline HubEvent<const List<PromoCodeRewardResponse>&> onRedeemPromoCodeSuccess;
}

// Here the player types a code that brings presents. Parameter: "promoCodeFromDeeplink", the code that a link has brought.
class PromoCodeUIController : public UIScreen {
    COMPONENT(PromoCodeUIController, UIScreen)
public:
    static bool CheckInputCode(std::string_view text); // whether it looks like one

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnClickRedeem();

    void HandleOnRedeemSuccess(const List<PromoCodeRewardResponse>& granted);
    static void HandleOnInvalidCode(int errorCode);

private:
    void HandleOnInputPromoCodeChanged(const std::string& text);

    Ref<Button> buttonRedeem;
    Ref<InputField> promoCodeInputField;
};
