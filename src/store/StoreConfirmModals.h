#pragma once
#include "core/Singleton.h"

class Canvas;

// The questions before a purchase.
class StoreConfirmModals : public Singleton<StoreConfirmModals> {
    COMPONENT(StoreConfirmModals, Singleton<StoreConfirmModals>)
public:
    int GetStoreConfirmModalLayer();
    void OnClickOffersClose();
    void OnClickGoldClose();

    Ref<Canvas> thisCanvas;
    int storeOrder = 0; // position of the offer in the store
};
