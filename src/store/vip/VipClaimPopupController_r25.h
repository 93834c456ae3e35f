#pragma once
#include "ui/stack/UIScreen.h"

class Text;

// Offers a player the first VIP points.
class VipClaimPopupController_r25 : public UIScreen {
    COMPONENT(VipClaimPopupController_r25, UIScreen)
public:
    void Setup() override;
    void Claim();

    static inline bool isRetry = false; // the server asks for the claim once more

private:
    Ref<Text> vipPointLabel;
};
