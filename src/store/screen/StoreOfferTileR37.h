#pragma once
#include "store/offers/OffersManager.h"
#include "store/screen/StoreRowData.h"
#include "store/tiles/StoreTile.h"
#include "ui/text/Countdown.h"

class AudioClip;
class Button;
class Image;
class RewardTileScript;
class StoreOfferLayoutR37;
class SubscriptionMarks;
class Text;
class UICSSBonusIconStore_R44;
class UITweenController;
class VipPointVipUpTimePanelController_r25;

// The tile of one offer or bag: what it brings, what it costs, how many and how long, and why the player cannot have it.
// Lists fill the same tile again and again.
class StoreOfferTileR37 : public StoreTile {
    COMPONENT(StoreOfferTileR37, StoreTile)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    void Populate(const Ptr<ActiveOfferInfo>& offer, StoreOfferCallback process, bool fromStore); // without one: an empty place
    void OnClickOffer();
    void PlayClaimedEffect();
    void HideTimer();
    void HideLimitCount();
    // Lends its face to the popup of what this offer holds, and takes it back. A tap then calls `close`.
    void SetNestedViewing(Callback<> close, const Ref<SceneObject>& parent, bool view);

    void OnFrame() override;

    Ptr<ActiveOfferInfo> offerInfo;
    OfferTileStatus OfferStatus = OfferTileStatus::Empty;

    // A template leaves out what it has no room for.
    Ref<SceneObject> mainGroup, emptyGroup; // one of the two shows
    Ref<Button> mainButton;
    Ref<Text> offerTitleText, limitCountText, purchasedText, timerText, priceText, priceDiscoutText, offerBadgeText, requirementText;
    Ref<Image> mainBGImage, currencyIcon, purchasedMask, vipLevelImage;
    Ref<SceneObject> priceGroup, timerGroup, bestValueBadge, m_BadgeGroup, subVipGroup;
    Ref<SceneObject> rewardsParent, rewardTemplate; // what it brings, as many as fit
    int rewardCount = 1;
    float rewardScale = 1;
    List<Ref<StoreOfferLayoutR37>> listLayoutOfBanner; // pictures of the offer's own, in place of the rewards
    Ref<UITweenController> claimedTween;
    Ref<Text> badgeText; // new, or free
    Ref<SceneObject> glowFx;
    Ref<SubscriptionMarks> subsGroup;
    Ref<UICSSBonusIconStore_R44> bonusIconStore;
    Ref<VipPointVipUpTimePanelController_r25> vipBonus; // what a package for money brings beside
    Ptr<AudioClip> claimedSound;

private:
    void ShowStatus();
    void ShowTexts();
    void ShowCountdown();
    void ShowPrice();
    void ShowRequirement();
    void ShowArt();
    void ShowContests();
    void DisableItem(bool disabled);
    void Grey(const char* key);
    bool IsBuyable() const { return OfferStatus == OfferTileStatus::Normal || OfferStatus == OfferTileStatus::Free; }

    StoreOfferCallback m_process;
    Callback<> onClickCloseNested;
    bool m_hasTimer = false, isNestedViewing = false;
    Countdown m_countdown;
};
