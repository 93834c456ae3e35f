#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;
enum class ICMPMessageType : int;

// Offers to bring back the user's last superstar for cash, and shows what there is to lose.
class ResurrectionPopup : public UIScreen {
    COMPONENT(ResurrectionPopup, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void Back() override { NoClicked(); } // the match waits for an answer
    void SetupPopup();
    bool ResurrectionPopupOpen() const { return shown; }
    static int GetXP();
    static int GetCost();

    void YesClicked();
    void NoClicked();
    void CloseClicked();
    bool Resurrect(); // false when it costs more than the player has
    void CurrencyPurchaseDoneCallback() { Resurrect(); }
    static bool AskServer(const Callback<>& afterFailure); // the same without the popup; a failure is told first
    static bool ResurrectCallback(ICMPMessageType type, const Callback<>& afterFailure); // true: the screen is free again
    static void ResurrectServerErrorConfirm();                                           // the match is lost

    Ref<UITweenController> showTween;
    Ref<Text> xpLabel, costLabel;
    List<Ref<Image>> lootImages; // one for each box
    Ref<Image> currencyImgXP;
    bool shown = false;
    bool storePackOfferPopupShown = false; // the buttons wait
};
