#pragma once
#include "ui/stack/UIScreen.h"

class MerchStoreGrid;
class Text;

// The faction's merchandise that is for this player: a screen of its own, and a page of the faction's shops.
class MerchStoreFullscreenController : public UIScreen {
    COMPONENT(MerchStoreFullscreenController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_merch_store_full";

    void Setup() override;
    void OnclickFactionCurrency();
    void OnclickHardCurrency();

    void OnEnabled() override;

    std::string currentCurrencyID = "R47_FactionCurrency";

private:
    void Open();
    void Populate();
    void ShowPurse();

    Ref<MerchStoreGrid> grid;
    Ref<Text> factionCurrencyNew, hardCurrency; // the shops show these above their pages
    bool m_isSetUp = false;
};
