#pragma once
#include "engine/core/Any.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class PlayerSubsData;
class SubscriptionPrizeButton;
class Text;
class UISubsPrivilegeContent;
class ZQXIAPProduct;

// Sells one subscription: what it gives, and a button for each billing period. Parameters: "sub_group_id";
// "data_to_reopen_offer_detail_popup", the question of the store to which it goes back; "purchase_action", which hears whether the
// player is a subscriber whenever that changes.
class SubscriptionOfferDetailController_r32 : public UIScreen {
    COMPONENT(SubscriptionOfferDetailController_r32, UIScreen)
public:
    static constexpr const char* prefabName = "frontEnd_subs_offer_details_r32";
    static void Open(const std::string& groupId, bool showOnTop = false);
    static void OpenForVault(); // the one that suits whoever lacks what the vault sells; without any, the store's page of them

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void CloseScreen() override;
    void OnCreated() override;
    void OnDestroyed() override;

    void OnClickSubscribe(SubscriptionPrizeButton& button);
    void SetActionPushScreenRewardReveal_R25(Callback<> action); // a celebration that waits for the button's effect

private:
    void OnProducts(const List<Ptr<ZQXIAPProduct>>& products, const std::string& error);
    void ShowButtons();
    void ShowView();
    void OnSubscriptionChange(bool);
    Routine ShowPurchased();
    void RunActions();

    std::string mSubsGroupID;
    Ptr<PlayerSubsData> mPlayerSubsData;
    bool mIsGettingProductsData = false, mIsPlayingUIChange = false;
    List<Callback<>> mActions;
    bool mIsLeaving = false;
    Any mDataToReopenOfferDetailPopup;
    Callback<bool> mPurchaseAction;

    // ---- Template
    Ref<Text> TitleText, mTitleFreeTrialLbl, mDescFreeTrialLbl, mRejoinExplainationLbl, mPermanentDescLbl, mPrivacyDesc;
    Ref<Image> mIconMainImg, mSignupPrizeImg;
    List<Ref<Text>> mPremiumContentsLbl;
    Ref<SceneObject> FreeTrialObject, SubscriberObject, DidSubscribedObject, mPrizeButtonsParent, mPrivilegeContentsContainer,
        mSubscribedEffect;
    List<Ref<SubscriptionPrizeButton>> mSubsPrizeBtns;
    Ref<UISubsPrivilegeContent> mPrivilegeContentPrefab;
    Ptr<AudioClip> mSubscribedAudio;
};
