#pragma once
#include "ui/stack/UIScreen.h"

class FactionMerchItemData;

// One item of the faction's store, to be bought.
class MerchStoreItemDetails : public UIScreen {
    COMPONENT(MerchStoreItemDetails, UIScreen)
public:
    void Setup() override;
    void OnClickBuy();

    Ptr<FactionMerchItemData> merchItem;
};
