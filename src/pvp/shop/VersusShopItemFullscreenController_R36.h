#pragma once
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Text;
class UITweenController;
class VersusShopBagItem_R36;

// The shop of the showdowns: bags for versus coins. They change every few hours, and for a price at once.
class VersusShopItemFullscreenController_R36 : public UIScreen {
    COMPONENT(VersusShopItemFullscreenController_R36, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    void OnClickRefreshButton();
    void OnClickVSCButton() { ExplainCoins(tooltipParent); }
    void OnClickHardCurrencyButton();

    static void ExplainCoins(const Ref<SceneObject>& place);

    // Parts of the template
    Ref<SceneObject> objVersusShopItemContainer, versusShopItemTileTemplate, tooltipParent;
    Ref<Text> txtHCResource, txtVSCResource, txtRefreshShopPrice, txtRefreshTimeRemain;
    Ref<UITweenController> tweenRefreshShop; // when new things replace the old ones

private:
    using Offers = List<Ptr<VersusShopBagItem_R36>>;

    void LoadShopUI(uint32_t refreshed, const Offers& offers);
    void RefreshResources(bool = true);
    void DidRefreshShop();
    void OnRefreshShopFailure(int code);
    int64_t RemainTimeInSecond() const;
    Routine CountDown();

    uint32_t lastRefreshTime = 0; // Unix seconds of the server
    RoutineHandle mRoutCountdownTimer;
};
