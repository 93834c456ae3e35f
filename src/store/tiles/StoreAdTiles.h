#pragma once
#include "store/tiles/StoreTile.h"

// An advertisement that pays: one among the things that the store sells.
class StoreAdTile : public StoreTile {
    COMPONENT(StoreAdTile, StoreTile)
public:
    void Setup(OnProcess process, int index) override;
    virtual void TileClicked() {}
    void EnableButton(bool enabled);
};

// A film, watched for a reward.
class StoreVideoTile : public StoreAdTile {
    COMPONENT(StoreVideoTile, StoreAdTile)
public:
    void Setup(OnProcess process, int index) override;
    void TileClicked() override; // asks how many the player has watched
    void UpdateVideoButton();
    void ShowRewardVideoAds();
    void AdvertShowingTriggered(bool isShowing);

    void OnFrame() override;
    void OnDestroyed() override;

private:
    double m_nextLook = 0;
};

// The wall of other makers' offers.
class StoreCompleteOfferTile : public StoreAdTile {
    COMPONENT(StoreCompleteOfferTile, StoreAdTile)
public:
    void Setup(OnProcess process, int index) override;
    void TileClicked() override;
    void UpdateOfferButton();

    void OnEnabled() override;
    void OnDisabled() override;
};
