#pragma once
#include "engine/scene/Component.h"

class CurrencyData;
class Image;
class Text;

// An amount of one of the three currencies of belts and runes: a price, or what the player owns, which it then follows.
// That of skill runes is filled up by the server from time to time; the widget counts down to that and asks for it.
class BeltRuneCurrencyController_R39 : public Component {
    COMPONENT(BeltRuneCurrencyController_R39, Component)
public:
    void Populate(const std::string& currency, int64_t amount);
    void RefreshUi();
    void OnCurrencyClicked();                // tells about it
    void OnSkillRuneClicked();               // and, of that of skill runes, who gets more of it
    void ShowSubsPopup();                    // of the subscription that brings more of the skill runes' currency
    static double GetTimeToRegenSkillRune(); // seconds, not below 0

    void OnEnabled() override;
    void OnFrame() override;

    Ref<Image> currencyIcon;
    Ref<Text> lblCurrencyValue, timerValue;
    Ref<SceneObject> timerGroup;
    std::string currencyID;
    bool isGetAmountFromInvt = false; // shows what the player owns

private:
    bool IsFilledUp() const;
    void OnInventoryUpdate(bool) { RefreshUi(); }
    void ShowTime();
    void AskForPeriod();
    void AskToReload();
    void ShowTooltip();
    std::string Describe() const;

    int64_t currencyAmount = 0;
    Ptr<CurrencyData> currencyData;
    int resetValue = 1, maxValue = 2; // what a period brings, and the most that one may hold
    int skillRuneTimer = 0;           // seconds to the next period
    bool m_isAsking = false;
    bool forcedReloadGame = false;
    double m_nextLook = 0;
};
