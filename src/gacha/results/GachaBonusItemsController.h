#pragma once
#include "gacha/results/PromoCodeRewardUIController.h"

// What a draw has brought on top. The summary follows.
class GachaBonusItemsController : public PromoCodeRewardUIController {
    COMPONENT(GachaBonusItemsController, PromoCodeRewardUIController)
public:
    void OnClickClaim() override;
    void MenuHideFunc() override;
};
