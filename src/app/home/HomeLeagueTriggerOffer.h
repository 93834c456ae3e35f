#pragma once
#include "engine/scene/Component.h"

class Any;
class CanvasGroup;
class Image;
class MiniTimer;
class OffersData;
class SidebarLinkData;

// The offer that comes once, with a new league, and stays for a while.
class HomeLeagueTriggerOffer : public Component {
    COMPONENT(HomeLeagueTriggerOffer, Component)
public:
    void OnOfferClick();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    bool SetupCurrentOfferData();
    void OnShowHomeScreen(const Any& shown);
    void OnCheckOffer(const Any&);
    void Show();
    void Hide();
    void UpdateTimer();

    Ref<CanvasGroup> canvas;
    Ref<Image> OfferImage;
    Ref<MiniTimer> timer;
    Ref<SceneObject> vfxObject;
    Ptr<OffersData> currentLeagueOffer;
    Ptr<SidebarLinkData> currentSidebarLinkData;
    int remainingTime = 0; // seconds
    bool hasOffer = false, isShown = false, isOnHome = true;
};
