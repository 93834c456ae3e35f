#pragma once
#include "core/Singleton.h"
#include "engine/core/Any.h"
#include "engine/core/Event.h"
#include "engine/core/Ptr.h"

class Canvas;
class OffersData;

// The questions before a purchase.
class StoreConfirmModals : public Singleton<StoreConfirmModals> {
    COMPONENT(StoreConfirmModals, Singleton<StoreConfirmModals>)
public:
    void Show(Callback<const Any&> confirmed, const Ptr<OffersData>& offer, const std::string& product);
    int GetStoreConfirmModalLayer();
    void OnClickOffersClose();
    void OnClickGoldClose();

    Ref<Canvas> thisCanvas;
    int storeOrder = 0; // position of the offer in the store
};

struct StoreConfirmModalEvent {
    static inline Event<> onCloseStoreConfirmPopup;
};
