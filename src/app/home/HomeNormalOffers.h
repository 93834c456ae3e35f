#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Any;
class CanvasGroup;
class Image;
class MiniTimer;
class OffersData;
class PlayerLaurelRewardEventManager;
class PlayerLeagueManager;
class ScrollView;
class SidebarLinkData;
class Text;

// The strip of offers at the side of the home.
class HomeNormalOffers : public Component {
    COMPONENT(HomeNormalOffers, Component)
public:
    // Negative when a comes first: higher priorities do.
    static int CompareSortItems(const Ptr<SidebarLinkData>& a, const Ptr<SidebarLinkData>& b);
    static bool IsMoreImportant(const Ptr<SidebarLinkData>& a, const Ptr<SidebarLinkData>& b) { return CompareSortItems(a, b) < 0; }
    void OnClickNormalOffer();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void UpdateSideBarOfferData();
    void RefreshTiles();
    Routine UpdateOffers();
    Routine UpdateArrow();

    Ref<CanvasGroup> canvas;
    Ref<SceneObject> objOffersContainer, offersTemplate, objArrowUp, objArrowDown, objArrow;
    Ref<ScrollView> objScrollView;
    List<Ptr<SidebarLinkData>> normalOffers; // the best first
    float intervalTime = 5;
    RoutineHandle OfferUpdateCoroutine, OfferUpdateArrow;
    List<std::string> OTOffers; // of the leagues; they have a place of their own
    int offersNotShow = 0;      // offers when the tiles were made
    bool IsNewPlayGame = false; // the next look at offers begins the count of arrivals anew
};

// One offer of the strip.
class NormalOffersTile : public Component {
    COMPONENT(NormalOffersTile, Component)
public:
    void Populate(const Ptr<SidebarLinkData>& link);
    void OnClick();

private:
    Ref<Image> icon;
    Ref<Text> label;
    Ref<MiniTimer> timer;
    Ptr<SidebarLinkData> m_link;
};

// The place of all offers; it shows with the home.
class HomeOffers : public Component {
    COMPONENT(HomeOffers, Component)
public:
    void OnCreated() override;
    void OnDestroyed() override;

    Ref<CanvasGroup> LeagueUpOfferObj;

private:
    void OnShowHomeScreen(const Any& shown);

    Ref<SceneObject> OfferParentObject;
    Ref<CanvasGroup> offerCanvas;
};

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

class HomeLeagueGachaProgressBar : public Component {
    COMPONENT(HomeLeagueGachaProgressBar, Component)
public:
    void Populate();

private:
    Ptr<PlayerLaurelRewardEventManager> playerLaurelManger;
};
