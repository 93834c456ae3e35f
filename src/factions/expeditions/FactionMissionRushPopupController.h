#pragma once
#include "ui/stack/UIScreen.h"

class FactionMissionResponseData;
class Image;
class Text;
struct RushMissionResponeData;

// Hurries an outing that is under way: by half an hour or to its end, for rush tokens or for hard currency.
//
//     "mission_data": Ptr<FactionMissionResponseData>
class FactionMissionRushPopupController : public UIScreen {
    COMPONENT(FactionMissionRushPopupController, UIScreen)
public:
    static constexpr int RUSH_TIME = 1800; // seconds
    enum RushType { Token30Min = 1, HardCurrency30Min, TokenAll, HardCurrencyAll };

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void DoRushMission(int rushType);
    void OnClickClose() { Back(); }

private:
    int GetPrice(int rushType) const;
    void ShowTimeAndPrices();
    void UpdateCurrecyAndToken(bool) { ShowTimeAndPrices(); }
    void OnClickBuy(int rushType);
    void OnRushSuccess(const RushMissionResponeData& result);
    void OnMissionComplete();

    Ref<Text> MissionTimeLeft, YourRushToken, YourHardCurrency, OneTimeRushTitle, RushTokenButtonTitle, RushTokenAllButtonTitle,
        RushHardCurrencyButtonTitle, RushHardCurrencyAllButtonTitle;
    Ref<Image> rewardIcon, rewardFrame, rewardGlow;
    Ptr<FactionMissionResponseData> missionRespondData;
    bool m_isAsked = false; // the server, and it hasn't answered yet
};

// Too few rush tokens: where there are more.
class FactionMissionRushMessageController : public UIScreen {
    COMPONENT(FactionMissionRushMessageController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnClickMerchStore();
    void OnClickClose() { Back(); }

private:
    Ref<Text> bodyText, buttonText;
    bool exitsTokenInStore = false;
    bool m_wasInStore = false;
};
