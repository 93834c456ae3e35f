#pragma once
#include "engine/core/DateTime.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/tiles/StoreTile.h"
#include "ui/text/Countdown.h"

class Image;
class SubsIconPVE_r32;
class SubVipIconController_r25;
class Text;
class UITweenController;
class VipPointVipUpTimePanelController_r25;

// The tile of one offer or bag, in its older look: for panels beside the store. It goes when its offer ends.
class StoreOfferTile : public StoreTile {
    COMPONENT(StoreOfferTile, StoreTile)
public:
    using StoreTile::Setup;
    void SetupGrabBag(StoreOfferCallback process, int index, const Ptr<GrabBagInfo>& bag);
    void Setup(StoreOfferCallback process, const Ptr<OffersData>& offer, int index, std::optional<DateTime> start,
        std::optional<DateTime> end, const std::string& price);
    void OnBuyButtonClicked();
    void OnClick() override;
    void UpdateCountdownText();
    void HideTimer();
    void HideLimitCount();
    void UpdateNewOfferStack();
    void PopulatePlayerVipInfo();
    void PopulateVipPointVipUptime(int points, int seconds);
    void Remove(Callback<> done);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    static int ReadPriority(const std::string& text); // 0 for none, -1 for what is no number

    Ptr<OffersData> offersData;
    Ptr<GrabBagInfo> grabBagInfo;
    std::string grabBagID;
    int grabBagPriority = 0;
    std::optional<DateTime> startDate, endDate;

    // Parts of the template
    Ref<Text> OfferTitle, OfferDescription, CountdownText, PriceText, LimitCountText;
    Ref<Image> MainBGImage, GrabbagImage, AltCurrencyIcon;
    Ref<SceneObject> timerRoot, HCPriceIcon, AltCurrencyRoot, NewStack;
    Ref<UITweenController> RemoveTileTween;
    Ref<SubsIconPVE_r32> subsIconR32;
    Ref<SubVipIconController_r25> SubVipIconController;
    Ref<VipPointVipUpTimePanelController_r25> vipPointVipUptimePanelController;

private:
    void OnVipChanged(int) { PopulatePlayerVipInfo(); }
    void OnSubscriptionChanged(bool) { PopulatePlayerVipInfo(); }

    StoreOfferCallback m_process;
    bool bHideTimer = false;
    Countdown m_countdown;
};
