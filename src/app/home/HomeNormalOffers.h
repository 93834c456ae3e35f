#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Any;
class CanvasGroup;
class ScrollView;
class SidebarLinkData;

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
