#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class PlayerSubsData;
class StoreData;
class Text;
class UISubsPrivilegeContent;
class WrestlerItem;
class ZQXIAPProduct;
enum class PurchaseResult : int;

// Tells a player whose subscription or VIP time has run out what is lost, and offers to renew it.
class SubscriptionWarningPopupController : public UIScreen {
    COMPONENT(SubscriptionWarningPopupController, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_vip_subscription_warning_popup";

    static void CheckWarningPopup(); // opens it if it is time; the home asks

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Back() override { OnClickedClose(); } // or the home would ask again at once
    void OnClickSubscribe();
    void OnClickedClose();

    // Takes superstars that the player may not use any more out of the entourages of others. The server has done the same.
    static void RemoveJQVSFromTrainersOnClient();
    static void RemoveTrainerOfTrainee(const WrestlerItem& trainer, WrestlerItem& trainee);

private:
    static Ptr<PlayerSubsData> LastRecord();
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void onOfferPurchaseComplete(PurchaseResult result);

    Ptr<PlayerSubsData> mPlayerSubsData;
    Ptr<StoreData> mStoreData; // what a renewal buys
    bool mIsGettingProductData = false;

    // ---- Template
    Ref<Image> mMainTopImg;
    List<Ref<Text>> mPremiumContentsLbl;
    Ref<Text> mPrivacyDesc;
    Ref<SceneObject> mPrivilegeContentsContainer;
    Ref<UISubsPrivilegeContent> mPrivilegeContentPrefab;
};
