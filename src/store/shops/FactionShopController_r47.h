#pragma once
#include "ui/stack/UIScreen.h"

class AdvancedShopController_r47;
class Image;
class MerchStoreFullscreenController;
class Text;
class UITabManager;

// The shops of the player's faction below one header: its own, its merchandise, and that of the boss.
class FactionShopController_r47 : public UIScreen {
    COMPONENT(FactionShopController_r47, UIScreen)
public:
    static constexpr char PREFAB_NAME[] = "frontEnd_faction_shops_r47";
    static constexpr char REWARD_ID[] = "rewardID";
    static constexpr char SHOP_ID[] = "shopID";
    enum Tab { FactionShop, SwagStore, BossShop };

    void Setup() override { Populate(); }
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Populate();
    void OnEnabled() override;

    void OnClickFactionShopTab();
    void OnClickSwagStoreTab();
    void OnClickFactionBossShopTab();
    void OnClickTab(int index); // shows only that one
    void ShowCurrencyTooltip();

    std::string GetCurrencyTooltipDescription() const;
    int GetCurrencyAmount() const;
    void SetFactionCurrencyOldActive(bool active);

    std::string currentCurrencyID;
    const std::string factionCurrencyID = "R47_FactionCurrency", bossShopCurrencyID = "BossShopCurrency";

    // Parts of the template
    Ref<MerchStoreFullscreenController> merchStoreFullscreenController;
    Ref<AdvancedShopController_r47> standardFactionShopController, standardFactionBossShopController;
    List<Ref<SceneObject>> tabContents;
    Ref<SceneObject> factionCurrencyOld, swagStoreLockPanel, tooltipParent;
    Ref<Text> txtNumCurrencyFactionOld, txtNumCurrencyFaction, txtNumCurrencyHard, txtSwagStoreLock;
    Ref<Image> currencyIcon;
    Ref<UITabManager> tabManager;

private:
    void ShowCurrency(const std::string& currency);
    void ShowPurse(bool);
};
