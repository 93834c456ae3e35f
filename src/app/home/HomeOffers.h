#pragma once
#include "engine/scene/Component.h"

class Any;
class CanvasGroup;
class SidebarLinkData;

// The place of all offers; it shows with the home.
class HomeOffers : public Component {
    COMPONENT(HomeOffers, Component)
public:
    // For the widgets in it.
    static void SetVisible(const Ref<CanvasGroup>& group, bool visible);
    static void OpenPurchase(const Ptr<SidebarLinkData>& link);

    void OnCreated() override;
    void OnDestroyed() override;

    Ref<CanvasGroup> LeagueUpOfferObj;

private:
    void OnShowHomeScreen(const Any& shown);

    Ref<SceneObject> OfferParentObject;
    Ref<CanvasGroup> offerCanvas;
};
