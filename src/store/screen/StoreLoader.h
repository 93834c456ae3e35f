#pragma once
#include "ui/stack/UILoader.h"

class StoreMain;

// Makes the store screen when it is first needed.
class StoreLoader : public UILoader<StoreLoader> {
    COMPONENT(StoreLoader, Singleton<StoreLoader>)
public:
    StoreLoader() : UILoader("Prefabs/UI_FrontEnd_Store") {}
    Ref<::StoreMain> StoreMain();
    void DestroyController(); // the next request makes it again

    // What the store remembers of new offers; none before it is loaded.
    List<std::string>* newOffersIDSeen();
    List<std::string>* newOffersIDClicked();
    List<bool>* newOffersIDClickedBool();

    bool goStoreFromDeeplink = false; // who follows a link has not looked at what is new: the marks stay

private:
    Ref<::StoreMain> _storeMain;
};
