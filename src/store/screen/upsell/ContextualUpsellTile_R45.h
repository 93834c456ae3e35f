#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "store/offers/OffersManager.h"

class ContextualUpsellData;
class Image;
class RewardEntry;
class RewardTileScript;
class SubscriptionMarks;
class Text;
class UICSSBonusIconStore_R44;
class UITweenController;

// One offer of the popup that offers what the player lacks: what he seeks in front, then what else comes with it, the price, what he
// needs for it, and how long it stays.
class ContextualUpsellTile_R45 : public Component {
    COMPONENT(ContextualUpsellTile_R45, Component)
public:
    void Populate(const Ptr<ContextualUpsellData>& data, StoreOfferCallback callback);
    const Ptr<OffersData>& GetCurrentOffer() const { return _offer; }
    void CheckVisibleParticleEffect();                    // effects would shine through what covers the popup
    static void FixBugOverflowOnLowHD(SceneObject& root); // weak devices draw beyond their masks with the fast material

    // ---- ContextualUpsellTileActions.cpp
    void OnTappedPurchaseOffer();
    void OnTappedExpandView();
    void SendAnalyticsForShards_R56(bool isClickView);

    void OnFrame() override;

    OfferTileStatus OfferStatus = OfferTileStatus::Empty;

    // Parts of the template, which leaves out what it has no room for
    Ref<Text> nameText, descriptionText, shortDescriptionText, tagText, timerText, vipPointsText, stockText, priceText, formerPriceText,
        requirementButtonText, requirementText;
    Ref<Image> frameBackground, headerImage, costIcon, buyImage, vipLevelImage;
    Ref<SceneObject> availableEffect; // round the button of what the player may have
    Ref<SceneObject> timerGroup, vipPointsGroup, oneTimeBadge, stockGroup, requirementArea, vipLevelGroup, requirementButton, expandButton,
        collapseRow, expandedGroup, contestIconsPoint, smallHeader;
    Ref<SubscriptionMarks> subsMarks;
    Ref<UICSSBonusIconStore_R44> contestIcons;
    List<Ref<SceneObject>> particles;
    Ref<RewardTileScript> mainReward;
    Ref<SceneObject> otherRewards, moreRewards, rewardTemplate; // four stand in the former
    Ref<UITweenController> shakeTween;
    List<Color> frameColors, headerColors; // of the first, the second and all other offers; of the first and all others
    Color buyColor, greyColor;

private:
    void Fill();
    void ShowFrame();
    void ShowRequirement();
    void ShowItems();
    Ptr<RewardEntry> TakeSoughtReward();
    void Show(const Ref<RewardTileScript>& tile, const Ptr<RewardEntry>& reward, float scale) const;
    int AmountOf(const RewardEntry& reward) const;
    void ShowStock();
    void ShowPrice();
    void ShowContests();
    void ShowLayout();
    void UpdateCountdownText();

    void ShakeButtonBuy(Callback<> then);
    void ExecuteOnClickOffersBuy();
    void OnClickOfferSubscribe();
    void OnPurchaseSubscriptionCompleted(bool success);

    Ptr<ContextualUpsellData> UpsellData;
    Ptr<ActiveOfferInfo> _offerInfo;
    Ptr<OffersData> _offer;
    Ptr<StoreData> m_package;
    Ptr<UpsellTargetItem> targetItem;
    StoreOfferCallback _purchaseCallback;
    int tileIndex = -1;
    List<Ptr<RewardEntry>> _listRewards;
    List<Ref<RewardTileScript>> _listRewardTileScripts;
    bool shouldAddCurrencyCountTo = false; // what the package brings is of the same kind as one of the rewards
    bool isMeetRequired = false, isExpand = false, hasTimeLimit = false;
    double m_nextTick = 0;
};
