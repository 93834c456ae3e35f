#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <optional>

class Text;
enum class SubsPrivilegeType : int;

// The strip on screens about VIP that advertises subscriptions, or leads to the store. What it says follows from the player.
class SubVipPromotionBarController_r25 : public Component {
    COMPONENT(SubVipPromotionBarController_r25, Component)
public:
    ENUM_IN_CLASS(PromotionStyle, Default = 0, Banner)
    ENUM_IN_CLASS(SubscriptionButtonState, None = 0, FreeTrial, Subscribe, GotoStore)

    void Populate(int reqVipLevel);                                               // 0: nothing asks for a level
    void Populate(const std::string& description, SubscriptionButtonState state); // a text, not its key
    void RefreshUI();
    void SetWantedPrivilege(SubsPrivilegeType privilege) { m_wanted = privilege; } // what the screen promises, the subscription has
    void SetPromotionIsLTVTargeting(bool isLTV); // offers the subscription that suits what the player has spent
    void OnClickButton();
    static std::string GroupToOffer(bool isLTVTargeting);

    void OnFirstFrame() override;

    SubscriptionButtonState buttonState = SubscriptionButtonState::None;
    Callback<> gotoStoreClickCallBack; // in place of the way to the store

private:
    struct Look;
    void Show(const Look& look);
    void KeepCaptionPlace();
    void SetInfoAndTrialLabel(bool hasSticker);
    void GoToStore();

    std::optional<SubsPrivilegeType> m_wanted;
    int ReqVipLevel = 0;
    bool IsLTVTargeting = false;
    std::optional<Vector3> rectInfoPos; // of the caption beside the sticker
    float infoWidth = 0;

    // ---- Template
    PromotionStyle CurrentPromotionStyle = PromotionStyle::Default;
    bool isCloseWhenClickButton = false; // the popup that explains a privilege
    std::string FirstTimeSubPromoLocText, RenewSubPromoLocText, VipPromoLocText;
    bool ShowPromotionText = true, AutoInit = true;
    Ref<Text> PromotionText, labelButton, labelSticker;
    Ref<SceneObject> sticker;
};
