#pragma once
#include "core/Singleton.h"
#include "engine/core/Any.h"
#include "engine/core/Routine.h"

class Canvas;

// The store screen.
class StoreMain : public Singleton<StoreMain> {
    COMPONENT(StoreMain, Singleton<StoreMain>)
public:
    static bool IsShown();
    void ForceEnable() { isEnableFuncCalled = true; }
    void OnFocusManually(); // a screen above it has gone
    void RefreshTab(bool keepOfferScrollerPos);
    void OnClickTab(const std::string& tab);
    Routine ScrollToCashOrCoinSection(bool isCash);
    void OnPlayerClickNewOffer(const std::string& offerID); // reported when the store closes
    static void OfferConfirmModalCallback(const Any& offer);
    static void SidebarOpenOfferModal(const std::string& offerID); // asks before an offer is bought
    // Shows the player's offer that holds most of an item, for buying it there. None without such an offer.
    static Ref<SceneObject> AddBestOffer(const std::string& itemID, const Ref<SceneObject>& parent);

    Ref<Canvas> thisCanvas;
    bool isEnableFuncCalled = false;
    bool isStartFuncCalled = false;
    bool IsStoreMenuActive = false;
    List<std::string> newOffersIDSeen, newOffersIDClicked;
    List<bool> newOffersIDClickedBool;
};
