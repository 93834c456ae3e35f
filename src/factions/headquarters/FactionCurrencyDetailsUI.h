#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Text;

enum class FactionCurrencyRedirectType { Unknown = 0, PROfficeMission, HeadOfficeLockbox, SoloQuestMission, GroupQuestMission };

// One place where the faction's coins can be earned, and the way there.
class FactionCurrencyDetailsEntryUI : public Component {
    COMPONENT(FactionCurrencyDetailsEntryUI, Component)
public:
    void Populate(FactionCurrencyRedirectType type);
    void OnclickGo();

private:
    void ShowTimeOfLockbox();

    Ref<Text> locationNameText, locationDescriptionText;
    Ref<SceneObject> goButton;
    FactionCurrencyRedirectType _cachedRedirectType{};
};

// The player's faction coins, and where more of them come from. "currencyId" names another coin of the faction's shops.
class FactionCurrencyDetailsUI : public UIScreen {
    COMPONENT(FactionCurrencyDetailsUI, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_currency_details";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<Text> factionCoinValueText, txtTitle, txtDesc;
    Ref<Image> currencyIcon;
    Ref<SceneObject> contentParent, entryTemplate;
};

// What the old coins of the faction were changed into.
class FactionCurrencyConversionController_r47 : public UIScreen {
    COMPONENT(FactionCurrencyConversionController_r47, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_faction_currency_conversion_r47";
    static constexpr const char *POPUP_TITLE = "popup_title", *CONTENT_TEXT = "content_text", *QUANTITY = "quantity",
                                *BUTTON_OK_LABEL = "button_ok_label";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<Text> title, contentText, quantityText, buttonOkLabel;
};
