#pragma once
#include "core/Singleton.h"
#include "ui/stack/UIScreen.h"

class Camera;
class OffersData;
class RewardEntry;
class StoreData;
class Text;
class ZQXIAPProduct;

// Presents one offer for money as a sale: its first bonus large, the others below.
//
//     "offer": Ptr<OffersData>
class SalesOfferPopupController : public UIScreen {
    COMPONENT(SalesOfferPopupController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_sales_offer";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate(const Ptr<OffersData>& offer);
    void UpdatePrice(const std::string& price);
    void OnClickBuy();
    void OnClickClose() { Hide(); }
    void Hide();

    void OnFrame() override;
    void OnDisabled() override;

    // Parts of the template
    Ref<UITweenController> ShowTween, HideTween;
    Ref<SceneObject> gridTileTemplate, TileGrid, largeTileTemplate, SingleTileSlot;
    Ref<Text> OfferPrice, OfferName, OfferDescription, HardCurrencyAmountLabel;

private:
    void ListenToStore(bool listens);
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void OnRewarded(bool isOwn);
    void OnIncompletePurchases(bool success);
    Routine TellThereAreNoProducts();

    Ptr<OffersData> mOffer;
    Ptr<StoreData> m_package;
    bool m_listens = false, m_isLeaving = false;
};

// Makes the popup apart from the stack, for trying it.
class SalesOfferPopupControllerLoader : public Singleton<SalesOfferPopupControllerLoader> {
    COMPONENT(SalesOfferPopupControllerLoader, Singleton<SalesOfferPopupControllerLoader>)
public:
    Ref<SalesOfferPopupController> GetController();
    void DestroyController();

    void OnFrame() override;

    Ref<Camera> UICameraFromScene;
    Ref<SalesOfferPopupController> theController;
    std::string templatePath = "Prefabs/frontEnd_sales_offer";
    bool DebugSalesPopup = false; // makes it in the next frame
};

// A reward of the sale.
class SalesOfferTileScript : public Component {
    COMPONENT(SalesOfferTileScript, Component)
public:
    void Populate(const Ptr<RewardEntry>& entry);

    Ref<SceneObject> RewardTileSpawnPoint;
    Ref<Text> ItemNameNoDesc;
    bool isSingle = false; // the large one
};
