#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class RuneDetail_R39;
class RuneItem_R39;
class Text;

// Asks before belts or runes are sold, and says what that brings. The answer runs once the popup has gone.
class SellRuneConfirmPopup_R39 : public UIScreen {
    COMPONENT(SellRuneConfirmPopup_R39, UIScreen)
public:
    // Texts or text keys.
    static void ShowConfirmPopup(const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount,
        Callback<> ok, Callback<> cancel = nullptr);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnClickOk();

    Ref<Text> titleText, descText, amountText;
    Ref<Image> currencyIcon;
    List<Ref<RuneDetail_R39>> runeDetails; // of those that it is about

protected:
    static void Push(const char* screen, const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount,
        Callback<> ok, Callback<> cancel, const List<Ptr<RuneItem_R39>>& runes);

private:
    Callback<> btnOkCallback, btnCancelCallback;
    bool isClickOk = false;
};

// The same for what costs something: taking runes off a belt, moving and replacing them. Shows the runes.
class UnEquipRuneConfirmPopup_R41 : public SellRuneConfirmPopup_R39 {
    COMPONENT(UnEquipRuneConfirmPopup_R41, SellRuneConfirmPopup_R39)
public:
    static void ShowConfirmPopup(const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount,
        Callback<> ok, const List<Ptr<RuneItem_R39>>& runes = {});
};

// The same for taking belts off.
class ConfirmRemoveStrap_R48 : public SellRuneConfirmPopup_R39 {
    COMPONENT(ConfirmRemoveStrap_R48, SellRuneConfirmPopup_R39)
public:
    static void ShowConfirmPopup(const std::string& title, const std::string& desc, const std::string& currencyId, int64_t amount,
        Callback<> ok, Callback<> cancel = nullptr);
};
