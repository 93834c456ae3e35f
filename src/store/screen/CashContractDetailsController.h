#pragma once
#include "store/offers/OfferConfirmCallback.h"
#include "store/purchase/CashContractData.h"
#include "ui/stack/UIScreen.h"
#include "ui/text/Countdown.h"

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

    void OnFrame() override;

    Ref<Text> titleText, speech, bagsText, timerText, buyCostText, discountText;
    Ref<SceneObject> timerObject, buyButtonObject, discountTagObject, dropsParent, rewardTemplate;
    struct Panel {
        RECORD(Panel)
        Ref<Text> title, words;
        Ref<SceneObject> items, earned;
    };
    Panel everyDrop, firstDrop, lastDrop;

private:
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
