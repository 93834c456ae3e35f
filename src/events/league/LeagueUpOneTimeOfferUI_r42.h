#pragma once
#include "ui/stack/UIScreen.h"
#include "ui/text/Countdown.h"

class Image;
class LeagueHub_r42;
class OffersData;
class StoreData;
class Text;
class ZQXIAPProduct;

// An offer that comes but once, with a new league. From now on the home shows it for as long as it lasts.
// Parameter: "leagueHub", the screen below, if it is there. It closes together with this one.
class LeagueUpOneTimeOfferUI_r42 : public UIScreen {
    COMPONENT(LeagueUpOneTimeOfferUI_r42, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void Back() override;
    void OnFrame() override;

    void OnClickBuyOffer();
    void CloseScreenOfferAndLeagueHub();

private:
    void Populate(int level);
    void OnProduct(const Ptr<ZQXIAPProduct>& product);
    void ShowTime();

    Ptr<OffersData> offerData;
    Ptr<StoreData> storeData;
    Ptr<ZQXIAPProduct> IAPProduct;
    Countdown m_countdown;
    bool m_isClosing = false, m_isAsking = false;
    Ref<LeagueHub_r42> leagueHub;

    // ---- Template
    Ref<Image> mainBGImage;
    Ref<Text> priceText, messageText, timerText;
    Ref<SceneObject> timerGroup, rewards, rewardPrefab; // the tile has a RewardTileScript below
};
