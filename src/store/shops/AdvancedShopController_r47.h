#pragma once
#include "engine/core/Value.h"
#include "store/shops/AdvancedShopData_r47.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIScreen.h"

class AdvancedShopPoolItem_r47;
class CountdownController_R44;
class FactionQoLBenefitData;
class Image;
class Text;

// A shop whose shelf the server fills anew from time to time: what lies there, until when, and what it costs to have other things now.
// The battle shop is a screen of its own, pushed with the currency that it takes; those of factions are tabs of their host.
class AdvancedShopController_r47 : public UIScreen {
    COMPONENT(AdvancedShopController_r47, UIScreen)
public:
    static constexpr char BATTLE_SHOP_PREFAB_NAME[] = "frontEnd_battle_shop_r47";
    static constexpr char BATTLE_SHOP_EVENT_CURRENCY_ID[] = "battle_shop_event_currency_id";
    static constexpr char REWARD_ID[] = "rewardID";
    static constexpr char SHOP_ID[] = "shopID";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    void GetShopData();
    void RefreshShop();
    void LoadShopUI();
    void RefreshTimer();
    void UpdateCurrencies();
    void UpdateIconQOL();
    void EndDiscount();
    void ForceUpdateCurrency(); // its tab has been opened
    int GetCurrencyAmount() const;
    void ShowShopExpiredWarning(bool forceReload = false);

    void OnClickRefreshButton();
    void OnClickClose() { Back(); }
    void OnclickFactionCoin();
    void OnclickHardCurrency();
    void OnclickToolTipQoL();

    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnDisabled() override;

    // ---- What the server has said of the open shop
    Ptr<AdvancedShopData_r47> shopData; // none before the first reply
    AdvancedShopType shopType = AdvancedShopType::Standard;
    std::string eventCurrencyId;
    int automaticRefreshIn = 0; // s
    int refreshCost = 0;        // in cash
    int manualRefreshLeft = 0;
    List<Ptr<AdvancedShopPoolItem_r47>> shopItems;

    std::string RewardLookUpID, ShopLookUpID; // what a link was looking for
    std::string currentCurrencyID;            // of the host's header

    // ---- Parts of the template
    Ref<Text> shopTitle, currencyAmount, hardCurrencyAmount, refreshInLabel, refreshButtonLabel, refreshCostLabel, unavailableTitle,
        unavailableDesc;
    Ref<Image> currencyIcon;
    Ref<SceneObject> itemContainer, itemTemplate, refreshButton, currencyField, objQoLIcon, objQoLBossIcon, loading;
    Ref<CountdownController_R44> countdownTimer, shopTimer; // until new things come, and until the shop closes

private:
    void Listen(bool listens);
    void OnShopData(AdvancedShopFamily family, int refreshIn, const Value& reply, int cost);
    void OnGetFailure(AdvancedShopFamily family, int code);
    void OnRefreshFailure(AdvancedShopFamily family, int code);
    void OnBuyFailure(AdvancedShopFamily family, int code);
    void OnInventoryUpdate(bool) { UpdateCurrencies(); }
    bool IsMine(AdvancedShopFamily family) const { return family == FamilyOf(shopType); }
    void ParseShopItemData(const Value& reply);
    void RememberRefreshTimes(const Value& reply);
    void ShowUnavailable(bool shown);
    void TellClosed();
    Routine LoadShopUISoon();
    void CloseQuestions();
    Routine OfferAnotherTry();
    void BuyRefresh(int64_t cost);

    List<Ptr<FactionQoLBenefitData>> qoLBenefitData; // that make it cheaper
    Ptr<SimplePopupController::PopupData> m_refreshQuestion;
    RoutineHandle m_loading;
    int64_t m_toldAt = 0;      // Unix seconds
    bool m_isShelfDue = false; // the reply is there, its tiles are not yet
};
