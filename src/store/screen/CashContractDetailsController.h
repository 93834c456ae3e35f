#pragma once
#include "store/offers/OfferConfirmCallback.h"
#include "store/purchase/CashContractData.h"
#include "ui/stack/UIScreen.h"
#include "ui/text/Countdown.h"

class Image;
class Text;
class ZQXIAPProduct;

// What a cash contract brings: before it is bought, and while it runs.
class CashContractDetailsController : public UIScreen {
    COMPONENT(CashContractDetailsController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnClickBuy();
    void OnClickLastReward();       // explains it
    void TriggerClaimFX(int index); // 1 and 2: at the items of the first bag, 3: of the last

    void OnFrame() override;

    Ref<Text> titleText, speech, bagsText, timerText, buyCostText, discountText;
    Ref<SceneObject> timerObject, buyButtonObject, discountTagObject, rewardTemplate;
    struct Panel {
        RECORD(Panel)
        Ref<Text> title, words;
        Ref<SceneObject> items, earned;
    };
    Panel everyDrop, firstDrop, lastDrop;
    Ref<Image> HostIcon, detailsBagImage, lastBagFeatItemImage;
    Ref<UITweenController> firstBagFeatItemsCollectedTween, lastBagFeatItemCollectedTween;
    Ref<SceneObject> claimFXTemplate, lastRewardPosterFX;

private:
    struct Content {
        Ptr<RewardEntry> item;
        int least, most;
    };
    List<Content> BagContents() const;
    void ShowCollected(bool comesFromBag);
    Routine PlayAfterIntro(Ref<UITweenController> tween);
    void ShowDrops();
    void ShowSpeech();
    void ShowItems(const Panel& panel, const char* fallback, const List<Ptr<RewardEntry>>& items);
    void OnProduct(const Ptr<ZQXIAPProduct>& product);
    void OnCurrencyRewarded(bool isOwn);

    ContractDetailPanelMode m_mode = ContractDetailPanelMode::Buy;
    Ptr<CashContractData> m_contract;
    Ptr<OffersData> m_offer;
    Ptr<ZQXIAPProduct> m_product;
    OfferConfirmCallback m_onClick;
    Countdown m_countdown;
};
