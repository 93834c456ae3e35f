#pragma once
#include "engine/scene/Component.h"

class Any;
class OfferBox;
class SidebarLinkData;

// The home's box for the best offer. Without one it shows the season ticket after those that he holds, if any.
class HomeOfferBox : public Component {
    COMPONENT(HomeOfferBox, Component)
public:
    static Ptr<SidebarLinkData> FindBestOffer(); // none, too

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void OnOffersChecked(const Any&);
    void Show();

    Ref<OfferBox> box;
    Ptr<SidebarLinkData> m_best; // as shown
};
