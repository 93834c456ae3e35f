#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// Sells more places for belts or for runes. Pushed as "frontEnd_Rune_Inventory_Upgrade_Popup".
class RuneInventoryUpgradeModal_R39 : public UIScreen {
    COMPONENT(RuneInventoryUpgradeModal_R39, UIScreen)
public:
    ENUM_IN_CLASS(Kind, Rune = 0, Belt)
    // Without texts it speaks of runes. In `body` {0} stands for the number of places.
    static constexpr const char *SCREEN_INFO_TITLE = "title", *SCREEN_INFO_BODY = "body", *SCREEN_INFO_TYPE = "type";
    static void Offer(Kind kind, const std::string& title = {}, const std::string& body = {}, bool isFromMailbox = false);

    static void OfferForMail(Kind kind); // a reward there finds no room

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickOK();
    void OnClickCancel() { CloseThisScreen(); }
    void CloseThisScreen() { Back(); }

    Ref<Text> titleText, descriptionText, priceText;
    Ref<Image> currencyIcon;

private:
    void ShowPrice(const std::string& price);

    Kind _type = Kind::Rune;
    bool isFromMailbox = false;
    std::string currencyId;
    int cost = 0;
};
